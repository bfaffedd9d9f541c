#pragma once

#include "platform/base/Hold.h"
#include "platform/tween/Timeline.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// The button of the leaderboards. Once both the friends' top and the global one have answered, a bouncing arrow tells
/// whether the player has gained or lost places. Its owner handles the tap.
class UILeaderboardButton : public ui::UIActiveButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

protected:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    void onDesrtoying() override;

private:
    void updateGameRank(events::Event& event);
    void updateRank(events::Event& event);
    void update();
    void bounce();

    DisplayObject* _iconRankUp = nullptr;
    DisplayObject* _iconRankDown = nullptr;
    float _iconRankY = 0;  // where both arrows rest
    bool _gameRankUpdated = false;
    bool _topRankUpdated = false;
    tween::Timeline _currentTimeline;
    Hold _hearingGlobalTop;
    Hold _hearingFriendsTop;
};

}  // namespace game::widgets
