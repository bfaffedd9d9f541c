// The commands of a live event's life. They carry a copy of the event, so later changes don't alter what is sent.
#pragma once

#include "player/commands/TaskCommands.h"
#include "player/events/GameEventStart.h"
#include "player/events/UserGameEvent.h"

namespace game::player {

class MethodEventBase : public MethodTaskBase {
protected:
    MethodEventBase(std::string method, Params params);

    void checkServerResponse(Value& reply) override;
};

/// A tournament has no local answer, because the server assigns its leaderboard.
class MethodEventStart : public MethodEventBase {
public:
    explicit MethodEventStart(GameEventStart start);

private:
    Value emulateServerResponse() override;

    GameEventStart _start;
};

class MethodEventProgress : public MethodEventBase {
public:
    explicit MethodEventProgress(const UserGameEvent& event);

private:
    Value emulateServerResponse() override;

    Ref<UserGameEvent> _event;
};

/// Online, a tournament in which the player's place isn't known here is left to the server, which pays by the place.
class MethodEventComplete : public MethodEventBase {
public:
    explicit MethodEventComplete(const UserGameEvent& event);

private:
    Value emulateServerResponse() override;

    Ref<UserGameEvent> _event;
};

/// Offline its answer is a null "response".
class MethodEventLeaderBoard : public MethodEventBase {
public:
    explicit MethodEventLeaderBoard(const UserGameEvent& event);

private:
    Value emulateServerResponse() override;
};

}  // namespace game::player
