#pragma once

#include "match3/levels/LevelArchives.h"

namespace game::assets {
class IAssetWrapper;
}

namespace game::shell {

/// Gives match3 access to the loaded level archives.
class LevelLibraries : public match3::LevelArchives {
public:
    bool hasArchive(std::string_view archive) const override;
    bool hasFile(std::string_view archive, std::string_view file) const override;
    std::string getText(std::string_view archive, std::string_view file) const override;

    /// Throws if the archive has a level that can't be played.
    static void check(const assets::IAssetWrapper& archive);
};

}  // namespace game::shell
