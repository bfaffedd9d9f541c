#pragma once

#include <vector>

#include "net/Method.h"

namespace game::net {

/// A command in the connector's queues, with those who wait for its reply.
struct MethodQueueNode {
    Ref<Method> method;
    ReplyCallback callback = {};
    ReplyCallback errorCallback = {};  ///< hears of error replies to a command that was sent alone
    bool localAnswerFailed = false;    ///< the local answer has thrown, and is not tried again
};

using MethodQueue = std::vector<MethodQueueNode>;

}  // namespace game::net
