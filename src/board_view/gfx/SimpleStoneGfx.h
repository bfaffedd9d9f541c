#pragma once

#include "board_view/gfx/BaseStoneGfx.h"

namespace game::board_view {

/// A stone of a colour, with the bonus that it carries; or any other that has one picture.
class SimpleStoneGfx : public BaseStoneGfx {
public:
    void dispose() override;
    void advanceTime(float time) override;

    void update(const match3::GameStone& stone) override;
    bool isCompatible(const match3::GameStone& stone) const override;
    float explode(const match3::GameStone& stone) override;
    void playCreateAnimation() override;
    void blockersRemoved() override;

private:
    void updateMark(bool value);
    void showIdle();

    std::string _name;
    /// Played in place of the figure's first animation while something covers the stone; empty for none.
    std::string _blocker;
    bool _play = false;
    ArmaturePoolObject _mark;
};

}  // namespace game::board_view
