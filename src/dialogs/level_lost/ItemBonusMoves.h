// The blocks in which the LevelPrefailDialog offers extra moves. They only show an offer; the dialog buys it.
#pragma once

#include "player/billing/BillingItem.h"
#include "player/social/SocialRequest.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::dialogs {

/// Moves for coins or for a video, with a booster if `templateName` has room for one. The whole block takes the tap.
class ItemBonusMoves : public ui::UIConstructor {
public:
    using Callback = Delegate<void(ItemBonusMoves& item)>;
    static constexpr const char* PLAIN = "MovesBuyBlock";
    static constexpr const char* WITH_BOOSTER = "MovesBoosterBuyBlock";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ItemBonusMoves(const char* templateName, Ref<player::BillingItem> offer, bool showVideoAdv, Callback onChosen);
    void construct() override;
    void triggered() override { _callback(*this); }

    const Ref<player::BillingItem>& billingItem() const { return _billingItem; }
    bool showVideoAdv() const { return _showVideoAdv; }
    bool showsBooster() const { return _containerBonusBooster != nullptr; }

protected:
    virtual void showButton();

    Callback _callback;
    ui::UIButton* _buttonBuy = nullptr;

private:
    void showRewards();

    const char* _templateName;
    Ref<player::BillingItem> _billingItem;
    bool _showVideoAdv;

    display::TextField* _tfMoves = nullptr;
    display::TextField* _tfMovesCount = nullptr;
    ui::UIButton* _buttonBuySale = nullptr;
    ui::UIButton* _videoButton = nullptr;
    DisplayObjectContainer* _containerBonusBooster = nullptr;
    display::TextField* _tfBoosterCount = nullptr;
};

/// Moves for asking a random friend. It calls back only when the request has gone out.
class ItemAskMoves : public ItemBonusMoves {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ItemAskMoves(Ref<player::BillingItem> offer, Callback onChosen);
    void dispose() override;
    void triggered() override;

private:
    void showButton() override;
    void friendRequestCallback(const Ref<player::SocialRequest>& request);
    void stopWaiting();

    Hold _waitScreen;
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
};

}  // namespace game::dialogs
