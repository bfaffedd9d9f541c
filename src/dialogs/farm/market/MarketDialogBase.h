#pragma once

#include <string>
#include <vector>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "farm/model/market/MarketManager.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

/// What the market's two dialogs share. They show the MarketManager's state, and refresh() whenever it has changed.
class MarketDialogBase : public DovizudivRequiredBaseDialog,
                         public widgets::ICountingDialog,
                         public tween::IAnimatable {
public:
    void close() override;
    DisplayObject* counterOf(std::string_view itemName) override;

protected:
    using DovizudivRequiredBaseDialog::DovizudivRequiredBaseDialog;

    /// Throws std::logic_error outside the farm.
    void initialize() override;
    void onDesrtoying() override { stopListening(); }

    /// An empty state before the manager has one.
    const farm::MarketDO& market() const;
    /// Shows the wait screen until the market's next update, or for ten seconds if the command gets no answer.
    void uiLock();
    /// The dialog stays as it is until the rewards have landed, and then calls onRewardsLayerComplete().
    void flyRewards(const widgets::RewardEffectsLayer::Rewards& rewards);
    virtual void onRewardsLayerComplete();
    /// Listens to the shared dispatcher until the dialog closes.
    void listenUntilClosed(const char* eventType, std::function<void()> handler);

    Ref<farm::MarketManager> _marketManager;

private:
    void onMarketManagerStateUpdated();
    void showFarmMoney() const;
    void stopListening();

    std::vector<Hold> _listening;
    Hold _awaitingAnswer;
    bool _areRewardsFlying = false;
};

}  // namespace game::dialogs
