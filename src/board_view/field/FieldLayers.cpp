/*
 * Gathers the level's layers from the injector into three lists that FieldWrapper uses.
 * fieldLayers() sets the drawing order and tells which layers pan; the other two are lists of cell
 * layers that share work on cells, and their order has nothing to do with drawing. Some layers are
 * only parts of a larger object, such as StoneLayer, EffectsLayer or MotionLayer, whose parts lie
 * at different heights. A new layer that shows something on cells usually needs a place in more
 * than one list.
 */
#include "board_view/field/FieldLayers.h"

#include "board_view/boss/BossViews.h"
#include "board_view/cells/BonusLollipopLayer.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/ClinchLayer.h"
#include "board_view/cells/IceCreamHintLayaer.h"
#include "board_view/cells/PostersLayer.h"
#include "board_view/cells/RuneEscapeLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/field/CellsBackLayer.h"
#include "board_view/field/ClipMaskLayer.h"
#include "board_view/field/FieldBorder.h"
#include "board_view/field/MaskLayer.h"
#include "board_view/hints/GravityHintLayaer.h"
#include "board_view/hints/HintsLayer.h"
#include "board_view/idle/FieldGlow.h"
#include "board_view/idle/FlareLayer.h"
#include "board_view/input/SelectedLayer.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/mechanics/column/ColumnLayer.h"
#include "board_view/mechanics/conveyors/ConveyorLayer.h"
#include "board_view/mechanics/conveyors/ConveyorWaveLayer.h"
#include "board_view/mechanics/milk/FriendHelpLayer.h"
#include "board_view/mechanics/motion/MotionLayer.h"
#include "board_view/mechanics/motion/MotionRoadLayer.h"
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"
#include "board_view/mechanics/swapblocks/SwapblockLayer.h"
#include "board_view/mechanics/teleports/TeleportBaseLayer.h"
#include "board_view/panels/ScoreLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "platform/context/Injector.h"

namespace game::board_view {

// FieldWrapper adds the layers as children in this order, so a later entry covers an earlier one.
// It also moves those that follow the camera and registers them with the visibility controller; a
// layer marked as staying gets neither. FieldBorder, MotionLayer and ConveyorLayer appear more
// than once, with separate layers, because some of what they show must lie under the stones or
// masks and some above.
std::vector<FieldLayer> fieldLayers(context::Injector& level) {
    // The value for followsCamera. The masks are built from the background, which doesn't pan; if
    // they moved with the board, their opening would slide away from the window.
    constexpr bool STAYS = false;
    const StoneLayer& stones = *level.get<StoneLayer>();
    const EffectsLayer& effects = *level.get<EffectsLayer>();
    // The position relative to ClipMaskLayer matters most: what comes before it is cut off at the
    // edge of the active area, while what comes after is drawn over the mask and isn't cut off by
    // it. The front border follows both masks, or they would cover the line along the window's
    // lower edge.
    return {
        // The ground
        {level.get<CellsBackLayer>()},
        {level.get<FieldBorder>()->layerBack},

        // What lies on it
        {level.get<PlatformsLayer>()},
        {level.get<ConveyorLayer>()},
        {level.get<ConveyorWaveLayer>()},
        {level.get<CellsLayer>()},
        {level.get<MotionRoadLayer>()},
        {level.get<PostersLayer>()},
        {level.get<IceLayer>()},
        {level.get<PuddleLayer>()},
        {level.get<InkLayer>()},

        // The stones
        {effects.cellEffects},
        {level.get<ColumnLayer>()},
        {level.get<GravityHintLayaer>()},
        {level.get<TeleportBottomLayer>()},
        {level.get<IceCreamHintLayaer>()},
        {stones.mainLayer},
        {effects.blockerEffects},

        // What covers those that fall in or pass a hole
        {level.get<MaskLayer>(), STAYS},
        {level.get<MotionLayer>()->bottom},
        {level.get<ClipMaskLayer>(), STAYS},
        {level.get<FieldBorder>()->layerFront},

        // Marks, and stones that stand out
        {level.get<TeleportTopLayer>()},
        {level.get<ClinchLayer>()},
        {level.get<SwapblockLayer>()},
        {level.get<ConveyorLayer>()->portals},
        {level.get<ClimbOutLayer>()},
        {level.get<FlareLayer>()},
        {level.get<SelectedLayer>()},
        {level.get<SpecialDropLayer>()},
        {stones.ghostLayer},
        {level.get<MotionLayer>()->top},
        {stones.leverLayer},
        {stones.motionLayer},
        {stones.topLayer},
        {level.get<RuneEscapeLayer>()},
        {level.get<PlatformGlowLayer>()},

        {level.get<FieldGlow>()},
        {level.get<FriendHelpLayer>()},

        // Explosions
        {effects.stoneEffects},
        {effects.overStoneEffects},
        {effects.posterEffects},

        // Over all
        {level.get<HintsLayer>()},
        {level.get<BossViews>()},
        {level.get<ScoreLayer>(), STAYS},
        {level.get<BonusLollipopLayer>()},
        {stones.shuffleLayer},
    };
}

// Holds plain pointers that don't keep the layers alive, so the lists must be dropped before the
// layers go; FieldWrapper::preDestroy() clears them. The layers for sand, net, ink on stones and
// amber are listed here but not in fieldLayers(), so being notified about cells doesn't depend on
// being a direct child of the board.
std::vector<BaseCellLayer*> cellLayersOf(context::Injector& level) {
    const StoneLayer& stones = *level.get<StoneLayer>();
    const EffectsLayer& effects = *level.get<EffectsLayer>();
    return {
        level.get<SpecialDropLayer>().get(),
        level.get<CellsLayer>().get(),
        level.get<PostersLayer>().get(),
        level.get<PlatformsLayer>().get(),
        level.get<IceLayer>().get(),
        level.get<InkLayer>().get(),
        level.get<PuddleLayer>().get(),
        level.get<RuneEscapeLayer>().get(),
        level.get<SwapblockLayer>().get(),
        level.get<ConveyorLayer>().get(),
        level.get<ConveyorLayer>()->portals.get(),
        level.get<MotionRoadLayer>().get(),
        level.get<TeleportBottomLayer>().get(),
        level.get<TeleportTopLayer>().get(),
        level.get<MotionLayer>()->bottom.get(),
        level.get<MotionLayer>()->top.get(),
        level.get<ClimbOutLayer>().get(),
        level.get<ClinchLayer>().get(),
        effects.cellEffects.get(),
        effects.blockerEffects.get(),
        effects.stoneEffects.get(),
        stones.sandLayer.get(),
        stones.netLayer.get(),
        stones.inkElementLayer.get(),
        level.get<ColumnLayer>().get(),
        stones.amberLayer.get(),
    };
}

// Each of these is also in cellLayersOf(). Layers for things that stay put while a conveyor runs,
// such as the conveyors themselves, their portals, the teleports and the columns, are left out;
// adding one would make its items travel with the stones.
std::vector<BaseCellLayer*> conveyorLayersOf(context::Injector& level) {
    const StoneLayer& stones = *level.get<StoneLayer>();
    const EffectsLayer& effects = *level.get<EffectsLayer>();
    return {
        level.get<PostersLayer>().get(), level.get<CellsLayer>().get(),
        level.get<IceLayer>().get(),     level.get<InkLayer>().get(),
        level.get<PuddleLayer>().get(),  stones.sandLayer.get(),
        stones.netLayer.get(),           stones.inkElementLayer.get(),
        stones.amberLayer.get(),         level.get<SpecialDropLayer>().get(),
        effects.cellEffects.get(),       effects.blockerEffects.get(),
        effects.stoneEffects.get(),
    };
}

}  // namespace game::board_view
