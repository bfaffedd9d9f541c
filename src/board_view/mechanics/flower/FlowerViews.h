/*
 * Declares the link between the unfold action and the flower's view; both pointers are injected,
 * and initialise relies on them, so it must run as the post-construct step.
 */
#pragma once

#include "match3/mechanics/flower/FlowerViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class StoneLayer;

/// Lets flowers unfold when the rules say so.
class FlowerViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    void unfold(const match3::FlowersViewCreateAction& action);

    match3::BoardViews* _views = nullptr;
    StoneLayer* _stones = nullptr;
};

}  // namespace game::board_view
