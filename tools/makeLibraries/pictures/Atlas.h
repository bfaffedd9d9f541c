#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "platform/base/Value.h"
#include "tools/makeLibraries/Job.h"
#include "tools/makeLibraries/pictures/AtlasPacker.h"
#include "tools/makeLibraries/pictures/Bitmap.h"

namespace game::tools {

struct AtlasPage {
    PageLayout layout;
    Bytes png;
    std::map<std::string, float> densities = {};  ///< of the pictures whose density is not 1

    /// The description that TextureAtlas reads.
    std::string toXml() const;
    /// The description that readTextureAtlas() reads for a skeleton.
    Value toValue(std::string_view skeletonName) const;
};

/// Collects named pictures and draws them onto pages.
class Atlas {
public:
    /// Throws std::runtime_error for a name that is taken.
    void add(const std::string& name, Bitmap bitmap);
    bool has(const std::string& name) const { return _bitmaps.contains(name); }
    /// See AtlasPacker::keepTogether().
    void keepTogether(const std::string& groupName, std::set<std::string> names) {
        _packer.keepTogether(groupName, std::move(names));
    }

    std::vector<AtlasPage> pages() const;
    /// The pages with their descriptions as an archive holds them: NAME.png and NAME.xml, or NAME1.png and so on.
    FileMap files(const std::string& name) const;

private:
    std::map<std::string, Bitmap> _bitmaps;
    AtlasPacker _packer;
};

}  // namespace game::tools
