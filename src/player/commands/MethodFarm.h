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
    /// Keeps the command from being sent or counted, and returns the error reply that tells its callback so.
    Value refuse(std::string_view why);
    /// The local answer with this response; a null one refuses the command.
    Value answerOrRefuse(Value response);

    void checkServerResponse(Value& reply) override;

private:
    bool _isRefused = false;
};

}  // namespace game::player
