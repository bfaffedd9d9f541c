#include "player/store/StandInStore.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "platform/base/Json.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "services/text/T.h"

namespace game::player {

namespace {

StandInStore::Answer takeNextAnswer(std::deque<StandInStore::Answer>& script) {
    if (script.empty()) {
        return {};
    }
    StandInStore::Answer answer = std::move(script.front());
    script.pop_front();
    return answer;
}

void savePendingPurchases(const Value& pending) {
    engine::Engine::current().files().write(StandInStore::FILE_NAME, writeJson(pending));
}

/// Drawn from the machine's entropy, because the game's generator may be seeded to repeat.
std::string newReceipt(std::string_view productId) {
    std::random_device entropy;
    return fmt::format("stand-in:{}:{:08x}{:08x}", productId, entropy(), entropy());
}

StoreProduct describeProduct(const StoreProductDefinition& definition, std::string receipt = {}) {
    using services::T;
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
    const Value saved = files.exists(FILE_NAME) ? readJson(files.readText(FILE_NAME)).value_or(Value()) : Value();
    return saved.isMap() ? saved : Value::map();
}

void StandInStore::initialize(Listener listener, std::vector<StoreProductDefinition> products) {
    _listener = std::move(listener);
    const Answer answer = takeNextAnswer(nextInitializations);
    tween::Delayed::call(answer.delay, this, &StandInStore::finishInitialization, std::move(products), answer);
}

void StandInStore::finishInitialization(const std::vector<StoreProductDefinition>& products, const Answer& answer) {
    if (!answer.failure.empty()) {
        _listener.onInitializeFailed(answer.failure);
        return;
    }
    _products = products;
    _listener.onInitialized();
    const Value pending = pendingPurchases();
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
    const Answer answer = takeNextAnswer(nextPurchases);
    tween::Delayed::call(answer.delay, this, &StandInStore::finishPurchase, productId, answer);
}

void StandInStore::finishPurchase(const std::string& productId, const Answer& answer) {
    const auto definition = std::ranges::find(_products, productId, &StoreProductDefinition::id);
    Value pending = pendingPurchases();
    if (!answer.failure.empty()) {
        _listener.onPurchaseFailed(productId, answer.failure);
    } else if (definition == _products.end()) {
        _listener.onPurchaseFailed(productId, "ProductUnavailable");
    } else if (pending.has(productId)) {
        _listener.onPurchaseFailed(productId, "DuplicateTransaction");
    } else if (answer.withoutReceipt) {
        _listener.processPurchase(describeProduct(*definition));
    } else {
        pending.set(productId, newReceipt(productId));
        savePendingPurchases(pending);
        _listener.processPurchase(describeProduct(*definition, pending[productId].asString()));
    }
}

void StandInStore::confirmPendingPurchase(const std::string& productId) {
    if (Value pending = pendingPurchases(); pending.remove(productId)) {
        savePendingPurchases(pending);
    }
}

}  // namespace game::player
