/*
 * Builds the whole picture of a board in the level's injector and returns its root. createGraphics
 * first maps what the views may ask for, then constructs the list from graphicComponents and
 * injects into the result. Only after that does it offer the bonus view to the match3 side and
 * report that the board has a picture. The order of these steps matters as much as the order of
 * the list.
 */
#include "board_view/createGraphics.h"

#include "board_view/boosters/BoosterViews.h"
#include "board_view/boss/BossViews.h"
#include "board_view/cells/BonusLollipopLayer.h"
#include "board_view/cells/CellExploderView.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/ClinchLayer.h"
#include "board_view/cells/IceCreamHintLayaer.h"
#include "board_view/cells/PostersLayer.h"
#include "board_view/cells/RuneEscapeLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/effects/ExploderView.h"
#include "board_view/field/BackgroundLayer.h"
#include "board_view/field/CellsBackLayer.h"
#include "board_view/field/ClipMaskLayer.h"
#include "board_view/field/FieldBorder.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/field/MaskLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/heroes/BoosterSwapView.h"
#include "board_view/hints/GoalHints.h"
#include "board_view/hints/GravityHintLayaer.h"
#include "board_view/hints/HintsLayer.h"
#include "board_view/idle/CellAnimations.h"
#include "board_view/idle/FieldAnimations.h"
#include "board_view/idle/FieldGlow.h"
#include "board_view/idle/FlareLayer.h"
#include "board_view/input/CursorManager.h"
#include "board_view/input/InteractiveStoneLayer.h"
#include "board_view/input/SelectedLayer.h"
#include "board_view/mechanics/chest/ChestViews.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/mechanics/climb/ClimbViews.h"
#include "board_view/mechanics/column/ColumnLayer.h"
#include "board_view/mechanics/conveyors/ConveyorLayer.h"
#include "board_view/mechanics/conveyors/ConveyorMoveView.h"
#include "board_view/mechanics/conveyors/ConveyorWaveLayer.h"
#include "board_view/mechanics/flower/FlowerViews.h"
#include "board_view/mechanics/ghost/GhostViews.h"
#include "board_view/mechanics/milk/FriendHelpLayer.h"
#include "board_view/mechanics/motion/MotionLayer.h"
#include "board_view/mechanics/motion/MotionRoadLayer.h"
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"
#include "board_view/mechanics/platforms/PlatformsMoveView.h"
#include "board_view/mechanics/start_boosters/StartBoostersView.h"
#include "board_view/mechanics/swapblocks/SwapblockLayer.h"
#include "board_view/mechanics/swipe/SwipeAutoAnimation.h"
#include "board_view/mechanics/swipe/SwipeViewController.h"
#include "board_view/mechanics/teleports/TeleportBaseLayer.h"
#include "board_view/mechanics/wolf/WolfViews.h"
#include "board_view/panels/BossFlights.h"
#include "board_view/panels/EndBonusView.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/panels/PanelViews.h"
#include "board_view/panels/ScoreLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneViews.h"
#include "board_view/stones/SwapViews.h"
#include "match3/timeline/BoardViews.h"
#include "platform/context/Injector.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

namespace {

using context::Component;

/// The views in the order in which they start. They are destroyed in the reverse order, so the root comes last: it
/// starts when all its layers exist, and is destroyed first.
std::vector<Component> graphicComponents() {
    // These are descriptions, and the views come into being when construct receives them. A new
    // layer has to stand before FieldWrapper, or the root would start without it. createGraphics
    // refers to EndBonusView and FieldWrapper by type afterwards, so neither entry can be dropped
    // on its own.
    return {
        // What lies on the cells
        Component::of<PlatformsLayer>(),
        Component::of<CellsLayer>(),
        Component::of<PostersLayer>(),
        Component::of<IceLayer>(),
        Component::of<PuddleLayer>(),
        Component::of<InkLayer>(),
        Component::of<ColumnLayer>(),
        Component::of<CellExploderView>(),
        Component::of<SpecialDropLayer>(),
        Component::of<ClimbOutLayer>(),
        Component::of<ClinchLayer>(),
        Component::of<RuneEscapeLayer>(),
        Component::of<IceCreamHintLayaer>(),

        // The stones, and what moves them
        Component::of<StoneLayer>(),
        Component::of<StoneViews>(),
        Component::of<SwapViews>(),
        Component::of<ChestViews>(),
        Component::of<ClimbViews>(),
        Component::of<FlowerViews>(),
        Component::of<SwipeViewController>(),
        Component::of<SwipeAutoAnimation>(),
        Component::of<WolfViews>(),
        Component::of<GhostViews>(),  // before ExploderView: it prepares a ghost for its hit

        // Roads, ground that moves, walls and teleports
        Component::of<MotionRoadLayer>(),
        Component::of<MotionLayer>(),
        Component::of<ConveyorLayer>(),
        Component::of<ConveyorWaveLayer>(),
        Component::of<ConveyorMoveView>(),
        Component::of<PlatformsMoveView>(),
        Component::of<PlatformGlowLayer>(),
        Component::of<SwapblockLayer>(),
        Component::of<TeleportBottomLayer>(),
        Component::of<TeleportTopLayer>(),

        // Touches
        Component::of<CursorManager>(),
        Component::of<SelectedLayer>(),
        Component::of<InteractiveStoneLayer>(),
        Component::of<BoosterViews>(),

        // Explosions
        Component::of<EffectKit>(),
        Component::of<EffectsLayer>(),
        Component::of<ExploderView>(),
        Component::of<BonusLollipopLayer>(),

        // What leaves the board: scores, praise, flights to the panels
        Component::of<ScoreLayer>(),
        Component::of<PanelFlights>(),
        Component::of<BossFlights>(),
        Component::of<PanelViews>(),
        Component::of<EndBonusView>(),

        Component::of<StartBoostersView>(),
        // What happens by itself while the player looks
        Component::of<FieldAnimations>(),
        Component::of<CellAnimations>(),
        Component::of<FlareLayer>(),
        Component::of<FieldGlow>(),
        Component::of<FriendHelpLayer>(),
        // Hints and bosses
        Component::of<GoalHints>(),
        Component::of<HintsLayer>(),
        Component::of<GravityHintLayaer>(),
        Component::of<BossViews>(),
        Component::of<BoosterSwapView>(),
        // The board itself
        Component::of<BackgroundLayer>(),
        Component::of<CellsBackLayer>(),
        Component::of<FieldBorder>(),
        Component::of<MaskLayer>(),
        Component::of<ClipMaskLayer>(),
        Component::of<FieldItemsVisibilityController>(),
        Component::of<FieldWrapper>(),
    };
}

}  // namespace

// The look is taken by value and moved into the level. The sounds and the UI are mapped by
// address, so both objects must outlive the level's use of them.
Ref<FieldWrapper> createGraphics(context::Injector& level, BoardLook look, services::SoundManager& sounds,
                                 IGameFieldUI& ui) {
    // Read before the next statement moves the look away; after that, the name in it could no
    // longer be relied on. StoneAssets is a shared instance, so the font applies beyond this
    // level, until something sets it again.
    StoneAssets::getInstance()->fontName = look.fontName;
    // The parameter ends with this function, so the look moves into a shared object that the
    // injector can hold for as long as it needs it.
    level.map<BoardLook>().toValue(std::make_shared<BoardLook>(std::move(look)));
    level.map<services::SoundManager>().toValue(&sounds);
    level.map<IGameFieldUI>().toValue(&ui);
    // The shared StoneAssets may still hold friends from an earlier board. They are reset before
    // the views are constructed; a reset afterwards would also discard whatever the new views had
    // put there.
    StoneAssets::getInstance()->friends().reset();
    // The inner call runs first and builds the views in list order, and its result is then passed
    // on for injection. The mappings above must be in place by now, because a view that asks for
    // the look, the sounds or the UI gets them from this injector.
    level.injectInto(level.construct(graphicComponents()));
    // Code in match3 can ask for its own BonusStateView and reach the EndBonusView from the list,
    // without depending on the board's views.
    level.map<match3::BonusStateView>().toSameAs<EndBonusView>();
    // Set last, when the views exist and the bonus view can be reached through its interface. If
    // anything above throws, the board isn't marked as having a picture.
    level.get<match3::BoardViews>()->setHasPicture();
    // The root was the last to start, so the caller receives it with its layers already built.
    return level.get<FieldWrapper>();
}

}  // namespace game::board_view
