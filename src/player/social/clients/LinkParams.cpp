/*
 * Stores a link's key and value pairs in a map and tells one waiting callback, whichever comes
 * first, the link or the request. After reset() a request is dropped without a call.
 */
#include "player/social/clients/LinkParams.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "player/social/replyTexts.h"

namespace game::player {

void LinkParams::receive(std::string_view link) {
    std::string text(link);
    for (size_t at = text.find("://"); at != std::string::npos; at = text.find("://", at)) {
        text.replace(at, 3, "&");
    }
    for (const std::string& pair : splitAt(text, "&?")) {
        if (const size_t equals = pair.find('='); equals != std::string::npos) {
            const std::string key = pair.substr(0, equals);
            // The value ends at a second '=', so "ref=a=b" stores "a" under "ref". A repeated key
            // keeps its last value.
            _params[key] = pair.substr(equals + 1, pair.find('=', equals + 1) - (equals + 1));
            Cc::logch("DeepLink", fmt::format("Add param '{}'", key));  // the value may be a token
        }
    }
    // The callback is taken out before it runs, so it may call request() or reset() itself.
    std::exchange(_onReady, {})();
}

void LinkParams::request(Delegate<void()> onReady) {
    if (_isBlocked) {
        return;
    }
    if (_params.empty()) {
        _onReady = std::move(onReady);
    } else {
        onReady();
    }
}

void LinkParams::reset() {
    _isBlocked = true;
    _params.clear();
}

std::string LinkParams::get(std::string_view key) const {
    const auto found = _params.find(key);
    return found == _params.end() ? "" : found->second;
}

}  // namespace game::player
