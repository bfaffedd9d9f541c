#pragma once

#include "board_view/stones/StoneLayer.h"
#include "match3/timeline/ViewActions.h"
#include "services/SoundManager.h"

namespace game::board_view {

/// How stones change places, or don't.
class SwapViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void playerSwap(const match3::PlayerSwapViewAction& swap);
    /// It matches nothing: they come back.
    void dummySwap(const match3::DummySwapViewAction& swap);
    void oneDummySwap(const match3::OneDummySwapViewAction& swap);
    /// They change places, and then become one between them.
    void mergeSwap(const match3::MergeSwapViewAction& swap);
    /// The stone bumps against the wall.
    void blockedSwap(const match3::BlockedSwapViewAction& swap);

private:
    void initialise();
    void move(const match3::GameStone* stone, Point from, Point to, float seconds, tween::Ease ease);
    /// Over all others, until it arrives.
    void moveOnTop(const match3::GameStone* stone, Point from, Point to);

    match3::BoardViews* _views = nullptr;
    StoneLayer* _stones = nullptr;
    services::SoundManager* _sounds = nullptr;
};

}  // namespace game::board_view
