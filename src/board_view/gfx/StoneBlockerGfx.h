#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/IAnimatable.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

/// What covers a stone, in layers that hits peel off: sand, a net, ink, amber.
class StoneBlockerGfx : public display::Sprite, public display::IAnimatable {
public:
    struct Kind {
        int match3::GameStone::*level;
        std::string_view figure;
        bool isMoving;
    };
    /// In the order in which they lie over each other.
    static std::span<const Kind> kinds();

    StoneBlockerGfx(const Kind& kind, const match3::GameStone& stone) : _kind(kind), _stone(stone) {}
    void construct() override;
    void dispose() override;

    /// False when nothing is left of it.
    bool update();
    void advanceTime(float time) override { _armature.advanceTime(time); }

private:
    const Kind& _kind;
    const match3::GameStone& _stone;
    ArmaturePoolObject _armature;
    int _level = 0;
};

}  // namespace game::board_view
