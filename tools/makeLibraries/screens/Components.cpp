/*
 * Expands a tree that uses components into one of built-in kinds alone, for one orientation.
 * expandInto() copies an element with its text resolved in the Scope of the component that it is
 * written in. For a call of a component it goes to instantiate(), which opens a new Scope and runs
 * expandInto() on the component's body. Attributes are checked once, on the finished tree, because
 * a call's attributes may travel through several components first. Components may be added in any
 * order, but before the first expand() that needs them.
 */
#include "tools/makeLibraries/screens/Components.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

namespace game::tools {

namespace {

// Bounds the recursion between expandInto() and instantiate(). A template's own lines have depth
// 0, so 21 components may be nested and the next one fails.
constexpr int DEEPEST_NESTING = 20;

/// The built-in kinds, each with the attributes that it takes.
const std::map<std::string, std::string>& builtInKinds() {
    // The space at the end keeps the names apart when more are appended; check() looks for whole
    // words between spaces.
    static const std::string placed = "width height align at float overflow pin alpha rotate preview ";
    static const std::string container = placed + "pad back content origin scale type sample ";
    static const std::map<std::string, std::string> kinds = {
        {"screen", "both width height pad overflow"},
        {"item", "both width height pad back origin"},
        {"group", container},
        {"row", container + "gap"},
        {"column", container + "gap"},
        {"grid", container + "gap columns"},
        {"slot", placed + "origin scale sample"},
        {"space", "width height"},
        {"image", placed + "picture stretch unchecked"},
        {"text", placed + "font lines color outline shadow content leading sample key"},
        {"animation", placed + "scale"},
        {"tween", "delay time move scale rotate alpha"},
    };
    return kinds;
}

bool isTween(const Element& element) {
    return element.kind == "tween";
}

// Relies on expandInto(), which lets no other kinds into the tree; at() would throw without a file
// and line.
void check(const Element& element) {
    const std::string& known = builtInKinds().at(element.kind);
    for (const auto& [key, value] : element.attributes) {
        if ((" " + known + " ").find(" " + key + " ") == std::string::npos) {
            element.fail(fmt::format("{} has no attribute \"{}\"; it has: {}", element.kind, key, known));
        }
    }
    // "pad" serves as the mark of the kinds that hold elements: screen, item, group, row, column
    // and grid. Giving it to another kind would also let that kind have elements. Tweens pass
    // under any kind.
    const bool holdsElements = known.find(" pad") != std::string::npos;
    for (const Element& child : element.children) {
        if (!holdsElements && !isTween(child)) {
            child.fail(fmt::format("{} can't have elements under it; use a group", element.kind));
        }
        check(child);
    }
}

// "120x40" becomes width=120 and height=40, and a value without an x, such as "fill", goes to
// both. A width or height on the same element is overwritten.
void splitSize(Element& element) {
    if (const auto size = element.attributes.extract("size")) {
        const size_t by = size.mapped().find('x');
        element.attributes["width"] = size.mapped().substr(0, by);
        element.attributes["height"] = size.mapped().substr(by == std::string::npos ? 0 : by + 1);
    }
}

/// The name, the tweens and the attributes that are no parameters go to the component's outermost element.
void passOn(const Element& call, Element& outermost) {
    outermost.name = call.name.empty() ? outermost.name : call.name;
    for (const auto& [key, value] : call.attributes) {
        // Wins over what the component's body says. The parameters are gone from the call by now,
        // and its "size" has been split already, so it meets the body's width and height under the
        // same keys.
        outermost.attributes[key] = value;
    }
    std::ranges::copy_if(call.children, std::back_inserter(outermost.children), isTween);
}

// Searches the definition as it is written, so a "children" line counts even where an "if" drops
// it.
bool hasPlaceForChildren(const Element& element) {
    return element.kind == "children" || std::ranges::any_of(element.children, hasPlaceForChildren);
}

}  // namespace

/// What the lines of one component, or of a template itself, are read with.
struct Components::Scope {
    /// Replaces each $parameter or ${parameter} by its value, then chooses one half of "A|B".
    std::string resolve(const Element& source, std::string text) const {
        // Without a call there are no parameters, and a $ stays as it is.
        for (size_t at = text.find('$'); call && at != std::string::npos; at = text.find('$', at)) {
            const bool isBraced = text[at + 1] == '{';
            const size_t begin = at + (isBraced ? 2 : 1);
            // A parameter's name is made of small letters and ends at the first other character:
            // with kind=gold, "$kind2" gives "gold2". Braces are for a small letter that follows,
            // as in "${kind}en".
            const size_t end = std::min(text.find_first_not_of("abcdefghijklmnopqrstuvwxyz", begin), text.size());
            const auto value = parameters.find(text.substr(begin, end - begin));
            if (value == parameters.end()) {
                source.fail(fmt::format("the component has no parameter \"{}\"", text.substr(begin, end - begin)));
            }
            text.replace(at, end - at + (isBraced ? 1 : 0), value->second);
            // Goes on behind the inserted value, so a $ inside it is not taken for a parameter.
            at += value->second.size();
        }
        // The bar splits the whole text, not a word of it: "4,8|6" is "4,8" in landscape and "6"
        // in portrait.
        const size_t bar = text.find('|');
        if (bar == std::string::npos) {
            return text;
        }
        return orientation == Orientation::Landscape ? text.substr(0, bar) : text.substr(bar + 1);
    }

    /// Takes "if" and "only" off the element, and tells whether it stays.
    bool admits(Element& element) const {
        // Both are removed even if the element stays, since check() would refuse them as unknown
        // attributes.
        const auto condition = element.attributes.extract("if");
        const auto only = element.attributes.extract("only");
        if (only && only.mapped() != "landscape" && only.mapped() != "portrait") {
            element.fail("\"only\" takes landscape or portrait");
        }
        return (!condition || (!condition.mapped().empty() && condition.mapped() != "no")) &&
               (!only || (only.mapped() == "landscape") == (orientation == Orientation::Landscape));
    }

    Orientation orientation;
    // The element that uses the component, with its own text resolved; null for the lines of a
    // template.
    const Element* call = nullptr;
    const Element* outermost = nullptr;  ///< of the component
    std::map<std::string, std::string, std::less<>> parameters = {};
    int depth = 0;
};

void Components::add(const Element& definition) {
    if (definition.name.empty() || definition.children.size() != 1) {
        definition.fail("a component needs a name, and exactly one element directly under it");
    }
    // expandInto() looks among the built-in kinds first and would never reach such a component.
    if (builtInKinds().contains(definition.name)) {
        definition.fail(fmt::format("\"{}\" is a built-in kind", definition.name));
    }
    if (const auto [other, isNew] = _definitions.emplace(definition.name, definition); !isNew) {
        definition.fail(fmt::format("the component \"{}\" is also at {}", definition.name, other->second.place));
    }
}

Element Components::expand(const Element& element, Orientation orientation) const {
    std::vector<Element> expanded;
    expandInto(expanded, element, {orientation});
    if (expanded.empty()) {
        element.fail("a template can't have \"if\" or \"only\"");
    }
    check(expanded[0]);
    return expanded[0];
}

void Components::expandInto(std::vector<Element>& siblings, const Element& source, const Scope& scope) const {
    // These elements were expanded in the caller's scope before, so they are copied unchanged. The
    // tweens are left out because passOn() has given them to the outermost element.
    if (source.kind == "children" && scope.call) {
        std::ranges::remove_copy_if(scope.call->children, std::back_inserter(siblings), isTween);
        return;
    }
    Element element{scope.resolve(source, source.kind),
                    scope.resolve(source, source.name),
                    source.attributes,
                    {},
                    scope.call ? fmt::format("{}, in {}", scope.call->place, source.place) : source.place};
    for (auto& [key, value] : element.attributes) {
        value = scope.resolve(source, value);
    }
    // Comes before the children, so nothing below a dropped element is expanded or can fail.
    if (!scope.admits(element)) {
        return;
    }
    splitSize(element);
    // Compares addresses, as only the root of the component's body may take over the call's
    // attributes. If that root is itself a call, they become its parameters or are passed on
    // again.
    if (&source == scope.outermost) {
        passOn(*scope.call, element);
    }
    // Elements under a call are expanded here, with the parameters of the place where they are
    // written, not those of the called component.
    for (const Element& child : source.children) {
        expandInto(element.children, child, scope);
    }
    if (builtInKinds().contains(element.kind)) {
        // Lets a component hand on an optional parameter: with an empty default, color=$color
        // counts as not given. In a call the empty value stays and replaces the parameter's
        // default.
        std::erase_if(element.attributes, [](const auto& attribute) { return attribute.second.empty(); });
        siblings.push_back(std::move(element));
    } else if (const auto definition = _definitions.find(element.kind); definition != _definitions.end()) {
        siblings.push_back(instantiate(definition->second, std::move(element), scope));
    } else {
        element.fail(fmt::format("\"{}\" is neither a built-in kind nor a component", element.kind));
    }
}

Element Components::instantiate(const Element& definition, Element call, const Scope& outer) const {
    if (outer.depth > DEEPEST_NESTING) {
        definition.fail("the component uses itself");
    }
    Scope scope{outer.orientation, &call, &definition.children[0], {}, outer.depth + 1};
    for (const auto& [key, otherwise] : definition.attributes) {
        const auto given = call.attributes.extract(key);
        // Extracting keeps a parameter from being passed on as an attribute. A default is resolved
        // without a call, so it may have an "A|B" but can't refer to other parameters.
        scope.parameters[key] = given ? given.mapped() : Scope{outer.orientation}.resolve(definition, otherwise);
    }
    std::vector<Element> roots;
    expandInto(roots, definition.children[0], scope);
    // There is none if "if" or "only" dropped the root, and a root that is a "children" line gives
    // as many as the call has.
    if (roots.size() != 1) {
        definition.fail("a component must stand for exactly one element");
    }
    if (!std::ranges::all_of(call.children, isTween) && !hasPlaceForChildren(definition)) {
        call.fail(fmt::format("the component \"{}\" takes no elements under it", definition.name));
    }
    return std::move(roots[0]);
}

}  // namespace game::tools
