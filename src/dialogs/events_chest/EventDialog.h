#pragma once

#include "dialogs/events_chest/ChestEventDialog.h"
#include "dialogs/offers/OfferRewards.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::dialogs {

/// Shows what lies in one chest of the chest event, and for how long.
class EventDialog : public ChestEventDialog {
protected:
    const player::EventWindowParams& chest() const { return params(player::EVENT_DIALOG); }
    void initialize() override;
    /// The chest's picture and its rewards.
    void setContent();
    /// Closes the dialog; with `isFinal` the user is refreshed and the opener's callback runs.
    void finish(bool isFinal);

    OfferRewards _rewards;

private:
    void onCloseClick() { finish(true); }
};

/// Hands over a chest that the player has reached. Both buttons claim it from the server. After a failed claim the
/// close button only closes, and the map offers the chest again.
class GetEventDialog : public EventDialog {
private:
    void initialize() override;
    void getGift();
    void onGiftResponse(const Value& reply);
    void onCloseClick() { finish(chest().isLast); }

    bool _alreadyGetGift = false;  // a claim was sent
    bool _isClaiming = false;      // until the claim has failed, or for ever
};

}  // namespace game::dialogs
