#pragma once

#include "dialogs/farm/rewards/DovizudivRewardDialog.h"
#include "player/events/UserGameEvent.h"

namespace game::dialogs {

/// The reward of a completed live event. A tap claims it; if the claim fails, the dialog closes without the flight. A
/// surprise is drawn by the claim, and then shown until another tap.
class EventRewardDialog : public DovizudivRewardDialog {
public:
    void close() override;

private:
    void initialize() override;
    void initTexts() override;
    std::string description() const;
    player::RewardResults getRewardDrop() const override;
    void startClose() override;
    void onEventSendCompleteResponse(const Value& reply);
    void openSurprise(const Value& drawn);
    void completeTweenClose() override;

    Ref<player::UserGameEvent> _event;
    Hold _claiming;
    bool _isClaimed = false;
};

}  // namespace game::dialogs
