#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameField;
class GameTimeline;

/// Resets the goal checkers after explosions, so that goals are judged by the current board. Runs in each frame, before
/// all else.
class ResetCheckersController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void execute();

private:
    GameTimeline* _gameTimeline = nullptr;
    GameField* _field = nullptr;
};

}  // namespace game::match3
