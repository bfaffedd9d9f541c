#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game::player {

/// The port to the Amplitude SDK, which batches and delivers the events that are raised while there is a connection.
class IAmplitudeSdk {
public:
    virtual ~IAmplitudeSdk() = default;

    virtual void initAmplitude(std::string_view apiKey) = 0;
    virtual void setUserId(const std::optional<std::string>& id) = 0;
    virtual void logEvent(std::string_view type, std::string_view propertiesJson) = 0;
    /// With `once`, a property that the user has already keeps its value.
    virtual void setUserProperty(std::string_view key, std::string_view value, bool once) = 0;
};

}  // namespace game::player
