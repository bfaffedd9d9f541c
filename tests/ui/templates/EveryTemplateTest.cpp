// Builds every template of content/screens with the samples that its source gives, in both orientations and languages.
// This is also the preview: ./preview runs it with PICTURES=folder, and with SCREENS=regex for the names.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <cstdlib>
#include <regex>
#include <set>

#include "display/drawing/Image.h"
#include "display/drawing/Quad.h"
#include "platform/engine/Files.h"
#include "services/text/T.h"
#include "tests/ui/UIFixture.h"
#include "tests/ui/inspectScreen.h"
#include "ui/images/AtlasManager.h"
#include "ui/templates/UITemplateManager.h"

namespace game::ui {
namespace {

using assets::CoreLoaderBase;
using engine::Picture;

constexpr int SHOT_HEIGHT = 640;
constexpr int LANDSCAPE_WIDTH = 950;
constexpr int PORTRAIT_WIDTH = 360;

/// A template that is shown without the class of its screen.
class PreviewScreen : public UIOrientation {
public:
    /// Finds a template by its name, also without "_landscape" or "_portrait". Null if there is none.
    static Ref<PreviewScreen> of(const std::string& name) {
        for (const char* library : {CoreLoaderBase::DIALOGS, CoreLoaderBase::UI}) {
            const auto files = UITemplateManager::getInstance().getTemplateLibFilesList(library);
            const auto firstOf = [&](std::initializer_list<const char*> endings) {
                for (const char* ending : endings) {
                    if (std::ranges::count(files, name + ending + ".json") > 0) {
                        return name + ending;
                    }
                }
                return std::string();
            };
            if (const std::string wide = firstOf({"", "_landscape", "_portrait"}); !wide.empty()) {
                const auto screen = make<PreviewScreen>();
                screen->setAtlases(CoreLoaderBase::DIALOGS_ATLAS);
                screen->setTemplates({library, wide, firstOf({"", "_portrait"})});
                screen->showSamples(screen->currentTemplate()->layers);
                return screen;
            }
        }
        return nullptr;
    }

    /// A screen fills the window. An item stands in its middle, as large as it would be in a dialog.
    void fitWindow() {
        const std::vector<TemplateLayer>& layers = currentTemplate()->layers;
        if (!layers.empty() && layers[0].hAlignDef) {
            setAutoScale(true);
            return;
        }
        const auto width = static_cast<float>(resizer().uiWidth());
        const auto height = static_cast<float>(resizer().uiHeight());
        const Rectangle bounds = getBounds(this);
        setScale(std::min({width / 860, height / 800, width / bounds.width, height / bounds.height}));
        setX(width / 2 - bounds.center().x * scaleX());
        setY(height / 2 - bounds.center().y * scaleY());
    }

protected:
    Ref<display::SceneryTexture> getExtraTexture(const std::string&, const std::string& textureName) override {
        return AtlasManager::getAtlases(CoreLoaderBase::UI_ATLAS)->getTexture(textureName, true);
    }

private:
    void showSamples(const std::vector<TemplateLayer>& layers) {
        for (const TemplateLayer& layer : layers) {
            DisplayObject* const object = layer.path ? namedObject(*layer.path) : nullptr;
            const std::string value = layer.customParams.substr(layer.customParams.find(':') + 1);
            showSamples(layer.layers);
            if (!object || value.empty()) {
                continue;
            }
            if (layer.customParams == "hidden") {
                object->setVisible(false);
            } else if (auto* const text = dynamic_cast<display::TextField*>(object)) {
                text->setText(layer.customParams.starts_with("key:") ? services::T::text(value, {{"25", "3"}}) : value);
            } else {
                fill(dynamic_cast<DisplayObjectContainer&>(*object), layer, value);
            }
        }
    }

    /// Fills the layer with the sample, which is a picture or another template. The holder of a list gets as many
    /// copies as can be seen.
    void fill(DisplayObjectContainer& container, const TemplateLayer& layer, const std::string& sample) {
        const Ref<PreviewScreen> first = of(sample);
        if (!first) {
            const Ref<display::SceneryTexture> inUiAtlas = getExtraTexture("", sample);
            const auto image = make<display::Image>(
                inUiAtlas ? inUiAtlas : AtlasManager::getTexture(CoreLoaderBase::DIALOGS_ATLAS, sample));
            image->alignPivot();
            container.addChild(image);
            return;
        }
        if (layer.instanceName != "ScrollContainer") {
            container.addChild(first);
            return;
        }
        const Rectangle view{0, 0, static_cast<float>(layer.width), static_cast<float>(layer.height)};
        const Point step{first->currentTemplate()->canvasWidth + 6, first->currentTemplate()->canvasHeight + 6};
        dynamic_cast<display::Sprite&>(container).setClipRect(view);
        for (float y = 0; y < view.height; y += step.y) {
            for (float x = 0; x == 0 || x + step.x / 2 < view.width; x += step.x) {
                const Ref<PreviewScreen> copy = of(sample);
                copy->setX(x);
                copy->setY(y);
                container.addChild(copy);
            }
        }
    }
};

std::set<std::string> wantedTemplates() {
    const char* const wanted = std::getenv("SCREENS");
    std::set<std::string> names;
    for (const char* library : {CoreLoaderBase::DIALOGS, CoreLoaderBase::UI}) {
        for (const std::string& file : UITemplateManager::getInstance().getTemplateLibFilesList(library)) {
            static const std::regex ENDING("(_landscape|_portrait)?\\.json");
            const std::string name = std::regex_replace(file, ENDING, "");
            if (!wanted || std::regex_match(name, std::regex(wanted))) {
                names.insert(name);
            }
        }
    }
    return names;
}

Picture blankPicture(int width, int height) {
    return {width, height, std::vector<std::byte>(static_cast<size_t>(width * height) * 4, std::byte{0xFF})};
}

/// Draws a picture, smaller by a whole factor, with its top-left corner at this place.
void paste(Picture& sheet, const Picture& picture, int left, int top, int factor = 1) {
    const int height = picture.height / factor;
    for (int y = 0; y < height; ++y) {
        for (int byte = 0; byte < picture.width / factor * 4; ++byte) {
            int sum = 0;
            for (int i = 0; i < factor * factor; ++i) {
                const int pixel = (y * factor + i / factor) * picture.width + byte / 4 * factor + i % factor;
                sum += std::to_integer<int>(picture.pixels[pixel * 4 + byte % 4]);
            }
            sheet.pixels[((sheet.height - top - height + y) * sheet.width + left) * 4 + byte] =
                static_cast<std::byte>(sum / (factor * factor));
        }
    }
}

/// Saves the four pictures of each template as NAME.png, and those of twelve templates at a time as sheet-N.png.
void savePictures(const std::map<std::string, Picture>& pictures, const engine::Files& folder) {
    constexpr int COLUMNS = 4;
    constexpr int ROWS = 3;
    constexpr int FACTOR = 3;
    constexpr int WIDTH = (LANDSCAPE_WIDTH + PORTRAIT_WIDTH) / FACTOR + 8;
    constexpr int HEIGHT = 2 * SHOT_HEIGHT / FACTOR + 8;
    std::vector<Picture> sheets;
    int place = 0;
    for (const auto& [name, picture] : pictures) {
        folder.write(name + ".png", picture.toPng());
        if (place == 0) {
            sheets.push_back(blankPicture(COLUMNS * WIDTH, ROWS * HEIGHT));
        }
        paste(sheets.back(), picture, place % COLUMNS * WIDTH, place / COLUMNS * HEIGHT, FACTOR);
        place = (place + 1) % (COLUMNS * ROWS);
    }
    for (size_t i = 0; i < sheets.size() && pictures.size() > 1; ++i) {
        folder.write(fmt::format("sheet-{}.png", i + 1), sheets[i].toPng());
    }
}

/// Whether the template is never shown in this kind of window. That holds for names that end in a ratio of the other
/// orientation, and for the browser's shop on a phone.
bool isForOtherShape(const std::string& name, int width) {
    return width == LANDSCAPE_WIDTH
               ? name.ends_with("_3x4") || name.ends_with("_9x16")
               : name.ends_with("_4x3") || name.ends_with("_16x9") || name.ends_with("Shop_social");
}

using EveryTemplate = UITest;

TEST_F(EveryTemplate, showsItsSamplesWithoutAFault) {
    const char* const folder = std::getenv("PICTURES");
    const std::set<std::string> names = wantedTemplates();
    ASSERT_FALSE(names.empty());
    const auto ground = make<display::Quad>(5000.0F, 5000.0F, 0x35523F);
    layers->fieldLayer->addChild(ground);

    std::map<std::string, Picture> pictures;
    for (const std::string language : {"en", "ru"}) {
        switchLanguage(player, language);
        for (const int width : {LANDSCAPE_WIDTH, PORTRAIT_WIDTH}) {
            resize(width, SHOT_HEIGHT);
            for (const std::string& name : names) {
                if (isForOtherShape(name, width)) {
                    continue;
                }
                SCOPED_TRACE(fmt::format("{}, {}, {} pixels wide", name, language, width));
                const Ref<PreviewScreen> screen = PreviewScreen::of(name);
                ASSERT_NE(screen, nullptr);
                layers->fieldLayer->addChild(screen);
                screen->fitWindow();
                player.frames();
                EXPECT_THAT(inspectScreen(*screen), testing::IsEmpty());
                EXPECT_EQ(log.takeErrors(), "");
                if (folder) {
                    pictures.try_emplace(name, blankPicture(LANDSCAPE_WIDTH + PORTRAIT_WIDTH + 4, 2 * SHOT_HEIGHT + 4));
                    paste(pictures[name], player.picture(), width == LANDSCAPE_WIDTH ? 0 : LANDSCAPE_WIDTH + 4,
                          language == "en" ? 0 : SHOT_HEIGHT + 4);
                }
                screen->removeFromParent(true);
            }
        }
    }
    if (folder) {
        savePictures(pictures, engine::Files(folder));
    }
}

void collectPictures(const std::vector<TemplateLayer>& layers, std::vector<std::string>& pictures) {
    for (const TemplateLayer& layer : layers) {
        // What a button gives, and what a task's own button may cost.
        static const std::set<std::string> NO_PRICES{"FbBonusCoins", "FarmCoinBg", "Price"};
        if (!NO_PRICES.contains(layer.instanceName)) {
            pictures.push_back(layer.textureName);
            collectPictures(layer.layers, pictures);
        }
    }
}

/// Adds a line for each button whose colour isn't that of its sign.
void checkColors(const std::vector<TemplateLayer>& layers, const std::string& screen,
                 std::vector<std::string>& faults) {
    static const std::map<std::string, std::string> COLOR_OF_SIGN{
        {"SignPlay", "ButtonBlue"},   {"SignUp", "ButtonBlue"},          {"SignClose", "RoundRed"},
        {"IconCoin", "ButtonOrange"}, {"IconFarmMoney", "ButtonOrange"}, {"IconRune", "ButtonOrange"}};
    for (const TemplateLayer& layer : layers) {
        checkColors(layer.layers, screen, faults);
        std::vector<std::string> pictures;
        collectPictures(layer.layers, pictures);
        if (layer.type != TemplateLayer::Type::Button || pictures.empty()) {
            continue;
        }
        const std::string& back = pictures.front();
        for (const std::string& picture : pictures) {
            const auto rule = COLOR_OF_SIGN.find(picture);
            if (rule != COLOR_OF_SIGN.end() && back.starts_with(rule->second.substr(0, 5)) && back != rule->second) {
                faults.push_back(fmt::format("{}: {} has {} on {}", screen, layer.instanceName, picture, back));
            }
        }
    }
}

TEST_F(EveryTemplate, givesEachKindOfActionItsColor) {
    std::vector<std::string> faults;
    for (const std::string& name : wantedTemplates()) {
        checkColors(PreviewScreen::of(name)->currentTemplate()->layers, name, faults);
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

}  // namespace
}  // namespace game::ui
