/*
 * Renders an SVG file or parts of it by writing a reduced copy of the document as text and handing
 * that to the renderer. The constructor loads the document and indexes its elements; the handles
 * in `_elements` and `_styles` point into `_document`, which the later calls leave unchanged, so
 * that threads can share it. cut() and renderAlone() go through extract(), which follows
 * references to find what an element needs, while renderWithout() removes groups from a full copy.
 */
#include "tools/makeLibraries/pictures/Drawing.h"

#include <fmt/format.h>

#include <cstdio>
#include <stdexcept>

#include "tools/makeLibraries/pictures/expandDrawing.h"
#include "tools/makeLibraries/pictures/svgText.h"

namespace game::tools {

namespace {

bool isNamed(pugi::xml_node element, std::string_view name) {
    return element.name() == name;
}

Point originOf(pugi::xml_node element) {
    Point origin;
    for (; element; element = element.parent()) {
        Point moved;
        // A transform counts only when both numbers can be read; a missing one reads as empty text
        // and adds nothing. An element at translate(3 4) in a group at translate(100 50) gives
        // (103, 54).
        if (std::sscanf(element.attribute("transform").value(), "translate(%f %f)", &moved.x, &moved.y) == 2) {
            origin = origin + moved;
        }
    }
    return origin;
}

void copyNeeded(pugi::xml_node from, pugi::xml_node to, const std::set<pugi::xml_node>& needed) {
    for (const pugi::xml_node child : from.children()) {
        // What isn't in the set is left out with all that is below it, so the set has to hold the
        // ancestors of each wanted node too.
        if (!needed.contains(child)) {
            continue;
        }
        if (child.type() != pugi::node_element) {
            to.append_copy(child);
            continue;
        }
        pugi::xml_node copy = to.append_child(child.name());
        for (const pugi::xml_attribute attribute : child.attributes()) {
            copy.append_copy(attribute);
        }
        copyNeeded(child, copy, needed);
    }
}

}  // namespace

Drawing::Drawing(std::filesystem::path file) : _file(std::move(file)) {
    loadDrawing(_file, _document);
    _width = _document.document_element().attribute("width").as_int();
    _height = _document.document_element().attribute("height").as_int();
    // A missing attribute reads as 0 and is caught here. extract() relies on this when it divides
    // by `_width` and sets both attributes.
    if (_width <= 0 || _height <= 0) {
        throw std::runtime_error(fmt::format("{}: <svg> needs a width and a height in pixels", _file.string()));
    }
    index(_document.document_element());
}

void Drawing::index(pugi::xml_node element) {
    if (const pugi::xml_attribute id = element.attribute("id")) {
        _elements.emplace(id.value(), element);
    }
    if (isNamed(element, "style")) {
        _styles.push_back(element);
    }
    for (const pugi::xml_node child : element.children()) {
        index(child);
    }
}

bool Drawing::has(const std::string& id) const {
    const auto found = _elements.find(id);
    if (found == _elements.end()) {
        return false;
    }
    // Elements in defs are indexed for the sake of references, but they aren't drawn where they
    // stand, so they don't count here.
    for (pugi::xml_node element = found->second; element; element = element.parent()) {
        if (isNamed(element, "defs")) {
            return false;
        }
    }
    return true;
}

std::vector<std::string> Drawing::topGroups() const {
    std::vector<std::string> ids;
    for (const pugi::xml_node group : _document.document_element().children("g")) {
        if (const pugi::xml_attribute id = group.attribute("id")) {
            ids.emplace_back(id.value());
        }
    }
    return ids;
}

Point Drawing::placeOf(const std::string& id) const {
    pugi::xml_node group = _elements.at(id);
    while (group.parent() != root()) {
        group = group.parent();
    }
    // The shifts of the group and the root cancel out: (103, 54) in a group at (100, 50) gives (3,
    // 4), and a top-level group itself gives (0, 0).
    return originOf(_elements.at(id)) - originOf(group);
}

Bitmap Drawing::renderWithout(const std::set<std::string>& groups) const {
    pugi::xml_document rest;
    rest.reset(_document);
    for (const std::string& id : groups) {
        // An id that no group directly below the root has removes nothing.
        rest.document_element().remove_child(rest.document_element().find_child_by_attribute("g", "id", id.c_str()));
    }
    try {
        return renderSvg({textOf(rest), _width, _height});
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}: {}", _file.string(), error.what()));
    }
}

Cutout Drawing::cut(const std::string& id) const {
    const pugi::xml_node element = _elements.at(id);
    try {
        Cutout cutout = renderSvgElement(extract(element, _width), id);
        // Without a view box that starts with "0 0", this stays at the drawing's width, and the
        // density is 1.
        float viewWidth = static_cast<float>(_width);
        std::sscanf(root().attribute("viewBox").value(), "0 0 %f", &viewWidth);
        const float density = cutout.bitmap.density = static_cast<float>(_width) / viewWidth;
        // A width of 400 for a view box 200 wide gives density 2: a corner at pixel (60, 40) is at
        // (30, 20) in units, which is (5, -10) from an origin at (25, 30).
        cutout.corner = Point{cutout.corner.x / density, cutout.corner.y / density} - originOf(element);
        return cutout;
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}, \"{}\": {}", _file.string(), id, error.what()));
    }
}

Bitmap Drawing::renderAlone(const std::string& id, int width) const {
    try {
        return renderSvg(extract(_elements.at(id), width));
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}, \"{}\": {}", _file.string(), id, error.what()));
    }
}

/// The drawing at a width in pixels, without all that can't influence how the element looks.
Svg Drawing::extract(pugi::xml_node element, int width) const {
    std::vector<pugi::xml_node> wanted = _styles;  // each with all that is in it
    wanted.push_back(element);
    std::set<pugi::xml_node> visited;
    std::set<pugi::xml_node> needed;
    const auto wantReferences = [&](std::string_view text) {
        for (const std::string_view id : referencesIn(text)) {
            if (const auto found = _elements.find(id); found != _elements.end()) {
                wanted.push_back(found->second);
            }
        }
    };
    while (!wanted.empty()) {
        const pugi::xml_node next = wanted.back();
        wanted.pop_back();
        // An ancestor is needed without its other children, so being in `needed` doesn't mean that
        // a node's contents were gone through. `visited` tells that, and it ends cycles of
        // references.
        if (!visited.insert(next).second) {
            continue;
        }
        wanted.insert(wanted.end(), next.begin(), next.end());
        // Attributes of ancestors, such as a clip path or a fill, affect the element, so they are
        // kept and their references followed. The climb stops at a node that is in the set, as its
        // ancestors then are as well.
        for (pugi::xml_node node = next; node && needed.insert(node).second; node = node.parent()) {
            wantReferences(node.value());
            for (const pugi::xml_attribute attribute : node.attributes()) {
                wantReferences(attribute.value());
            }
        }
    }
    pugi::xml_document extracted;
    // `needed` is ordered by address, but the copy follows the document's order, so the same input
    // gives the same text.
    copyNeeded(_document, extracted, needed);
    // Rounds down: a drawing of 300 x 200 at width 100 gets height 66. At the drawing's own width,
    // as in cut(), it is exact.
    const int height = width * _height / _width;
    extracted.document_element().attribute("width") = width;
    extracted.document_element().attribute("height") = height;
    return {textOf(extracted), width, height};
}

}  // namespace game::tools
