/*
 * Puts a friend's face behind the armature of a milk bubble. setStone picks the texture,
 * beginCreate makes the picture from it, and stoneLevel takes the picture away at level 0.
 */
#include "board_view/mechanics/milk/MilkGfx.h"

#include "board_view/graphics/StoneAssets.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

MilkGfx::MilkGfx() : ArmatureMultilevelGfx(*MultilevelLook::of(match3::StoneType::MILK)) {}

void MilkGfx::setStone(const match3::GameStone& stone) {
    _friendTexture = StoneAssets::getInstance()->friends().faceOf(stone);
}

void MilkGfx::beginCreate() {
    ArmatureMultilevelGfx::beginCreate();
    // Repeated calls add no second face, and a stone without a texture or already at level 0 gets
    // none.
    if (_friendTexture && !_friend && level() > 0) {
        showFriend();
    }
}

void MilkGfx::showFriend() {
    constexpr float OWN_FACE_SCALE = 0.6F;  // makes the game's own faces fill the bubble
    constexpr Rectangle AVATAR{-18, -22, 38, 38};
    _friend = make<display::Image>(_friendTexture);
    if (StoneAssets::getInstance()->friends().isDefault(_friendTexture)) {
        _friend->alignPivot();
        _friend->setScale(OWN_FACE_SCALE);
    } else {
        // Other pictures are forced into a square of 38 by 38 whatever their size, reaching from
        // -18 to 20 across and from -22 to 16 down.
        _friend->setX(AVATAR.x);
        _friend->setY(AVATAR.y);
        _friend->setWidth(AVATAR.width);
        _friend->setHeight(AVATAR.height);
    }
    addChildAt(_friend, 0);
}

/// The friend's picture disappears when the last bubble bursts.
void MilkGfx::stoneLevel(int /*left*/) {
    if (level() == 0 && _friend) {
        std::exchange(_friend, nullptr)->removeFromParent(true);
    }
}

Ref<BaseStoneGfx> MilkGfx::clone() const {
    const auto copy = make<MilkGfx>();
    // Only the texture is shared; the copy makes its own picture in beginCreate.
    copy->_friendTexture = _friendTexture;
    return applyBaseCloneParams(copy);
}

}  // namespace game::board_view
