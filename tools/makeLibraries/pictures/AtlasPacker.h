#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace game::tools {

/// Where the pictures lie on one page of an atlas, in pixels from its upper left corner.
struct PageLayout {
    struct Place {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };

    int width = 0;
    int height = 0;
    std::map<std::string, Place> places;
};

/// Lays pictures out on as few pages as it can, with transparent pixels around each so that none shows at another's
/// edge. The same input gives the same pages.
class AtlasPacker {
public:
    /// The largest texture that every OpenGL ES 3 device takes.
    static constexpr int PAGE_SIDE = 2048;

    explicit AtlasPacker(int pageSide = PAGE_SIDE) : _pageSide(pageSide) {}

    void add(const std::string& name, int width, int height) { _sizes[name] = {0, 0, width, height}; }
    /// Puts these pictures on one page, as an armature that is drawn as one mesh needs it. A picture of several groups
    /// is repeated on each page that needs it. Groups that are added one after the other tend to share a page.
    void keepTogether(const std::string& groupName, std::set<std::string> names);

    /// Throws std::runtime_error for a picture or a group that is larger than a page.
    std::vector<PageLayout> pack() const;

private:
    struct Group {
        std::string name;
        std::set<std::string> pictures;
    };

    std::vector<Group> allGroups() const;
    bool tryToAdd(const Group& group, PageLayout& page) const;

    int _pageSide;
    std::map<std::string, PageLayout::Place> _sizes;
    std::vector<Group> _groups;
};

}  // namespace game::tools
