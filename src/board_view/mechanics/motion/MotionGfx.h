#pragma once

#include <deque>
#include <string>

#include "board_view/gfx/ArmatureGfx.h"
#include "match3/board/Direction.h"

namespace game::board_view {

/// How a set of motion stones' animations is made, and which sounds go with it.
struct MotionLook {
    static const MotionLook PLAIN;
    /// The look of this game's motion stones.
    static const MotionLook LINED;
    static const MotionLook ZURIV;
    static const MotionLook DIDER2;

    /// There is an armature for each of the five motion effects, whose names end in "_1" to "_5".
    bool hasVariants = true;
    /// Eating is a start, a part that repeats and an end, rather than one animation.
    bool collectsInLine = false;
    /// Eating sounds different for one hit, several and further ones.
    bool gradedSounds = false;
    /// The art faces left. The stone turns round and is mirrored to go right.
    bool turns = false;
    bool playsFinish = true;
    /// The stone's wrapper stays until the finish has been shown.
    bool waitsForFinish = false;
};

inline constexpr MotionLook MotionLook::PLAIN{.waitsForFinish = true};
inline constexpr MotionLook MotionLook::LINED{.collectsInLine = true};
inline constexpr MotionLook MotionLook::ZURIV{.hasVariants = false, .gradedSounds = true, .playsFinish = false};
inline constexpr MotionLook MotionLook::DIDER2{.collectsInLine = true, .turns = true};

/// A stone that travels along a road. It plays the animations that it is asked for strictly one after the other, each
/// to its end, however fast they are asked for. When none is left it dispatches "complete" and goes back to its idle.
class MotionGfx : public ArmatureGfx {
public:
    explicit MotionGfx(const MotionLook& look = MotionLook::LINED) : _look(look) {}

    /// "_1" to "_5", by the stone's motion effect; the first for any other effect.
    static std::string typePostfixOf(const match3::GameStone& stone);

    void setStone(const match3::GameStone& stone) override;
    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override;

    /// A direction's name, alone or with "_start", "_line", "_end" or "_blocker"; or the name of an animation without
    /// its postfix. A request to eat is dropped while one is queued. Returns the seconds of what is playing now.
    float playAnimation(std::string_view animId) override;

    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }

    /// A motion stone explodes only once, at the finish, whatever level was last shown.
    bool needSetCurrentLevel() const override { return false; }

    StoneSubLayer defaultLayer() const override { return StoneSubLayer::Motion; }
    bool updateByLevel() const override { return _look.gradedSounds; }

    /// The direction in which a stone that turns is facing; null for other looks.
    const match3::Direction* direction() const { return _direction; }

private:
    using Next = void (MotionGfx::*)();

    /// Plays an animation. If the armature doesn't have it, the next step follows at once.
    void gotoAndPlay(std::string_view name, Next next = nullptr);
    void playFromQueue();
    void moveComplete();
    void collectStartComplete();
    void completCollectLine();
    void playCollectSound();

    const MotionLook& _look;
    std::string _typePostfix;
    const match3::Direction* _direction = nullptr;

    /// The requested animations. The first one is playing.
    std::deque<std::string> _animationQueue;
    /// Whether anything but the idle animation plays.
    bool _isBusy = false;
    float _totalTime = 0;
    float _explodeDuration = 0;

    /// By how much the level last dropped, and whether the sound for that was played.
    int _levelChange = 0;
    bool _playedEat = false;
};

}  // namespace game::board_view
