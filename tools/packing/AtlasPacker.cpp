#include "packing/AtlasPacker.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

namespace game::tools {

namespace {

using engine::Picture;

constexpr int GAP = 2;
constexpr size_t BYTES_A_PIXEL = 4;

struct Place {
    const std::string* name;
    const Picture* picture;
    int x;
    int y;  // from the top
};

/// Pictures in rows, the highest first, so that the rows are full.
class Page {
public:
    explicit Page(int side) : _side(side) {}

    bool add(const std::string& name, const Picture& picture) {
        if (_next.x + picture.width + GAP > _side) {
            _next = {GAP, _next.y + _rowHeight + GAP};
            _rowHeight = 0;
        }
        if (_next.y + picture.height + GAP > _side) {
            return false;
        }
        _places.push_back({&name, &picture, _next.x, _next.y});
        _next.x += picture.width + GAP;
        _rowHeight = std::max(_rowHeight, picture.height);
        _width = std::max(_width, _next.x);
        return true;
    }

    AtlasPage finish() const {
        const int width = fitting(_width);
        const int height = fitting(_next.y + _rowHeight + GAP);
        AtlasPage page{{width, height, std::vector<std::byte>(BYTES_A_PIXEL * width * height)}, "<TextureAtlas>\n"};
        for (const Place& place : _places) {
            draw(place, page.picture);
            page.description +=
                fmt::format("  <SubTexture name=\"{}\" x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\"/>\n", *place.name,
                            place.x, place.y, place.picture->width, place.picture->height);
        }
        page.description += "</TextureAtlas>\n";
        return page;
    }

private:
    struct Corner {
        int x;
        int y;
    };

    static int fitting(int length) { return static_cast<int>(std::bit_ceil(static_cast<unsigned>(length))); }

    /// In both, the first row is the bottom one.
    static void draw(const Place& place, Picture& page) {
        const size_t rowBytes = BYTES_A_PIXEL * place.picture->width;
        const int bottom = page.height - place.y - place.picture->height;
        for (int row = 0; row < place.picture->height; ++row) {
            const size_t target = BYTES_A_PIXEL * (static_cast<size_t>(bottom + row) * page.width + place.x);
            std::memcpy(&page.pixels[target], &place.picture->pixels[rowBytes * row], rowBytes);
        }
    }

    int _side;
    int _width = 0;
    Corner _next{GAP, GAP};
    int _rowHeight = 0;
    std::vector<Place> _places;
};

}  // namespace

std::vector<AtlasPage> packAtlas(const std::map<std::string, Picture>& pictures, int pageSide) {
    std::vector<const std::pair<const std::string, Picture>*> byHeight;
    for (const auto& entry : pictures) {
        if (std::max(entry.second.width, entry.second.height) + 2 * GAP > pageSide) {
            throw std::invalid_argument(fmt::format("the picture {} is too large for an atlas", entry.first));
        }
        byHeight.push_back(&entry);
    }
    std::ranges::stable_sort(byHeight, std::greater(), [](const auto* entry) { return entry->second.height; });

    std::vector<Page> pages;
    for (const auto* entry : byHeight) {
        if (pages.empty() || !pages.back().add(entry->first, entry->second)) {
            pages.emplace_back(pageSide).add(entry->first, entry->second);
        }
    }
    std::vector<AtlasPage> finished;
    std::ranges::transform(pages, std::back_inserter(finished), &Page::finish);
    return finished;
}

}  // namespace game::tools
