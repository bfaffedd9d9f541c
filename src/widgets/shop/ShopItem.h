#pragma once

#include <string>

#include "ui/elements/UIButton.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

/// A tile of the coin shop.
class IShopItem : public ui::UIScrollableItem {
public:
    using Callback = Delegate<void(const std::string& name)>;

    /// A tap gives it the name of the tile's billing item, or the id of its offer's dialog.
    void setCallback(Callback callback) { _callback = std::move(callback); }

protected:
    static constexpr const char* TEXTS = "shopCoinsDialog";

    Callback _callback;
};

/// The tile of the current special offer, or of the promotion for a first purchase.
class ShopActionItem : public IShopItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

protected:
    void onUIInitialized() override;
    virtual void onButtonClick(display::Event& event);

    ui::UIButton* _buttonBuy = nullptr;
    ui::UIButton* _touchButton = nullptr;
    display::TextField* _tfLabel = nullptr;
    display::TextField* _tfPackName = nullptr;
};

/// Takes the offer's place while there is none, and reacts to nothing.
class ShopBlankItem : public IShopItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

protected:
    void onUIInitialized() override;

    display::TextField* _tfPackName = nullptr;
};

}  // namespace game::widgets
