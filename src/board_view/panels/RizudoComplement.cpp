#include "board_view/panels/RizudoComplement.h"

#include "board_view/graphics/StoneAssets.h"
#include "display/text/TextField.h"
#include "match3/board/ComplementData.h"
#include "services/scenery/TextStyleHelper.h"
#include "services/text/T.h"

namespace game::board_view {

namespace {

constexpr const char* CLIP = "AnimComplement";
constexpr float GLOW_BEYOND_TEXT = 64;

struct Colors {
    uint32_t letters;
    uint32_t edge;
};
/// By id, from 1: four praises, the boss's turn, the player's, and the level that is won.
constexpr Colors COLORS[] = {{0xE6FF9C, 0x2F7D1C}, {0xD6F6FF, 0x1668B5}, {0xFFE0F6, 0xB0258E}, {0xFFE75E, 0xC2410C},
                             {0xFFD9CF, 0xA31D1D}, {0xE6FF9C, 0x2F7D1C}, {0xFFE75E, 0xB45309}};

}  // namespace

void RizudoComplement::construct() {
    setName("RizudoComplement");
    _clip = ArmaturePoolObject(CLIP, *this);
    if (Sprite* const slot = _clip.slot("TextComp")) {
        slot->addChild(createText());
    }
}

void RizudoComplement::dispose() {
    _clip.returnToPool();
    Sprite::dispose();
}

/// The word, over itself in a darker colour, over a glow.
Ref<display::Sprite> RizudoComplement::createText() const {
    const Colors& colors = COLORS[_data.id - 1];
    const auto createLabel = [&](std::string_view name, uint32_t color) {
        const auto label = make<display::TextField>(
            400.0F, 100.0F, services::T::domainText("complements", _data.textId), _fontName, 60.0F, color);
        label->setName(name);
        label->setAutoScale(true);
        label->setStyle(services::TextStyleHelper::createGlow(5, colors.edge));
        label->alignPivot();
        return label;
    };
    const auto label = createLabel("tfLabel", colors.letters);
    const auto below = createLabel("tfLabel_down", colors.edge);
    below->setY(5);
    const Ref<display::Image> glow = StoneAssets::getInstance()->getImage("praise_glow");
    glow->setName("Glow_1");
    glow->setWidth(label->textBounds().width + GLOW_BEYOND_TEXT);
    glow->setHeight(130);

    const auto text = make<display::Sprite>();
    text->setName("RizudoComplementText");
    text->setScale(2);  // a slot has the scale of the pictures, which have two pixels for one
    text->addChild(glow);
    text->addChild(below);
    text->addChild(label);
    return text;
}

void RizudoComplement::play() {
    _clip.play(CLIP, 1);
    _clip.onComplete({this, &RizudoComplement::onComplete});
}

}  // namespace game::board_view
