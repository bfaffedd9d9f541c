#pragma once

#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/geom/Point.h"
#include "platform/tween/Tween.h"

namespace game::match3 {
class BoardViews;
}
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class StoneLayer;

/// Shows successful and failed swaps.
class SwapViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();

    void playerSwap(const match3::PlayerSwapViewAction& swap);
    void dummySwap(const match3::DummySwapViewAction& swap);
    void oneDummySwap(const match3::OneDummySwapViewAction& swap);
    void mergeSwap(const match3::MergeSwapViewAction& swap);
    void blockedSwap(const match3::BlockedSwapViewAction& swap);
    void regularSwap(const match3::RegularSwapViewAction& swap);
    void move(const match3::MoveStoneSwapActionView& move);
    void removeBoosterMarks(const match3::RemoveBoosterMarksAction& action);

    /// Moves a stone at a constant speed. These return an empty tween for a stone without a view.
    tween::Tween moveStone(const match3::GameStone* stone, Point fromPoint, Point toPoint, float duration);
    /// Moves a stone, fastest in the middle. The stone that goes up passes over all others.
    tween::Tween swapStone(const match3::GameStone* stone, Point fromPoint, Point toPoint, bool up = false);

    match3::BoardViews* _views = nullptr;
    StoneLayer* _stones = nullptr;
    services::SoundManager* _sounds = nullptr;
};

}  // namespace game::board_view
