// The connector's way back: from the text that the transport delivers to the callbacks.
#include <fmt/format.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "net/SignatureUtil.h"
#include "platform/base/Log.h"
#include "platform/base/secrets.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"

namespace game::net {

namespace {

constexpr size_t LOGGED_REPLY_LENGTH = 1000;

/// "<source> => <code>: <message>"
std::string describeError(std::string_view source, const Value& reply) {
    return fmt::format("{} => {}: {}", source, reply["error"]["code"].toInt(), reply["error"]["message"].toText());
}

/// The replies of a batch's commands; not a list where the reply has none.
Value commandReplies(Value batchReply) {
    // The list is either "response" itself or "commands" inside it.
    Value response = batchReply.edit("response");
    return response.isList() ? response : response.edit("commands");
}

}  // namespace

void ApiConnector::onTransportReply(const TransportReply& reply) {
    _isSendInProcess = false;
    // The checks run from the outside in: transport error, signature, content. The signature
    // covers the text as received, so it is compared before parsing. A wrong or absent one is
    // handled like a network error.
    if (!reply.error.empty()) {
        onNetworkError(reply.error);
    } else if (_current->method->flags().checkSig &&
               reply.signature != SignatureUtil::make({_requestFactory.token, reply.content})) {
        Cc::errorch(CHANNEL, "Response signature mistmatch!");
        onNetworkError("Response signature mistmatch!");
    } else if (Value parsed = parseResponse(reply.content); parsed.has("error")) {
        failRequest(parsed);
    } else {
        completeRequest(parsed);
    }
}

void ApiConnector::onNetworkError(const std::string& error) {
    const std::string message = fmt::format("NetworkError: {} => {}", _current->id, error);
    Cc::logch(CHANNEL, message);
    // Outside phones the error becomes NO_REPLY, which failRequest() answers with the connect
    // dialog and not with the final error dialog.
    if (_host.clientInfo().isMobile) {
        goOfflineAfterError(Mode::OfflineNetworkError);
    } else {
        failRequest(makeErrorResponse(ApiErrorCodes::NO_REPLY, message));
    }
}

void ApiConnector::goOfflineAfterError(Mode reason) {
    // Without the lock, a connectivity probe that still sees a network could end the offline mode
    // at once.
    lockModeChange(LOCK_AFTER_ERROR);
    onConnectionLost(reason);
}

/// The reply, or an error reply where it is one or where any part of it can't be used.
Value ApiConnector::parseResponse(const std::string& content) const {
    const auto& [id, method, nodes, isBatch, wasSent] = *_current;
    // Masking comes before the cut, since a secret split at the limit might no longer be
    // recognised.
    Cc::logch(CHANNEL, id, "=>", maskSecrets(content).substr(0, LOGGED_REPLY_LENGTH));
    if (content.empty()) {
        return makeErrorResponse(ApiErrorCodes::NO_REPLY, id + " => empty response");
    }
    Value reply = JsonExtension::jsonToDictionary(content);
    // An error of the whole request keeps the server's code, by which failRequest() tells a
    // refusal from a missing reply.
    if (reply.has("error")) {
        return makeErrorResponse(reply["error"]["code"].toInt(), describeError(id, reply));
    }
    const Value replies = isBatch ? commandReplies(reply) : Value::list({reply});
    // Replies belong to commands by index. Of 3 commands, 2 replies are accepted and
    // completeRequest() fills the gap with an error, while 4 replies make the whole reply
    // unusable.
    bool isUsable = replies.isList() && replies.size() <= nodes.size();
    for (size_t i = 0; isUsable && i < replies.size(); ++i) {
        const Value& each = replies[i];
        // Every reply is checked before one is applied, so a malformed entry can't leave a batch
        // half merged. An error entry needs no further shape, and a custom reply skips the host's
        // check.
        isUsable = each.has("error") || (each.isMap() && nodes[i].method->isValidReply(each) &&
                                         (nodes[i].method->flags().customResponse || _host.isWellFormed(each)));
    }
    return isUsable ? reply : makeErrorResponse(ApiErrorCodes::NO_REPLY, id + " => Bad data recieved");
}

void ApiConnector::failRequest(const Value& errorReply) {
    const std::string& message = errorReply["error"]["message"].asString();
    Cc::errorch(CHANNEL, message);
    // Copied before the branches below, which may erase nodes or end the request. A batch has no
    // single caller to tell.
    const ReplyCallback errorCallback = _current->isBatch ? nullptr : _current->nodes.front().errorCallback;
    const bool isRefusal = errorReply["error"]["code"] != ApiErrorCodes::NO_REPLY;
    if (_host.clientInfo().isMobile) {
        // A command that the server has refused would be refused again behind the connect dialog, for good.
        const auto isRefused = [&](const MethodQueueNode& node) {
            return isRefusal && !node.method->flags().allowOffline;
        };
        MethodQueue refused;
        std::ranges::copy_if(_current->nodes, std::back_inserter(refused), isRefused);
        // If a batch of three is refused and one command has allowOffline false, that one leaves
        // with the error and the other two go on to the offline path. After NO_REPLY none is
        // removed.
        std::erase_if(_current->nodes, isRefused);
        if (_current->nodes.empty()) {
            endRequest();
        } else {
            goOfflineAfterError(Mode::OfflineServerError);
        }
        // These callbacks run last, when the request has ended or the connector has gone offline,
        // because they may queue new commands.
        for (const MethodQueueNode& node : refused) {
            deliver(node, errorReply.clone());
        }
    } else if (isRefusal) {
        _host.openError(message);
    } else {
        askToRetry(/*canCancel=*/false);
    }
    errorCallback(errorReply);
}

void ApiConnector::completeRequest(Value reply) {
    Value replies = _current->isBatch ? commandReplies(reply) : Value::list({reply});
    if (_current->isBatch) {
        checkResponseForSoftUpdate(reply);
    }
    Value noReply = makeErrorResponse(ApiErrorCodes::NO_REPLY, _current->id + " => empty response");
    // The nodes are taken out before their replies are processed, so callbacks meet a finished
    // request.
    MethodQueue nodes = endRequest();
    for (size_t i = 0; i < nodes.size(); ++i) {
        if (!processCommandResponse(nodes[i], i < replies.size() ? replies.edit(i) : noReply)) {
            return;
        }
    }
}

/// False when the game has to be reloaded, and the rest of the batch no longer counts.
bool ApiConnector::processCommandResponse(MethodQueueNode& node, Value reply) {
    Method& method = *node.method;
    const MethodFlags& flags = method.flags();
    const bool isVerified = flags.checkSig;
    if (isVerified && checkResponseForSoftUpdate(reply)) {
        return false;
    }
    if (reply.has("error")) {
        onCommandFailed(node, reply);
        return true;
    }
    // A command answered on the device has already changed the store and run its callback. The
    // server's reply to it is therefore checked and compared, but not merged or delivered.
    const bool isMerged = isVerified && !method.turbo();
    // An exception in here ends only this block: the callback below still gets its reply.
    log::contained(method.method(), [&] {
        if (isVerified && reply["forceLogs"].asBool()) {
            _host.sendLogs();
        }
        // A custom reply passed parseResponse() without the host's shape check, so it is made here
        // before the store takes the reply. This happens ahead of checkResponse(), which may amend
        // the reply for the steps after it.
        if (isMerged && _options.supportTurbo && flags.updateLocalData && _host.isWellFormed(reply)) {
            _host.updateLocalData(reply);
        }
        method.checkResponse(reply);
        if (isMerged) {
            _host.flushLocalData();
            _host.processResponse(reply, flags.customResponse);
        }
    });
    if (!method.turbo()) {
        deliver(node, reply);
    }
    return true;
}

/// A phone plays on as after a failed request: what the command has changed on the device is uploaded later.
void ApiConnector::onCommandFailed(MethodQueueNode& node, const Value& errorReply) {
    const std::string message = describeError(node.method->method(), errorReply);
    Cc::errorch(CHANNEL, message);
    // With no local answer and allowOffline false, the error is simply the result, and the
    // callback gets it. In other cases the game ends with the error dialog, or a phone goes
    // offline.
    if (!node.method->flags().allowOffline && !node.method->turbo()) {
        deliver(node, errorReply);
    } else if (!_host.clientInfo().isMobile) {
        _host.openError(message);
    } else {
        // The server has rejected what the store already holds, so only a sync can still carry it
        // there.
        if (node.method->changedLocalData()) {
            markLocalChanged();
        }
        goOfflineAfterError(Mode::OfflineServerError);
        answerWithoutServer(node, errorReply);
    }
}

/// Whether the reply demands a reload.
bool ApiConnector::checkResponseForSoftUpdate(const Value& reply) {
    for (const Value* const candidate : {&reply, &reply["response"]}) {
        if (candidate->has("flash_reload")) {
            return _host.openSoftUpdate("flash_reload");
        }
        // Unlike "flash_reload", this offer doesn't stop the remaining replies, whatever the host
        // returns.
        if (candidate->has("static_reload")) {
            _host.openSoftUpdate("static_reload");
            return false;
        }
    }
    return false;
}

bool ApiConnector::checkAndUpdateRandomSeedFromResponse(const Value& reply) {
    if (!reply["response"].has("seed")) {
        return true;
    }
    const int seed = reply["response"]["seed"].toInt();
    // A seed of 0 counts as not set, so the first one is adopted. With 17 held, a reply with 17
    // passes and one with 18 is rejected, leaving the generator untouched.
    if (_randGeneratorSynced.seed() != 0 && _randGeneratorSynced.seed() != seed) {
        Cc::errorch(CHANNEL, "INVALID SYNC RAND SEED!");
        return false;
    }
    _randGeneratorSynced.setSeed(seed);
    return true;
}

}  // namespace game::net
