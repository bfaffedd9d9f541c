// The shop's commands. Only purchases with coins and watched videos have local answers: real money needs the server.
#pragma once

#include "net/Method.h"

namespace game::player {

class BillingItem;

struct MethodBiliingStartTransaction : net::Method {
    explicit MethodBiliingStartTransaction(const Value& transactionParams)
        : Method("billing.startTransaction", {{"data", transactionParams.toText()}},
                 {.versionCheck = false, .allowOffline = false, .canCancel = true}) {}
};

struct MethodBillingCancelPayment : net::Method {
    MethodBillingCancelPayment() : Method("billing.cancelPayment", {}, {.versionCheck = false}) {}
};

/// A purchase with coins. Where nothing could be bought, the answer has "completed": false and nothing is sent.
class MethodBillingBuyItem : public net::Method {
public:
    /// The purchase's parameters are "state", "goal", "level" and "attempt".
    MethodBillingBuyItem(const BillingItem& item, const Value& purchaseParams);
    MethodBillingBuyItem(std::string_view itemName, const Value& clientParams, const Value& purchaseParams);

private:
    Value emulateServerResponse() override;
};

/// The shop of payments by phone bill.
struct MethodBillingGetMobileShopData : net::Method {
    MethodBillingGetMobileShopData(std::string_view network, int testAB, bool sale = false,
                                   std::string_view currency = "USD", int delimiter = 100, float usdExchange = 1,
                                   float usdExchangeInverse = 1, int profileType = 1, int shopType = 0)
        : Method("billing.getMobileShopData",
                 {{"network", network},
                  {"sale", sale},
                  {"testAB", testAB},
                  {"profileType", profileType},
                  {"user_currency", currency},
                  {"currency_offset", delimiter},
                  {"usd_exchange", usdExchange},
                  {"usd_exchange_inverse", usdExchangeInverse},
                  {"shopType", shopType}},
                 {.maxTries = 5}) {}
};

struct MethodBillingUseSpecialOffer : net::Method {
    explicit MethodBillingUseSpecialOffer(std::string_view item)
        : Method("billing.useSpecialOffer", {{"item", item}}, {.customResponse = true}) {}
};

/// Has the server verify a store's receipt. Without a connection it fails at once, and the player goes on: the store
/// keeps the payment. Throws std::runtime_error on a platform that has no store.
class MethodBillingVerificatePurchase : public net::Method {
public:
    MethodBillingVerificatePurchase(std::string_view productId, std::string receipt, std::string_view userPrice,
                                    std::string_view userCurrency);

private:
    void addParamsIntoDictionary(Value& vars) override;

    std::string _receipt;
};

/// The base of commands whose replies may tell what a payment has changed on the farm.
class MethodBillingBase : public net::Method {
public:
    explicit MethodBillingBase(std::string method, Params params = {})
        : Method(std::move(method), params, {.maxTries = 5, .versionCheck = false}) {}

private:
    void checkServerResponse(Value& reply) override;
};

/// Asks whether a payment through a social network has arrived. Its proof is a credential, which logs don't show.
class MethodShopCheckPayment : public MethodBillingBase {
protected:
    MethodShopCheckPayment(std::string method, std::string_view network, const char* proofName, std::string proof)
        : MethodBillingBase(std::move(method), {{"network", network}, {proofName, NOT_SHOWN}}),
          _proofName(proofName),
          _proof(std::move(proof)) {}

private:
    void addParamsIntoDictionary(Value& vars) override;

    const char* _proofName;
    std::string _proof;
};

struct MethodShopCheckFbPayment : MethodShopCheckPayment {
    MethodShopCheckFbPayment(std::string_view network, std::string request)
        : MethodShopCheckPayment("user.checkFbPayment", network, "fb_request", std::move(request)) {}
};

struct MethodShopCheckOkPayment : MethodShopCheckPayment {
    MethodShopCheckOkPayment(std::string_view network, std::string request)
        : MethodShopCheckPayment("user.checkOkPayment", network, "fb_request", std::move(request)) {}
};

struct MethodShopCheckVkPayment : MethodShopCheckPayment {
    MethodShopCheckVkPayment(std::string_view network, std::string request)
        : MethodShopCheckPayment("user.checkVkPayment", network, "fb_request", std::move(request)) {}
};

struct MethodShopCheckFbInstantPayment : MethodShopCheckPayment {
    MethodShopCheckFbInstantPayment(std::string_view network, std::string request)
        : MethodShopCheckPayment("user.checkFbInstantPayment", network, "signedRequest", std::move(request)) {}
};

struct MethodShopCheckYmPayment : MethodShopCheckPayment {
    MethodShopCheckYmPayment(std::string_view network, std::string orderId)
        : MethodShopCheckPayment("user.checkYmPayment", network, "order_id", std::move(orderId)) {}
};

/// Has the server confirm a watched video; offline the item is granted on the device.
class MethodCheckVideoReward : public net::Method {
public:
    MethodCheckVideoReward(std::string_view provider, std::string_view item, std::string_view transactionId);

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;
};

}  // namespace game::player
