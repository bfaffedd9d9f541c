#include "tests/ui/inspectScreen.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <regex>
#include <set>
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

constexpr float MOST_SHRINKING = 2.0F / 3;
constexpr float TOLERANCE = 4;
/// Its sparks may leave the screen.
constexpr std::string_view FIREWORK = "salute";
/// So may the stars that the cheering heroine throws.
constexpr std::string_view CHEERING = "animation_MainCharacter__lastActionToWin";
/// An animation, whose parts move.
constexpr std::string_view ARMATURE = "Armature";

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
        } else if (path.find(ARMATURE) == std::string::npos &&
                   text.realFontSize() * text.globalScaleX() < std::min(width, height) * smallestFont) {
            report("is too small to read in a small window");
        }
    }

    float smallestFont;
    float width = static_cast<float>(display::Stage::globalStage->stageWidth);
    float height = static_cast<float>(display::Stage::globalStage->stageHeight);
    std::vector<std::string> faults = {};
};

void collectSights(display::DisplayObject& object, const std::string& parentPath, std::vector<Sight>& sights) {
    static const std::regex NUMBER("[0-9]+");
    if (!object.visible() || object.alpha() == 0 || object.name() == ARMATURE) {
        return;
    }
    const std::string path = parentPath + (parentPath.empty() || object.name().empty() ? "" : ".") + object.name();
    auto* const text = dynamic_cast<display::TextField*>(&object);
    auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&object);
    if (container && !text && container->numChildren() > 0) {
        for (int i = 0; i < container->numChildren(); ++i) {
            collectSights(*container->getChildAt(i), path, sights);
        }
        return;
    }
    const Rectangle place = object.getBounds(display::Stage::globalStage);
    if (!place.isEmpty()) {
        sights.push_back(
            {path + (text ? fmt::format(" \"{}\"", std::regex_replace(text->text(), NUMBER, "0")) : ""), place});
    }
}

bool isSame(const Sight& one, const Sight& other) {
    const auto isNear = [](float a, float b) { return std::abs(a - b) <= TOLERANCE / 2; };
    return one.name == other.name && isNear(one.place.x, other.place.x) && isNear(one.place.y, other.place.y) &&
           isNear(one.place.right(), other.place.right()) && isNear(one.place.bottom(), other.place.bottom());
}

/// Sorts the sights by whether `others` has them too. Each of these stands for one.
struct Comparison {
    Comparison(const std::vector<Sight>& sights, const std::vector<Sight>& others) {
        std::set<size_t> taken;
        for (const Sight& sight : sights) {
            size_t i = 0;
            while (i < others.size() && (taken.contains(i) || !isSame(sight, others[i]))) {
                ++i;
            }
            if (i == others.size()) {
                missing.push_back(sight);
            } else {
                taken.insert(i);
                common.push_back(sight);
                places.push_back(i);
            }
        }
    }

    std::vector<Sight> missing;
    std::vector<Sight> common;
    std::vector<size_t> places;  // of the common ones among the others
};

}  // namespace

std::vector<Sight> lookAt(display::DisplayObject& screen, test::Player& player) {
    std::vector<Sight> first;
    collectSights(screen, "", first);
    player.seconds(1.1);
    std::vector<Sight> second;
    collectSights(screen, "", second);
    return Comparison(first, second).common;
}

std::vector<std::string> compareSights(const std::vector<Sight>& before, const std::vector<Sight>& after) {
    std::vector<std::string> differences;
    const auto report = [&](const std::vector<Sight>& sights, std::string_view what) {
        for (const Sight& sight : sights) {
            differences.push_back(fmt::format("{} at {:.0f},{:.0f}, {:.0f} x {:.0f}, {}", sight.name, sight.place.x,
                                              sight.place.y, sight.place.width, sight.place.height, what));
        }
    };
    const Comparison comparison(before, after);
    report(comparison.missing, "is gone");
    report(Comparison(after, before).missing, "is new");
    const std::vector<Sight>& common = comparison.common;
    for (size_t above = 0; above < common.size(); ++above) {
        for (size_t below = 0; below < above; ++below) {
            if (comparison.places[above] < comparison.places[below] &&
                common[above].place.intersects(common[below].place)) {
                differences.push_back(fmt::format("{} now covers {}", common[below].name, common[above].name));
            }
        }
    }
    return differences;
}

std::vector<std::string> inspectScreen(display::DisplayObject& screen, float smallestFont) {
    Inspector inspector{smallestFont};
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
