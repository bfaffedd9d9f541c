#pragma once

#include <filesystem>
#include <list>
#include <map>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "platform/geom/Point.h"
#include "platform/geom/Rectangle.h"
#include "tools/makeLibraries/pictures/Bitmap.h"

namespace game::tools {

/// The pictures of screens. In a file NAME.symbols.svg each top-level <symbol> is one:
///
///     <symbol id="Plate" viewBox="0 0 96 96" data-slice="40 40 40 40">   stretches between these four borders
///     <symbol id="CoinBig" viewBox="-64 -64 128 128" width="200">        200 units wide, instead of 128
///
/// Sizes are in the units of templates, and known without rendering. An id is looked up in the symbol's own file and
/// then in the kit's files; <use> draws another symbol in the coordinates of its viewBox.
class Symbols {
public:
    /// Pixels for one unit of a template, which keeps a dialog sharp in a window of 1920 by 1200.
    static constexpr float DENSITY = 1.5F;

    struct Shape {
        Point size;
        std::optional<Rectangle> grid;  ///< the part that stretches
    };
    using Shapes = std::map<std::string, Shape>;

    static bool isSource(const std::filesystem::path& file) { return file.string().ends_with(".symbols.svg"); }
    static Shapes shapesIn(const std::filesystem::path& file);

    /// Throws std::runtime_error when the file uses an id that the kit has.
    Symbols(const std::filesystem::path& file, const std::vector<std::filesystem::path>& kit);

    const Shapes& shapes() const { return _shapes; }
    /// Several threads may render at once.
    Bitmap render(const std::string& id) const;

private:
    void read(const std::filesystem::path& file);

    std::filesystem::path _file;
    Shapes _shapes;
    std::list<pugi::xml_document> _documents;
    std::map<std::string, pugi::xml_node, std::less<>> _elements;  // the symbols and the children of <defs>, by id
    std::vector<pugi::xml_node> _styles;
};

}  // namespace game::tools
