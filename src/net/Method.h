// The base of all server commands.
#pragma once

#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::net {

class ApiConnector;

/// Receives a reply: {"response": payload}, with "local": true when it was made on the device, or
/// {"error": {"code", "message"}}.
using ReplyCallback = Delegate<void(const Value& reply)>;

/// How the connector treats a command. A command names only the flags in which it differs.
struct MethodFlags {
    int maxTries = 1;                    ///< recorded with the request; the transport makes one attempt
    bool delayed = false;                ///< starts no request, but rides along with the next batch
    bool customResponse = false;         ///< the reply is left to the callback and not merged into the user
    bool updateLocalData = true;         ///< the server's reply is merged into the offline store
    bool versionCheck = true;            ///< outside phones, the client's versions are sent along
    bool wrapInCommand = true;           ///< may travel in a batch
    bool allowOffline = true;            ///< false: only the server can answer, also with a refusal
    bool canWait = true;                 ///< such a command waits behind the connect dialog; false: it fails at once
    bool canCancel = false;              ///< that dialog has a Cancel button
    bool checkSig = true;                ///< false: the reply is not verified, and reaches only the callback
    bool isAdmin = false;                ///< for the developers' console
    std::string_view apiDomain = "api";  ///< the part of the URL before the command's name
    std::string_view host = {};          ///< a part of the URL before "/m3api", for the batch that carries the command
};

/// A command is its name, parameters and flags; a subclass adds a local answer or a reply check where it has one.
///
///     struct MethodLevelOpen : Method {
///         explicit MethodLevelOpen(int level) : Method("level.open", {{"lv", level}}) {}
///     };
///     ApiConnector::getInstance().call(make<MethodLevelOpen>(7), {this, &Map::onOpened});
class Method : public Object {
public:
    using Params = std::initializer_list<Value::Entry>;

    /// Stands among the parameters for a value that logs must not show; see addParamsIntoDictionary().
    static constexpr const char* NOT_SHOWN = "(...)";

    /// Switches of the developers' console, which make the version parameters claim an old client.
    struct OldVersions {
        bool client = false;
        bool staticData = false;
    };

    explicit Method(std::string method, Params params = {}, MethodFlags flags = {});

    const std::string& method() const { return _method; }
    const Value& params() const { return _params; }
    const MethodFlags& flags() const { return _flags; }
    Ref<Method> disableVersionCheck();

    /// Whether the command was answered on the device.
    bool turbo() const { return _turbo; }
    /// Whether the command has asked not to be sent.
    bool skipped() const { return _skipped; }
    /// Whether the offline store may hold a change of this command.
    bool changedLocalData() const { return _turbo || _changedLocalData; }

    /// For log lines: credentials are masked, payloads left out.
    std::string toString() const;

    // What the connector calls.

    void setRandomSeedCurrentValue(int seed) { _randomSeed = seed; }
    /// Adds the common parameters, the versions and the command's own parameters.
    void addParamsIntoURLVariables(Value& vars);
    /// The end of the request's URL. The token is a text or null.
    virtual std::string getTokenQuery(const Value& token) const;
    /// A deep copy of the local answer; null where there is none.
    Value emulateResponse();
    virtual void markAsTurbo();
    /// Whether a reply without "error" has the shape that the command needs. Asked before anything is changed.
    virtual bool isValidReply(const Value& /*reply*/) const { return true; }
    /// Runs the reply check, and logs where the server's reply differs from the local answer.
    void checkResponse(Value& reply);

    /// {"response": data, "local": true}
    static Value makeResponse(Value data);

protected:
    /// Adds `_params`. A subclass adds here what logs must not show, and what depends on the other variables.
    virtual void addParamsIntoDictionary(Value& vars);
    /// Applies the command to the offline store and returns the reply, or returns null to have the server answer. After
    /// null it is asked again when the command is sent and when the connection is lost: the store must change once.
    virtual Value emulateServerResponse() { return {}; }
    /// Called with each reply of the server that has no "error", also after a local answer. May amend the reply.
    virtual void checkServerResponse(Value& /*reply*/) {}

    void addParamIf(bool condition, std::string_view name, Value value);
    /// Adds the parameter "sig": the signature of the named parameters, in this order.
    void signParams(std::initializer_list<std::string_view> names);
    /// Sets "sig" to the signature of all variables.
    static void addSignaruteToDictionary(Value& vars);

    void skipRequest() { _skipped = true; }
    /// Local answers of commands that leave it to the server while there is one.
    Value skipWhenOffline();
    static Value answerWhenOffline(Value data) { return isOnline() ? Value() : makeResponse(std::move(data)); }

    static ApiConnector& api();
    static bool isOnline();
    /// Server time in whole milliseconds, so that JSON and signatures write it alike.
    static int64_t serverTime();

    Value _params;
    MethodFlags _flags;
    bool _changedLocalData = false;  ///< set by a command that changes the store although it doesn't answer

private:
    void addCommonParams(Value& vars) const;
    void addVersionParamsIntoDictionary(Value& vars) const;
    void compareDic(std::string_view domain, const Value& emulated, const Value& real) const;
    void compareFarmUser(const Value& emulated, const Value& real) const;
    void reportDifference(std::string_view what, const Value& emulated, const Value& real) const;

    std::string _method;
    bool _skipped = false;
    bool _turbo = false;
    int _randomSeed = 0;
    int64_t _emulatedTimestamp = 0;
    Value _emulatedResponse;
};

/// A command that may be sent past the queues, with ApiConnector::callImmediately().
struct ImmediatelyMethod : Method {
    using Method::Method;
};

}  // namespace game::net
