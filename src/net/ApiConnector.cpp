/*
 * Queues commands for the server, answers them locally where it can and sends them in one request
 * at a time. call() fills _queueToProcess; each frame advanceTime() passes at most one command
 * through process(), which may answer it, to _queueToSend, from where checkAndSendCommand() takes
 * a group as _current. A command answered locally becomes turbo: its callback has run, and it
 * travels along with a later request or a flush. While _waiting is set, no further command is
 * processed. When the connection is lost, unanswered commands return to the first queue, and the
 * current request is retried or answered locally.
 */
#include "net/ApiConnector.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "net/ApiConnectorHelper.h"
#include "net/MethodCommands.h"
#include "platform/base/Log.h"
#include "platform/base/random.h"
#include "platform/context/AppContext.h"
#include "platform/tween/Juggler.h"
#include "platform/util/Cc.h"
#include "services/device/InternetExtension.h"

namespace game::net {

namespace {

// updateMode() uses the value of Mode as the index, so the order must follow the enum.
constexpr const char* MODE_NAMES[] = {"NOT_INITED", "ONLINE", "OFFLINE", "OFFLINE_SERVER_ERROR",
                                      "OFFLINE_NETWORK_ERROR"};

/// Seconds that the store gets for writing before the main thread waits for it.
constexpr double TIME_TO_SAVE = 0.05;

/// The marker that ends the wait of the commands before it. It never reaches the wire.
struct MethodFlush : Method {
    MethodFlush() : Method("flush") {}
};

bool isFlush(const MethodQueueNode& node) {
    return node.method->method() == "flush";
}

// A turbo command has its answer and a delayed one can wait, so neither causes a request. They
// leave with the next command for which this holds.
bool startsRequest(const MethodQueueNode& node) {
    return !node.method->turbo() && !node.method->flags().delayed;
}

// Both flags matter: a command with neither allowOffline nor canWait is not online-only, and on an
// offline mobile client it gets an error reply instead of waiting.
bool isOnlineOnly(const MethodQueueNode& node) {
    return !node.method->flags().allowOffline && node.method->flags().canWait;
}

/// Whether the player can do without the server's answer. Commands that only share the request are no hindrance.
bool canBeGivenUp(const MethodQueueNode& node) {
    return !isOnlineOnly(node) || node.method->flags().canCancel;
}

bool changedLocalData(const MethodQueueNode& node) {
    return node.method->changedLocalData();
}

}  // namespace

ApiConnector& ApiConnector::getInstance() {
    return context::AppContext::get<ApiConnector>();
}

ApiConnector::ApiConnector(IApiHost& host, Ref<IApiTransport> transport)
    : _host(host), _transport(transport ? std::move(transport) : make<ApiConnectorHelper>()) {}

void ApiConnector::dispose() {
    leaveJuggler();
    // The transport holds a delegate to this object, so a running request must not outlive it.
    _transport->abort();
}

void ApiConnector::configure(std::string_view token, std::string_view apiUrl) {
    configure(token, apiUrl, Options());
}

void ApiConnector::configure(std::string_view token, std::string_view apiUrl, Options options) {
    _options = std::move(options);
    Cc::logch(CHANNEL, "url:", apiUrl);
    updateToken(token);
    // An empty url keeps the one that was set before.
    if (!apiUrl.empty()) {
        _requestFactory.apiUrl = apiUrl;
    }
}

void ApiConnector::updateToken(std::string_view token) {
    _requestFactory.token = token.empty() ? Value() : Value(token);
    Cc::logch(CHANNEL, "token:", token.empty() ? "null" : "***");
}

void ApiConnector::setup() {
    if (_mode == Mode::NotInited) {
        updateMode(services::InternetExtension::isConnectionAvaliable() ? Mode::Online : Mode::Offline);
    }
    if (tween::Juggler::current) {
        tween::Juggler::current->add(this);
    }
}

Value ApiConnector::makeErrorResponse(int code, std::string_view message) {
    return Value::map({{"error", Value::map({{"message", message}, {"code", code}})}});
}

// The queues.

void ApiConnector::call(const Ref<Method>& method, ReplyCallback callback, ReplyCallback errorCallback) {
    if (!method) {
        return;
    }
    // A command that can't join a batch needs a request of its own, so those already waiting to be
    // sent are flushed ahead of it.
    if (!method->flags().wrapInCommand) {
        flush();
    }
    _queueToProcess.push_back({method, std::move(callback), std::move(errorCallback)});
}

void ApiConnector::addUrgentCommand(const Ref<Method>& method, ReplyCallback callback) {
    if (method) {
        // Overtakes the commands that wait for processing, but not those already in _queueToSend.
        _queueToProcess.push_front({method, std::move(callback)});
    }
}

void ApiConnector::callImmediately(ImmediatelyMethod& method) {
    Cc::logch(CHANNEL, "<< call immediately:", method.method());
    _transport->sendImmediately(_requestFactory.createRequest(method, _host.clientInfo()));
}

void ApiConnector::flush() {
    _flushTimer = 0;
    // The marker passes through _queueToProcess like a command and so arrives behind those queued
    // earlier. None is needed if nothing waits or a marker is already last.
    if (!_queueToSend.empty() && !isFlush(_queueToSend.back())) {
        Cc::logch(CHANNEL, fmt::format("Flush {} commands", _queueToSend.size()));
        call(make<MethodFlush>());
    }
}

// The commands are dropped without a reply, including those of the current request that
// endRequest() returns.
void ApiConnector::clear() {
    _queueToProcess.clear();
    _queueToSend.clear();
    endRequest();
}

// Commands in the current request are not found, even with includeToSend.
bool ApiConnector::hasMethod(std::string_view name, bool includeToSend) const {
    const auto hasName = [name](const MethodQueueNode& node) { return node.method->method() == name; };
    return std::ranges::any_of(_queueToProcess, hasName) ||
           (includeToSend && std::ranges::any_of(_queueToSend, hasName));
}

void ApiConnector::advanceTime(float time) {
    log::contained(CHANNEL, [&] {
        // Comes first, so that processing and sending in this frame go by the present mode.
        followConnection(time);
        if (_options.supportTurbo && (_flushTimer += time) >= FLUSH_INTERVAL) {
            flush();
            _host.flushLocalData();
        }
        // Above 0 only while a request waits for the local save. Set to 0.05 with frames of 0.02
        // seconds, it goes 0.03, 0.01, -0.01 and sends in the third frame.
        if (_saveTimer > 0 && (_saveTimer -= time) <= 0) {
            sendCurrentNode();
        }
        checkAndProcessCommand();
        checkAndSendCommand();
        reportUnconfirmedChanges();
    });
}

// Modes.

void ApiConnector::lockModeChange(double seconds) {
    Cc::logch(CHANNEL, "Lock mode change for: ", seconds);
    _modeChangeLockTimer = seconds;
}

void ApiConnector::followConnection(float time) {
    // During the lock neither the loss nor the return of the connection is noticed; the first
    // frame after it has run out catches up.
    if (_modeChangeLockTimer > 0) {
        _modeChangeLockTimer -= time;
        return;
    }
    const bool isAvailable = services::InternetExtension::isConnectionAvaliable();
    if (isAvailable && !online()) {
        updateMode(Mode::Online);
        _host.onConnectionAppear();
        flush();
    } else if (!isAvailable && online()) {
        onConnectionLost(Mode::Offline);
    }
}

void ApiConnector::updateMode(Mode mode) {
    if (std::exchange(_mode, mode) != mode) {
        Cc::warnch(CHANNEL, fmt::format("mode changed to {}", MODE_NAMES[static_cast<int>(mode)]));
    }
}

void ApiConnector::onConnectionLost(Mode reason) {
    updateMode(reason);
    _saveTimer = 0;
    const MethodQueue unsent = std::exchange(_queueToSend, {});
    // Turbo commands are not queued again below, so their changes will not reach the server as
    // commands. The mark on the local data has to stand in for them.
    if (std::ranges::any_of(unsent, changedLocalData)) {
        markLocalChanged();
    }
    // Walked backwards because push_front() reverses the order: for A, B it puts B and then A in
    // front, which leaves A, B ahead of the unprocessed commands.
    for (auto node = unsent.rbegin(); node != unsent.rend(); ++node) {
        if (!node->method->turbo()) {
            _queueToProcess.push_front(*node);
        }
    }
    if (!_current) {
        return;
    }
    // One online-only command is enough to keep the whole request and ask the player. Cancelling
    // is offered only if every command in it can be given up.
    if (std::ranges::any_of(_current->nodes, isOnlineOnly)) {
        askToRetry(std::ranges::all_of(_current->nodes, canBeGivenUp));
    } else {
        answerCurrentRequestLocally();
    }
}

void ApiConnector::answerCurrentRequestLocally() {
    Cc::logch(CHANNEL, "processing commands localy:");
    markLocalChanged();
    for (MethodQueueNode& node : endRequest()) {
        answerWithoutServer(node, makeNoInternetResponse());
    }
}

// Makes sure that the callback gets a single reply. A turbo command has had its own, a successful
// local answer delivers one itself, and only what remains receives the error.
void ApiConnector::answerWithoutServer(MethodQueueNode& node, const Value& errorReply) {
    const std::string& name = node.method->method();
    if (node.method->turbo()) {
        Cc::logch(CHANNEL, name + " was already procesed, skipping");
    } else if (tryEmulateServerResponse(node)) {
        Cc::logch(CHANNEL, name + " successfully proccessed");
    } else {
        Cc::logch(CHANNEL, name + " can't be processed localy, return NoInternet response");
        deliver(node, errorReply.clone());
    }
}

void ApiConnector::markLocalChanged() {
    ++_localChangeCount;
    _host.markLocalChanged();
}

void ApiConnector::reportUnconfirmedChanges() {
    // A change is unconfirmed while its command waits in the send queue or belongs to the current
    // request. The host hears of it only when the state flips.
    const bool unconfirmed = std::ranges::any_of(_queueToSend, changedLocalData) ||
                             (_current && std::ranges::any_of(_current->nodes, changedLocalData));
    if (std::exchange(_hasUnconfirmedChanges, unconfirmed) != unconfirmed) {
        _host.setUnconfirmedChanges(unconfirmed);
    }
}

// Local answers.

void ApiConnector::checkAndProcessCommand() {
    // The reply to a command overwrites the store, so no later command may change the store before that reply is in.
    const auto needsReply = [](const MethodQueueNode& node) { return startsRequest(node) && !isFlush(node); };
    if (_queueToProcess.empty() || _waiting || std::ranges::any_of(_queueToSend, needsReply)) {
        return;
    }
    // Taken off the queue before it is processed, because a callback that runs meanwhile may
    // change the queue.
    MethodQueueNode node = std::move(_queueToProcess.front());
    _queueToProcess.pop_front();
    process(std::move(node));
}

void ApiConnector::process(MethodQueueNode node) {
    Method& method = *node.method;
    Cc::logch(CHANNEL, "process: " + method.toString());
    if (!configured()) {
        Cc::errorch(CHANNEL, ">> call: connector not configured");
        return;
    }
    if (!method.changedLocalData()) {  // a command that returns from the send queue has used its seed already
        method.setRandomSeedCurrentValue(_randGeneratorSynced.seed());
    }
    const bool isAnswered = _options.supportTurbo && tryEmulateServerResponse(node);
    if (method.skipped()) {
        Cc::logch(CHANNEL, method.method(), "skipped");
    } else if (!isAnswered || online() || isOnlineOnly(node)) {
        // An answered command still goes to the server when online. Offline it ends here unless it
        // is online-only, since its change to the local data has been marked already.
        _queueToSend.push_back(std::move(node));
    }
}

bool ApiConnector::tryEmulateServerResponse(MethodQueueNode& node) {
    Method& method = *node.method;
    // Neither a turbo command nor one whose local answer failed is emulated again, as a second run
    // could change the local data twice.
    if (method.turbo() || node.localAnswerFailed) {
        return method.turbo();
    }
    // Keeps the store from writing until release(), so that a half-made change is not saved.
    Hold wholeChange = _host.holdLocalData();
    Value reply;
    node.localAnswerFailed = !log::contained(method.method(), [&] { reply = method.emulateResponse(); });
    // Null means that there is no local answer; the command does not become turbo and depends on
    // the server's reply.
    if (!reply.isNull()) {
        method.markAsTurbo();
    }
    // The mark must be set before the store may write the change that it stands for.
    if (method.changedLocalData() && !online()) {
        markLocalChanged();
    } else if (method.changedLocalData() && !method.skipped() && !std::exchange(_hasUnconfirmedChanges, true)) {
        // Told at once, because reportUnconfirmedChanges() runs only at the end of the frame, when
        // the store has been released.
        _host.setUnconfirmedChanges(true);
    }
    wholeChange.release();
    if (reply.isNull()) {
        return false;
    }
    // The host takes in the reply before the callback runs, so the callback finds the data up to
    // date.
    log::contained(method.method(), [&] { _host.processResponse(reply, method.flags().customResponse); });
    deliver(node, reply);
    return true;
}

void ApiConnector::deliver(const MethodQueueNode& node, const Value& reply) {
    // Contained, so that a failing callback does not stop the commands that follow.
    log::contained(node.method->method(), [&] { node.callback(reply); });
}

// Sending.

void ApiConnector::checkAndSendCommand() {
    // Offline no command waits for others: it would leave with the login, before the session has a token.
    auto end = online() ? std::ranges::find_if(_queueToSend, startsRequest) : _queueToSend.begin();
    if (_current || end == _queueToSend.end()) {
        return;
    }
    // Decides whether the command that starts the request goes along. With turbo A and B before a
    // C that can't be wrapped, A and B leave now; C is then first in the queue and leaves alone
    // later. If C can be wrapped, all three go together.
    if (end->method->flags().wrapInCommand || end == _queueToSend.begin()) {
        ++end;
    }
    MethodQueue taken(_queueToSend.begin(), end);
    _queueToSend.erase(_queueToSend.begin(), end);

    // On other clients offline commands continue to send(), and sendCurrentNode() then asks the
    // player to retry.
    const bool playsOffline = !online() && _host.clientInfo().isMobile;
    MethodQueue nodes;
    for (MethodQueueNode& node : taken) {
        if (isFlush(node)) {
            continue;
        }
        // Without supportTurbo this is the first attempt at a local answer. For a turbo command it
        // only returns true.
        const bool isAnswered = tryEmulateServerResponse(node);
        if (playsOffline && !isOnlineOnly(node)) {
            Cc::logch(CHANNEL, node.method->method(), "is offline command, skipping due offline");
            if (!isAnswered) {
                deliver(node, makeNoInternetResponse());
            }
        } else if (!node.method->skipped()) {
            nodes.push_back(std::move(node));
        }
    }
    if (!nodes.empty()) {
        send(std::move(nodes));
    }
}

void ApiConnector::send(MethodQueue nodes) {
    const bool isBatch =
        std::ranges::all_of(nodes, [](const auto& node) { return node.method->flags().wrapInCommand; });
    // Delayed or turbo commands that can't be wrapped may have been taken together with others,
    // and one request can't carry such a mixture.
    if (!isBatch && nodes.size() > 1) {
        throw std::logic_error("!wrapInCommands and turbo/delayed command not supported together");
    }
    for (const MethodQueueNode& node : nodes) {
        Cc::logch(CHANNEL, "send:", node.method->toString());
        // Stays false if all commands are turbo: their replies are delivered, so later commands
        // may be processed while the request runs.
        _waiting = _waiting || !node.method->turbo();
    }
    // Must be built before the nodes are moved into the request. Even a single command goes as a
    // batch if it can be wrapped.
    const Ref<Method> method = isBatch ? make<MethodCommands>(nodes) : nodes.front().method;
    _current = Request{fmt::format("{}#{}", method->method(), randomDouble()), method, std::move(nodes), isBatch};
    if (std::ranges::none_of(_current->nodes, changedLocalData)) {
        sendCurrentNode();
        return;
    }
    // The change is saved first: a start after a crash uploads the saved player, which must not be behind the server's.
    _host.flushLocalData();
    _saveTimer = TIME_TO_SAVE;
}

void ApiConnector::sendCurrentNode() {
    // The retry dialog calls this too, and the request may have ended while it was open.
    if (!_current) {
        return;
    }
    if (!online() || _isSendInProcess) {
        askToRetry(std::ranges::all_of(_current->nodes, canBeGivenUp));
        return;
    }
    // Blocks until the save is complete; the timer set in send() has given the store a head start.
    _host.waitForLocalData();
    Cc::logch(CHANNEL, "<< call:", _current->id);
    assets::RequestData request = _options.jsonRequest
                                      ? _requestFactory.createJsonRequest(*_current->method, _options.networkPrefix)
                                      : _requestFactory.createRequest(*_current->method, _host.clientInfo());
    // The id is made once in send(), so a retry of the same request carries the same id.
    request.addHeader("X-M3RequestId", _current->id);
    // endRequest() clears the first flag, while wasSent stays with the request and tells
    // cancelCurrentNode() that the server may have seen it.
    _isSendInProcess = _current->wasSent = true;
    _transport->send(request, {this, &ApiConnector::onTransportReply});
}

/// Where no dialog can ask, the request is given up: it would hold up all later commands for good.
void ApiConnector::askToRetry(bool canCancel) {
    const Delegate<void()> cancel(this, &ApiConnector::cancelCurrentNode);
    // With a null cancel delegate the dialog can only offer another try.
    if (!_host.showConnectDialog({this, &ApiConnector::sendCurrentNode}, canCancel ? cancel : nullptr)) {
        answerCurrentRequestLocally();
    }
}

/// The server may have carried out a request that got no reply, and have paid a reward. The next upload settles that.
void ApiConnector::cancelCurrentNode() {
    // Read before endRequest() empties _current.
    const bool mayHaveWorked = _current && _current->wasSent;
    for (MethodQueueNode& node : endRequest()) {
        if (mayHaveWorked || changedLocalData(node)) {
            markLocalChanged();
        }
        // An online-only command is told that it was cancelled and is not answered locally; the
        // others still get that chance.
        if (isOnlineOnly(node)) {
            deliver(node, makeErrorResponse(ApiErrorCodes::CANCELED, "canceld"));
        } else {
            answerWithoutServer(node, makeNoInternetResponse());
        }
    }
}

/// Forgets the current request, so that no late reply to it can arrive, and returns its commands.
MethodQueue ApiConnector::endRequest() {
    _transport->abort();
    _isSendInProcess = false;
    _waiting = false;
    _saveTimer = 0;
    // _current is empty before the caller runs any callbacks. Without a current request the result
    // is an empty queue, so clear() can call this at any time.
    std::optional<Request> ended = std::exchange(_current, std::nullopt);
    return ended ? std::move(ended->nodes) : MethodQueue();
}

}  // namespace game::net
