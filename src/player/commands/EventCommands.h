// The commands of a live event's life. They carry a copy of the event, so later changes don't alter what is sent.
#pragma once

#include "player/commands/TaskCommands.h"
#include "player/events/GameEventStart.h"
#include "player/events/UserGameEvent.h"

namespace game::player {

/// A tournament has no local answer, because the server assigns its leaderboard.
class MethodEventStart : public MethodTaskBase {
public:
    explicit MethodEventStart(GameEventStart start);

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;

    GameEventStart _start;
};

class MethodEventProgress : public MethodTaskBase {
public:
    explicit MethodEventProgress(const UserGameEvent& event);

private:
    Value emulateServerResponse() override;

    Ref<UserGameEvent> _event;
};

class MethodEventComplete : public MethodTaskBase {
public:
    explicit MethodEventComplete(const UserGameEvent& event);

private:
    Value emulateServerResponse() override;

    Ref<UserGameEvent> _event;
};

/// Offline its answer is a null "response".
class MethodEventLeaderBoard : public MethodTaskBase {
public:
    explicit MethodEventLeaderBoard(const UserGameEvent& event);

private:
    Value emulateServerResponse() override;
};

}  // namespace game::player
