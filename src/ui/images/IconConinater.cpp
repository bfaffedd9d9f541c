/*
 * Shows one icon at a time. A new name removes the former icon, is looked up as an atlas texture
 * and otherwise goes to an image loader, and the result is scaled to the target box. A loaded
 * picture may arrive later, so the loader calls updateScale() again by itself.
 */
#include "ui/images/IconConinater.h"

#include <algorithm>

#include "ui/elements/UITextField.h"
#include "ui/images/AtlasManager.h"
#include "ui/images/IRewardsIconHelper.h"
#include "ui/images/ImageLoader.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::ui {

void IconConinater::setDefaultPivots(std::string_view hAlign, std::string_view vAlign) {
    _hAlign = hAlign;
    _vAlign = vAlign;
}

void IconConinater::targetSize(float targetW, float targetH) {
    _target = {targetW, targetH};
    updateScale();
}

void IconConinater::updateInternal(const std::string& icon, bool constructResUrl) {
    // The same name is not built again, even if the options or pivots have changed since.
    if (icon == _currentIcon) {
        return;
    }
    if (const Ref<DisplayObject> shown = std::exchange(_icon, nullptr)) {
        shown->removeFromParent(true);
    }
    _currentIcon = icon;
    if (icon.empty()) {
        return;
    }
    if (const std::string textureName = textureNameOf(icon); !textureName.empty()) {
        _icon = make<display::Image>(AtlasManager::getTexture(_atlasName, textureName));
        _icon->alignPivot(_hAlign, _vAlign);
    } else {
        const auto loader = make<ImageLoader>(constructResUrl ? getUrl(icon) : icon,
                                              ImageLoaderOptions{.onLoaded = {this, &IconConinater::updateScale}});
        loader->alignImagePivot(_hAlign, _vAlign);
        _icon = loader;
    }
    addChild(_icon);
    // Also serves a picture that arrived while the loader was being made: _icon was not yet set
    // then, so the loader's callback found nothing to scale.
    updateScale();
}

std::string IconConinater::textureNameOf(const std::string& icon) const {
    if (_options.isForceImageLoader) {
        return {};
    }
    const IRewardsIconHelper& helper = IRewardsIconHelper::getInstance();
    // The large booster option goes before _isIconAsClassName, which is not consulted when both
    // are set. An empty result falls through to the helper's general lookup, then to the subclass;
    // if that is empty too, the caller uses the loader.
    std::string name = _options.isLargeBooster ? helper.getBoosterLargeIcon(icon) : _isIconAsClassName ? icon : "";
    if (name.empty()) {
        name = helper.getIcon(icon, true);
    }
    return name.empty() ? updateInternalGetAnotherTexture(icon) : name;
}

void IconConinater::updateScale() {
    if (!_icon) {
        return;
    }
    // Width and height must be read unscaled, or a second call would build on the first one's
    // scale. A 200 by 50 picture in a 100 by 100 box gets min(0.5, 2) = 0.5.
    _icon->setScale(1);
    if (_target.x != 0 && _target.y != 0 && _icon->width() != 0 && _icon->height() != 0) {
        _icon->setScale(std::min(_target.x / _icon->width(), _target.y / _icon->height()));
    }
}

void IconConinater::updateCount(int value) {
    constexpr float BOX_WIDTH = 150;
    constexpr float BOX_HEIGHT = 50;
    constexpr float GAP = 38;
    const auto count = make<UITextField>(BOX_WIDTH, BOX_HEIGHT, "-" + std::to_string(value),
                                         BitmapFontsManager::getInstance().defaultFont(), 50.0F, 0xFF4030);
    count->setVAlign("center");
    count->setHAlign("right");
    count->setAutoScale(true);
    // Puts the box at x -188, so its right edge, where the digits end, is 38 to the left of the
    // origin. The y of -25 centres it on the origin.
    count->setX(-(BOX_WIDTH + GAP));
    count->setY(-BOX_HEIGHT / 2);
    addChild(count);
}

}  // namespace game::ui
