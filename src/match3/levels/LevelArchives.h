#pragma once

#include <string>
#include <string_view>

#include "platform/base/Object.h"

namespace game::match3 {

/// The archives of levels that are loaded now, each by the name of its library. The module that loads them implements
/// this.
class LevelArchives : public Object {
public:
    virtual bool hasArchive(std::string_view archive) const = 0;
    /// Also false when the archive isn't loaded.
    virtual bool hasFile(std::string_view archive, std::string_view file) const = 0;
    /// Throws when there is no such file, or when it can't be read.
    virtual std::string getText(std::string_view archive, std::string_view file) const = 0;
};

}  // namespace game::match3
