#pragma once

#include <string>
#include <vector>

#include "dialogs/level_lost/ItemBonusMoves.h"
#include "dialogs/level_lost/PrefailSaleBlock.h"
#include "player/dialogs/levelDialogs.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Opens when the moves have run out, and offers more. Closing it loses the level. Buying takes three steps:
///
/// 1. BuyBoostersController puts the moves into the player's stock.
/// 2. The level's booster controller takes them from there, and answers with APPLY_BOOSTER.
/// 3. The offer's other rewards fly to their panels, a star flies to the moves counter, and the dialog closes.
///
/// When a step fails the dialog takes touches again. Moves that have stayed in the stock are used by the next tap on an
/// offer, without another payment.
class LevelPrefailDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void close() override;
    void updateVisibility(bool visible) override;
    bool onEscapeButtonClicked() override;

private:
    const player::LevelPrefailWindowParams& prefail() const { return params(player::GAME_LOSE_DIALOG); }
    void initialize() override;
    void completeTweenOpen() override;
    void onPostResize(int width, int height) override;
    void enableTouch() { touchable = !closed(); }
    bool hasMovesLeft() const;
    void showGoalsLeft(bool isNearMiss);
    void updateSlots(bool isNearMiss);
    Ref<ItemBonusMoves> createSecondSlot(const Ref<player::BillingItem>& offer);
    void showPanels(bool isShown);
    void trackClick(const std::string& button);

    // Buying: LevelPrefailDialogBuying.cpp.
    void onClickBuy(ItemBonusMoves& item);
    void onBuyFailed() { _isBuying = false; }
    void successVideoCallback();
    void successBuyCallback();
    void activateBooster();
    void onMovesApplied(events::Event& event);
    void onMovesRefused(events::Event& event);
    void rewardComplete();

    // Losing.
    void onCloseClick(display::Event& /*event*/) { onEscapeButtonClicked(); }
    void onCloseClickFinally();

    int _level = 0;
    std::string _currentVideoButton;  // the name of the video offer, if one is shown
    ItemBonusMoves* _chosen = nullptr;
    const ItemBonusMoves* _paid = nullptr;  // the offer that was last bought here
    bool _isBuying = false;
    std::vector<Hold> _hearingTheBooster;
    Hold _panels;

    ui::UIButton* _buttonClose = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfItemLeftOnlyText = nullptr;
    DisplayObject* _uncompleteItemsBlock = nullptr;
    display::TextField* _tfItemLeft = nullptr;
    DisplayObjectContainer* _containerUncompleteItems = nullptr;
    DisplayObjectContainer* _containerMovesLeft = nullptr;
    DisplayObjectContainer* _containerMovesCenter = nullptr;
    DisplayObjectContainer* _containerMovesRight = nullptr;
    DisplayObject* _dashLine = nullptr;
    PrefailSaleBlock* _saleBlock = nullptr;
};

}  // namespace game::dialogs
