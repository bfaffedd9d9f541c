#pragma once

#include <string>

#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

/// A tile of the coin shop: a tall card in a row in a wide window, a wide card in a column in a tall one.
class IShopItem : public ui::UIScrollableItem {
public:
    using Callback = Delegate<void(const std::string& name)>;

    /// A tap on its button gives it the name of the tile's billing item.
    void setCallback(Callback callback) { _callback = std::move(callback); }
    Point getGridPadding() const override;

    /// Adds the tile's "open" or "close" animation to the shop's, and returns when it ends.
    double tweenItem(std::string_view animation, tween::Timeline& timeline, double delay);

protected:
    static constexpr const char* TEXTS = "shopCoinsDialog";

    /// Builds the tile from the template of this name, and from the one with "Port" after it.
    void buildBoth(const std::string& templateName);
    void onPostResize(int width, int height) override;

    Callback _callback;
};

}  // namespace game::widgets
