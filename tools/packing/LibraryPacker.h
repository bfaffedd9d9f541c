#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/base/Value.h"
#include "platform/engine/Files.h"

namespace game::tools {

/// Packs the game's content into the libraries that it loads, with the lists that tell where they are and which version
/// they have. The same content gives the same bytes. Only what has changed is packed anew.
///
/// In the content folder:
///
///     libraries/a/NAME.zip/     the archive a/NAME.zip of these files. Each folder of pictures in it becomes an
///                               atlas: ui/*.png becomes ui.png and ui.xml, or, on several pages, ui1, ui2 and so on
///     libraries/sound/NAME.zip/ the same for sounds, which stay separate files
///     libraries/...             all other files, as they are
///     fonts/                    the archive sceneryLibs/fonts.zip
///     levels/NUMBER-title.json  the archives locations_zip/location_NUMBER.zip, 15 levels in each
///     replies/NAME.json         texts with a checksum, in Dynamic/commands: what a server would answer
class LibraryPacker {
public:
    LibraryPacker(const std::filesystem::path& content, const std::filesystem::path& libraries)
        : _content(content), _libraries(libraries) {}

    /// Returns the paths of what was packed. Throws std::runtime_error with what is wrong in which file.
    std::vector<std::string> pack();

private:
    using Outputs = std::map<std::string, Bytes>;

    /// One library, or one text that is none.
    struct Product {
        std::string path;
        std::vector<std::string> sources = {};  ///< files in the content folder
        std::function<Outputs(const Product&)> make;
        /// What the list of packed libraries says about it; null when it is none.
        Value entry = {};
    };

    void findLibraries(const std::string& folder);
    void addArchive(const std::string& path, const std::string& folder);
    void addSounds(const std::string& path, const std::string& folder);
    void addFile(const std::string& path, const std::string& file);
    void addFonts();
    void addLevels();
    void addReplies();

    Outputs packArchive(const Product& product, const std::string& folder) const;
    Outputs packFonts(const Product& product) const;
    Outputs packLevels(const Product& product) const;
    Outputs packReply(const Product& product) const;

    std::vector<std::string> filesIn(const std::string& folder) const;
    std::string stampOf(const Product& product) const;
    bool isUpToDate(const Value& built, std::string_view stamp) const;
    Value build(const Product& product, std::string_view stamp) const;
    void removeOthers(const Value& before, const Value& now) const;
    void writeLists(const Value& built) const;

    engine::Files _content;
    engine::Files _libraries;
    std::vector<Product> _products;
};

}  // namespace game::tools
