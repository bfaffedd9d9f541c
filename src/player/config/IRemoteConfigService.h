#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace game::player {

/// The port to a cloud service that hands out integer flags, which can be changed without a new version of the game.
class IRemoteConfigService {
public:
    using Flags = std::map<std::string, int, std::less<>>;

    virtual ~IRemoteConfigService() = default;

    /// The values of flags that the service doesn't name, and of all before the first fetch.
    virtual void setDefaults(Flags defaults) = 0;
    /// Calls back later, on any thread, when the fetched values are in force. A fetch that fails calls back too.
    virtual void fetch(std::function<void()> onFetched) = 0;
    /// 0 for a flag that has neither a value nor a default.
    virtual int getIntParam(std::string_view name) const = 0;
};

}  // namespace game::player
