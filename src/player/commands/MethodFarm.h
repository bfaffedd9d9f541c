#pragma once

#include "net/Method.h"

namespace game::player {

/// The base of the commands of the farm, of tasks and of live events, which the farm counts from their local answer to
/// the server's reply. While a farm sync runs they are not sent: the next sync carries their changes.
class MethodFarm : public net::Method {
public:
    using Method::Method;

    void markAsTurbo() override;

protected:
    void checkServerResponse(Value& reply) override;
};

}  // namespace game::player
