#pragma once

#include "farm/field/overlays/DiderBuildingUI.h"

namespace game::farm {

class Contract;
class FactoryBase;

/// The overlay of a bed. What grows there has a timer only after a tap, and now and then a hint that it can be sped up.
class DiderCropUI : public DiderBuildingUI {
public:
    static constexpr std::string_view CONTRACT_TIMER = "ctimer";
    static constexpr std::string_view BOOST_HINT = "cboost";

    explicit DiderCropUI(FactoryBase& crop);
    void tick() override;

    void showTimerContract();
    void hideTimerContract();

protected:
    FactoryBase& _factory;

private:
    bool isShowBoost(const Contract& active) const;
    void onBoostContract(display::Event& event);
    void onBoostHintContract(display::Event& event);

    bool _showContractTimer = false;
};

/// The overlay of a tree, which also has the offer to water it.
class DiderGTreeUI : public DiderCropUI {
public:
    static constexpr std::string_view START = "gtreestart";

    using DiderCropUI::DiderCropUI;
    void tick() override;

    void showGTreeStart();
    void hideGTreeStart();

private:
    void onStartContract(display::Event& event);

    bool _isOffering = false;
};

}  // namespace game::farm
