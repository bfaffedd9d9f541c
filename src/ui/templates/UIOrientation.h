#pragma once

#include <limits>
#include <string>

#include "assets/CoreLoaderBase.h"
#include "ui/templates/UIConstructor.h"

namespace game::ui {

/// The names of a screen's templates, one for each shape of screen. An empty name falls back to the more general one:
///
///     socialLandscape <- mobileLandscape <- mobileLandscape4x3, mobileLandscape16x10
///                     <- socialPortrait <- mobilePortrait <- mobilePortrait3x4, mobilePortrait10x16
struct TemplateVariants {
    /// NAME_landscape and NAME_portrait.
    static TemplateVariants both(std::string_view name, std::string_view library = assets::CoreLoaderBase::DIALOGS);

    /// The name for a screen of this size; empty where there is none.
    const std::string& select(double width, double height, bool isMobile, bool supportsPortrait) const;

    std::string library = assets::CoreLoaderBase::DIALOGS;
    std::string socialLandscape = {};
    std::string socialPortrait = {};
    std::string mobileLandscape = {};
    std::string mobileLandscape4x3 = {};
    std::string mobileLandscape16x10 = {};
    std::string mobilePortrait = {};
    std::string mobilePortrait3x4 = {};
    std::string mobilePortrait10x16 = {};
};

/// A UIConstructor that follows the window: on each resize it chooses its template for the screen's shape, scales
/// itself and rebuilds. Elements that both templates have keep their state. A subclass builds itself like this:
///
///     void Panel::construct() {
///         UIOrientation::construct();
///         setAtlases(CoreLoaderBase::UI_ATLAS);
///         setTemplates(TemplateVariants::both("Panel", CoreLoaderBase::UI));
///     }
class UIOrientation : public UIConstructor {
public:
    void construct() override;
    void dispose() override;

    /// Builds the screen from these, now and from now on.
    void setTemplates(TemplateVariants templates);
    const TemplateVariants& templates() const { return _templates; }

    /// Lays the screen out for the window as it is now.
    virtual void onResize();

    /// With it on, the template's canvas is scaled to fit the screen, up to the largest scale.
    void setAutoScale(bool autoScale);
    void setMaxScale(double maxScale);

    static bool isPortrait() { return resizer().isPortrait(); }
    /// Whether the current template is another than that of a wide screen.
    bool isPortraitTemplate() const { return currentTemplate() != selectTemplate(1000, 500); }
    static bool isMobileTemplate();

protected:
    /// Null where there is none; the screen then stays as it is.
    virtual Ref<const TemplateData> selectTemplate(double width, double height) const;
    virtual void updateScale(const TemplateData& data);

    // Between these two the tree may be rebuilt: the place to save and restore what a view shows.
    virtual void onPreResize() {}
    virtual void onPostResize(int /*width*/, int /*height*/) {}

private:
    void resizeHandler(events::Event& /*event*/) { onResize(); }
    int widthInUse() const { return _useSafeArea ? resizer().uiWidth() : resizer().stageWidth(); }
    int heightInUse() const { return _useSafeArea ? resizer().uiHeight() : resizer().stageHeight(); }

    TemplateVariants _templates;
    Hold _listening;
    bool _autoScale = false;
    double _maxScale = std::numeric_limits<double>::max();
};

}  // namespace game::ui
