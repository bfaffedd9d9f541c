#pragma once

#include <string>

#include "ui/elements/UIButton.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

/// A row of the list of countries in which a player can pay by mobile phone.
class CountryItem : public ui::UIScrollableItem {
public:
    using Callback = Delegate<void(const std::string& name)>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    /// A tap gives the name to the callback.
    void setContent(std::string name, std::string_view label, Callback callback);

private:
    void onClick(display::Event& /*event*/) { _callback(_countryName); }

    ui::UIButton* _buttonCountry = nullptr;
    display::TextField* _tfName = nullptr;
    Callback _callback;
    std::string _countryName;
};

}  // namespace game::widgets
