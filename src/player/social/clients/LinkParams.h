#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/base/Delegate.h"

namespace game::player {

/// The parameters of the link with which the game was installed or opened. They are delivered until they are reset.
class LinkParams {
public:
    /// Adds the "key=value" pairs of a link or a referrer text, and calls the callback that waits.
    void receive(std::string_view link);
    /// Calls back at once if there are parameters, otherwise when a link arrives. It replaces a waiting callback.
    void request(Delegate<void()> onReady);
    /// Drops the parameters once they have been reported, and answers no later request.
    void reset();

    /// Empty where the key is missing.
    std::string get(std::string_view key) const;

private:
    std::map<std::string, std::string, std::less<>> _params;
    Delegate<void()> _onReady;
    bool _isBlocked = false;
};

}  // namespace game::player
