/*
 * Starts purchases through the BillingApi and refuses a new one while the last is unfinished. Each
 * operation hands its callbacks to the API and keeps only a weak reference to the transaction,
 * which isRunning consults before the next.
 */
#include "widgets/shop/Purchase.h"

#include "player/billing/BillingApi.h"
#include "player/billing/BillingTransactionBase.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/dialogs/openDialog.h"

namespace game::widgets {

using player::BillingApi;
using player::BillingFailCallback;
using player::BillingSuccessCallback;

namespace {

// A free function rather than a method, so it needs no living Purchase when the video fails.
// Reasons other than ERROR pass silently.
void onVideoFailed(std::string_view reason) {
    if (reason == player::BillingFailure::ERROR) {
        player::openDialog(player::AD_NOT_AVAILABLE_DIALOG, nullptr, {.top = true});
    }
}

}  // namespace

bool Purchase::isRunning() const {
    // An expired reference counts as not running, so a transaction that is gone doesn't block the
    // next purchase.
    const Ref<player::BillingTransactionBase> transaction = _transaction.lock();
    return transaction && !transaction->finished();
}

void Purchase::buy(const Item& item, BillingSuccessCallback onSuccess, BillingFailCallback onFail) {
    // A refused call drops both callbacks without calling either.
    if (item && !isRunning()) {
        _transaction = BillingApi::getInstance().buy(item, std::move(onSuccess), std::move(onFail));
    }
}

void Purchase::buyPayerPromotion(const Item& item, BillingSuccessCallback onSuccess, BillingFailCallback onFail) {
    if (item && !isRunning()) {
        _transaction = BillingApi::getInstance().buyPayerPromotion(item, std::move(onSuccess), std::move(onFail));
    }
}

void Purchase::watchVideo(const Item& item, BillingSuccessCallback onSuccess) {
    if (item && !isRunning()) {
        _transaction = BillingApi::getInstance().buyVideoItem(item, std::move(onSuccess), &onVideoFailed);
    }
}

void Purchase::forceFinish() {
    // The check comes first because lock() gives null before the first purchase and after the
    // transaction is gone.
    if (isRunning()) {
        _transaction.lock()->forceFinish();
    }
}

}  // namespace game::widgets
