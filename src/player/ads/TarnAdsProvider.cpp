/*
 * Drives one ad network through the SDK port and turns its results into watched or not watched.
 * initialize() has to succeed before any ad counts as available. showVideoAdv() then settles the
 * placement, starts the video and sends every ending, including a failed start, through
 * handleShowResult().
 */
#include "player/ads/TarnAdsProvider.h"

#include <fmt/format.h>

#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "player/stand_in/answerOnce.h"

namespace game::player {

using ShowResult = IAdsSdk::ShowResult;

void TarnAdsProvider::initialize(const Value& params) {
    if (params["placementId"].isString()) {
        _placementId = params["placementId"].asString();
    }
    const std::string gameId = params["gameId"].isNull() ? "" : params["gameId"].toText();
    if (gameId.empty()) {
        return;
    }
    Cc::logch(_type, "Initialize gameId: " + gameId);
    try {
        _sdk.initialize(gameId, /*testMode=*/false);
        // Reached only if the SDK didn't throw. After a failure, or without a game id, the
        // provider stays in the list but never offers an ad.
        _available = true;
    } catch (const std::exception& error) {
        Cc::error(_type, "Fail initialize");
        log::error("ERROR TarnAdsProvider {}", error.what());
    }
}

bool TarnAdsProvider::isAdAvaliable(const AdPlacement& placement) const {
    return _available && _sdk.isReady(placement ? placement : _placementId);
}

void TarnAdsProvider::showVideoAdv(std::string_view userId, std::string_view billingItemName,
                                   const VideoAdCallback& callback, const AdPlacement& placement) {
    const IAdsSdk::ShowCallback onFinish = answerOnce<ShowResult>(
        this, SERVICE_BOX_TIMEOUT, [this, callback](ShowResult result) { handleShowResult(result, callback); });
    bool isShown = false;
    try {
        isShown = _sdk.show(choosePlacement(placement), fmt::format("{},{}", userId, billingItemName), onFinish);
    } catch (const std::exception& error) {
        Cc::warnch(_type, error.what());
    }
    // A refusal and an exception both end up here, so the caller still gets its answer when no
    // video starts.
    if (!isShown) {
        onFinish(ShowResult::Failed);
    }
}

AdPlacement TarnAdsProvider::choosePlacement(const AdPlacement& wanted) const {
    const AdPlacement& placement = wanted ? wanted : _placementId;
    Cc::logch(_type, "showVideoAdv" + placement.value_or("null"));
    // If the wanted placement has no ad, the default is returned without a check of its own;
    // should it have none either, show() reports that.
    if (isAdAvaliable(placement)) {
        return placement;
    }
    Cc::logch(_type, fmt::format("showVideoAdv adPlacement {} is unavailable, going to use default adPlacement {}",
                                 placement.value_or("null"), _placementId.value_or("null")));
    return _placementId;
}

void TarnAdsProvider::handleShowResult(ShowResult result, const VideoAdCallback& callback) const {
    // Indexed by the value of ShowResult, so the names must keep the order of that enum.
    constexpr std::string_view RESULT_NAMES[] = {"Failed", "Skipped", "Finished"};
    Cc::logch(_type, fmt::format("handleShowResult {}", RESULT_NAMES[static_cast<size_t>(result)]));
    callback(_type, result == ShowResult::Finished);
}

}  // namespace game::player
