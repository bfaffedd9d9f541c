/*
 * Draws text with letters cut from one picture, either into a text field's mesh or as a sprite of
 * images. The constructor only parses the description; construct() must run before any text is
 * drawn, since it cuts out the letters and creates the materials. Both ways of drawing go through
 * arrangeChars(), which fills the single layout that the font owns, so a result has to be used
 * before the next text is arranged.
 */
#include "display/text/BitmapFont.h"

#include <stdexcept>

#include "display/drawing/BlendMode.h"
#include "display/drawing/Color.h"
#include "display/drawing/MaterialManager.h"
#include "display/text/TextField.h"
#include "display/tree/Scenery.h"
#include "platform/base/Log.h"
#include "platform/base/Utf8.h"

namespace game::display {

namespace {

constexpr char32_t NO_BREAK_SPACE = 160;

/// Fonts have one blank for both kinds of spaces.
char32_t shownAs(char32_t character) {
    return character == NO_BREAK_SPACE ? U' ' : character;
}

}  // namespace

BitmapFont::BitmapFont(Ref<SceneryTexture> texture, std::string_view fontXml)
    : _texture(SceneryTexture::required(std::move(texture))), _description(FontDescription::parse(fontXml)) {
    // These are public copies that callers may change; arrangeChars() takes the line height from
    // here and not from the description.
    lineHeight = _description.lineHeight;
    baseline = _description.baseline;
}

void BitmapFont::construct() {
    readChars();
    _materialManager = createMaterials(Scenery::SHADER_FONT_NORMAL);
}

void BitmapFont::dispose() {
    // The manager is null until construct() has run, so a font must be constructed before it is
    // disposed.
    _materialManager->dispose();
    _texture->dispose();
}

void BitmapFont::readChars() {
    // Regions count from the corner of the frame, so a frame at x -2 puts a letter with x 5 at 3.
    // Without a frame the whole texture is used.
    const Rectangle frame = _texture->frame().value_or(Rectangle{0, 0, _texture->width(), _texture->height()});
    constexpr float ROUNDED = 1;  // tolerance: a picture that was scaled down has its sides rounded to whole pixels
    for (const FontDescription::Char& c : _description.chars) {
        const Rectangle& region = c.region;
        // Only the right and bottom sides get the tolerance: in a frame 256 wide a letter may end
        // at 257, but a start at -1 is refused.
        const bool isInside = std::min({region.x, region.y, region.width, region.height}) >= 0 &&
                              region.right() <= frame.width + ROUNDED && region.bottom() <= frame.height + ROUNDED;
        if (!isInside) {
            throw std::invalid_argument(fmt::format("Font: the letter {} lies outside of the picture", c.id));
        }
        const Rectangle place{frame.x + region.x, frame.y + region.y, region.width, region.height};
        // When two letters have the same id, the later one replaces the earlier.
        addChar(c.id, {SceneryTexture::fromTexture(_texture, place), c.id, c.xOffset, c.yOffset, c.xAdvance});
    }
    // From here on the letters live in _chars alone; a subclass that reads description() still
    // finds the measures, but an empty list.
    _description.chars.clear();
}

Ref<MaterialManager> BitmapFont::createMaterials(std::string_view shader) const {
    // The copy keeps the shader and the property set below away from everything else that is drawn
    // with the texture's shared material.
    const Ref<engine::Material> material = _texture->getSharedMaterial(BlendMode::NORMAL, 0, nullptr)->copy();
    material->setShader(shader);
    material->set("PixelSnap", 1.0F);
    return make<MaterialManager>(material);
}

// The pointer leads into the map. Adding other letters leaves it valid, while addChar() with the
// same id changes the letter it points to.
const BitmapChar* BitmapFont::getChar(int charID) const {
    const auto found = _chars.find(charID);
    return found == _chars.end() ? nullptr : &found->second;
}

// The ids come in the order of a hash map, so callers that need them sorted must sort them.
std::vector<int> BitmapFont::getCharIDs() const {
    std::vector<int> ids;
    for (const auto& [id, bitmapChar] : _chars) {
        ids.push_back(id);
    }
    return ids;
}

bool BitmapFont::hasChars(std::string_view text) const {
    while (!text.empty()) {
        const char32_t character = shownAs(utf8::takeCharacter(text));
        // Blanks and line ends pass even if the font has no entry for them. An empty text passes
        // too.
        const bool needsNoPicture = character == U' ' || TextLayout::kindOf(character) == TextLayout::Kind::LineEnd;
        if (!needsNoPicture && !getChar(static_cast<int>(character))) {
            return false;
        }
    }
    return true;
}

TextLayout::Glyph BitmapFont::glyphOf(char32_t character) const {
    const TextLayout::Kind kind = TextLayout::kindOf(shownAs(character));
    if (kind == TextLayout::Kind::LineEnd) {
        return {.kind = kind};
    }
    const BitmapChar* const c = getChar(static_cast<int>(shownAs(character)));
    if (!c) {
        log::message("[Scenery] Missing character: {}", static_cast<uint32_t>(character));
        return {.kind = TextLayout::Kind::Missing};
    }
    // The offsets are read anew for each text, so a change shows only in texts that are filled
    // afterwards.
    const Rectangle box{c->xOffset + offsetX, c->yOffset + offsetY, c->width(), c->height()};
    return {.kind = kind, .advance = c->xAdvance, .box = box, .uvs = c->texture->getUVs()};
}

void BitmapFont::arrangeChars(std::string_view text, const TextFormat& format, float spacing) {
    _layout.glyphs.clear();
    while (!text.empty()) {
        _layout.glyphs.push_back(glyphOf(utf8::takeCharacter(text)));
    }
    _layout.arrange({size(), lineHeight, spacing}, format);
}

float BitmapFont::fillTextField(TextField& field, const TextFormat& format) {
    arrangeChars(field.text(), format, getXAdvanceFromStyle(field.style()));
    _layout.fillMesh(field.renderer().mesh(), format);
    return _layout.fontSize();
}

void BitmapFont::applyStyle(TextField& field) {
    engine::MaterialProperties properties;
    // A field without a glow still gets its properties set below, to an empty set, so that the
    // colour of a former glow doesn't linger.
    if (field.style() && field.style()->type == TextStyle::STYLE_GLOW) {
        properties.set("_Outline", Color::toTarnColor(field.style()->color, 1));
    }
    field.renderer().setProperties(std::move(properties));
}

void BitmapFont::updateMaterialForTextfield(TextField& field) {
    field.renderer().setMaterial(_materialManager->getSharedMaterial(field.blendMode(), field.maskId()));
}

Ref<Sprite> BitmapFont::createSprite(std::string_view text, const TextFormat& format) {
    arrangeChars(text, format, 0);
    // The layout has one glyph for each character, line ends included, so a glyph's index also
    // finds its character here.
    const std::u32string characters = utf8::decode(text);
    const Ref<Sprite> sprite = make<Sprite>();
    for (const TextLayout::Line& line : _layout.lines) {
        for (size_t i = line.begin; i < line.end; ++i) {
            const auto& [glyph, pen] = _layout.placed[i];
            const Rectangle& box = _layout.glyphs[glyph].box;
            // Blanks have nothing to show. Missing letters have an empty box as well, so this test
            // also keeps the null that getChar() returns for them from being used below.
            if (box.isEmpty()) {
                continue;
            }
            const Ref<Image> image = getChar(static_cast<int>(shownAs(characters[glyph])))->createImage();
            // Positions are in the font's units until they are scaled: at scale 0.5, a line start
            // of 10, a pen at 20 and a box at 2 give 16.
            image->setX(_layout.scale() * (line.start.x + pen.x + box.x));
            image->setY(_layout.scale() * (line.start.y + pen.y + box.y));
            image->setScale(_layout.scale());
            sprite->addChild(image);
        }
    }
    return sprite;
}

}  // namespace game::display
