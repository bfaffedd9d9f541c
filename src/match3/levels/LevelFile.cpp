#include "match3/levels/LevelFile.h"

#include <fmt/format.h>

#include "platform/util/Md5Extension.h"

namespace game::match3 {

std::string LevelFile::hash(int numberInArchive, std::string_view body, std::string_view salt) {
    return Md5Extension::encode(fmt::format("{}{}{}", numberInArchive, body, salt));
}

}  // namespace game::match3
