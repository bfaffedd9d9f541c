/*
 * Links the chest actions of the timeline to the layers that draw them; initialise() subscribes
 * the three handlers.
 */
#pragma once

#include "match3/mechanics/chest/ChestViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class EffectKit;
class StoneLayer;

/// Shows how chests glow, and how what they throw flies and lands.
class ChestViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    void glow(const match3::ChestGlowViewAction& action);
    void fly(const match3::ChestSpawnViewAction& action);
    void land(const match3::ChestSpawnEndViewAction& action);

    // These pointers are filled by the injections in info(), not by a constructor, and
    // initialise() already needs the first one.
    match3::BoardViews* _views = nullptr;
    StoneLayer* _stones = nullptr;
    EffectKit* _kit = nullptr;
};

}  // namespace game::board_view
