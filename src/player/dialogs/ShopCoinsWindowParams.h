/*
 * Gives the coin shop, and the dialogs that can appear in its place, a callback that reports
 * whether something was bought and which item.
 */
#pragma once

#include "platform/base/Delegate.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

class BillingItem;

class ShopCoinsWindowParams : public Object {
public:
    using CloseCallback = Delegate<void(bool bought, const Ref<BillingItem>& item)>;

    // Without an argument onClose stays empty, for callers that don't need the outcome.
    explicit ShopCoinsWindowParams(CloseCallback close = {}) : onClose(std::move(close)) {}

    CloseCallback onClose;
};

// The three keys share one parameter type, so a caller can switch dialogs and keep the same
// callback.
inline constexpr shell::DialogKey<ShopCoinsWindowParams> SHOP_COIN_DIALOG{"ShopCoinTemplate"};
/// Takes the shop's place where nothing can be bought.
inline constexpr shell::DialogKey<ShopCoinsWindowParams> SHOP_COIN_VIDEO_DIALOG{"ShopCoinVideo"};
inline constexpr shell::DialogKey<ShopCoinsWindowParams> AD_NOT_AVAILABLE_DIALOG{"AdNotAvaliable"};

}  // namespace game::player
