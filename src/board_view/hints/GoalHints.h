#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"
#include "platform/geom/Point.h"
#include "platform/tween/Tween.h"

namespace game::display {
class DisplayObject;
}
namespace game::match3 {
class GameField;
class LevelCompleteController;
class LevelCounter;
class LevelRequirement;
class PosterController;
}  // namespace game::match3

namespace game::board_view {

class IceLayer;
class IGameFieldUI;
class InkLayer;
class PostersLayer;
class PuddleLayer;
class StoneLayer;

/// When five moves or fewer are left and the goals are nearly reached, all that they still need pulses once, on the
/// board and in the panel. HintsLayer starts and stops it.
class GoalHints : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call this when it is the player's turn. If the hint is due, it is shown a second later.
    void startTimer();
    /// Returns everything that pulses to its normal size.
    void clear();

private:
    struct Pulse {
        Weak<display::DisplayObject> object;
        Point scale;
        tween::Tween tween;
    };

    bool isLastRequirements() const;
    void showRequirementHint();
    void showGoal(const match3::LevelRequirement& goal);
    void addHintDisplayObject(display::DisplayObject* object, float factor = 1.2F);

    match3::GameField* _field = nullptr;
    match3::PosterController* _postersController = nullptr;
    StoneLayer* _stoneLayer = nullptr;
    IceLayer* _iceLayer = nullptr;
    InkLayer* _inkLayer = nullptr;
    PuddleLayer* _puddleLayer = nullptr;
    PostersLayer* _postersLayer = nullptr;
    IGameFieldUI* _gameFieldUI = nullptr;
    match3::LevelCounter* _counter = nullptr;
    match3::LevelCompleteController* _lCController = nullptr;

    std::vector<Pulse> _hintTweens;
};

}  // namespace game::board_view
