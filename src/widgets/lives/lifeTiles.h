// The offers of the lives shop. Each is an element of its template.
#pragma once

#include "player/billing/BillingItem.h"
#include "ui/elements/UIButton.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::widgets {

/// What the two tiles that sell have in common. The shop listens to the button, and flies a heart from the icon.
class LifeOfferTile : public ui::UIElement {
public:
    ui::UIButton& buttonBuy() const { return *_buttonBuy; }
    DisplayObject& heartIcon() const { return *_heartIcon; }

protected:
    ui::UISecurityButton* _buttonBuy = nullptr;
    DisplayObject* _heartIcon = nullptr;
    display::TextField* _tfText = nullptr;
    display::TextField* _tfCoinsCount = nullptr;
};

/// Refills the lives.
class BuyLifeTile : public LifeOfferTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// With full lives, or without an item, nothing can be bought.
    void setContent(const player::BillingItem* item, bool full);

private:
    display::TextField* _tfRefill = nullptr;
    DisplayObject* _coinIcon = nullptr;
};

/// Sells unlimited lives for a time, for money or for coins.
class BuyUnlimitedLifeTile : public LifeOfferTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setContent(const player::BillingItem& item, bool haveUnlim);

private:
    DisplayObject* _coinsBlock = nullptr;
};

/// Asks friends for lives. On a phone it first offers to log in.
class AskLifeTile : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

protected:
    void onUIInitialized() override;

private:
    void updateUIForMobileFacebook();
    void onAskClick(display::Event& event);

    display::TextField* _tfText = nullptr;
    ui::UISecurityButton* _buttonAsk = nullptr;
    UIFBConnectButton* _buttonFBConnect = nullptr;
};

}  // namespace game::widgets
