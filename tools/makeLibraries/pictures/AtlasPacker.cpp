/*
 * Lays out pages by trial: pack() offers each group to the pages in turn, and tryToAdd() arranges
 * a page's pictures all over again with the group added, keeping the result only when it fits.
 * Places are final only when pack() returns, as each group that a page takes can move the pictures
 * already there.
 */
#include "tools/makeLibraries/pictures/AtlasPacker.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace game::tools {

namespace {

constexpr int GAP = 2;

/// Places the pictures in rows, the highest first, each in the first row that has room. False when they don't fit.
bool arrangeInRows(PageLayout& page, int side) {
    struct Row {
        int y;
        int nextX;
    };
    std::vector<PageLayout::Place*> byHeight;
    for (auto& [name, place] : page.places) {
        byHeight.push_back(&place);
    }
    // Later pictures are no higher than a row's first, so they can't reach into the row below. The
    // sort is stable, so equal heights keep their order by name.
    std::ranges::stable_sort(byHeight, std::greater(), &PageLayout::Place::height);

    std::vector<Row> rows;
    page.width = GAP;
    page.height = GAP;
    for (PageLayout::Place* const place : byHeight) {
        // On a side of 20, pictures of 10 x 8, 6 x 5 and 4 x 4 go to (2, 2), (2, 12) and (14, 2):
        // in the first row the second would end at 22, while the third ends at exactly 20, gap
        // included.
        auto row =
            std::ranges::find_if(rows, [&](const Row& other) { return other.nextX + place->width + GAP <= side; });
        if (row == rows.end()) {
            row = rows.insert(row, {page.height, GAP});
            page.height += place->height + GAP;
        }
        place->x = row->nextX;
        place->y = row->y;
        row->nextX += place->width + GAP;
        page.width = std::max(page.width, row->nextX);
    }
    return page.width <= side && page.height <= side;
}

}  // namespace

void AtlasPacker::keepTogether(const std::string& groupName, std::set<std::string> names) {
    _groups.push_back({groupName, std::move(names)});
}

std::vector<PageLayout> AtlasPacker::pack() const {
    std::vector<PageLayout> pages;
    for (const Group& group : allGroups()) {
        const auto takes = [&](PageLayout& page) { return tryToAdd(group, page); };
        // takes() changes the page that accepts the group, and none_of() stops there, so just one
        // page gets it. A new page is opened only when all decline.
        if (std::ranges::none_of(pages, takes) && !takes(pages.emplace_back())) {
            throw std::runtime_error(
                fmt::format("\"{0}\" doesn't fit on an atlas page of {1} x {1} pixels", group.name, _pageSide));
        }
    }
    return pages;
}

/// Each picture that is in no group is a group of its own. These come last, the highest first, and fill the gaps.
std::vector<AtlasPacker::Group> AtlasPacker::allGroups() const {
    std::set<std::string> grouped;
    for (const Group& group : _groups) {
        grouped.insert(group.pictures.begin(), group.pictures.end());
    }
    std::vector<Group> singles;
    for (const auto& [name, size] : _sizes) {
        if (!grouped.contains(name)) {
            singles.push_back({name, {name}});
        }
    }
    std::ranges::stable_sort(singles, std::greater(),
                             [&](const Group& single) { return _sizes.at(single.name).height; });
    singles.insert(singles.begin(), _groups.begin(), _groups.end());
    return singles;
}

bool AtlasPacker::tryToAdd(const Group& group, PageLayout& page) const {
    PageLayout larger = page;
    for (const std::string& name : group.pictures) {
        // A picture that the page already has gets the same entry again, so groups that share it
        // on one page take its room once.
        larger.places[name] = _sizes.at(name);
    }
    if (!arrangeInRows(larger, _pageSide)) {
        return false;
    }
    page = std::move(larger);
    return true;
}

}  // namespace game::tools
