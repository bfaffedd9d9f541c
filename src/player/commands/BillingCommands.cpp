/*
 * Builds the shop's requests, answers some of them on the device and hands farm changes in replies
 * to Farm. Coin purchases and watched videos share buyOffline, but the first are carried out here
 * in any case, the second only without a connection. Receipts and payment proofs stay out of the
 * stored parameters, where NOT_SHOWN takes their place, and enter the request in
 * addParamsIntoDictionary. Replies of MethodBillingBase and MethodCheckVideoReward go through
 * takeFarm.
 */
#include "player/commands/BillingCommands.h"

#include <map>
#include <stdexcept>

#include "net/SignatureUtil.h"
#include "player/billing/BillingItem.h"
#include "player/commands/localAnswers.h"
#include "player/farm/Farm.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/paidRewardIds.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

namespace {

std::string receiptCheckName() {
    // The social platform picks the command: "GP" gives "googlePlay.verifyPurchase". The name is
    // needed to construct the base class, so an unlisted platform throws before a command exists.
    static const std::map<std::string, std::string> STORES = {
        {"GP", "googlePlay"}, {"AM", "amazonAppStore"}, {"APPSTORE", "appStore"}};
    const std::string& platform = shell::PlatformInfo::getSocialPlatform();
    if (!STORES.contains(platform)) {
        throw std::runtime_error("Unssuported verificate platform: " + platform);
    }
    return STORES.at(platform) + ".verifyPurchase";
}

/// The command that confirms a watched video of this ad network; empty for an unknown network.
std::string videoCheckName(std::string_view provider) {
    static const std::map<std::string_view, std::string> PROVIDERS = {{"amazonAds", "amazon"},
                                                                      {"audienceNetwork", "fbAudience"},
                                                                      {"audienceNetworkInstant", "fbInstantAudience"},
                                                                      {"lifeStreetMedia", "lifestreet"},
                                                                      {"tarnAds", "tarnAds"}};
    return PROVIDERS.contains(provider) ? PROVIDERS.at(provider) + ".checkVideoReward" : "";
}

/// Answers with all that an item of the shop can bring, also to the farm.
Value buyOffline(const std::string& item) {
    Value reply = makeGrantAnswer(LocalUserProcessor::instance().buyBillingItem(item).has_value());
    LocalUserProcessor::instance().addCommonDataToEmulatedResponse(reply);
    return reply;
}

void takeFarm(Value response) {
    if (Value builder = response.edit("builder"); builder.isMap()) {
        // The flag is set on the builder but the whole response is passed on, so this relies on
        // edit returning a Value that shares its data with the response. A reply without a builder
        // map leaves the farm alone.
        builder.set("force", true);
        Farm::getInstance().updateFromResponse(response);
    }
}

}  // namespace

MethodBillingBuyItem::MethodBillingBuyItem(const BillingItem& item, const Value& purchaseParams)
    : MethodBillingBuyItem(item.nameItem(), item.getClientParams(), purchaseParams) {}

MethodBillingBuyItem::MethodBillingBuyItem(std::string_view itemName, const Value& clientParams,
                                           const Value& purchaseParams)
    : Method("billing.buyItem", {{"item", itemName},
                                 {"place", purchaseParams["state"].toText()},
                                 {"goal", Value(purchaseParams["goal"].asDouble()).toText()},
                                 {"level", purchaseParams["level"].asInt()},
                                 {"attempt", purchaseParams["attempt"].asInt()},
                                 {"time", serverTime()}}) {
    signParams({"item", "place", "goal", "level", "attempt", "time"});
    // Without client parameters the key is left out altogether. It is not among the names signed
    // above.
    addParamIf(clientParams.size() > 0, "additional_params", clientParams.toText());
}

Value MethodBillingBuyItem::emulateServerResponse() {
    Value reply = buyOffline(_params["item"].asString());
    if (!reply["completed"].asBool()) {
        // The item could not be bought on the device, so the server must not be asked to buy it
        // either. The caller still gets the reply, with "completed" false.
        skipRequest();
    }
    return makeResponse(reply);
}

MethodBillingVerificatePurchase::MethodBillingVerificatePurchase(std::string_view productId, std::string receipt,
                                                                 std::string_view userPrice,
                                                                 std::string_view userCurrency)
    : Method(receiptCheckName(),
             {{"item", productId}, {"receipt", NOT_SHOWN}, {"userPrice", userPrice}, {"userCurrency", userCurrency}},
             {.versionCheck = false,
              .wrapInCommand = false,
              .allowOffline = false,
              .canWait = false,
              .apiDomain = "billing"}),
      _receipt(std::move(receipt)) {}

void MethodBillingVerificatePurchase::addParamsIntoDictionary(Value& vars) {
    Method::addParamsIntoDictionary(vars);
    vars.set("receipt", _receipt);
    // This has to come last: the signature reads the receipt back from vars, and before the line
    // above it would not cover the real one.
    vars.set("sig", net::SignatureUtil::make({Value(vars["token"]), Value(vars["item"]), Value(vars["receipt"])}));
}

void MethodBillingBase::checkServerResponse(Value& reply) {
    takeFarm(reply.edit("response"));
}

void MethodShopCheckPayment::addParamsIntoDictionary(Value& vars) {
    Method::addParamsIntoDictionary(vars);
    // Puts the real proof under the name that the constructor filled with NOT_SHOWN, so it has to
    // follow the base call. _proofName is a bare pointer, so the constructor needs a string that
    // outlives the command, such as a literal.
    vars.set(_proofName, _proof);
}

MethodCheckVideoReward::MethodCheckVideoReward(std::string_view provider, std::string_view item,
                                               std::string_view transactionId)
    : Method(videoCheckName(provider), {{"item", item}, {"transactionId", transactionId}}) {}

Value MethodCheckVideoReward::emulateServerResponse() {
    if (isOnline()) {
        // A null answer leaves the reward to the server, whose reply then brings any farm changes
        // to checkServerResponse.
        return {};
    }
    Value reply = buyOffline(_params["item"].asString());
    notePaidReward(_params["transactionId"].asString());  // a server whose reply was lost has paid it, too
    reply.set("offline", true);
    return makeResponse(reply);
}

void MethodCheckVideoReward::checkServerResponse(Value& reply) {
    takeFarm(reply.edit("response"));
}

}  // namespace game::player
