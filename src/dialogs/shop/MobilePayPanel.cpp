/*
 * Turns one server reply into a choice of countries, and hands the chosen country's packs to the
 * owner through onPacksChosen. The first open() sends the request; onMobileItemsLoaded() groups
 * the packs by country, builds a dropdown tile for each country and shows the first. From then on,
 * tile clicks and further open() calls end in showCountry(), which reads the stored packs without
 * asking the server.
 */
#include "dialogs/shop/MobilePayPanel.h"

#include "net/ApiConnector.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/commands/Methods.h"
#include "player/social/SocialApi.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "widgets/choices/CountryItem.h"

namespace game::dialogs {

using display::Event;
using player::BillingItem;

const ClassInfo& MobilePayPanel::info() {
    static const ClassInfo info = ClassInfo::of<MobilePayPanel, UIElement>("dialogs.MobilePayPanel")
                                      .bind(&MobilePayPanel::_countryDropdown, "CountryDropdown")
                                      .bind(&MobilePayPanel::_countries, "CountryDropdown.CountryContainer")
                                      .bind(&MobilePayPanel::_buttonChooseCountry, "ButtonChooseCountry")
                                      .bind(&MobilePayPanel::_buttonBack, "ButtonBack");
    return info;
}

void MobilePayPanel::onUIInitialized() {
    setVisible(false);
    _countryDropdown->setVisible(false);
    _countries->ignoreWheelToggleEnableEvents = true;
    _countries->setHasClipRect(true);
    _buttonBack->setLabel(services::T::domainText("shopCoinsDialog", "btnBack"));
    _buttonBack->addEventListener(Event::TRIGGERED, {this, &MobilePayPanel::onBackToShopClick});
    _buttonChooseCountry->addEventListener(Event::TRIGGERED, {this, &MobilePayPanel::onCountriesDropdownClick});
}

void MobilePayPanel::open(BillingItem::ShopType shopType) {
    // Only a well-formed reply sets this flag, so after a bad one the next open() sends the
    // request again.
    if (_isLoaded) {
        showCountry(_lastCountryKey);
        return;
    }
    const shell::ExchangeRate& rate = shell::Repository::getInstance()->socialUser.exchangeRate;
    net::ApiConnector::getInstance().call(
        player::Methods::makeMobileShopData(player::SocialApi::getInstance().network(),
                                            shell::ApplicationConfig::getInstance().testAB(), false, rate.currency,
                                            rate.delimiter, rate.usdExchange, rate.usdExchangeInverse,
                                            player::User::instance().shopProfileType(), static_cast<int>(shopType)),
        {this, &MobilePayPanel::onMobileItemsLoaded});
}

void MobilePayPanel::onMobileItemsLoaded(const Value& reply) {
    // The reply can arrive after the panel is disposed. Without a response map nothing is changed,
    // and the panel stays hidden.
    if (disposed() || !reply["response"].isMap()) {
        return;
    }
    // Two open() calls before the first reply send two requests, so a later reply has to replace
    // the packs and not add to them.
    _mobileItems.clear();
    for (const Value& record : reply["response"]["items"].items()) {
        const auto item = make<BillingItem>(record);
        item->grantOwnCountOfCoins();
        _mobileItems[record["country"].toText()].push_back(item);
    }
    _isLoaded = true;
    _countries->clearContent();
    // A std::map is sorted by key, so the tiles come in key order, and begin() below is the
    // country of the first tile.
    for (const auto& [country, packs] : _mobileItems) {
        const auto tile = make<widgets::CountryItem>();
        tile->setContent(country, country, {this, &MobilePayPanel::showCountry});
        _countries->addItem(tile);
    }
    _countries->repositionItems();
    // With an empty map the lookup fails whatever the key is, and the owner gets an empty list.
    showCountry(_mobileItems.empty() ? "" : _mobileItems.begin()->first);
}

void MobilePayPanel::showCountry(const std::string& country) {
    // This has to come before onPacksChosen, because the shop reads visible() there to hide its
    // mobile pay button and the sale tile.
    setVisible(true);
    // When open() calls, the argument is this very string; assigning a std::string to itself
    // leaves it unchanged.
    _lastCountryKey = country;
    _buttonChooseCountry->setLabel(country);
    _countryDropdown->setVisible(false);
    const auto packs = _mobileItems.find(country);
    onPacksChosen(packs == _mobileItems.end() ? Items() : packs->second);
}

// Searches country by country in key order, so if several countries have a pack of this name, the
// first one's is returned.
Ref<BillingItem> MobilePayPanel::findItem(std::string_view name) const {
    for (const auto& [country, packs] : _mobileItems) {
        for (const Ref<BillingItem>& pack : packs) {
            if (pack->nameItem() == name) {
                return pack;
            }
        }
    }
    return nullptr;
}

void MobilePayPanel::onCountriesDropdownClick(Event& /*event*/) {
    player::CategoryInterface::buttonClickState("countryClick");
    _countryDropdown->setVisible(!_countryDropdown->visible());
}

void MobilePayPanel::onBackToShopClick(Event& /*event*/) {
    player::CategoryInterface::buttonClickState("backToShop");
    // The panel hides before onBack, so that the shop finds it invisible when it rebuilds the
    // catalogue and can bring back its button and sale tile.
    setVisible(false);
    onBack();
}

}  // namespace game::dialogs
