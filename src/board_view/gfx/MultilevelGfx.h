#pragma once

#include "board_view/gfx/BaseStoneGfx.h"

namespace game::match3 {
class StoneType;
}

namespace game::board_view {

/// A thing that takes several hits and looks different after each.
class MultilevelGfx : public BaseStoneGfx {
public:
    /// What the kinds differ in. "#" stands for the level.
    struct Look {
        const match3::StoneType* type;
        std::string_view figure;
        std::string_view graphicsName;
        std::string_view explodeName;
        bool isMoving = false;
        StoneSubLayer layer = StoneSubLayer::Middle;
    };
    /// Null for kinds with one picture.
    static const Look* lookOf(const match3::StoneType* type);

    explicit MultilevelGfx(const Look& look) : _look(look) {}

    void update(const match3::GameStone& stone) override;
    bool isCompatible(const match3::GameStone& stone) const override;
    float explode(const match3::GameStone& stone) override;
    StoneSubLayer defaultLayer() const override { return _look.layer; }

private:
    void updateCurrentFrame();
    std::string withLevel(std::string_view name) const;

    const Look& _look;
    int _level = 0;
};

}  // namespace game::board_view
