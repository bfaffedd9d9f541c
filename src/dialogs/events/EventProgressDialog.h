#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/events/UserGameEvent.h"
#include "widgets/events/EventProgress.h"
#include "widgets/events/EventTimer.h"
#include "widgets/events/UIEventIconConinater.h"

namespace game::dialogs {

/// One live event: its goal, counter, time and reward, and a button that leads to where the goal is worked on. For a
/// completed event the bar fills instead, and the dialog then gives way to the EventRewardDialog.
class EventProgressDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventProgressDialog() : NoticeDialog("PopupEventSingle", "eventProgressDialog") {}
    void close() override;

private:
    void initialize() override;
    void showReward();
    void initProgress(bool isShowLastSeenValue);
    void onTick(float /*milliseconds*/) { _eventTimer->setTimeSeconds(_userEvent->timeLeft()); }
    void onButtonPlayClick();

    void doProgressFinishAnimation();
    /// From 0 to 1.
    double animateProgress() const { return _animateProgress; }
    void setAnimateProgress(double progress);

    Ref<player::UserGameEvent> _userEvent;
    bool _isCompleteAnimation = false;
    double _animateProgress = 0;
    int _animateStartValue = 0;
    tween::Tween _step;  // the current step of the completion
    Hold _blockingTouches;
    Hold _ticking;

    widgets::UIEventIconConinater* _containerImage = nullptr;
    widgets::UIEventIconConinater* _containerRequired = nullptr;
    widgets::UIEventIconConinater* _rewardContainer = nullptr;
    widgets::EventTimer* _eventTimer = nullptr;
    widgets::EventProgress* _progressBar = nullptr;
};

}  // namespace game::dialogs
