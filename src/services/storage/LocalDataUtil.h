#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::services {

/// A reply as it is stored: its JSON text behind a digest of it.
struct LocalResponseData {
    std::string hash;
    std::string json;

    /// Whether the text is what the game has written.
    bool isIntact() const;
};

/// Replies of the server that are kept on the device, and copies of them that came with the game: what a start without
/// a connection goes by. They are known by the names of their commands.
class LocalDataUtil : public Object {
public:
    enum class Copy { Saved, Embedded };

    /// The environment of the build, such as "qa". Saved files are named by it: set once, before the first is touched.
    std::string mode;

    std::optional<LocalResponseData> readResponse(std::string_view commandName, Copy copy) const;

    /// The whole reply without a look at its digest; null where there is none.
    Value forceGetResponse(std::string_view commandName, Copy copy) const;

    /// The saved copy, or the embedded one where none was saved. Null when it isn't intact.
    Value getSavedResponse(std::string_view commandName) const;

    /// Where that fails, the former copy stays.
    void updateSavedResponse(std::string_view commandName, const Value& response) const;

    /// Forgets all saved copies.
    void resetCache() const;

    static std::string calcKey(std::string_view json);

private:
    std::string savedPath(std::string_view commandName) const;
};

}  // namespace game::services
