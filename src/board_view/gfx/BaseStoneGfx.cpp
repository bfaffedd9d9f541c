#include "board_view/gfx/BaseStoneGfx.h"

#include "board_view/gfx/MultilevelGfx.h"
#include "board_view/gfx/SimpleStoneGfx.h"
#include "display/tree/Scenery.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

Ref<BaseStoneGfx> BaseStoneGfx::create(const match3::GameStone& stone) {
    Ref<BaseStoneGfx> view;
    if (const MultilevelGfx::Look* const look = MultilevelGfx::lookOf(stone.countsAs())) {
        view = make<MultilevelGfx>(*look);
    } else {
        view = make<SimpleStoneGfx>();
    }
    view->update(stone);
    return view;
}

void BaseStoneGfx::construct() {
    display::Scenery::current->juggler.add(this);
}

void BaseStoneGfx::dispose() {
    leaveJuggler();
    _armature.returnToPool();
    Sprite::dispose();
}

void BaseStoneGfx::advanceTime(float time) {
    _armature.advanceTime(time);
}

void BaseStoneGfx::setGfx(std::string_view id, bool play, std::string_view animation) {
    if (_armature && id == _id && animation == _animation && play == _play) {
        return;
    }
    if (!_armature || id != _id) {
        _armature = ArmaturePoolObject(id, *this, 0);
        _armature.display().setVisible(_gfxVisible);
    }
    _id = id;
    _animation = animation;
    _play = play;
    if (play) {
        _armature.play(animation);
    } else {
        _armature.show(animation);
    }
}

void BaseStoneGfx::setGfxVisible(bool visible) {
    _gfxVisible = visible;
    if (_armature) {
        _armature.display().setVisible(visible);
    }
}

}  // namespace game::board_view
