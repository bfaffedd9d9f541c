/*
 * Chooses the view class for a stone type and passes the stone's state on to the view. getView()
 * tries the classes made for particular kinds, then the MultilevelLook table, and falls back to
 * SimpleStoneGfx. isCompatible() goes through the same steps to tell whether an existing view can
 * serve another type, so the two must change together. update() fills a view from its stone,
 * including the layer that getDeafaultLayer() picks, and is followed by beginCreate() to make the
 * result visible.
 */
#include "board_view/gfx/StoneViewFactory.h"

#include <algorithm>
#include <typeindex>

#include "board_view/gfx/AnimatedSuperGfx.h"
#include "board_view/gfx/ArmatureMultilevelGfx.h"
#include "board_view/gfx/IceCreamGfx.h"
#include "board_view/gfx/SimpleStoneGfx.h"
#include "board_view/mechanics/chest/ChestGfx.h"
#include "board_view/mechanics/flower/FlowerGfx.h"
#include "board_view/mechanics/ghost/GhostGfx.h"
#include "board_view/mechanics/gnome/GnomeGfx.h"
#include "board_view/mechanics/ink/InkwellGfx.h"
#include "board_view/mechanics/milk/MilkGfx.h"
#include "board_view/mechanics/motion/MotionGfx.h"
#include "board_view/mechanics/platforms/PlatformTriggerGfx.h"
#include "board_view/mechanics/rune/RuneGfx.h"
#include "board_view/mechanics/swipe/SwipeGfx.h"
#include "board_view/mechanics/water/WaterGfx.h"
#include "board_view/mechanics/wolf/WolfGfx.h"
#include "match3/board/GameStone.h"

namespace game::board_view::StoneViewFactory {

using match3::StoneType;

namespace {

// Ties a kind to its view class twice over: `create` makes a new view, and `type` lets
// isCompatible() recognise an existing one.
struct ViewClass {
    const StoneType* kind;
    std::type_index type;
    Ref<BaseStoneGfx> (*create)();
};

template <class Gfx>
ViewClass viewClass(const StoneType* kind) {
    // The lambda captures nothing, which is what lets it convert to the plain function pointer in
    // ViewClass.
    return {kind, typeid(Gfx), []() -> Ref<BaseStoneGfx> { return make<Gfx>(); }};
}

/// Null for the kinds that have no class of their own: those with only a MultilevelLook, and simple stones.
const ViewClass* ownClassOf(const StoneType* kind) {
    static const ViewClass CLASSES[] = {
        viewClass<AnimatedSuperGfx>(StoneType::SUPER),             //
        viewClass<GhostGfx>(StoneType::GHOST),                     //
        viewClass<GnomeGfx>(StoneType::GNOME),                     //
        viewClass<InkwellGfx>(StoneType::INKWELL),                 //
        viewClass<MilkGfx>(StoneType::MILK),                       //
        viewClass<MotionGfx>(StoneType::MOTION),                   //
        viewClass<PlatformTriggerGfx>(StoneType::PLATFORM_BTN),    //
        viewClass<PlatformTriggerGfx>(StoneType::PLATFORM_LEVER),  //
        viewClass<ChestGfx>(StoneType::CHEST),                     //
        viewClass<FlowerGfx>(StoneType::FLOWER),                   //
        viewClass<IceCreamGfx>(StoneType::ICE_CREAM),              //
        viewClass<RuneGfx>(StoneType::RUNE_BALL),                  //
        viewClass<RuneGfx>(StoneType::RUNE_CLAW),                  //
        viewClass<RuneGfx>(StoneType::RUNE_EYE),                   //
        viewClass<RuneGfx>(StoneType::RUNE_PAW),                   //
        viewClass<SwipeGfx>(StoneType::SWIPE),                     //
        viewClass<WaterGfx>(StoneType::WATER),                     //
        viewClass<WolfGfx>(StoneType::WOLF),                       //
    };
    const auto found = std::ranges::find(CLASSES, kind, &ViewClass::kind);
    return found != std::end(CLASSES) ? found : nullptr;
}

}  // namespace

Ref<BaseStoneGfx> getView(const StoneType* stoneType) {
    // Must come before the MultilevelLook search. GNOME, INKWELL, MILK and WATER are in both
    // tables and would otherwise get the general multilevel view.
    if (const ViewClass* const own = ownClassOf(stoneType)) {
        return own->create();
    }
    if (const MultilevelLook* const look = MultilevelLook::of(stoneType)) {
        return make<ArmatureMultilevelGfx>(*look);
    }
    return make<SimpleStoneGfx>();
}

bool isCompatible(const BaseStoneGfx& view, const StoneType* stoneType) {
    if (const ViewClass* const own = ownClassOf(stoneType)) {
        // Compares the exact class of the object, so a base or derived class doesn't match. The
        // four rune kinds share RuneGfx, so a view of one is accepted for another.
        return own->type == typeid(view);
    }
    if (const MultilevelLook* const look = MultilevelLook::of(stoneType)) {
        const auto* const multilevel = dynamic_cast<const ArmatureMultilevelGfx*>(&view);
        // The class alone is not enough, because the view keeps the look it was made with: one
        // made for "glass" can't show "plate".
        return multilevel && multilevel->look().figure == look->figure;
    }
    return typeid(view) == typeid(SimpleStoneGfx);
}

void update(BaseStoneGfx& view, const match3::GameStone& stone) {
    // The level is set last, so a setStone() that needs the new level has to read it from the
    // stone, as SimpleStoneGfx does.
    view.setStone(stone);
    view.setDefaulLayer(getDeafaultLayer(stone));
    view.setLevel(stone.getLevel());
}

StoneSubLayer getDeafaultLayer(const match3::GameStone& stone) {
    const StoneType* const type = stone.ownKind();
    // Checked before the kinds, so even a chest drops from Top to Middle while it is covered.
    // Middle is below the Sand, Net, Ink and Amber layers.
    if (!stone.notBlocked()) {
        return StoneSubLayer::Middle;  // the stone lies beneath its covers
    }
    if (type == StoneType::CHEST) {
        return StoneSubLayer::Top;
    }
    if (type == StoneType::WOLF) {
        return StoneSubLayer::Motion;
    }
    // Lever lies above the layers of the covers, so these pieces are drawn over covers on
    // neighbouring cells, but still below Motion and Top.
    const bool reachesOverItsCell = stone.effect() == match3::StoneEffect::CLIMB || type->rune ||
                                    type == StoneType::PLATFORM_BTN || type == StoneType::PLATFORM_LEVER;
    return reachesOverItsCell ? StoneSubLayer::Lever : StoneSubLayer::Middle;
}

}  // namespace game::board_view::StoneViewFactory
