#pragma once

#include "display/tree/BaseLayer.h"
#include "platform/context/AppContext.h"
#include "shell/layout/GameResizer.h"

namespace game::shell {

/// The fixed stack of layers that all screens are put into. It scales the game to the screen, and keeps what the player
/// reads and presses clear of notches.
class ApplicationLayers : public display::DisplayObjectContainer {
public:
    using Layer = Ref<display::DisplayObjectContainer>;

    // From the back to the front.
    Layer gameLayer;            ///< the main menu and the farm
    Layer fieldLayer;           ///< the board of a level
    Layer treeLayer;            ///< empty
    Layer mapLayer;             ///< the map
    Layer uiLayer;              ///< menus and panels
    Layer clickBlocker;         ///< veils behind dialogs, and covers that block touches while something loads
    Layer dialogLayer;          ///< dialogs
    Layer tutorialMask;         ///< darkens all but the tutorial's target
    Layer tutorialLayer;        ///< the tutorial's messages
    Layer stateLoaderLayer;     ///< covers the change from one screen to the next
    Layer dialogLayerTop;       ///< dialogs that go before others, and the wait screen
    Layer accrualEffectsLayer;  ///< items that fly to the panels
    Layer hintsLayer;           ///< rewards, and the farm's menu
    Layer cursorLayer;          ///< objects attached to the cursor, and short messages; never scaled down

    /// Null while the layers don't exist.
    static ApplicationLayers* getInstance() { return context::AppContext::find<ApplicationLayers>(); }

    explicit ApplicationLayers(Ref<GameResizer> resizer);
    void construct() override;

private:
    Layer addLayer(std::string_view name);
    void resizeHandler(events::Event& event);
    void layOut();

    Ref<GameResizer> _resizer;
};

}  // namespace game::shell
