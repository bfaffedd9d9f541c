// The template engine: from a template to a display tree, and from there to the fields of a screen class.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/libraries/AtlasArray.h"
#include "platform/tween/Timeline.h"
#include "ui/elements/UIElement.h"
#include "ui/templates/TemplateData.h"
#include "ui/templates/UIConstructorInjector.h"

namespace game::ui {

/// The base of every screen, dialog, panel and list row that is built from a template. buildOrUpdateUI() does this:
///
/// 1. It compares the template with the last one. Layers with a path that both have keep their objects; the others
///    are removed or created. An element is built as the type of the field that is bound to it, and one that is itself
///    a UIConstructor builds its own children.
/// 2. It places each layer at its anchor on the canvas, which is the safe area of the screen in template units.
/// 3. It sets the bound fields (ClassInfo::bind). A field whose layer has gone is emptied.
/// 4. It calls onUIInitialized() (once) and onTemplateChanged() of its elements, children first, and then its own.
///
/// A template that doesn't fit the class, because it lacks a required element or has one of another type, throws
/// std::runtime_error before any hook runs. So hooks may rely on their required fields.
class UIConstructor : public UIElement {
public:
    void dispose() override;

    /// Where image layers find their textures; to be set before the first build.
    void setAtlases(std::string_view alias);
    void setAtlasesArr(Ref<assets::AtlasArray> atlases) { _atlases = std::move(atlases); }

    virtual void buildOrUpdateUI(const Ref<const TemplateData>& data);
    /// Removes all that was built. The next build is a first one again.
    void clean();

    /// Null before the first build.
    const Ref<const TemplateData>& currentTemplate() const { return _currentTemplate; }
    const TemplateLayer* getLayerTemplate(std::string_view path) const;

    int canvasWidth() const { return _canvasWidth; }
    int canvasHeight() const { return _canvasHeight; }
    double uiScale() const { return _scale; }
    void setUiScale(double scale);
    void updateScreenSize();
    /// Places the root layers at their anchors again, or all layers.
    void updatePositions(bool allLayers);

    // The animations that the layers' "tweenParams" describe. Each returns its seconds; 0 where the template has none.
    double playOpenTween();
    double playCloseTween();
    /// Repeats itself until playCloseTween().
    double playIdleTween();
    void playIdleTweenAction() { playIdleTween(); }

protected:
    using Layers = std::span<const TemplateLayer>;

    static Ref<const TemplateData> getTemplateData(std::string_view libName, std::string_view templateName);

    /// The texture of an image layer that the atlases lack; null where there is none.
    virtual Ref<display::SceneryTexture> getExtraTexture(const std::string& instanceName,
                                                         const std::string& textureName);
    /// The object of an animation layer: a playing clip of the library "common".
    virtual Ref<DisplayObject> processAnimation(const TemplateLayer& layer);

    /// The object of a layer that this constructor has built; null where there is none.
    DisplayObject* namedObject(std::string_view path) const;

    /// Adds the steps of one layer's animation to the timeline, `addDelay` seconds later than the template has them,
    /// and returns when they end.
    double tweenLayer(const TemplateLayer& layer, std::string_view animation, tween::Timeline& timeline,
                      double addDelay = 0) const;
    /// The same for these layers and all below them, except closed ones. The animations of the whole template call it
    /// with the root layers, and it calls itself with the children of each layer.
    virtual double tweenLayers(Layers layers, std::string_view animation, tween::Timeline& timeline,
                               double addDelay = 0);
    void killOldTimeline();

    double _scale = 1;
    bool _useSafeArea = true;           ///< else the canvas is the whole stage
    bool _autoCreateAnimations = true;  ///< else animation layers become empty containers
    bool _disableWarnings =
        false;  ///< nested constructors are filled like plain containers, and don't build themselves
    /// Layers that the animations of the whole template leave out, with all below them.
    TemplateDifferense::Paths _closedLayers;

private:
    using Built = Ref<DisplayObject>;

    const UIConstructorInjector& uiInjector() const { return UIConstructorInjector::getInjector(classInfo()); }
    Object* ownerOf(const UIConstructorInjectionPoint& point);

    void removeDifferentLayers(const TemplateDifferense::Paths& paths);
    void unbind(const std::string& path);
    void buildLayers(Layers layers, DisplayObjectContainer& parent);
    Built createOrUpdateLayer(const Built& existing, const TemplateLayer& layer);
    template <class Wanted, class Plain>
    Ref<DisplayObjectContainer> containerFor(const Built& existing, const TemplateLayer& layer) const;
    Built processContainer(const Ref<DisplayObjectContainer>& container, const TemplateLayer& layer);
    Ref<display::SceneryTexture> textureFor(const TemplateLayer& layer);
    void updateLayerPositions(DisplayObject& object, const TemplateLayer& layer) const;
    void internalUpdatePositions(Layers layers, bool allLayers);
    void updateInjections();
    void checkRequiredBindings();
    void callCallCallbacks();

    double playTemplateTween(std::string_view animation);

    Ref<assets::AtlasArray> _atlases;
    Ref<const TemplateData> _currentTemplate;
    TemplateDifferense _difference;
    std::map<std::string, Built, std::less<>> _namedObjects;
    std::vector<std::string> _namedObjectsOrder;  // children before their parents
    std::vector<Built> _nonameObjects;
    int _canvasWidth = 0;
    int _canvasHeight = 0;
    bool _buildsItsChildren = false;  // as a layer of another constructor
    tween::Timeline _currentTimeLine;
};

}  // namespace game::ui
