#pragma once

#include <vector>

#include "display/drawing/MaterialManager.h"
#include "display/tree/BaseLayer.h"

namespace game::display {

class EnterFrameHelper;
class FragmentFilter;
class Touch;

/// The root of the display tree. Each frame it dispatches touches and the enter-frame event, and redraws invalidated
/// objects.
class Stage : public BaseLayer {
public:
    static constexpr int FIRST_DRAW_INDEX = -32768;

    inline static Stage* globalStage = nullptr;      ///< null while no stage exists
    inline static int CURRENT_Z = FIRST_DRAW_INDEX;  ///< the last draw index assigned while a layer is being sorted

    int stageWidth = 0;  ///< pixels
    int stageHeight = 0;

    bool availableInflateClickRect = false;  ///< a touch that hits no button may be retried with enlarged hit areas
    bool inflateClickRect = false;           ///< set during such a retry
    bool touchesCovered = false;             ///< something that isn't in the tree lies over it and takes the touches

    /// Called in each frame before the listeners.
    Delegate<void()> onEnterFrameDelegate;

    Stage();
    ~Stage() override;
    void construct() override;
    void dispose() override;

    /// Takes a stencil id from 1 to 255; 0 when all are in use. MaskId returns it automatically.
    uint8_t requestMask();
    void releaseMask(uint8_t id);

    /// The materials of everything without a texture, and of masks.
    const Ref<MaterialManager>& quadMaterialManager() const { return _quadMaterialManager; }
    const Ref<MaterialManager>& maskMaterialManager() const { return _maskMaterialManager; }

    /// Schedules updateTarnLayers() before the next frame is drawn.
    void invalidateLayers() { _layersInvalid = true; }
    /// Gives each layer its place in the draw order: parents first, then their content from below.
    void updateTarnLayers();

    /// Registers the filter to render in each late pass, after everything else.
    void addFilter(FragmentFilter* filter);
    void removeFilter(const FragmentFilter* filter) { std::erase(_filters, filter); }

    void onTouches(const std::vector<Ref<Touch>>& touches);
    /// Where the newest touch began.
    Point globalTouch() const { return _hitPoint; }
    DisplayObject* hitTest(Point point, bool forTouch) override;
    /// Whether a press that hits the target now is only the second half of a double click. Players double-click out of
    /// habit, and the first click may bring up something new in that place, which they can't have meant. A target that
    /// takes no double clicks waits for a pause, however often it is pressed.
    bool isStrayPress(Point place, const DisplayObject* target) const;
    /// Says that this object has acted on the newest press, of which it knows from the stage. Otherwise the second half
    /// of a double click would count for whatever else listens to the stage.
    void ascribePress(const DisplayObject& taker);

    /// The enter-frame pass. After an exception it reports the error and never runs again.
    void onEnterFrame();
    /// The late pass. An object whose redraw fails is logged once and skipped; all others are redrawn.
    void onLateUpdate();

    bool isElementActive(const DisplayObject* element) const;
    float dpi() const;

private:
    friend class DisplayObject;

    struct Press {
        Point place;
        double time;                      // seconds since the scene was loaded
        Weak<const DisplayObject> taker;  // the innermost object there that listened to touches
        bool isStray;
    };

    void notePress(Point place, const DisplayObject* target, bool isStray);
    void redrawAll();
    void clearRedrawQueue();
    /// Call from the handler that caught the error.
    static void reportFailedRedraw(DisplayObject& object);
    static std::string getRedrawObjectErrorInfo(const DisplayObject& object);

    std::vector<DisplayObject*> _onRedraw;  // null where one left the queue
    std::vector<FragmentFilter*> _filters;
    std::vector<uint8_t> _masks;  // free stencil ids; the last is used next
    bool _layersInvalid = false;
    bool _enterFrameSuccess = true;
    bool _saidNoMaskLeft = false;
    Point _hitPoint;
    std::vector<Press> _lastPresses;  // several, because two hands may take turns
    Ref<MaterialManager> _quadMaterialManager;
    Ref<MaterialManager> _maskMaterialManager;
    Ref<EnterFrameHelper> _enterFrameHelper;
};

}  // namespace game::display
