/*
 * Reads symbols from an SVG file and a kit of shared files, and renders them at a fixed density.
 * The constructor takes shapes from the file alone, while the elements and styles of all files go
 * into common collections, in which an id can be used once. render() builds a new document from
 * these, with the symbol and what it refers to, directly or through others.
 */
#include "tools/makeLibraries/pictures/Symbols.h"

#include <fmt/format.h>

#include <cmath>
#include <cstdio>
#include <set>
#include <stdexcept>

#include "tools/makeLibraries/pictures/renderSvg.h"
#include "tools/makeLibraries/pictures/svgText.h"

namespace game::tools {

namespace {

void loadSvg(pugi::xml_document& document, const std::filesystem::path& file) {
    if (const pugi::xml_parse_result result = document.load_file(file.c_str()); !result) {
        throw std::runtime_error(fmt::format("{}: {} at byte {}", file.string(), result.description(), result.offset));
    }
}

bool readFour(pugi::xml_attribute attribute, float (&numbers)[4]) {
    return std::sscanf(attribute.value(), "%f %f %f %f", &numbers[0], &numbers[1], &numbers[2], &numbers[3]) == 4;
}

int toPixels(float units) {
    return static_cast<int>(std::ceil(units * Symbols::DENSITY));
}

Symbols::Shape shapeOfSymbol(pugi::xml_node symbol, const std::filesystem::path& file) {
    const auto wrong = [&](std::string_view what) {
        return std::runtime_error(fmt::format("{}, \"{}\": {}", file.string(), symbol.attribute("id").value(), what));
    };
    float view[4];
    if (!readFour(symbol.attribute("viewBox"), view) || view[2] <= 0 || view[3] <= 0) {
        throw wrong("a symbol needs viewBox=\"X Y WIDTH HEIGHT\"");
    }
    // A view box of "0 0 40 20" with a width of 80 gives 80 x 40, and without a width 40 x 20. The
    // height follows from the view box's ratio; a height attribute isn't read.
    const float width = symbol.attribute("width").as_float(view[2]);
    Symbols::Shape shape{{width, width * view[3] / view[2]}, {}};
    if (const pugi::xml_attribute slice = symbol.attribute("data-slice")) {
        float border[4];
        if (!readFour(slice, border) || border[0] + border[2] >= shape.size.x ||
            border[1] + border[3] >= shape.size.y) {
            throw wrong("data-slice takes \"LEFT TOP RIGHT BOTTOM\", and these borders must leave a middle");
        }
        // The grid is the middle part as x, y, width and height: borders of "10 5 20 5" on 80 x 40
        // leave {10, 5, 50, 30}. They are measured in the symbol's size, not in its view box.
        shape.grid = {border[0], border[1], shape.size.x - border[0] - border[2], shape.size.y - border[1] - border[3]};
    }
    return shape;
}

void collectReferences(pugi::xml_node node, std::vector<std::string_view>& ids) {
    for (const pugi::xml_attribute attribute : node.attributes()) {
        for (const std::string_view id : referencesIn(attribute.value())) {
            ids.push_back(id);
        }
    }
    for (const pugi::xml_node child : node.children()) {
        collectReferences(child, ids);
    }
}

}  // namespace

Symbols::Shapes Symbols::shapesIn(const std::filesystem::path& file) {
    pugi::xml_document document;
    loadSvg(document, file);
    Shapes shapes;
    for (const pugi::xml_node symbol : document.document_element().children("symbol")) {
        shapes[symbol.attribute("id").value()] = shapeOfSymbol(symbol, file);
    }
    return shapes;
}

Symbols::Symbols(const std::filesystem::path& file, const std::vector<std::filesystem::path>& kit)
    : _file(file), _shapes(shapesIn(file)) {
    for (const std::filesystem::path& shared : kit) {
        // The kit may include the file itself, whose ids would otherwise be taken when it is read
        // below.
        if (!equivalent(shared, file)) {
            read(shared);
        }
    }
    // Read last, so its styles follow the kit's; of two equally specific rules, CSS prefers the
    // later.
    read(file);
}

void Symbols::read(const std::filesystem::path& file) {
    loadSvg(_documents.emplace_back(), file);
    const pugi::xml_node root = _documents.back().document_element();
    // Elements deeper down aren't indexed and come along only inside the one that contains them.
    for (const pugi::xpath_node& found : root.select_nodes("symbol | defs/*[@id]")) {
        const std::string id = found.node().attribute("id").value();
        if (!_elements.emplace(id, found.node()).second) {
            throw std::runtime_error(fmt::format("{}: the id \"{}\" is taken, here or in the kit", file.string(), id));
        }
    }
    for (const pugi::xml_node style : root.children("style")) {
        _styles.push_back(style);
    }
}

/// The rendered text has only what the symbol refers to, so the cache keeps the picture when the rest changes.
Bitmap Symbols::render(const std::string& id) const {
    // Only symbols of the file itself have a shape, so at() throws for an id that just the kit
    // has. Kit elements are drawn through references.
    const int width = toPixels(_shapes.at(id).size.x);
    const int height = toPixels(_shapes.at(id).size.y);
    pugi::xml_document document;
    pugi::xml_node svg = document.append_child("svg");
    svg.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
    svg.append_attribute("xmlns:xlink") = "http://www.w3.org/1999/xlink";
    svg.append_attribute("width") = width;
    svg.append_attribute("height") = height;
    // Width and height are rounded up separately, so their ratio can differ a little from the view
    // box's. With "none" the content is stretched to fill the picture instead of leaving a strip
    // free.
    svg.append_attribute("preserveAspectRatio") = "none";
    svg.append_copy(_elements.at(id).attribute("viewBox"));
    for (const pugi::xml_node style : _styles) {
        svg.append_copy(style);
    }
    pugi::xml_node defs = svg.append_child("defs");
    svg.append_child("use").append_attribute("href") = ("#" + id).c_str();

    std::set<std::string_view> copied;
    std::vector<std::string_view> wanted{id};
    while (!wanted.empty()) {
        const auto found = _elements.find(wanted.back());
        wanted.pop_back();
        // `copied` ends cycles of references and keeps each element to one copy. An id that isn't
        // indexed is passed over.
        if (found != _elements.end() && copied.insert(found->first).second) {
            pugi::xml_node copy = defs.append_copy(found->second);
            if (copy.name() == std::string_view("symbol")) {
                // The svg element already has the view box of the symbol to render. Left as a
                // symbol, the copy would set up a viewport of its own; as a group, it is drawn in
                // the coordinates of the svg element.
                copy.set_name("g");
            }
            collectReferences(found->second, wanted);
        }
    }
    try {
        Bitmap bitmap = renderSvg({textOf(document), width, height});
        bitmap.density = DENSITY;
        return bitmap;
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}, \"{}\": {}", _file.string(), id, error.what()));
    }
}

}  // namespace game::tools
