/*
 * Connects the wolf actions of the board's timeline with the wolves' figures in the stone layer.
 * The handlers are private because they are reached only through their registration in
 * initialise().
 */
#pragma once

#include "match3/mechanics/wolf/WolfViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class StoneLayer;

/// Shows how wolves turn, walk, eat and are stunned.
class WolfViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    void rotate(const match3::WolfRotateViewAction& action);
    void stun(const match3::WolfStunViewAction& action);
    void swap(const match3::WolfSwapViewAction& action);
    void eat(const match3::WolfEatViewAction& action);

    // Both pointers are null until injection, which has to come before initialise().
    match3::BoardViews* _views = nullptr;
    StoneLayer* _stones = nullptr;
};

}  // namespace game::board_view
