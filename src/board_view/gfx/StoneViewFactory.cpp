#include "board_view/gfx/StoneViewFactory.h"

#include "board_view/gfx/AnimatedSuperGfx.h"
#include "board_view/gfx/ArmatureMultilevelGfx.h"
#include "board_view/gfx/SimpleStoneGfx.h"
#include "match3/board/GameStone.h"

namespace game::board_view::StoneViewFactory {

using match3::StoneType;

Ref<BaseStoneGfx> getView(const StoneType* stoneType) {
    if (const MultilevelLook* const look = MultilevelLook::of(stoneType)) {
        return make<ArmatureMultilevelGfx>(*look);
    }
    if (stoneType == StoneType::SUPER) {
        return make<AnimatedSuperGfx>();
    }
    return make<SimpleStoneGfx>();
}

bool isCompatible(const BaseStoneGfx& view, const StoneType* stoneType) {
    if (const MultilevelLook* const look = MultilevelLook::of(stoneType)) {
        const auto* const multilevel = dynamic_cast<const ArmatureMultilevelGfx*>(&view);
        return multilevel && multilevel->look().figure == look->figure;
    }
    return typeid(view) == (stoneType == StoneType::SUPER ? typeid(AnimatedSuperGfx) : typeid(SimpleStoneGfx));
}

void update(BaseStoneGfx& view, const match3::GameStone& stone) {
    view.setStone(stone);
    view.setDefaulLayer(getDeafaultLayer(stone));
    view.setLevel(stone.getLevel());
}

StoneSubLayer getDeafaultLayer(const match3::GameStone& stone) {
    const StoneType* const type = stone.ownKind();
    if (!stone.notBlocked()) {
        return StoneSubLayer::Middle;  // beneath its covers
    }
    if (type == StoneType::CHEST) {
        return StoneSubLayer::Top;
    }
    if (type == StoneType::WOLF) {
        return StoneSubLayer::Motion;
    }
    const bool reachesOverItsCell = stone.effect() == match3::StoneEffect::CLIMB || type->rune ||
                                    type == StoneType::PLATFORM_BTN || type == StoneType::PLATFORM_LEVER;
    return reachesOverItsCell ? StoneSubLayer::Lever : StoneSubLayer::Middle;
}

}  // namespace game::board_view::StoneViewFactory
