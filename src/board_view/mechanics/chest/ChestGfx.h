#pragma once

#include <vector>

#include "board_view/gfx/ArmatureGfx.h"

namespace game::match3 {
struct ChestData;
}

namespace game::board_view {

/// A chest, with up to three of the things that it will throw peeking out under its lid.
class ChestGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone& stone) override;
    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override;

    /// Its last padlock springs off, and it glows until it explodes. A second call does nothing.
    void glowStart();

    /// A glowing chest opens; any other loses a padlock. Afterwards it shows the level and content that it has by then.
    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }
    bool needSetCurrentLevel() const override { return false; }
    void stoneLevel(int level) override { setLevel(level); }

    /// A chest that has lost none of its padlocks lies with the other stones.
    StoneSubLayer defaultLayer() const override;
    bool isConstantLayer() const override { return false; }

    /// Where one of so many things lies in the chest, seen from the chest's middle.
    Point placeOfReward(size_t index, size_t total);

    /// The armatures of its content.
    const std::vector<ArmaturePoolObject>& rewards() const { return _animations; }

private:
    void updateCurrentFrame();
    void createChestRewards();
    void removeFromSlot() { _animations.clear(); }
    void glow() { _armatureObj.play("chestLvl1Glow"); }
    /// The name followed by the level and the number of rewards.
    std::string animationName(std::string_view stem, int level) const;

    const match3::ChestData* _chestData = nullptr;
    std::vector<ArmaturePoolObject> _animations;
    bool _isGlowing = false;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
