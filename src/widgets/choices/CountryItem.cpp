/*
 * Builds a country row from its layout and ties it to one country, whose stored name goes to the
 * callback on a tap.
 */
#include "widgets/choices/CountryItem.h"

namespace game::widgets {

const ClassInfo& CountryItem::info() {
    static const ClassInfo info = ClassInfo::of<CountryItem, UIScrollableItem>("widgets.CountryItem")
                                      .bind(&CountryItem::_buttonCountry, "CountryButton")
                                      .bind(&CountryItem::_tfName, "CountryButton.tfName");
    return info;
}

void CountryItem::construct() {
    constexpr float GAP = 3;
    UIScrollableItem::construct();
    build("SettingsCountryElement");
    // A layout 60 high takes up 63 in the list, which keeps neighbouring rows apart.
    setTileSize(tileBounds.width, tileBounds.height + GAP);
}

// The player sees the label, while the callback receives the name. onClick() invokes the callback
// unconditionally, so a real one has to be passed.
void CountryItem::setContent(std::string name, std::string_view label, Callback callback) {
    _countryName = std::move(name);
    _tfName->setText(label);
    _callback = std::move(callback);
    _buttonCountry->addEventListener(display::Event::TRIGGERED, {this, &CountryItem::onClick});
}

}  // namespace game::widgets
