#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"
#include "widgets/rewards/RewardRow.h"

namespace game::dialogs {

/// The letter in a location's mailbox. It comes in an envelope, which a touch opens; its button claims the gifts.
class MailBoxDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void close() override;

private:
    void initialize() override;
    void completeTweenOpen() override;
    void onTemplateChanged() override;
    void onClicked(display::TouchEvent& event) override;
    void playEnvelope();

    void onTakeRewardsClicked(display::Event& /*event*/) { claim(); }
    void claim();
    void onClaimMailBoxRewardResponse(const Value& reply);
    void animateCollectingRewards();

    display::TextField* _tfDescr = nullptr;
    UIElement* _letter = nullptr;
    DisplayObjectContainer* _containerSaleItems = nullptr;
    ui::UIButton* _buttonContinue = nullptr;

    widgets::RewardRow _rewards;
    tween::Timeline _envelopeAnimation;
    Hold _waitingForServer;
    bool _isEnvelopeOpen = false;
    bool _isClaiming = false;
};

}  // namespace game::dialogs
