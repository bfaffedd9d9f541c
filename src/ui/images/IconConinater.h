#pragma once

#include <string>

#include "assets/CoreLoaderBase.h"
#include "display/tree/DisplayObjectContainer.h"

namespace game::ui {

/// Shows one icon by its name, fitted into a box: from an atlas where the rewards' icon helper knows the name, else
/// loaded by it.
class IconConinater : public display::DisplayObjectContainer {
public:
    struct Options {
        bool isMarket = false;  ///< for subclasses
        bool isLargeBooster = false;
        bool isForceImageLoader = false;
    };

    /// An empty name leaves the container empty.
    virtual void updateByName(const std::string& icon) { updateInternal(icon, false); }
    virtual void updateByUrl(const std::string& icon) { updateInternal(icon, false); }
    bool hasIcon() const { return _icon != nullptr; }

    // These two apply to the icons shown afterwards.
    void setDefaultPivots(std::string_view hAlign, std::string_view vAlign);
    void setIconOptions(const Options& options) { _options = options; }

    /// The icon is scaled up or down until it fills the box on its tighter side; with 0 it keeps its size.
    void targetSize(float targetW, float targetH);
    /// Adds a red "-3" to the left of the icon.
    void updateCount(int value);

protected:
    void updateInternal(const std::string& icon, bool constructResUrl);
    /// The texture of a name that the icon helper doesn't know; empty where there is none.
    virtual std::string updateInternalGetAnotherTexture(const std::string& /*icon*/) const { return {}; }
    virtual std::string getUrl(const std::string& /*icon*/) const { return {}; }

    Point target() const { return _target; }

    Options _options;
    Point _target;
    bool _isIconAsClassName = false;  ///< the icon's name is that of its texture
    std::string _atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS;

private:
    std::string textureNameOf(const std::string& icon) const;
    void updateScale();

    Ref<DisplayObject> _icon;
    std::string _currentIcon;
    std::string _hAlign = "center";
    std::string _vAlign = "center";
};

}  // namespace game::ui
