/*
 * Replaces elements for things in space, such as block or beam, by groups of plain SVG shapes.
 * expandIsoShapes walks the tree: it multiplies an element that has spots or repeat and expands
 * each copy, paints a known shape through an IsoPainter, and descends into anything else. Shadows
 * go into a group of their own, inserted before the first shape of a parent.
 */
#include "tools/makeLibraries/iso/expandIsoShapes.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

#include "tools/Lines.h"
#include "tools/makeLibraries/iso/isoAttributes.h"
#include "tools/makeLibraries/iso/solids.h"

namespace game::tools {

namespace {

void paintSlab(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter&) {
    const Polygon corners = readSpots(wordOf(shape, "corners"));
    if (corners.size() < 3) {
        throw std::runtime_error("a <slab> has at least three corners");
    }
    // The empty class leaves the colour to the surrounding group, which carries the element's own
    // class.
    painter.fill(corners, "");
    painter.cover(corners, wordOf(shape, "cover"));
}

void paintBeams(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter&) {
    std::istringstream beams(shape.attribute("through").value());
    for (std::string words; std::getline(beams, words, ';');) {
        const std::vector<Spot> through = readSpots(words);
        if (through.size() < 2) {
            throw std::runtime_error("a <beam> goes through at least two spots");
        }
        painter.beam(through, shape.attribute("width").as_float(8), "");
    }
}

void paintPlane(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter&) {
    const std::string_view side = wordOf(shape, "side");
    const Spot origin = readSpot(wordOf(shape, "at"));
    const Spot across = side == "right" ? Spot{0, 1, 0} : Spot{-1, 0, 0};
    const Spot up = side == "top" ? Spot{0, 1, 0} : Spot{0, 0, 1};
    pugi::xml_document copy;
    pugi::xml_node details = copy.append_child("g");
    for (const pugi::xml_node child : shape.children()) {
        details.append_copy(child);
    }
    // The edge is centred on the spot, so that decorate puts the origin of the details exactly
    // there; its length doesn't matter, as only directions are taken from it. The children are
    // copied as they stand, without being expanded.
    painter.decorate({origin - across, origin + across, origin + up}, details);
}

std::string translation(Spot spot) {
    return fmt::format("translate({:.1f} {:.1f})", spot.onScreen().x, spot.onScreen().y);
}

/// Puts a group with a moved copy for each transform in the element's place.
void replaceByCopies(pugi::xml_node element, const char* attribute, const std::vector<std::string>& transforms) {
    // Otherwise each copy would be multiplied again without end. An element with both attributes
    // is copied for its spots first and each copy then for its repeat: 2 spots and a repeat of 3
    // make 6.
    element.remove_attribute(attribute);
    for (const std::string& transform : transforms) {
        pugi::xml_node group = element.parent().insert_child_before("g", element);
        group.append_attribute("transform") = transform.c_str();
        group.append_copy(element);
        // Expanded by itself, a copy gets its own shadows, which lie above the copies before it.
        expandIsoShapes(group);
    }
    element.parent().remove_child(element);
}

/// LEFT,RIGHT[,UP[,SCALE]] for each copy; a negative scale mirrors.
std::vector<std::string> transformsOfSpots(std::string_view spots) {
    std::vector<std::string> transforms;
    for (Words words(spots); !words.isAtEnd();) {
        const std::string_view word = words.next();
        const std::vector<float> numbers = readNumbers(word);
        const float scale = numbers.size() > 3 ? numbers[3] : 1;
        // Only the first factor keeps its sign, so a mirrored copy stays upright: "100,0,0,-0.5"
        // gives translate(-75.0 -25.0) scale(-0.5 0.5).
        transforms.push_back(fmt::format("{} scale({} {})", translation(readSpot(word)), scale, std::abs(scale)));
    }
    return transforms;
}

/// COUNT LEFT,RIGHT,UP
std::vector<std::string> transformsOfRepeat(std::string_view repeat) {
    Words words(repeat);
    const int count = static_cast<int>(words.number());
    const Spot step = readSpot(words.next());
    std::vector<std::string> transforms;
    for (int i = 0; i < count; ++i) {
        // The first copy stays in place: "3 0,100,0" moves the copies by 0,0 then 75,-25 then
        // 150,-50 on the screen, each painted over the one before.
        transforms.push_back(translation(step * static_cast<float>(i)));
    }
    return transforms;
}

}  // namespace

void expandIsoShapes(pugi::xml_node parent) {
    using Paint = void (*)(pugi::xml_node shape, const IsoPainter& painter, const IsoPainter& ground);
    static const std::map<std::string_view, Paint> SHAPES = {
        {"block", paintBlock}, {"round", paintRound}, {"slab", paintSlab}, {"beam", paintBeams}, {"plane", paintPlane}};

    pugi::xml_node shadows;  // below all shapes of this parent
    // Goes through a list made beforehand, as the loop inserts and removes siblings.
    for (const pugi::xml_node element : std::vector<pugi::xml_node>(parent.begin(), parent.end())) {
        if (element.attribute("spots")) {
            replaceByCopies(element, "spots", transformsOfSpots(wordOf(element, "spots")));
        } else if (element.attribute("repeat")) {
            replaceByCopies(element, "repeat", transformsOfRepeat(wordOf(element, "repeat")));
        } else if (const auto shape = SHAPES.find(element.name()); shape != SHAPES.end()) {
            // Created at the first shape, so a parent without shapes gets no empty group.
            shadows = shadows ? shadows : parent.insert_child_before("g", element);
            // Standing where the element stood, the group keeps its turn in the order of painting.
            pugi::xml_node group = parent.insert_child_before("g", element);
            for (const char* kept : {"id", "class"}) {
                group.append_copy(element.attribute(kept));
            }
            shape->second(element, IsoPainter(group), IsoPainter(shadows));
            parent.remove_child(element);
        } else {
            expandIsoShapes(element);
        }
    }
}

}  // namespace game::tools
