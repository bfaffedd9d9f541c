#pragma once

#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

/// The last row of a leaderboard, which tells how its places are earned.
class LeaderboardInfoItem : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Makes the row for the world's list, or else for the friends' list.
    explicit LeaderboardInfoItem(bool isWorld) : _isWorld(isWorld) {}
    void construct() override;

private:
    void onUIInitialized() override;

    display::TextField* _tfText = nullptr;
    bool _isWorld;
};

}  // namespace game::widgets
