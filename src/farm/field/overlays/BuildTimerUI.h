#pragma once

#include <optional>
#include <string>

#include "farm/field/overlays/BoostInfo.h"
#include "farm/field/overlays/ISelactableUI.h"
#include "ui/templates/UIConstructor.h"

namespace game::farm {

class FactoryBase;
struct ContractData;

/// The countdown over a construction. Its button, which raises a bubbling Event::TRIGGERED, shows what the player could
/// speed the work up with when the bubble was made.
class BuildTimerUI : public ui::UIConstructor, public ISelactableUI {
public:
    explicit BuildTimerUI(BuildingBase& building);
    void construct() override;

    BuildingBase* getBuilding() const override { return &_bld; }
    void updateTime(int secondsLeft, int secondsTotal);
    /// Null in a factory's bubble.
    ui::UIButton* getButtonBuy() const { return getButton("ButtonBuy"); }

    /// Hides it for the next few seconds.
    void hideOnCreate();
    /// Shows it at once, for a lesson that points at it.
    void tutorialState() { showDelayedOnCreate(); }

protected:
    struct Templates {
        const char* withBooster;
        const char* withVideo;
        const char* withCoins;
    };

    BuildTimerUI(BuildingBase& building, BoostItems items, int secondsLeft, Templates templates);
    /// Makes a countdown without a button.
    BuildTimerUI(BuildingBase& building, const char* templateName) : _bld(building), _templateName(templateName) {}

    void onLangChanged() override;

private:
    void showDelayedOnCreate();

    BuildingBase& _bld;
    const char* _templateName = nullptr;
    const char* _boosterName = nullptr;
    int _boosterCount = 0;
    float _timerBarWidth = 0;
    std::optional<int> _shownSeconds;
};

/// The countdown over what grows on a bed or a tree, with its name.
class ContractTimerCropUI : public BuildTimerUI {
public:
    ContractTimerCropUI(const ContractData& contract, FactoryBase& crop);

private:
    void onLangChanged() override;

    const ContractData& _contract;
};

/// The countdown over a working factory, with the product's icon.
class ContractTimerUI : public BuildTimerUI {
public:
    explicit ContractTimerUI(BuildingBase& building) : BuildTimerUI(building, "ResourceTimer") {}
    void updateContractIcon(const std::string& icon);

private:
    std::string _currentIcon;
};

}  // namespace game::farm
