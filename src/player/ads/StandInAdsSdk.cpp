/*
 * Answers the ad calls from a script instead of a network. Each call except isReady() is noted in
 * the script, and the outcome found there decides whether it throws, reports nothing to show, or
 * ends the video in one of three ways.
 */
#include "player/ads/StandInAdsSdk.h"

#include <stdexcept>

#include "services/device/InternetExtension.h"
#include "services/text/T.h"

namespace game::player {

namespace {

IAdsSdk::ShowResult showResultOf(Outcome outcome) {
    using enum IAdsSdk::ShowResult;
    if (outcome == Outcome::Success) {
        return Finished;
    }
    // Every outcome other than Success and Cancel counts as Failed.
    return outcome == Outcome::Cancel ? Skipped : Failed;
}

void throwIfScripted(const StandInAnswer& answer) {
    if (answer.outcome == Outcome::Error) {
        throw std::runtime_error(answer.text.value_or("scripted failure"));
    }
}

}  // namespace

void StandInAdsSdk::initialize(std::string_view gameId, bool testMode) {
    throwIfScripted(script.note("initialize", Value::map({{"gameId", gameId}, {"testMode", testMode}})));
}

bool StandInAdsSdk::isReady(const AdPlacement& placement) const {
    // An empty placement is a value of its own in the set, so the default can be made unavailable
    // too.
    return services::InternetExtension::isConnectionAvaliable() && !placementsWithoutAd.contains(placement);
}

bool StandInAdsSdk::show(const AdPlacement& placement, std::string_view gamerId, ShowCallback onFinish) {
    // Asked before the box opens, so that a false result leaves onFinish uncalled.
    if (script.note("content").outcome == Outcome::Error) {
        return false;
    }
    // onFinish is captured by value, because the box may be answered after show() has returned.
    const auto finish = [onFinish](const StandInAnswer& answer) { onFinish(showResultOf(answer.outcome)); };
    script.showBox("show", Value::map({{"placement", placement.value_or("")}, {"gamerId", gamerId}}),
                   services::T::text("standInVideo_title"), services::T::text("standInVideo_message"),
                   StandInScript::Done::closure(this, finish));
    return true;
}

void StandInAdsSdk::registerAmazonKey(std::string_view /*key*/) {
    throwIfScripted(script.note("registerAmazonKey"));
}

}  // namespace game::player
