#pragma once

#include <array>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/common/UIButtonBuildingUpgrade.h"
#include "dialogs/farm/levels/LevelProgressBarWithPresents.h"
#include "dialogs/farm/main/BaseMetagemeMainTab.h"
#include "dialogs/farm/main/tabButtons.h"
#include "farm/field/scenes/ITaskTiles.h"
#include "platform/base/SharedHold.h"
#include "widgets/panels/CoinsPanel.h"
#include "widgets/rewards/IFarmRewardPanels.h"

namespace game::dialogs {

class MetagameTasksTab;

/// The overview of the farm: a tab each for tasks, upgrades, clothes and collections, under the player's stars, money
/// and farm level.
class DovizudivMetagameMainDialog : public DovizudivRequiredBaseDialog,
                                    public farm::ITaskTiles,
                                    public widgets::ICountingDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Dispatched on the dialog before another tab is shown.
    inline static const display::EventType EVENT_CHANGE_TAB = "eventChangeTab";

    static constexpr std::string_view TAB_TASKS = "tasks";
    static constexpr std::string_view TAB_UPGRADES = "upgrades";
    static constexpr std::string_view TAB_CLOTHES = "clothers";
    static constexpr std::string_view TAB_COLLECTIONS = "collections";

    DovizudivMetagameMainDialog()
        : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupMetagameMain"), "main_dialog", "MainDialog") {}
    void dispose() override;

    /// An unknown id shows the tasks.
    void selectTab(std::string_view tab, const farm::MetagameMainTabParams& params = {});
    BaseMetagemeMainTab* getCurrentTabDisplay() const { return _currentTabDisplay.get(); }

    /// The row of a task; null unless the tasks are shown and have it.
    DisplayObject* getTaskTile(std::string_view taskName) const;
    Ref<DisplayObject> taskBuyButton(const player::UserTask& task) override;
    void refreshTask(player::UserTask& task) override;
    DisplayObject* counterOf(std::string_view itemName) override;

    // For tabs and tiles.

    Point sizeTile() const { return isPortraitTemplate() ? SIZE_P : SIZE_L; }
    LevelProgressBarWithPresents& getProgressBar() const { return *_levelProgress; }
    /// The dialog takes no touches until the Hold ends. If the cross was tapped, it closes then.
    Hold lockScreen();
    bool isScreenLocked() const { return _screenLock.isHeld(); }
    /// Closes a locked dialog early if the cross was tapped.
    void closeIfAsked();
    /// Counts the player's coins in the place of the house's button until the Hold ends.
    Hold showCoins();

private:
    static constexpr Point SIZE_L{900, 185};
    static constexpr Point SIZE_P{715, 155};

    void initialize() override;
    void onCloseClick() override;
    void closeTween() override;
    void completeTweenClose() override;

    void initTabButton(MeinTabButton& button, std::string_view tab, std::string_view captionPath);
    std::array<MeinTabButton*, 4> tabButtons() const {
        return {_buttonTasks, _buttonUpgrades, _buttonClothes, _buttonCollections};
    }
    Ref<BaseMetagemeMainTab> createTab();
    MetagameTasksTab* tasksTab() const;
    void onButtonUpgradeClick();
    void updateCounters() const;
    void farmStarsChangedHandler(events::Event& /*event*/) { updateCounters(); }
    void onProgressComplete(display::Event& /*event*/) { _levelProgress->setCurrentLevel(); }
    void onLockChanged();
    void updateTopRight();

    DisplayObjectContainer* _tabContainer = nullptr;
    TaskButton* _buttonTasks = nullptr;
    UpgradeButton* _buttonUpgrades = nullptr;
    ClothesButton* _buttonClothes = nullptr;
    CollectionButton* _buttonCollections = nullptr;
    display::TextField* _tfStarsCount = nullptr;
    display::TextField* _tfCoinsCount = nullptr;
    LevelProgressBarWithPresents* _levelProgress = nullptr;
    UIButtonBuildingUpgrade* _buttonUpgrade = nullptr;
    widgets::CoinsPanel* _coinsPanel = nullptr;

    std::string _currentTab;
    Ref<BaseMetagemeMainTab> _currentTabDisplay;
    std::vector<Hold> _listeners;
    SharedHold _coinsShown;
    SharedHold _screenLock;
    bool _isAskedToClose = false;  // by a tap on the cross
};

}  // namespace game::dialogs
