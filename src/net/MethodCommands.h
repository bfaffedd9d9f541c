#pragma once

#include "net/MethodQueueNode.h"

namespace game::net {

/// The batch: several commands in one request, whose reply is the list of their replies.
class MethodCommands : public Method {
public:
    explicit MethodCommands(const MethodQueue& nodes);

    std::string getTokenQuery(const Value& token) const override;

private:
    void addParamsIntoDictionary(Value& vars) override;
    std::string buildCommandsJson() const;

    std::vector<Ref<Method>> _childCommands;
};

}  // namespace game::net
