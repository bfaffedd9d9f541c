#pragma once

#include <optional>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/BoostInfo.h"
#include "platform/tween/IAnimatable.h"
#include "ui/elements/UIProgressBar.h"
#include "widgets/farm/MetagameIconConinater.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// Speeds a construction or an upgrade up: for coins, and for a booster or a video where the player has one. It closes
/// by itself when the job is done.
class DovizudivBuildBoostDialog : public DovizudivRequiredBaseDialog, public tween::IAnimatable {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Dispatched on the dialog.
    static constexpr const char* OPEN_COMPLETE = "dialogOpenComplete";

    DovizudivBuildBoostDialog() : DovizudivBuildBoostDialog("BuildBoostDialog", farm::BUILD_BOOST_ITEMS) {}
    void close() override;
    void dispose() override;
    void advanceTime(float time) override;

    /// The booster's button where that is shown, and else the one for coins.
    ui::UIButton* getTutorialTarget() const;
    /// Also makes the speed-up free: the lesson pays the coins, or lends the booster.
    void tutorialState() override;

protected:
    DovizudivBuildBoostDialog(std::string analyticsKey, farm::BoostItems items);

    // The job.
    virtual void takeJob();
    virtual bool isJobGone() const;
    virtual int timeRemain() const { return _building->timeRemain(); }
    virtual int timeTotal() const { return _building->data().getStageLengthWEffects(); }
    virtual int getBoostPrice() const;
    virtual void showJob();
    virtual void useBoost() { _building->useBoostBuild(_items.booster); }
    virtual void onBuyClick();

    const farm::BoostItems _items;
    Ref<farm::BuildingBase> _building;
    widgets::MetagameIconConinater* _icon = nullptr;
    bool _tutorial = false;

private:
    void initialize() override;
    void completeTweenOpen() override;
    void onPostResize(int width, int height) override;

    /// Null where the player has neither a booster nor a video.
    ui::UIButton* getButtonBooster() const { return getButton("PopupCanvas.ButtonBooster"); }
    void updateBoosterButtons();
    void updateTime();
    void onBoosterClick();
    void onSuccessVideo(const player::BillingApiSuccessData& data);

    ui::UIProgressBar* _timerBar = nullptr;
    widgets::MetagameIconConinater* _buttonBoosterImage = nullptr;
    std::optional<farm::BoostInfo> _boostInfo;
    widgets::Purchase _video;
    int _shownSeconds = 0;
};

/// The same for the contract that a factory is running.
class DovizudivBoostContractDialog : public DovizudivBuildBoostDialog {
public:
    DovizudivBoostContractDialog() : DovizudivBuildBoostDialog("BoostContractDialog", farm::CONTRACT_BOOST_ITEMS) {}

private:
    void takeJob() override;
    bool isJobGone() const override;
    int timeRemain() const override { return _factory->contractTimeRemain(); }
    int timeTotal() const override { return _factory->activeContract()->getStageLengthWEffects(); }
    int getBoostPrice() const override;
    void showJob() override;
    void useBoost() override { _factory->useBoostContract(_index, _items.booster); }
    void onBuyClick() override;

    Ref<farm::FactoryBase> _factory;
    int _index = 0;
    const farm::ContractData* _contract = nullptr;
};

}  // namespace game::dialogs
