/*
 * Draws distance-field letters by giving each field's renderer the band of distances over which
 * the letter's edge fades, and a second band for a glow or shadow. construct() prepares two sets
 * of materials, and the field's style decides between them. The Scenery's juggler runs
 * advanceTime(), which calls applyStyle() again for a listed field whose global scale has changed
 * noticeably. The list holds plain pointers, so a field must be removed before it is destroyed.
 */
#include "display/text/SdfBitmapFont.h"

#include <bit>
#include <stdexcept>

#include "display/drawing/Color.h"
#include "display/drawing/MaterialManager.h"
#include "display/text/TextField.h"
#include "display/tree/Scenery.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"

namespace game::display {

namespace {

/// The distance values between which an edge fades in. The letter's own edge is at 0.5, and larger values lie inside.
struct Band {
    // These defaults remain for the effect of a field without glow or shadow: the band then lies
    // at the inner end of the range, and its width isn't 0.
    float low = 1;
    float high = 1;
    float width = 1;

    static Band between(float low, float high) { return {low, high, high - low}; }
};

/// The shaders' "_EdgeParams". Its rows are: the letter, its effect, unused, and the shadow's offset.
engine::Matrix4 edgeParams(const Band& letter, const Band& effect, engine::Vec2 shadow) {
    // Each Vec4 is a column, so the rows run across them: the first is the letter's low, high and
    // width, then 3. The cast keeps the memory order, so Matrix4 must be stored by columns.
    const std::array<engine::Vec4, 4> columns{{{letter.low, effect.low, 0, shadow.x},
                                               {letter.high, effect.high, 0, shadow.y},
                                               {letter.width, effect.width, 0, 0},
                                               {3, 1, 0, 1}}};
    return std::bit_cast<engine::Matrix4>(columns);
}

bool isA(std::string_view type, const std::optional<TextStyle>& style) {
    return style && style->type == type;
}

/// Some drivers of this version can't draw the shadow's shader.
bool canDrawShadows() {
    return engine::Engine::current().device().systemVersion != "android 15";
}

}  // namespace

void SdfBitmapFont::construct() {
    // Written as a negation so that it also refuses a missing outline, as an empty optional is
    // less than any number. outline() relies on this, and applyStyle() divides by it.
    if (!(description().outline > 0)) {
        throw std::invalid_argument("Font: <info> must have an outline above 0 for distances");
    }
    BitmapFont::construct();
    _materialManager->setShader(Scenery::SHADER_FONT_SDF);
    _shadowMaterialManager =
        createMaterials(canDrawShadows() ? Scenery::SHADER_FONT_SDF_SHADOW : Scenery::SHADER_FONT_SDF);
    Scenery::current->juggler.add(this);
}

void SdfBitmapFont::dispose() {
    BitmapFont::dispose();
    leaveJuggler();
    _shadowMaterialManager->dispose();
}

void SdfBitmapFont::removeManagedTextfield(TextField* field) {
    std::erase_if(_objects, [field](const Drawn& drawn) { return drawn.field == field; });
}

void SdfBitmapFont::updateMaterialForTextfield(TextField& field) {
    MaterialManager& manager =
        isA(TextStyle::STYLE_SHADOW, field.style()) ? *_shadowMaterialManager : *_materialManager;
    field.renderer().setMaterial(manager.getSharedMaterial(field.blendMode(), field.maskId()));
}

float SdfBitmapFont::getXAdvanceFromStyle(const std::optional<TextStyle>& style) const {
    // A blur of 9 with an outline of 6 gives min(9, 6) / 3 = 2.
    return isA(TextStyle::STYLE_GLOW, style) ? std::min(style->blur, outline()) / 3 : 0;
}

void SdfBitmapFont::advanceTime(float) {
    constexpr float VISIBLE_CHANGE = 0.01F;  // a turning text's scale also varies by rounding, in every frame
    for (Drawn& drawn : _objects) {
        // A skipped field keeps its old lastScale, so a change made while it was hidden is noticed
        // once it is active again.
        if (!drawn.field->sceneObject().isActiveInHierarchy()) {
            continue;
        }
        const float scale = std::abs(drawn.field->globalScaleX());
        // The limit is relative: from a scale of 2, changes up to 0.02 are ignored. Slow drift
        // still adds up, because lastScale moves only when the style is applied. A new entry
        // starts at 0, so any scale but 0 counts as a change.
        if (std::abs(scale - drawn.lastScale) > VISIBLE_CHANGE * drawn.lastScale) {
            drawn.lastScale = scale;
            applyStyle(*drawn.field);
        }
    }
}

void SdfBitmapFont::applyStyle(TextField& field) {
    const float letterScale = field.realFontSize() / size();
    const float scale = letterScale * std::abs(field.globalScaleX());
    // Also true for NaN; the divisions by scale below need a positive number.
    if (!(scale > 0)) {
        return;  // there is nothing to see
    }
    // Larger text gets a narrower band: at scale 1 the softness is about 0.083, so the edge fades
    // from 0.417 to 0.583; at scale 2 it is half that.
    const float softness = 0.25F / (scale * 3);
    const Band letter = Band::between(0.5F - softness, 0.5F + softness);
    Band effect;
    engine::Vec2 shadow;
    engine::MaterialProperties properties;
    if (const std::optional<TextStyle>& style = field.style()) {
        properties.set("_EffectColor", Color::toTarnColor(style->color, 1));
        const float blur = std::min(style->blur, outline());
        // How far the effect extends beyond the letter, as a distance value. Blur 3, outline 6 and
        // letterScale 0.5 give 0.5 * 0.25 / 0.5 = 0.25.
        const float reach = blur / outline() * 0.25F / letterScale;
        if (style->type == TextStyle::STYLE_GLOW) {
            const float wider = std::min(0.5F, reach);
            // The letter's band moved outwards. The two different floors keep the band's width
            // above 0 even where the difference is negative.
            effect = Band::between(std::max(letter.low - wider, 0.01F), std::max(letter.high - wider, 0.1F));
        } else if (style->type == TextStyle::STYLE_SHADOW) {
            // Blur 1 and strength 300 give 0.5, which puts the upper end of the shadow's band at
            // letter.high; 1 puts it a full reach above that, and 0 a full reach below.
            const float softer = style->strength > 0 ? std::clamp(style->blur * 150 / style->strength, 0.0F, 1.0F) : 1;
            effect = Band::between(std::max(letter.low - reach, 0.01F),
                                   std::max(letter.high - reach + 2 * reach * softer, 0.1F));
            // Never negative, since blur is at most the outline; clamp() needs that. The more of
            // the outline the blur takes, the less the shadow can be shifted.
            const float room = outline() - blur;
            const engine::Texture& page = *texture()->texture();
            shadow = {-std::clamp(style->x / scale, -room, room) / static_cast<float>(page.width()),
                      std::clamp(style->y / scale, -room, room) / static_cast<float>(page.height())};
        }
    }
    properties.set("_EdgeParams", edgeParams(letter, effect, shadow));
    field.renderer().setProperties(std::move(properties));
}

}  // namespace game::display
