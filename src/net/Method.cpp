/*
 * Builds the variables of a command's request and checks the server's reply against the answer
 * given earlier on the device. emulateResponse() keeps a copy of the parts to compare,
 * markAsTurbo() stamps the time of the local answer, and checkResponse() later logs the
 * differences. Common variables go in first and the command's own last, so that a subclass can
 * build on or sign what is already there.
 */
#include "net/Method.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "net/SignatureUtil.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/base/secrets.h"
#include "platform/util/Cc.h"

namespace game::net {

Method::Method(std::string method, Params params, MethodFlags flags)
    : _params(Value::map(params)), _flags(flags), _method(std::move(method)) {}

Ref<Method> Method::disableVersionCheck() {
    _flags.versionCheck = false;
    return refTo(this);
}

ApiConnector& Method::api() {
    return ApiConnector::getInstance();
}

bool Method::isOnline() {
    return api().online();
}

int64_t Method::serverTime() {
    return toInt64(api().host().serverTimeMs());
}

Value Method::makeResponse(Value data) {
    return Value::map({{"response", std::move(data)}, {"local", true}});
}

std::string Method::toString() const {
    Value vars = Value::map();
    addCommonParams(vars);
    addVersionParamsIntoDictionary(vars);
    // Reads `_params` directly and not through addParamsIntoDictionary(), so what a subclass adds
    // there stays out of the logs.
    for (const auto& [key, value] : _params.entries()) {
        vars.set(key, value);
    }
    return fmt::format("POST '{}' ({})", _method, maskSecrets(writeJson(vars)));
}

void Method::addParamsIntoURLVariables(Value& vars) {
    addCommonParams(vars);
    addVersionParamsIntoDictionary(vars);
    addParamsIntoDictionary(vars);
}

void Method::addCommonParams(Value& vars) const {
    const int64_t now = serverTime();
    vars.set("time", now);
    // Whole seconds since the local answer: one given at 10000 ms and sent at 14900 ms has an
    // "ago" of 4. Commands without a local answer have no timestamp and omit it.
    if (_emulatedTimestamp != 0) {
        vars.set("ago", (now - _emulatedTimestamp) / 1000);
    }
    if (_randomSeed != 0) {
        vars.set("randomSeed", _randomSeed);
    }
}

void Method::addVersionParamsIntoDictionary(Value& vars) const {
    const ClientInfo client = api().host().clientInfo();
    if (client.isMobile || !_flags.versionCheck || !client.canShowUpdate) {
        return;
    }
    const OldVersions& old = api().debugOldVersions;
    vars.set("fl_ver", old.client ? Value(1) : Value(client.version));
    // The client switch wins: with both on, only "fl_ver" becomes 1 and "st_ver" keeps the real
    // version.
    vars.set("st_ver", old.staticData && !old.client ? Value(1) : Value(client.staticVersion));
}

void Method::addParamsIntoDictionary(Value& vars) {
    for (const auto& [key, value] : _params.entries()) {
        vars.set(key, value);
    }
}

void Method::addParamIf(bool condition, std::string_view name, Value value) {
    if (condition) {
        _params.set(name, std::move(value));
    }
}

void Method::signParams(std::initializer_list<std::string_view> names) {
    // Signs the values as they are now; a named parameter that changes afterwards no longer
    // matches "sig".
    ValueList values;
    for (const std::string_view name : names) {
        values.push_back(_params[name]);
    }
    _params.set("sig", SignatureUtil::make(values));
}

Value Method::skipWhenOffline() {
    // Set anew on each call, since a command may be asked again after the connection has changed.
    // Null leaves the answer to the server.
    _skipped = !isOnline();
    return {};
}

void Method::addSignaruteToDictionary(Value& vars) {
    // Has to come after all other variables, because one added later isn't covered.
    vars.set("sig", SignatureUtil::makeOfAll(vars));
}

std::string Method::getTokenQuery(const Value& token) const {
    return token.isNull() ? "" : "?token=" + token.asString();
}

Value Method::emulateResponse() {
    const Value answer = emulateServerResponse();
    // The answer holds the store's own maps, which later commands change; the comparison needs them as they are now.
    const Value& response = answer["response"];
    // Without a local answer both parts are null, and the later comparison finds nothing to
    // report.
    _emulatedResponse = Value::map({{"currency", response["currency"]}, {"builder", response["builder"]}}).clone();
    return answer.clone();
}

void Method::markAsTurbo() {
    _turbo = true;
    _emulatedTimestamp = serverTime();
}

void Method::checkResponse(Value& reply) {
    // Runs before the comparison, which therefore sees the reply as the subclass has amended it.
    checkServerResponse(reply);
    compareDic("currency.", _emulatedResponse["currency"], reply["response"]["currency"]);
    compareFarmUser(_emulatedResponse["builder"], reply["response"]["builder"]);
}

void Method::compareDic(std::string_view domain, const Value& emulated, const Value& real) const {
    if (!emulated.isMap()) {
        return;
    }
    // Walks the server's keys only: a local {a: 5, b: 2} against {a: 6} reports a and passes over
    // b. A key that only the server has is reported too.
    for (const auto& [key, value] : real.entries()) {
        if (emulated[key] != value) {
            reportDifference(fmt::format("{}{}", domain, key), emulated[key], value);
        }
    }
}

void Method::compareFarmUser(const Value& emulated, const Value& real) const {
    for (const char* key : {"farmLevel", "farmMoney", "farmStars", "inventorySize", "xp"}) {
        // Here a field missing on either side is no difference, as a reply may carry just some of
        // them.
        if (emulated.has(key) && real.has(key) && emulated[key] != real[key]) {
            reportDifference(fmt::format("builder.{}", key), emulated[key], real[key]);
        }
    }
    compareDic("builder.inventory.", emulated["inventory"], real["inventory"]);
}

void Method::reportDifference(std::string_view what, const Value& emulated, const Value& real) const {
    Cc::error(fmt::format("{} doesn't match for {} ({} != {})", what, _method, emulated.toText(), real.toText()));
}

}  // namespace game::net
