/*
 * Plays through purchases without charging money: a script answers each initialization and
 * purchase, and a JSON file keeps the receipts that are not confirmed yet. A successful purchase
 * gets a receipt, which goes into the file before the listener hears of it, and confirmation takes
 * it out again. Initialization hands over whatever the file still holds, and until it has
 * succeeded once no product can be bought.
 */
#include "player/store/StandInStore.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "platform/base/Json.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/util/Cc.h"
#include "services/text/T.h"

namespace game::player {

namespace {

constexpr const char* UNAVAILABLE = "PurchasingUnavailable";

void savePendingPurchases(const Value& pending) {
    engine::Engine::current().files().write(StandInStore::FILE_NAME, writeJson(pending));
}

/// Runs a step that needs the file of the pending purchases. Returns false if that can't be read or written.
template <class Step>
bool usingFile(Step step) {
    // A step that throws is cut off at that point, so a read that fails also prevents the write
    // that would follow it.
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        Cc::warnch("StandInStore", error.what());
        return false;
    }
}

/// Returns why the purchase can't be made; nothing when its receipt is safe.
std::string_view addPendingPurchase(const std::string& productId, const std::string& receipt) {
    std::string_view problem;
    const bool isSafe = usingFile([&] {
        // One receipt is kept per product id, so a second purchase of the same product is refused
        // until the first is confirmed. An exception while reading leaves the file as it was, with
        // the receipts it holds.
        Value pending = StandInStore::pendingPurchases();
        if (pending.has(productId)) {
            problem = "DuplicateTransaction";
        } else if (!receipt.empty()) {
            pending.set(productId, receipt);
            savePendingPurchases(pending);
        }
    });
    return isSafe ? problem : UNAVAILABLE;
}

/// Drawn from the machine's entropy, because the game's generator may be seeded to repeat.
std::string newReceipt(std::string_view productId) {
    std::random_device entropy;
    return fmt::format("stand-in:{}:{:08x}{:08x}", productId, entropy(), entropy());
}

StoreProduct describeProduct(const StoreProductDefinition& definition, std::string receipt = {}) {
    using services::T;
    // Dividing by 100.0 instead of 100 keeps the cents: 499 becomes 4.99, not 4.
    const double price = definition.referencePrice / 100.0;
    return {.id = definition.id,
            .localizedTitle = T::text("standInStore_title"),
            .localizedDescription = T::text("standInStore_description"),
            .localizedPrice = price,
            .localizedPriceString = T::text("standInStore_price", T::Params{fmt::format("{:.2f}", price)}),
            .isoCurrencyCode = "XTS",  // the code that ISO 4217 keeps for tests
            .availableToPurchase = true,
            .receipt = std::move(receipt)};
}

}  // namespace

Value StandInStore::pendingPurchases() {
    const engine::Files& files = engine::Engine::current().files();
    // A file that doesn't exist, can't be parsed or holds something other than a map counts as no
    // pending purchases.
    Value saved = files.exists(FILE_NAME) ? readJson(files.readText(FILE_NAME)).value_or(Value()) : Value();
    return saved.isMap() ? saved : Value::map();
}

void StandInStore::initialize(Listener listener, std::vector<StoreProductDefinition> products) {
    _listener = std::move(listener);
    // The products are captured by value because the answer may come after this call has returned
    // and its parameter is gone.
    const auto finish = [this, products](const StandInAnswer& answer) { finishInitialization(products, answer); };
    script.answerLater("initialize", {}, StandInScript::Done::closure(this, finish));
}

void StandInStore::finishInitialization(const std::vector<StoreProductDefinition>& products,
                                        const StandInAnswer& answer) {
    Value pending;
    // The file is read only after a successful answer. If reading fails, the initialization fails
    // too, with the reason UNAVAILABLE unless the answer brought a text.
    if (answer.outcome != Outcome::Success || !usingFile([&] { pending = pendingPurchases(); })) {
        _listener.onInitializeFailed(answer.text.value_or(UNAVAILABLE));
        return;
    }
    _products = products;
    _listener.onInitialized();
    // The loop runs over its own map, so a listener may confirm a purchase from within
    // processPurchase(), which rewrites the file. A receipt whose product is not in the list is
    // skipped but stays in the file for a later initialization.
    for (const auto& [productId, receipt] : pending.entries()) {
        const auto definition = std::ranges::find(products, productId, &StoreProductDefinition::id);
        if (definition != products.end()) {
            _listener.processPurchase(describeProduct(*definition, receipt.asString()));
        }
    }
}

std::vector<StoreProduct> StandInStore::products() const {
    std::vector<StoreProduct> described;
    for (const StoreProductDefinition& definition : _products) {
        described.push_back(describeProduct(definition));
    }
    return described;
}

void StandInStore::initiatePurchase(const std::string& productId) {
    Cc::logch("StandInStore", "This is a stand-in store: no real money is charged for", productId);
    const auto finish = [this, productId](const StandInAnswer& answer) { finishPurchase(productId, answer); };
    script.showBox("purchase", productId, services::T::text("standInStore_title"),
                   services::T::text("standInStore_description"), StandInScript::Done::closure(this, finish));
}

void StandInStore::finishPurchase(const std::string& productId, const StandInAnswer& answer) {
    const auto definition = std::ranges::find(_products, productId, &StoreProductDefinition::id);
    if (answer.outcome != Outcome::Success) {
        // A text in the answer takes precedence over both of these reasons.
        const char* const reason = answer.outcome == Outcome::Cancel ? USER_CANCELLED : "PaymentDeclined";
        _listener.onPurchaseFailed(productId, answer.text.value_or(reason));
        return;
    }
    if (definition == _products.end()) {
        _listener.onPurchaseFailed(productId, "ProductUnavailable");
        return;
    }
    const std::string receipt = answer.text.value_or(newReceipt(productId));
    // The receipt is saved before it is delivered. If the game ends before the confirmation, the
    // next initialization finds the receipt and delivers it again; in the reverse order it could
    // be lost.
    if (const std::string_view problem = addPendingPurchase(productId, receipt); !problem.empty()) {
        _listener.onPurchaseFailed(productId, problem);
    } else {
        _listener.processPurchase(describeProduct(*definition, receipt));
    }
}

void StandInStore::confirmPendingPurchase(const std::string& productId) {
    usingFile([&] {
        // The file is written only if there was something to remove. If this fails, the purchase
        // stays pending and is delivered again at the next initialization.
        if (Value pending = pendingPurchases(); pending.remove(productId)) {
            savePendingPurchases(pending);
        }
    });
}

}  // namespace game::player
