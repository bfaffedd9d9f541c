#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "dialogs/map_menu/BaseMenuTab.h"
#include "dialogs/map_menu/TabVisit.h"
#include "ui/elements/UIButtonTab.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The list of the main locations, or of the bonus locations, with the player's progress in each. It opens at the
/// location that the map shows.
class MenuOverviewMapTab : public BaseMenuTab {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void initialize(const player::MapMenuTabParams* params) override;

protected:
    void onDesrtoying() override;

private:
    static constexpr const char* MAIN_LIST = "Main";
    static constexpr const char* BONUS_LIST = "Bonus";

    void onModeChanged();
    void noteViewedPercent();
    void update();
    void chooseLocations();
    void updateLocationsTile();
    void updateFriendsTop(events::Event& event);
    /// A payment that was on its way may have opened a bonus location.
    void onPaymentCredited(events::Event& /*event*/) { update(); }
    void onScroll(display::Event& /*event*/) { updateTopButton(); }
    void onResizeFinish(display::Event& /*event*/) { update(); }
    void updateTopButton();
    void onTopClick();

    ui::UIGridScrollController* _scrollController = nullptr;
    display::TextField* _tfTitle = nullptr;
    ui::UIButtonTab* _buttonMain = nullptr;
    ui::UIButtonTab* _buttonMainSelected = nullptr;
    ui::UIButtonTab* _buttonBonus = nullptr;
    ui::UIButtonTab* _buttonBonusSelected = nullptr;
    ui::UIButton* _buttonTop = nullptr;  // scrolls back to the current location

    Ref<ui::ScrollElementsPool> _scrollItemsPool = make<ui::ScrollElementsPool>();
    Ref<ui::ScrollElementsPool> _scrollLockItemsPool = make<ui::ScrollElementsPool>();
    bool _bonusSelected = false;
    int _currentLocation = 0;                                  // its row is highlighted; 0 for none
    int _centredLocation = 0;                                  // its row is in the middle when the list opens
    std::optional<float> _scrollPosition;                      // where that is; none without a map
    std::map<int, std::vector<std::string>> _friendsOnLevels;  // the friends' photos, by location
    TabVisit _visit{"Episodes Overview", {MAIN_LIST, BONUS_LIST}};
    Hold _hearingFriendsTop;
    Hold _hearingPayments;
};

}  // namespace game::dialogs
