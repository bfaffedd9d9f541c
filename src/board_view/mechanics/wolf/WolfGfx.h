#pragma once

#include <deque>

#include "board_view/gfx/ArmatureGfx.h"
#include "match3/board/Position.h"

namespace game::match3 {
class Direction;
}

namespace game::board_view {

/// A wolf. It plays one chain of animations at a time, and a new chain replaces what is left of the one before. Its
/// armature faces right, and the view is mirrored while the wolf faces left.
class WolfGfx : public ArmatureGfx {
public:
    // The effects that playEffect() knows. The level is appended to these names, as to all of the wolf's animations.
    static constexpr std::string_view STONE_IDLE_ACTIVE = "wolf_stone_idle_active_";
    static constexpr std::string_view STONE_HOWL = "wolf_stone_howl_";

    void setStone(const match3::GameStone& stone) override;
    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override;

    /// Turns the wolf round. The turn is drawn in the old direction, and everything after it in the new one.
    void turn(const match3::Direction* direction);
    /// Hops on the spot while its wrapper is moved from that cell to the stone's.
    void walk(const match3::GameStone& stone, match3::Position from);
    /// The same, followed by chewing the food, which may be null.
    void walkAndEat(const match3::GameStone& stone, match3::Position from, Ref<display::DisplayObject> food);
    void setStunned(bool stunned);

    /// Roars or howls, but only while it stands idle.
    float playEffect(std::string_view nameEffect) override;
    void blockersRemoved() override;

    void explodeUpdate(const match3::GameStone& stone) override;
    void setFlyEffects(std::span<const match3::FlyToPanelData> flyEffects) override;
    /// A hit that doesn't destroy the wolf leaves it stunned.
    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }

    StoneSubLayer defaultLayer() const override { return _defaultLayer; }
    bool isConstantLayer() const override { return false; }
    bool updateByBlockersLevel() const override { return true; }

private:
    using Chain = std::deque<std::string_view>;

    /// Plays the animations one after the other, and then the idle that suits the wolf's state.
    void playChain(Chain chain);
    void playNext();
    std::string_view startWalk(const match3::GameStone& stone, match3::Position from);
    void removeFood();

    const match3::Direction* _direction = nullptr;
    bool _blocked = false;
    /// Whether the wolf was shown under a cover and its uncovering hasn't been shown yet.
    bool _wasBlocked = false;
    bool _stunned = false;
    bool _isDefeated = false;
    bool _flyStone = false;
    std::string_view _playing;
    float _playingSeconds = 0;
    Chain _chain;
    Ref<display::DisplayObject> _food;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
