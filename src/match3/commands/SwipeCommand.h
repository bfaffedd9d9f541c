#pragma once

#include "match3/board/InputEvents.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class SwipeController;

/// Handles the player drawing a path from a swipe stone.
class SwipeCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void swipeStart();
    void swipeNext();
    void swipeEnd();

private:
    SwipeEvent* _event = nullptr;
    SwipeController* _swipeController = nullptr;
};

}  // namespace game::match3
