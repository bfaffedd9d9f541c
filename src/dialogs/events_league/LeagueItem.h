#pragma once

#include "player/events/UserGameEvent.h"
#include "ui/scroll/ScrollableItem.h"
#include "widgets/events/UIEventIconConinater.h"

namespace game::dialogs {

/// One participant of a tournament: place, photo, name, next league, score, and the chest of that place. A press on the
/// chest shows a tooltip above everything else.
class LeagueItem : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    LeagueItem(Ref<player::UserGameEvent> event, player::EventLeaderboardUser user)
        : _userEvent(std::move(event)), _user(std::move(user)) {}
    void construct() override;

private:
    void onDesrtoying() override { destroyTooltip(); }
    bool isMyself() const;
    void updatePlace();
    void updateUserPhotoName();
    void updateUserLeague();
    void updateRewardChest();

    void onRowTouch(display::TouchEvent& event);
    void stageTouchHandler(display::TouchEvent& event);
    void createTooltip();
    void moveTooltip(Point offset);
    void destroyTooltip();

    Ref<player::UserGameEvent> _userEvent;
    player::EventLeaderboardUser _user;
    DisplayObject* _chestVisible = nullptr;
    Ref<DisplayObject> _tooltip;
    Point _mouseDownPoint;  // on the stage
    Hold _hearingTheStage;

    DisplayObjectContainer* _containerAvatar = nullptr;
    widgets::UIEventIconConinater* _containerImageLeague = nullptr;
    widgets::UIEventIconConinater* _containerImage = nullptr;
};

}  // namespace game::dialogs
