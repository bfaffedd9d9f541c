/*
 * Maps names to regions of one texture, filled from XML or by hand through addRegion(). Parsing
 * walks the whole document and adds each <SubTexture> as it is met. Further pages put their
 * regions into the same map, so lookups don't need to know which page holds a name. Lookups by
 * prefix rely on the map's sorted order.
 */
#include "display/textures/TextureAtlas.h"

#include <fmt/format.h>

#include <stdexcept>

#include "display/textures/xmlNumbers.h"

namespace game::display {

namespace {

struct SubTextureReader : pugi::xml_tree_walker {
    explicit SubTextureReader(TextureAtlas& filledAtlas) : atlas(filledAtlas) {}

    bool for_each(pugi::xml_node& element) override {
        if (std::string_view(element.name()) == "SubTexture") {
            add(element);
        }
        // Returning false would end the walk at this element.
        return true;
    }

    void add(pugi::xml_node element) {
        const pugi::xml_attribute name = element.attribute("name");
        if (!name) {
            throw std::invalid_argument("Atlas: a <SubTexture> has no name");
        }
        const Rectangle region = rectangle(element, "x", "y", "width", "height");
        // Missing attributes count as 0, so an element without frame attributes gives an empty
        // rectangle, which is passed on as no frame.
        const Rectangle frame = rectangle(element, "frameX", "frameY", "frameWidth", "frameHeight");
        const bool rotated = std::string_view(element.attribute("rotated").value()) == "true";
        const float density = numberAttribute(element, "density", 1);
        // Written as a negation so that NaN is refused too. The density is a divisor in the
        // subtexture's width() and height().
        if (!(density > 0)) {
            throw std::invalid_argument("Atlas: a density must be above 0");
        }
        atlas.addRegion(name.value(), region, frame.isEmpty() ? std::nullopt : std::optional(frame), rotated, density);
    }

    static Rectangle rectangle(pugi::xml_node element, const char* x, const char* y, const char* width,
                               const char* height) {
        return {numberAttribute(element, x, 0), numberAttribute(element, y, 0), numberAttribute(element, width, 0),
                numberAttribute(element, height, 0)};
    }

    TextureAtlas& atlas;
};

}  // namespace

TextureAtlas::TextureAtlas(Ref<SceneryTexture> texture, std::string_view atlasXml)
    : _texture(SceneryTexture::required(std::move(texture))) {
    if (!atlasXml.empty()) {
        parseAtlasXmlString(atlasXml);
    }
}

void TextureAtlas::dispose() {
    // The regions don't own their parent, so the picture has to be disposed here, and each added
    // page does the same for its own.
    _texture->dispose();
    for (const Ref<TextureAtlas>& page : _morePages) {
        page->dispose();
    }
}

void TextureAtlas::parseAtlasXmlString(std::string_view xml) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
        throw std::invalid_argument(fmt::format("Atlas: {} at byte {}", result.description(), result.offset));
    }
    SubTextureReader reader(*this);
    // When an element throws, the regions added before it stay in the atlas.
    document.traverse(reader);
}

void TextureAtlas::addRegion(std::string_view name, const Rectangle& region, std::optional<Rectangle> frame,
                             bool rotated, float density) {
    // A repeated name replaces the earlier region; whoever holds the old subtexture keeps it.
    _subTextures.insert_or_assign(std::string(name),
                                  make<SubTexture>(_texture, region, false, frame, rotated, density));
}

void TextureAtlas::removeRegion(std::string_view name) {
    const auto found = _subTextures.find(name);
    if (found != _subTextures.end()) {
        _subTextures.erase(found);
    }
}

void TextureAtlas::addPage(Ref<TextureAtlas> page) {
    // Names that already exist here win over the page's. This copies the entries once, so regions
    // added to the page afterwards don't appear here.
    _subTextures.insert(page->_subTextures.begin(), page->_subTextures.end());
    _morePages.push_back(std::move(page));
}

Ref<SubTexture> TextureAtlas::getTexture(std::string_view name) const {
    const auto found = _subTextures.find(name);
    return found == _subTextures.end() ? nullptr : found->second;
}

std::optional<Rectangle> TextureAtlas::getRegion(std::string_view name) const {
    const Ref<SubTexture> texture = getTexture(name);
    // No value means that the name is unknown.
    return texture ? texture->region() : std::nullopt;
}

std::optional<Rectangle> TextureAtlas::getFrame(std::string_view name) const {
    const Ref<SubTexture> texture = getTexture(name);
    // No value can mean an unknown name or a region without a frame.
    return texture ? texture->frame() : std::nullopt;
}

std::vector<std::string> TextureAtlas::getNames(std::string_view prefix) const {
    std::vector<std::string> names;
    // Names with the same prefix are neighbours, so the loop starts at the first and stops at the
    // first that differs. The order is by character: "run_10" comes before "run_2". An empty
    // prefix yields all names.
    for (auto i = _subTextures.lower_bound(prefix); i != _subTextures.end() && i->first.starts_with(prefix); ++i) {
        names.push_back(i->first);
    }
    return names;
}

std::vector<Ref<SubTexture>> TextureAtlas::getTextures(std::string_view prefix) const {
    std::vector<Ref<SubTexture>> textures;
    for (const std::string& name : getNames(prefix)) {
        // The names have just been taken from the map, so find() always succeeds, and the textures
        // come in the order of getNames().
        textures.push_back(_subTextures.find(name)->second);
    }
    return textures;
}

}  // namespace game::display
