#pragma once

#include <array>

#include "board_view/gfx/StoneSubLayer.h"
#include "board_view/graphics/ArmaturePoolObject.h"

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

enum class Blocker { Sand, Net, Amber, Ink };
constexpr std::array<Blocker, 4> BLOCKERS = {Blocker::Sand, Blocker::Net, Blocker::Amber, Blocker::Ink};

/// The number of layers of this blocker on the stone.
int getBlockerLevel(const match3::GameStone& stone, Blocker kind);

/// The view of a stone's cover, in layers that hits peel off. The rules may be several hits ahead, so it has a level of
/// its own, which goes down one step at a time and never below the stone's.
class StoneBlockerGfx : public display::Sprite {
public:
    /// It shows nothing before update().
    explicit StoneBlockerGfx(Blocker kind) : _kind(kind) { touchable = false; }
    void dispose() override;

    /// Takes effect at the next update().
    void dectementLevel() { --_level; }
    bool isDestroyed() const { return _level < 1; }
    /// Raises the view's level to the stone's if that is higher, then shows the view's level.
    void update(const match3::GameStone& stone);

    /// Sand is blown onto the stone. Other kinds appear without animation.
    void playCreateAnimation(const match3::GameStone& stone);
    /// Sand trickles.
    void playActiveAnimation();

    Ref<StoneBlockerGfx> clone() const;
    StoneSubLayer layer() const;
    /// Empty when no layer is left.
    const ArmaturePoolObject& armatureObj() const { return _armature; }

    /// The level as StoneWrapper counts it.
    int blockerLevel = 0;

private:
    void updateView(int newLevel);
    void sandCreateAnimationCallback();
    std::string animationName() const;

    Blocker _kind;
    ArmaturePoolObject _armature;
    std::string_view _gfxName;
    int _level = 0;
    int _gfxLevel = 0;  // the level being shown
    bool _playSandCreateAnimation = false;
};

}  // namespace game::board_view
