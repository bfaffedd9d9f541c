#pragma once

#include <map>
#include <string>

#include "player/billing/BillingItemManager.h"
#include "ui/elements/UIButton.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The part of the browser's coin shop in which the player chooses a country, to pay by phone bill. It is hidden until
/// open() has the server's packs.
class MobilePayPanel : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Items = player::BillingItemManager::Items;

    /// Called with the packs of the country that was chosen, and when the player goes back to the catalogue.
    Delegate<void(const Items& packs)> onPacksChosen;
    Delegate<void()> onBack;

    /// Asks the server only the first time.
    void open(player::BillingItem::ShopType shopType);
    /// Null where no country has such a pack.
    Ref<player::BillingItem> findItem(std::string_view name) const;

protected:
    void onUIInitialized() override;

private:
    void onMobileItemsLoaded(const Value& reply);
    void showCountry(const std::string& country);
    void onCountriesDropdownClick(display::Event& event);
    void onBackToShopClick(display::Event& event);

    DisplayObject* _countryDropdown = nullptr;
    ui::UIGridScrollController* _countries = nullptr;
    ui::UIButton* _buttonChooseCountry = nullptr;
    ui::UIButton* _buttonBack = nullptr;

    std::map<std::string, Items> _mobileItems;
    std::string _lastCountryKey;
    bool _isLoaded = false;
};

}  // namespace game::dialogs
