/*
 * Turns a drawing with shorthands into plain elements by changing its pugixml tree in place.
 * loadDrawing runs the steps in a fixed order: includes first, so that shorthands brought in from
 * other drawings are expanded too, then curves, props and the farm's shapes. Curves and props both
 * get their coordinates from readPlaces. withIncludedFiles searches for includes in the same way,
 * but only gathers paths.
 */
#include "tools/makeLibraries/pictures/expandDrawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/iso/expandIsoShapes.h"

namespace game::tools {

namespace {

/// Empty when there is no such file.
fs::path findIncluded(const fs::path& drawing, const fs::path& name) {
    // Ends after the root folder, whose path has no relative part: for /art/farm/a.svg the folders
    // tried are /art/farm, /art and /.
    for (fs::path folder = fs::absolute(drawing); folder.has_relative_path();) {
        folder = folder.parent_path();
        if (fs::exists(folder / name)) {
            return folder / name;
        }
    }
    return {};
}

void parseFile(const fs::path& file, pugi::xml_document& document) {
    if (const pugi::xml_parse_result result = document.load_file(file.c_str()); !result) {
        throw std::runtime_error(fmt::format("{}: {} at byte {}", file.string(), result.description(), result.offset));
    }
}

/// A file that is `known` has been included before, and is skipped.
void expandIncludes(pugi::xml_node root, const fs::path& file, std::set<fs::path>& known) {
    while (pugi::xml_node include = root.child("include")) {
        // A defs element is not drawn. The new name also lets the loop end, because the next
        // search for an include no longer finds this one.
        include.set_name("defs");
        const fs::path other = findIncluded(file, include.attribute("file").value());
        if (other.empty()) {
            throw std::runtime_error(fmt::format("there is no file \"{}\"", include.attribute("file").value()));
        }
        // The whole recursion shares the set, and a path enters it before its file is read. So
        // drawings that include each other come to an end, and a file reached in two ways is
        // copied once, without repeating its ids.
        if (known.insert(fs::canonical(other)).second) {
            pugi::xml_document document;
            parseFile(other, document);
            // Must precede the copying: the copies land inside the defs element, where the loop
            // over the root's direct children doesn't look.
            expandIncludes(document.document_element(), other, known);
            for (const pugi::xml_node child : document.document_element().children()) {
                include.append_copy(child);
            }
        }
    }
}

/// A Catmull-Rom spline.
void expandCurve(pugi::xml_node curve) {
    constexpr std::string_view CLOSE = "close";
    std::string_view words = curve.attribute("through").value();
    const bool isLoop = words.ends_with(CLOSE);
    words.remove_suffix(isLoop ? CLOSE.size() : 0);
    const std::vector<Place> places = readPlaces(words);
    const int count = static_cast<int>(places.size());
    if (count < 2) {
        throw std::runtime_error("a <curve> goes through at least two points");
    }
    // Neighbours beyond the ends: a loop wraps around, so -1 is the last point, and an open curve
    // repeats its first or last point.
    const auto at = [&](int i) { return places[isLoop ? (i + count) % count : std::clamp(i, 0, count - 1)].point; };
    std::string data = fmt::format("M{} {}", at(0).x, at(0).y);
    for (int i = 0; i < (isLoop ? count : count - 1); ++i) {
        // The tangent at a point is parallel to the line between its neighbours. For "0,0 40,90
        // 120,60" the first segment has leaving 40,90 and arriving 120,60, which gives "C6.7 15.0
        // 20.0 80.0 40 90".
        const Point leaving = at(i + 1) - at(i - 1);
        const Point arriving = at(i + 2) - at(i);
        const Point end = at(i + 1);
        data += fmt::format("C{:.1f} {:.1f} {:.1f} {:.1f} {} {}", at(i).x + leaving.x / 6, at(i).y + leaving.y / 6,
                            end.x - arriving.x / 6, end.y - arriving.y / 6, end.x, end.y);
    }
    curve.set_name("path");
    curve.append_attribute("d") = (isLoop ? data + "Z" : data).c_str();
}

void expandProps(pugi::xml_node props) {
    // Listed beforehand, because the copies are appended to the same parent and must be neither
    // copied again nor removed with the originals.
    const std::vector<pugi::xml_node> originals(props.begin(), props.end());
    // Sorted by Y, since SVG paints later elements over earlier ones. Places with the same Y keep
    // the order in which they were written.
    std::multimap<float, std::pair<Place, pugi::xml_node>> byDepth;
    for (const pugi::xml_node original : originals) {
        for (const Place& place : readPlaces(original.attribute("at").value())) {
            byDepth.emplace(place.point.y, std::pair(place, original));
        }
    }
    for (const auto& [depth, entry] : byDepth) {
        const auto& [place, original] = entry;
        pugi::xml_node copy = props.append_copy(original);
        copy.remove_attribute("at");
        // Only the horizontal factor keeps its sign, so 80,500,-1 becomes "translate(80 500)
        // scale(-1 1)": mirrored left to right, but not upside down.
        copy.append_attribute("transform") = fmt::format("translate({} {}) scale({} {})", place.point.x, place.point.y,
                                                         place.scale, std::abs(place.scale))
                                                 .c_str();
    }
    for (const pugi::xml_node original : originals) {
        props.remove_child(original);
    }
    props.set_name("g");
}

}  // namespace

std::vector<Place> readPlaces(std::string_view words) {
    std::vector<Place> places;
    std::istringstream stream{std::string(words)};
    for (std::string word; stream >> word;) {
        Place& place = places.emplace_back();
        // sscanf counts the numbers it could read. With two of them the scale keeps its default of
        // 1, and an asterisk merely ends the scan.
        if (std::sscanf(word.c_str(), "%f,%f,%f", &place.point.x, &place.point.y, &place.scale) < 2) {
            throw std::runtime_error(fmt::format("\"{}\" is not X,Y", word));
        }
        place.isMarked = word.ends_with('*');
    }
    return places;
}

void loadDrawing(const fs::path& file, pugi::xml_document& document) {
    // Stays outside the try block, as parseFile already puts the file's name in its message.
    parseFile(file, document);
    try {
        std::set<fs::path> known{fs::canonical(file)};
        expandIncludes(document.document_element(), file, known);
        for (const pugi::xpath_node& curve : document.select_nodes("//curve")) {
            expandCurve(curve.node());
        }
        for (const pugi::xpath_node& props : document.select_nodes("//props")) {
            expandProps(props.node());
        }
        expandIsoShapes(document.document_element());
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
    }
}

std::vector<fs::path> withIncludedFiles(std::vector<fs::path> files) {
    // The list grows during the loop, which is how indirect includes are reached. An index stays
    // valid when push_back moves the elements, unlike an iterator.
    for (size_t i = 0; i < files.size(); ++i) {
        pugi::xml_document document;
        if (files[i].extension() != ".svg" || !document.load_file(files[i].c_str())) {
            continue;  // A broken drawing is reported by the job that renders it.
        }
        for (const pugi::xml_node include : document.document_element().children("include")) {
            const fs::path other = findIncluded(files[i], include.attribute("file").value());
            if (!other.empty() && std::ranges::find(files, other) == files.end()) {
                files.push_back(other);
            }
        }
    }
    return files;
}

}  // namespace game::tools
