/*
 * Checks how template JSON becomes TemplateData, how two templates are compared, which errors bad
 * input raises and which bitmap font a text format gets. The fixture registers JSON with the
 * manager and fetches it back by name, so lookup and parsing are tested together. Instance names
 * carry much of the meaning: anchors, layer type and animation name can come from them, and joined
 * with dots they form the path by which the comparison finds a layer again.
 */
#include <gmock/gmock.h>

#include "tests/ui/UIFixture.h"
#include "ui/templates/BitmapFontsManager.h"
#include "ui/templates/UITemplateManager.h"

namespace game::ui {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

struct TemplateDataTest : UITest {
    Ref<const TemplateData> parse(const std::string& json) {
        // A new name for each call lets one test hold two templates at once, here "1" and "2".
        const std::string name = std::to_string(++count);
        addTemplate(name, json);
        return UITemplateManager::getInstance().getTemplateData(TEMPLATES, name);
    }

    int count = 0;
};

TEST_F(TemplateDataTest, anInstanceNameGivesAnchorsAndType) {
    using Type = TemplateLayer::Type;
    // The first suffix letter is vertical and the second horizontal, so _TR gives Start down and
    // End across. Only the last suffix is cut off: Panel_BR_TL keeps _BR. The JSON says sprite
    // each time, so the other types come from the name, where a leading "animation" wins over a
    // trailing "Button".
    const struct {
        const char* raw;
        const char* name;
        Type type;
        Anchor horizontal, vertical;
    } cases[] = {
        {"ButtonClose_TR", "ButtonClose", Type::Button, Anchor::End, Anchor::Start},
        {"Panel_BR_TL", "Panel_BR", Type::Sprite, Anchor::Start, Anchor::Start},
        {"MyCheckbox_CC", "MyCheckbox", Type::Checkbox, Anchor::Center, Anchor::Center},
        {"animationButton_BC", "animationButton", Type::Animation, Anchor::Center, Anchor::End},
    };
    for (const auto& each : cases) {
        const TemplateLayer layer(Value::map({{"type", "sprite"}, {"instanceName", each.raw}}), "Root.");
        EXPECT_EQ(layer.path, "Root." + std::string(each.name));
        EXPECT_EQ(std::tuple(layer.type, layer.hAlign, layer.vAlign),
                  std::tuple(each.type, each.horizontal, each.vertical))
            << each.raw;
    }
}

TEST_F(TemplateDataTest, readsTextsAnimationsAndOnlyThePathsOfNamedLayers) {
    const auto data = parse(R"({'width': 800, 'layers': [
        {'type': 'text', 'instanceName': 'tfTitle_VB', 'vertAlign': 'top', 'fontFace': 'Any', 'fontColor': '0xff8000',
         'filters': [{'type': 'dropShadow', 'color': '255', 'angle': '0', 'distance': '3', 'blurX': 'wide'}]},
        {'type': 'sprite', 'instanceName': 'animation_CoinBig'},
        {'type': 'sprite', 'layers': [{'type': 'sprite', 'instanceName': '_ignore'}, {'type': 'sprite', 'instanceName': 'Lost'}]}]})");
    const TemplateTextFormat& format = data->layers[0].textFormat;
    // The suffix _VB wins over the 'top' given in vertAlign.
    EXPECT_EQ(std::tuple(format.vertAlign, format.fontName, format.fontColor),
              std::tuple("bottom", "VURodEdar-Azuv", 0xFF8000U));
    // Distance 3 at angle 0 gives the offset (3, 0). The numbers arrive as strings, and the
    // unreadable blur 'wide' becomes 0 instead of an error.
    EXPECT_EQ(std::tuple(format.style->x, format.style->y, format.style->blur, format.style->color),
              std::tuple(3, 0, 0, 255U));
    EXPECT_EQ(data->layers[1].animationName, "CoinBig");
    // _ignore is dropped. Lost stays, but without a path, because its parent has no name.
    ASSERT_EQ(data->layers[2].layers.size(), 1U);
    EXPECT_EQ(data->layers[2].layers[0].path, std::nullopt);
    EXPECT_EQ(data->mobileCanvasWidth, 800);
}

TEST_F(TemplateDataTest, theDifferenceMatchesLayersByPathAndType) {
    const auto before = parse(R"({'layers': [
        {'type': 'sprite', 'instanceName': 'Gone', 'layers': [{'type': 'sprite', 'instanceName': 'B'}]},
        {'type': 'sprite', 'instanceName': 'Kept'}, {'type': 'sprite', 'instanceName': 'Changed'}]})");
    const auto after = parse(R"({'layers': [{'type': 'text', 'instanceName': 'Changed'},
        {'type': 'sprite', 'instanceName': 'Kept_BR', 'layers': [{'type': 'sprite', 'instanceName': 'B'}]}]})");
    const TemplateDifferense difference = after->difference(before.get());
    // A layer whose type changed is removed and created again, so Changed is in both lists. Gone.B
    // and Kept.B are different layers although both end in B. The suffix _BR is no part of the
    // path, so Kept is only updated.
    EXPECT_THAT(difference.layersToRemove, ElementsAre("Changed", "Gone", "Gone.B"));
    EXPECT_THAT(difference.layersToCreate, ElementsAre("Changed", "Kept.B"));
    EXPECT_THAT(difference.layersToUpdate, ElementsAre("Kept"));
}

TEST_F(TemplateDataTest, saysWhatIsWrong) {
    const auto says = [](const char* text) { return ThrowsMessage<std::exception>(HasSubstr(text)); };
    UITemplateManager& manager = UITemplateManager::getInstance();
    EXPECT_THAT([&] { parse("{'layers': [{'type': 'movie'}]}"); }, says("Bad template layer type: movie"));
    EXPECT_THAT([&] { parse("{'width': 1}"); }, says("has no layers"));
    EXPECT_THAT([&] { parse("{'layers': ["); }, says("is no JSON"));
    EXPECT_THAT([&] { manager.getTemplateData(TEMPLATES, "None"); }, says("doesn't have template with name None.json"));
    EXPECT_THAT([&] { manager.getTemplateData("x", "None"); }, says("No lib with name x was registred"));
}

TEST(BitmapFontsManager, prefersTheFaceThenTheNearestSize) {
    const BitmapFontsManager fonts({{"A", "F1", 20}, {"B", "F2", 30}, {"C", "F2", 30}}, {});
    // F3 matches no face and gets the size 30 for 24, although 20 is closer. B and C fit F2
    // equally well, and the first one wins.
    for (const auto& [face, font] : {std::pair("F1", "A"), std::pair("F3", "B"), std::pair("F2", "B")}) {
        TemplateTextFormat format;
        format.fontName = face;
        format.fontSize = 24;
        EXPECT_EQ(fonts.selectBestConfigFor(format).fontName, font);
    }
}

}  // namespace

}  // namespace game::ui
