/*
 * Answers event commands on the device where it can and leaves the others to the server. The turbo
 * methods of User's events do the local work, and a null from turboStart or turboFinish means that
 * the device has no answer. Event records in replies that are not turbo are written to
 * LocalUserProcessor.
 */
#include "player/commands/EventCommands.h"

#include "player/events/GameEventsManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/User.h"

namespace game::player {

MethodEventBase::MethodEventBase(std::string method, Params params)
    : MethodTaskBase(User::instance().events(), std::move(method), params) {}

/// What only the server could answer has to be stored too, or the next start without a connection lacks it.
void MethodEventBase::checkServerResponse(Value& reply) {
    MethodTaskBase::checkServerResponse(reply);
    for (const Value& record : reply["response"]["events"].items()) {
        if (!turbo() && record.isMap()) {
            // A clone is stored, so that the user record and the reply don't share one event.
            LocalUserProcessor::instance().updateEvent(record.clone());
        }
    }
}

// The base class is constructed first, so name and duration are read before start is moved into
// _start. Times of 0, null counters and a false keepCounters are left out of the request.
MethodEventStart::MethodEventStart(GameEventStart start)
    : MethodEventBase("event.start", {{"name", start.name}, {"duration", start.duration}}), _start(std::move(start)) {
    if (_start.endTime > 0) {
        _params.set("endTime", _start.endTime);
    }
    if (_start.startTime > 0) {
        _params.set("startTime", _start.startTime);
    }
    if (!_start.counters.isNull()) {
        _params.set("counters", _start.counters);
    }
    if (_start.keepCounters) {
        _params.set("keepCounters", true);
    }
}

Value MethodEventStart::emulateServerResponse() {
    Value response = User::instance().events().turboStart(_start);
    if (!response.isNull()) {
        return makeResponse(response);
    }
    // Online the null lets the request go to the server; offline there is nobody to start the
    // event, so the command is refused.
    return isOnline() ? Value() : refuse("only the server can start the event");
}

MethodEventProgress::MethodEventProgress(const UserGameEvent& event)
    : MethodEventBase("event.progress", {{"name", event.name()}, {"counters", event.getCountersData()}}),
      _event(event.clone()) {}

Value MethodEventProgress::emulateServerResponse() {
    return makeResponse(User::instance().events().turboProgress(*_event));
}

MethodEventComplete::MethodEventComplete(const UserGameEvent& event)
    : MethodEventBase("event.complete", {{"name", event.name()}, {"isFinished", true}}), _event(event.clone()) {
    if (!event.status().empty()) {
        _params.set("status", event.status());
    }
}

Value MethodEventComplete::emulateServerResponse() {
    Value response = User::instance().events().turboFinish(*_event);
    return response.isNull() ? answerWhenOffline({}) : makeResponse(response);
}

// The "name" sent here is the leaderboard's id, not the event's own name as in the other commands.
MethodEventLeaderBoard::MethodEventLeaderBoard(const UserGameEvent& event)
    : MethodEventBase("event.leaderBoard", {{"name", event.lbId()}}) {}

Value MethodEventLeaderBoard::emulateServerResponse() {
    if (isOnline()) {
        return {};
    }
    skipRequest();
    return makeResponse({});
}

}  // namespace game::player
