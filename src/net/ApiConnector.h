// The one client of the game server.
#pragma once

#include <deque>
#include <optional>

#include "net/ApiErrorCodes.h"
#include "net/IApiHost.h"
#include "net/IApiTransport.h"
#include "net/MethodQueueNode.h"
#include "net/RandomGaneratorSynchronized.h"
#include "net/RequestFactory.h"
#include "platform/tween/IAnimatable.h"

namespace game::net {

/// A command goes through two queues. Each frame one command is processed: if it can answer itself on the device
/// ("turbo"), its callback runs at once. It then waits in the send queue, until a command that needs the server's
/// answer or the flush that comes every 4 seconds takes it along in a batch. One request is on the wire at a time.
///
/// When the network or the server fails on a phone, the connector goes offline: commands are answered on the device and
/// not sent, and the store is marked for a "user.sync". A command without a local answer gets the error 1503.
///
/// Callbacks and local answers may queue commands. What they throw is reported and doesn't stop the connector.
class ApiConnector : public Object, public tween::IAnimatable {
public:
    enum class Mode { NotInited, Online, Offline, OfflineServerError, OfflineNetworkError };

    struct Options {
        bool supportTurbo = true;  ///< commands are answered on the device where they can be
        bool jsonRequest = false;  ///< JSON bodies in place of forms
        std::string networkPrefix = {};
    };

    static constexpr double FLUSH_INTERVAL = 4;    ///< seconds
    static constexpr double LOCK_AFTER_ERROR = 6;  ///< seconds that a phone stays offline after a failed request

    static ApiConnector& getInstance();

    /// The host outlives the connector. Without a transport, requests go over HTTP.
    explicit ApiConnector(IApiHost& host, Ref<IApiTransport> transport = nullptr);
    void dispose() override;

    /// An empty token is none. Commands are dropped until a URL was given.
    void configure(std::string_view token, std::string_view apiUrl);
    void configure(std::string_view token, std::string_view apiUrl, Options options);
    bool configured() const { return !_requestFactory.apiUrl.empty(); }
    void updateToken(std::string_view token);
    bool hasToken() const { return _requestFactory.hasToken(); }
    /// Takes the first mode from the connectivity probe and joins the frames.
    void setup();

    /// Queues a command. The callback gets the local answer, or else the server's reply or an error reply.
    void call(const Ref<Method>& method, ReplyCallback callback = {}, ReplyCallback errorCallback = {});
    /// As call(), but at the front of the queue.
    void addUrgentCommand(const Ref<Method>& method, ReplyCallback callback = {});
    /// Sends a command past the queues. Its reply is not read.
    void callImmediately(ImmediatelyMethod& method);
    /// Sends the commands that wait in the send queue.
    void flush();
    /// Drops all commands without calling their callbacks.
    void clear();

    /// Whether a command of this name waits to be processed or, if asked for, to be sent.
    bool hasMethod(std::string_view name, bool includeToSend) const;
    /// Whether a reply is awaited for a command that wasn't answered on the device.
    bool isWaiting() const { return _waiting; }
    /// Whether no command is queued or under way.
    bool isIdle() const { return _queueToProcess.empty() && _queueToSend.empty() && !_current; }
    /// The command or batch that is being sent; null where there is none.
    const Method* currentMethod() const { return _current ? _current->method.get() : nullptr; }

    Mode mode() const { return _mode; }
    bool online() const { return _mode == Mode::Online; }
    /// Keeps the mode for this time, whatever the connectivity probe says.
    void lockModeChange(double seconds);
    /// Marks the store for a "user.sync": it has a change that no command will carry to the server.
    void markLocalChanged();
    /// Grows whenever the store is marked for a "user.sync": tells whether an upload is still complete.
    int localChangeCount() const { return _localChangeCount; }

    IApiHost& host() const { return _host; }
    RandomGaneratorSynchronized& randGeneratorSynced() { return _randGeneratorSynced; }
    /// Adopts the "seed" of a reply; false when it contradicts the generator's.
    bool checkAndUpdateRandomSeedFromResponse(const Value& reply);
    Method::OldVersions debugOldVersions;

    void advanceTime(float time) override;

    /// {"error": {"message", "code"}}
    static Value makeErrorResponse(int code, std::string_view message);
    static Value makeNoInternetResponse() { return makeErrorResponse(ApiErrorCodes::OFFLINE, "offline"); }

private:
    /// What is on the wire, or waits behind the connect dialog.
    struct Request {
        std::string id;
        Ref<Method> method;  ///< the batch, or the one command
        MethodQueue nodes;
        bool isBatch;
        bool wasSent = false;
    };

    // Queues and modes: ApiConnector.cpp.
    void followConnection(float time);
    void updateMode(Mode mode);
    void onConnectionLost(Mode reason);
    void answerCurrentRequestLocally();
    void answerWithoutServer(MethodQueueNode& node, const Value& errorReply);
    void checkAndProcessCommand();
    void process(MethodQueueNode node);
    bool tryEmulateServerResponse(MethodQueueNode& node);
    void deliver(const MethodQueueNode& node, const Value& reply);
    void reportUnconfirmedChanges();
    void checkAndSendCommand();
    void send(MethodQueue nodes);
    void sendCurrentNode();
    void askToRetry(bool canCancel);
    void cancelCurrentNode();
    MethodQueue endRequest();

    // Replies: ApiConnectorReplies.cpp.
    void onTransportReply(const TransportReply& reply);
    void onNetworkError(const std::string& error);
    Value parseResponse(const std::string& content) const;
    void completeRequest(Value reply);
    void failRequest(const Value& errorReply);
    void goOfflineAfterError(Mode reason);
    bool processCommandResponse(MethodQueueNode& node, Value reply);
    void onCommandFailed(MethodQueueNode& node, const Value& errorReply);
    bool checkResponseForSoftUpdate(const Value& reply);

    static constexpr const char* CHANNEL = "ApiConnector";

    IApiHost& _host;
    Ref<IApiTransport> _transport;
    RequestFactory _requestFactory;
    RandomGaneratorSynchronized _randGeneratorSynced;
    Options _options;

    std::deque<MethodQueueNode> _queueToProcess;
    MethodQueue _queueToSend;
    std::optional<Request> _current;
    bool _waiting = false;
    bool _isSendInProcess = false;  // the transport has the current request

    Mode _mode = Mode::NotInited;
    double _flushTimer = 0;
    double _saveTimer = 0;  // while above 0, the current request waits for the store
    double _modeChangeLockTimer = 0;
    int _localChangeCount = 0;
    bool _hasUnconfirmedChanges = false;
};

}  // namespace game::net
