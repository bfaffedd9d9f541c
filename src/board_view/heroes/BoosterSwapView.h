#pragma once

#include "match3/timeline/PersonageBunusSwapAction.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class BaseStoneGfx;
class CharacterAnimationView;
class EffectKit;

/// The heroine flies in and swaps two stones by hand: she picks up the right one and the left one, carries both to the
/// middle and throws each into the other's cell. Her hands hold copies; the stones' own views are hidden until then.
class BoosterSwapView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    /// One of the two stones.
    struct Carried {
        const match3::GameStone* stone = nullptr;
        /// The slot of the hand that takes the stone.
        const char* hand = "";
        /// The middle of the cell in which the stone is still seen.
        Point from;
        Ref<BaseStoneGfx> copy;
    };

    void initialise();
    void execute(const match3::PersonageBunusSwapAnimationAction& action);
    Point stationFor(const Carried& carried) const;
    void flyTo(Point station, float seconds);
    void pickUp(Carried& carried);
    void release(Carried& carried, float seconds);

    match3::BoardViews* _views = nullptr;
    EffectKit* _kit = nullptr;

    Ref<CharacterAnimationView> _clip;
    Carried _right;
    Carried _left;
};

}  // namespace game::board_view
