#pragma once

#include "board_view/gfx/ArmatureMultilevelGfx.h"
#include "display/drawing/Image.h"

namespace game::board_view {

/// A bubble of milk with the face of a friend who is caught in it.
class MilkGfx : public ArmatureMultilevelGfx {
public:
    MilkGfx();

    void setStone(const match3::GameStone& stone) override;
    void beginCreate() override;
    void stoneLevel(int left) override;
    Ref<BaseStoneGfx> clone() const override;

private:
    void showFriend();

    Ref<display::SceneryTexture> _friendTexture;
    Ref<display::Image> _friend;
};

}  // namespace game::board_view
