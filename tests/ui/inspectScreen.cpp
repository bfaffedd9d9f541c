#include "tests/ui/inspectScreen.h"

#include <fmt/format.h>

#include <regex>
#include <stdexcept>

#include "assets/CoreLoaderBase.h"
#include "display/text/TextField.h"
#include "display/tree/Sprite.h"
#include "display/tree/Stage.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/templates/UIOrientation.h"
#include "ui/templates/UITemplateManager.h"

namespace game::ui {

namespace {

/// As a part of the window's shorter side: 8 pixels on a phone of 360.
constexpr float SMALLEST_LETTERS = 8.0F / 360;
constexpr float MOST_SHRINKING = 2.0F / 3;
constexpr float TOLERANCE = 4;
/// Its sparks may leave the screen.
constexpr std::string_view FIREWORK = "salute";
/// So may the stars that the cheering heroine throws.
constexpr std::string_view CHEERING = "animation_MainCharacter__lastActionToWin";

struct Inspector {
    void inspect(display::DisplayObject& object, const std::string& parentPath, bool isClipped) {
        if (!object.visible() || object.alpha() == 0 || object.name() == FIREWORK || object.name() == CHEERING) {
            return;
        }
        const std::string path = parentPath + (parentPath.empty() || object.name().empty() ? "" : ".") + object.name();
        auto* const text = dynamic_cast<display::TextField*>(&object);
        auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&object);
        auto* const sprite = dynamic_cast<display::Sprite*>(&object);
        if (text && !text->text().empty()) {
            inspectText(*text, path);
        }
        if (container && !text && container->numChildren() > 0) {
            for (int i = 0; i < container->numChildren(); ++i) {
                inspect(*container->getChildAt(i), path, isClipped || (sprite && sprite->clipRect()));
            }
        } else if (!isClipped) {
            inspectPlace(object.getBounds(display::Stage::globalStage), path);
        }
    }

    void inspectPlace(const Rectangle& place, const std::string& path) {
        const bool isBackground = place.width >= width || place.height >= height;
        const bool isInside = place.x >= -TOLERANCE && place.y >= -TOLERANCE && place.right() <= width + TOLERANCE &&
                              place.bottom() <= height + TOLERANCE;
        if (!isInside && !isBackground && !place.isEmpty()) {
            faults.push_back(fmt::format("{} is off the screen, at {:.0f},{:.0f}", path, place.x, place.y));
        }
    }

    void inspectText(display::TextField& text, const std::string& path) {
        static const std::regex KEY(R"([a-zA-Z]+_\w+)");
        const auto report = [&](std::string_view what) {
            faults.push_back(fmt::format("{} (\"{}\") {}", path, text.text(), what));
        };
        text.redraw();
        const Rectangle letters = text.textBounds();
        const Rectangle box = text.getBounds(&text);
        if (std::regex_match(text.text(), KEY)) {
            report("has no translation");
        } else if (letters.isEmpty() || letters.width > box.width + TOLERANCE ||
                   letters.height > box.height + TOLERANCE) {
            report("is cut off");
        } else if (text.realFontSize() < text.fontSize() * MOST_SHRINKING) {
            report(fmt::format("has shrunk from {} to {}", text.fontSize(), text.realFontSize()));
        } else if (text.realFontSize() * text.globalScaleX() < std::min(width, height) * SMALLEST_LETTERS) {
            report("is too small to read on a phone");
        }
    }

    float width = static_cast<float>(display::Stage::globalStage->stageWidth);
    float height = static_cast<float>(display::Stage::globalStage->stageHeight);
    std::vector<std::string> faults;
};

}  // namespace

std::vector<std::string> inspectScreen(display::DisplayObject& screen) {
    Inspector inspector;
    inspector.inspect(screen, "", false);
    return inspector.faults;
}

std::vector<std::string> checkBindingsInEveryVariant(display::DisplayObject& screen) {
    std::vector<std::string> errors;
    if (auto* const oriented = dynamic_cast<UIOrientation*>(&screen)) {
        const TemplateVariants all = oriented->templates();
        for (const std::string& name :
             {all.socialLandscape, all.socialPortrait, all.mobileLandscape, all.mobileLandscape4x3,
              all.mobileLandscape16x10, all.mobilePortrait, all.mobilePortrait3x4, all.mobilePortrait10x16}) {
            try {
                if (!name.empty()) {
                    oriented->buildOrUpdateUI(UITemplateManager::getInstance().getTemplateData(all.library, name));
                }
            } catch (const std::exception& error) {
                return {error.what()};
            }
        }
        oriented->onResize();
    }
    auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&screen);
    for (int i = 0; container && i < container->numChildren(); ++i) {
        const std::vector<std::string> below = checkBindingsInEveryVariant(*container->getChildAt(i));
        errors.insert(errors.end(), below.begin(), below.end());
    }
    return errors;
}

void switchLanguage(test::Player& player, const std::string& language) {
    shell::ApplicationConfig::getInstance().setServerLang(language);
    assets::CoreLoaderBase& loader = *assets::CoreLoaderBase::getInstance();
    if (loader.isNeedLoadLanguage()) {
        loader.loadLanguage();
        loader.loader()->start();
    }
    if (!player.waitFor([&] { return services::T::currentLang() == language; })) {
        throw std::runtime_error("The language " + language + " did not load");
    }
}

}  // namespace game::ui
