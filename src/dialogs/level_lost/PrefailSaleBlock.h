#pragma once

#include <string>
#include <vector>

#include "ui/elements/UIButton.h"
#include "widgets/rewards/SaleBlock.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// The strip under the LevelPrefailDialog. It sells the player's current sale, or else leads to the promotion for new
/// payers, or else is hidden.
class PrefailSaleBlock : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Fills the block, and from then on follows the user. `trackClick` reports a button by its name.
    void start(Delegate<void(const std::string& button)> trackClick);
    /// Stops following the user. A purchase that is under way is still credited.
    void stop();

private:
    void onDesrtoying() override { stop(); }
    void checkAction();
    void setActionRewards(const player::BillingItem* item);
    void userUpdateHandler(events::Event& event);

    void onClick(display::Event& event);
    void successBuy(const player::BillingApiSuccessData& data);
    void failBuy(std::string_view reason);
    void endPurchase();

    Delegate<void(const std::string& button)> _trackClick;
    Ref<player::BillingItem> _actionItem;  // null while the promotion is shown
    std::vector<widgets::SaleBlockItem*> _actionRewards;
    widgets::Purchase _purchase;
    bool _isBuying = false;  // from the tap until the rewards have flown
    Hold _panelsFrozen;
    std::vector<Hold> _listening;

    display::TextField* _tfTitleSale = nullptr;
    DisplayObjectContainer* _containerSaleItems = nullptr;
    DisplayObject* _containerSaleBuyBlock = nullptr;
    display::TextField* _tfOldPrice = nullptr;
    DisplayObject* _lineCross = nullptr;
    display::TextField* _tfNewPriceAction = nullptr;
    ui::UIButton* _buttonFreeAction = nullptr;
};

}  // namespace game::dialogs
