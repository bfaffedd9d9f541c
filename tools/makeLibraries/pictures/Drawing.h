#pragma once

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <vector>

#include "tools/makeLibraries/pictures/Cutout.h"
#include "tools/makeLibraries/pictures/renderSvg.h"

namespace game::tools {

/// One SVG file, rendered at the width and height that it states, as a whole or one element at a time. Several threads
/// may render at once. Failures throw std::runtime_error with the file's name.
class Drawing {
public:
    explicit Drawing(std::filesystem::path file);

    const std::filesystem::path& file() const { return _file; }
    /// The <svg> element, with its shorthands expanded (expandDrawing.h).
    pugi::xml_node root() const { return _document.document_element(); }

    /// Whether an element outside of <defs> has this id.
    bool has(const std::string& id) const;
    /// The ids of the groups directly below the root.
    std::vector<std::string> topGroups() const;

    /// Where an element is, seen from the origin of the top-level group that it is in.
    Point placeOf(const std::string& id) const;

    Bitmap render() const { return renderWithout({}); }
    /// All but these of the topGroups().
    Bitmap renderWithout(const std::set<std::string>& groups) const;
    /// Only this element. It is rendered anew when it or something that it refers to has changed, whatever happens to
    /// the rest of the file.
    Cutout cut(const std::string& id) const;
    /// Only this element, uncropped, with the drawing's view box scaled to a width in pixels.
    Bitmap renderAlone(const std::string& id, int width) const;

private:
    void index(pugi::xml_node element);
    Svg extract(pugi::xml_node element, int width) const;

    std::filesystem::path _file;
    pugi::xml_document _document;
    int _width = 0;
    int _height = 0;
    std::map<std::string, pugi::xml_node, std::less<>> _elements;  // by id
    std::vector<pugi::xml_node> _styles;
};

}  // namespace game::tools
