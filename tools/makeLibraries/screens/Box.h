// The layout of a template: each element gets its natural size, from the leaves up, and then its place, from the root
// down.
#pragma once

#include "tools/makeLibraries/pictures/Symbols.h"
#include "tools/makeLibraries/screens/Element.h"

namespace game::tools {

/// The rectangle of an element.
struct Box {
    /// Lays out an element that has only built-in kinds below it, and must outlive the result. Fails where the
    /// content of an element is larger than the element.
    static Box layOut(const Element& root, const Symbols::Shapes& pictures);

    /// The size that it takes in its parent.
    Point scaledSize() const { return {size.x * scale, size.y * scale}; }

    const Element* element = nullptr;
    Point corner;  ///< from the top-left corner of its parent
    Point size;
    float scale = 1;
    std::vector<Box> children;
};

/// The picture of an image: its attribute, or else the last part of its name.
std::string pictureOf(const Element& image);
/// Fails for a picture that no file has.
const Symbols::Shape& shapeOf(const Element& user, const std::string& picture, const Symbols::Shapes& pictures);

}  // namespace game::tools
