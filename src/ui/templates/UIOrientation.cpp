/*
 * Picks the template that suits the screen's shape and platform, and rebuilds or just re-places
 * the interface when the screen is resized. onResize() is the center: the resize listener and the
 * setters lead to it, and it chooses a template, works out the scale and then builds or moves. The
 * scale must be known first, because the canvas size is derived from it.
 */
#include "ui/templates/UIOrientation.h"

#include <algorithm>

#include "shell/config/ApplicationConfig.h"

namespace game::ui {

namespace {

/// From this ratio of the shorter side to the longer one, a screen counts as 4 by 3.
constexpr float RATIO_4X3 = 0.74F;

// Returns a reference to one of its arguments, so neither may be a temporary if the result is
// kept. select() passes its own members and thus returns a reference into the TemplateVariants.
const std::string& orElse(const std::string& name, const std::string& fallback) {
    return name.empty() ? fallback : name;
}

}  // namespace

TemplateVariants TemplateVariants::both(std::string_view name, std::string_view library) {
    return {std::string(library), std::string(name) + "_landscape", std::string(name) + "_portrait"};
}

const std::string& TemplateVariants::select(double width, double height, bool isMobile, bool supportsPortrait) const {
    // A square screen counts as landscape.
    const bool isPortrait = width < height && supportsPortrait;
    const std::string& social = isPortrait ? orElse(socialPortrait, socialLandscape) : socialLandscape;
    if (!isMobile) {
        return social;
    }
    if (isPortrait) {
        const bool is3x4 = static_cast<float>(width / height) >= RATIO_4X3;
        // Falls back from the name for the exact ratio to the general mobile one, then to the
        // social one. 768 by 1024 gives 0.75 and takes the 3x4 name; 800 by 1280 gives 0.625 and
        // takes the 10x16 one.
        return orElse(is3x4 ? mobilePortrait3x4 : mobilePortrait10x16, orElse(mobilePortrait, social));
    }
    const bool is4x3 = static_cast<float>(height / width) >= RATIO_4X3;
    return orElse(is4x3 ? mobileLandscape4x3 : mobileLandscape16x10, orElse(mobileLandscape, social));
}

void UIOrientation::construct() {
    UIConstructor::construct();
    _listening = resizer().listen(shell::GameResizer::GAME_RESIZE, {this, &UIOrientation::resizeHandler});
}

void UIOrientation::dispose() {
    // Released first, so that no resize arrives while the base class takes the interface down.
    _listening.release();
    UIConstructor::dispose();
}

void UIOrientation::setTemplates(TemplateVariants templates) {
    _templates = std::move(templates);
    onResize();
}

bool UIOrientation::isMobileTemplate() {
    return shell::ApplicationConfig::getInstance().isMobileOrMobileCanvas() || resizer().isFakeMobile();
}

Ref<const TemplateData> UIOrientation::selectTemplate(double width, double height) const {
    const std::string& name =
        _templates.select(width, height, isMobileTemplate(), shell::ApplicationConfig::getInstance().supportsPortrait);
    return name.empty() ? nullptr : getTemplateData(_templates.library, name);
}

void UIOrientation::onResize() {
    if (disposed()) {
        return;
    }
    onPreResize();
    const int width = widthInUse();
    const int height = heightInUse();
    // Asks again because onPreResize() may have disposed this object.
    const Ref<const TemplateData> data = disposed() ? nullptr : selectTemplate(width, height);
    if (!data) {
        return;
    }
    updateScale(*data);
    // With the same template the objects stay, and the canvas and the root layers alone are
    // adjusted.
    if (data == currentTemplate()) {
        updateScreenSize();
        updatePositions(false);
    } else {
        buildOrUpdateUI(data);
    }
    if (!_useSafeArea) {
        // Moves the origin from the safe area's corner back to the stage's: a uiX of 40 at scaleUI
        // 2 gives -20.
        setX(-static_cast<float>(resizer().uiX()) / resizer().scaleUI());
        setY(-static_cast<float>(resizer().uiY()) / resizer().scaleUI());
    }
    onPostResize(width, height);
}

void UIOrientation::updateScale(const TemplateData& data) {
    const double designWidth = isMobileTemplate() ? data.mobileCanvasWidth : data.canvasWidth;
    const double designHeight = isMobileTemplate() ? data.mobileCanvasHeight : data.canvasHeight;
    if (_autoScale && designWidth >= 1 && designHeight >= 1) {
        // The smaller ratio lets the whole design fit: 1920 by 1080 in an area of 960 by 640 gives
        // 0.5 and about 0.59, so 0.5 is used unless _maxScale is lower. Design sizes below 1 leave
        // the scale unchanged, which also avoids a division by zero.
        _scale = std::min({widthInUse() / designWidth, heightInUse() / designHeight, _maxScale});
    }
}

void UIOrientation::setAutoScale(bool autoScale) {
    if (std::exchange(_autoScale, autoScale) != autoScale && currentTemplate()) {
        onResize();
    }
}

void UIOrientation::setMaxScale(double maxScale) {
    // A new limit matters at once only if it is below the current scale.
    if (std::exchange(_maxScale, maxScale) != maxScale && maxScale < _scale) {
        onResize();
    }
}

}  // namespace game::ui
