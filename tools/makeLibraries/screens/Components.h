#pragma once

#include "tools/makeLibraries/screens/Element.h"

namespace game::tools {

enum class Orientation { Landscape, Portrait };

/// The components that sources may use besides the built-in kinds of element.
class Components {
public:
    /// Takes a `component NAME PARAMETER=DEFAULT...` with the one element under it.
    void add(const Element& definition);

    /// The element with only built-in kinds below it: components are replaced by what they stand for, of each "A|B"
    /// the orientation's half is left, "size" has become "width" and "height", and attributes are known to be valid.
    Element expand(const Element& element, Orientation orientation) const;

private:
    struct Scope;

    void expandInto(std::vector<Element>& siblings, const Element& source, const Scope& scope) const;
    Element instantiate(const Element& definition, Element call, const Scope& outer) const;

    std::map<std::string, Element> _definitions;
};

}  // namespace game::tools
