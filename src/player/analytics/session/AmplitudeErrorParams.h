#pragma once

#include <string>
#include <string_view>

namespace game::player {

/// The message of a fatal error, split so that errors of one cause can be grouped.
struct AmplitudeErrorParams {
    explicit AmplitudeErrorParams(std::string_view message);

    std::string type;
    std::string details;
};

}  // namespace game::player
