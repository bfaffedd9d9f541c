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

/// How many layers of it the stone has.
int getBlockerLevel(const match3::GameStone& stone, Blocker kind);

/// What covers a stone, in layers that hits peel off. The rules may be several hits ahead, so it has a level of its
/// own, which goes down one step at a time and never below the stone's.
class StoneBlockerGfx : public display::Sprite {
public:
    /// It shows nothing before update().
    explicit StoneBlockerGfx(Blocker kind) : _kind(kind) { touchable = false; }
    void dispose() override;

    /// Seen at the next update().
    void dectementLevel() { --_level; }
    bool isDestroyed() const { return _level < 1; }
    /// Goes up to the stone's level if that is higher, and shows the level that it has then.
    void update(const match3::GameStone& stone);

    /// Sand is blown onto the stone. Other kinds are just there.
    void playCreateAnimation(const match3::GameStone& stone);
    /// Sand trickles.
    void playActiveAnimation();

    Ref<StoneBlockerGfx> clone() const;
    StoneSubLayer layer() const;
    /// Empty when nothing is left of it.
    const ArmaturePoolObject& armatureObj() const { return _armature; }

    /// The wrapper's own count.
    int blockerLevel = 0;

private:
    void updateView(int newLevel);
    void sandCreateAnimationCallback();
    std::string animationName() const;

    Blocker _kind;
    ArmaturePoolObject _armature;
    std::string_view _gfxName;
    int _level = 0;
    int _gfxLevel = 0;  // that is shown
    bool _playSandCreateAnimation = false;
};

}  // namespace game::board_view
