// Commands of the server's administrator API.
#pragma once

#include "net/Method.h"

namespace game::player {

/// Goes to ".../m3api/admin" in a request of its own, without version parameters.
class AdminMethod : public net::Method {
public:
    explicit AdminMethod(std::string method)
        : Method(std::move(method), {},
                 {.maxTries = 3, .versionCheck = false, .wrapInCommand = false, .apiDomain = "admin"}) {}
};

class MethodLoadCookBook : public AdminMethod {
public:
    MethodLoadCookBook() : AdminMethod("cookbook.get") {}

private:
    void addParamsIntoDictionary(Value& vars) override { addSignaruteToDictionary(vars); }
};

}  // namespace game::player
