#pragma once

#include "match3/levels/LocationData.h"
#include "screens/map/menu/BonusLocButton.h"
#include "screens/map/menu/MapMenuSettingsPanel.h"
#include "ui/scroll/UIScrollController.h"
#include "ui/templates/StateUI.h"
#include "widgets/menu/UIMetagameButton.h"

namespace game::widgets {
class ButtonGamePromo;
class ResourcesPanel;
class SettingsButton;
class UIActionButton;
class UIEventButton;
class UIEventsButtonDovizudiv;
class UIPiggyButton;
}  // namespace game::widgets

namespace game::screens {

class DovizUdivLocationMapLoader;
class UIMapStateVideoAdButton;

/// The panels and buttons that lie over the map of one location. Most of them look after themselves; the menu handles
/// those that lead elsewhere: to the shop, the farm, and other locations.
class MapMenu : public ui::StateUI {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Pulling `scroll` past an end leads to the location before or after this one.
    MapMenu(Ref<const match3::LocationData> location, Ref<ui::UIScrollController> scroll)
        : _location(std::move(location)), _scroll(std::move(scroll)) {}

    void construct() override;

    // What stars fly to and lessons point at.
    BonusLocButton* getBonusLockButton() const { return _bonusLockButton; }
    widgets::UIMetagameButton* getMetaButton() const { return _buttonMetagame; }
    ui::UIButton* getButtonRating() const { return _settingsMenu->getButtonRating(); }

protected:
    void onUIInitialized() override;
    void onLangChanged() override;
    void onDesrtoying() override { _listening.release(); }

private:
    void showCoinsShop(display::Event& event);
    void onOpenMain(display::Event& event);
    void onBonusLocationDialog(display::Event& event);
    void onMetagameHandler(display::Event& event);
    void onPrevLocation() { goToLocation(_location->location - 1); }
    void onNextLocation() { goToLocation(_location->location + 1); }
    void goToLocation(int locationId);
    void onUserUpdate(events::Event& /*event*/) { updateNavButtons(); }
    void updateNavButtons();

    Ref<const match3::LocationData> _location;
    Ref<ui::UIScrollController> _scroll;
    Hold _listening;

    widgets::ResourcesPanel* _resourcesPanel = nullptr;
    MapMenuSettingsPanel* _settingsMenu = nullptr;
    ui::UIButton* _backButton = nullptr;
    BonusLocButton* _bonusLockButton = nullptr;
    widgets::UIMetagameButton* _buttonMetagame = nullptr;
    DisplayObject* _bonusTitle = nullptr;
    display::TextField* _bonusTitleTf = nullptr;
    DovizUdivLocationMapLoader* _loaderPrev = nullptr;
    DovizUdivLocationMapLoader* _loaderNext = nullptr;

    // These are bound only so that they are built as their classes.
    widgets::UIActionButton* _seasonActionButton = nullptr;
    widgets::UIEventButton* _eventButton = nullptr;
    widgets::UIEventsButtonDovizudiv* _buttonEvents = nullptr;
    widgets::UIPiggyButton* _buttonBarrel = nullptr;
    widgets::ButtonGamePromo* _buttonGamePromo = nullptr;
    UIMapStateVideoAdButton* _videoAdButton = nullptr;
    widgets::MailButton* _mailIcon = nullptr;           // optional, as the shelf has a button for the mail
    widgets::SettingsButton* _settingsPanel = nullptr;  // and one for the settings
};

}  // namespace game::screens
