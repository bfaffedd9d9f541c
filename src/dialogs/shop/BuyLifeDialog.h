/*
 * Declares the window's state and the callbacks that buttons, purchases, videos and user events
 * run into. The element pointers are filled through the bindings in info, and the references below
 * them hold what is offered and who is waiting. Clicks lead to _purchase or _video, their
 * successes to _lifeEffect or another dialog, and any change of the user to updateUI.
 */
#pragma once

#include <vector>

#include "player/dialogs/BuyLifesWindowParams.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "widgets/lives/LifeEffect.h"
#include "widgets/lives/LivesVideoOffer.h"
#include "widgets/lives/lifeTiles.h"

namespace game::dialogs {

/// The lives shop: a refill, unlimited lives where they are on sale, lives from friends, and a life for a video. It
/// calls its opener once the player has a life; if nobody waits for that, it stays open after a purchase.
class BuyLifeDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void close() override;
    void dispose() override;
    void updateVisibility(bool visible) override;
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void completeTweenOpen() override;
    void onTemplateChanged() override;
    void onPostResize(int width, int height) override;

    void listenToButtons();
    void onUserUpdated(events::Event& /*event*/) { updateUI(); }
    void updateUI();
    void checkAdsVisible();

    void onBuyClick(display::Event& event);
    void onBuyUnlimitedClick(display::Event& event);
    // Only starts the video. The reward is shown by onSuccessVideo, which asks the offer again
    // which kind it gives.
    void onVideoClick(display::Event& /*event*/) { _video->watch({this, &BuyLifeDialog::onSuccessVideo}); }
    void onCloseClick(display::Event& /*event*/) { onEscapeButtonClicked(); }
    void buy(const Ref<player::BillingItem>& item, const std::string& buttonName,
             player::BillingSuccessCallback onSuccess);

    void onLivesBought(const player::BillingApiSuccessData& data);
    void onUnlimitedBought(const player::BillingApiSuccessData& data);
    void onSuccessVideo();
    void onFail(std::string_view reason);
    void flyHeart(DisplayObject& from);
    void showUnlimitedSuccess();
    void callSuccses();

    DisplayObject* _canvas = nullptr;
    DisplayObject* _bg = nullptr;
    display::TextField* _tfTitle = nullptr;
    ui::UIButton* _buttonClose = nullptr;
    widgets::AskLifeTile* _askLifeTile = nullptr;
    widgets::BuyLifeTile* _buyLifeTile = nullptr;
    // Null when the template has no block for unlimited lives, so it is tested before each use.
    widgets::BuyUnlimitedLifeTile* _buyUnlimitedLifeTile = nullptr;
    UIElement* _blockFreeLives = nullptr;
    ui::UIButton* _buttonVideo = nullptr;
    ui::UIButton* _buttonVideoUnlim = nullptr;
    DisplayObject* _heartVideoLives = nullptr;

    // Not null once initialize has begun its work; its onSuccess is emptied when it is called.
    Ref<player::BuyLifesWindowParams> _opener;
    Ref<player::BillingItem> _item;
    // Null if nothing unlimited is on offer, which also decides the template.
    Ref<player::BillingItem> _unlimitedLivesBillingItem;
    widgets::Purchase _purchase;
    Ref<widgets::LivesVideoOffer> _video = make<widgets::LivesVideoOffer>();
    Ref<widgets::LifeEffect> _lifeEffect = make<widgets::LifeEffect>();
    // Keeps the coins and lives panels on show; held only while the window is visible and not
    // closed.
    Hold _panels;
    std::vector<Hold> _hearingTheUser;
    // This and the next field are the layout's starting values, renewed with the template and
    // after a resize. The current height and position are derived from them and must not be
    // written back.
    float _initialBgHeight = 0;
    float _initialCanvasY = 0;
};

}  // namespace game::dialogs
