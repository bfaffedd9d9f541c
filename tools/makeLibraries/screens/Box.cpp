/*
 * Lays out a tree of elements in two passes. measure works from the leaves up and gives each box
 * its natural or fixed size; placeChildren then works from the root down, once for each axis,
 * stretches what fills and sets the corners. Both describe the children that don't float through a
 * Table, so rows, columns, grids and groups follow the same arithmetic. A corner is in the
 * coordinates of the parent box, before the parent's own scale.
 */
#include "tools/makeLibraries/screens/Box.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace game::tools {

namespace {

constexpr float LINE_HEIGHT = 1.2F;  // in font sizes
constexpr float TEXT_MARGIN = 6;
constexpr Point CENTER{0.5, 0.5};

/// Lets rows and columns share their code.
struct Axis {
    // A pointer to a member: size.*axis.of is the width or the height, depending on the axis.
    float Point::* of;
    const char* extent;
};
constexpr Axis HORIZONTAL{&Point::x, "width"};
constexpr Axis VERTICAL{&Point::y, "height"};
constexpr Axis AXES[] = {HORIZONTAL, VERTICAL};

struct Padding {
    Point before;
    Point after;
};

Padding paddingOf(const Element& element) {
    const std::vector<float> pad = element.numbers("pad");
    if (pad.size() == 3 || pad.size() > 4) {
        element.fail("\"pad\" takes ALL, or X,Y, or LEFT,TOP,RIGHT,BOTTOM");
    }
    // The modulo repeats short lists: "8,4" gives 8 left, 4 top, 8 right and 4 bottom.
    const auto at = [&](size_t i) { return pad.empty() ? 0 : pad[i % pad.size()]; };
    return {{at(0), at(1)}, {at(2), at(3)}};
}

/// A text is as wide as it may be, unless it has a width.
bool fills(const Element& element, Axis axis) {
    const bool byDefault = element.kind == "text" && axis.of == &Point::x;
    return element.text(axis.extent, byDefault ? "fill" : "") == "fill";
}

// A side can be fixed, filling or neither; in the last case it has its natural size.
bool isFixed(const Element& element, Axis axis) {
    return element.has(axis.extent) && !fills(element, axis);
}

// The pointers lead into box.children, so no child may be added while they are in use.
std::vector<Box*> flowingChildren(Box& box) {
    std::vector<Box*> flowing;
    for (Box& child : box.children) {
        if (!child.element->has("float")) {
            flowing.push_back(&child);
        }
    }
    return flowing;
}

/// Rows, columns, grids and groups are all tables: in a group, all children share the only cell.
class Table {
public:
    explicit Table(Box& box) : _children(flowingChildren(box)), _element(*box.element) {
        const std::vector<float> gap = _element.numbers("gap");
        // A single number serves both axes; of two, the first lies between columns and the second
        // between rows.
        _gap = gap.empty() ? Point{} : Point{gap.front(), gap.back()};
        if (_element.kind == "grid" && _element.number("columns") < 1) {
            _element.fail("a grid needs columns=NUMBER");
        }
    }

    const std::vector<Box*>& children() const { return _children; }
    float gap(Axis axis) const { return _gap.*axis.of; }

    /// The column or the row of a child.
    size_t trackOf(size_t child, Axis axis) const {
        const bool isHorizontal = axis.of == &Point::x;
        if (_element.kind == "grid") {
            const auto columns = static_cast<size_t>(_element.number("columns"));
            // With three columns, child 4 is in column 1 and row 1, counted from 0.
            return isHorizontal ? child % columns : child / columns;
        }
        return _element.kind == (isHorizontal ? "row" : "column") ? child : 0;
    }

    /// The natural width of each column, or height of each row.
    std::vector<float> tracks(Axis axis) const {
        std::vector<float> sizes;
        for (size_t i = 0; i < _children.size(); ++i) {
            sizes.resize(std::max(sizes.size(), trackOf(i, axis) + 1));
            // A track is as large as its largest child, with that child's scale applied.
            sizes[trackOf(i, axis)] = std::max(sizes[trackOf(i, axis)], _children[i]->scaledSize().*axis.of);
        }
        return sizes;
    }

    float total(const std::vector<float>& tracks, Axis axis) const {
        // Starts one gap below zero, because the loop adds a gap for each track: 100 and 60 with a
        // gap of 10 make -10 + 110 + 70 = 170.
        float sum = tracks.empty() ? 0 : -gap(axis);
        for (const float track : tracks) {
            sum += track + gap(axis);
        }
        return sum;
    }

    /// Shares spare room among the tracks that have a child that fills. A single track always takes all of it.
    void widen(std::vector<float>& tracks, float spare, Axis axis) const {
        // With room for 300, tracks of 100 and 80 and a gap of 20, the spare 100 goes to the
        // second track if only that one has a filling child. When overflow is allowed the spare
        // can be negative, and the same tracks shrink.
        std::vector<bool> grows(tracks.size(), tracks.size() == 1);
        for (size_t i = 0; i < _children.size(); ++i) {
            grows[trackOf(i, axis)] = grows[trackOf(i, axis)] || fills(*_children[i]->element, axis);
        }
        for (size_t i = 0; i < tracks.size(); ++i) {
            tracks[i] += grows[i] ? spare / static_cast<float>(std::count(grows.begin(), grows.end(), true)) : 0;
        }
    }

private:
    std::vector<Box*> _children;
    const Element& _element;
    Point _gap;
};

/// A picture that is not sliced keeps its proportions when only one side is given.
Point naturalImageSize(const Element& image, const Symbols::Shapes& pictures) {
    if (image.has("unchecked")) {
        if (!image.has("width") || !image.has("height")) {
            image.fail("an unchecked picture needs a size");
        }
        return {};
    }
    const Symbols::Shape& shape = shapeOf(image, pictureOf(image), pictures);
    float scale = 1;
    for (const Axis axis : AXES) {
        // A picture of 128 by 64 with width 200 gets the scale 1.5625 and so a height of 100. If
        // both sides are fixed the scale has no effect, since measure replaces both.
        scale = isFixed(image, axis) && !shape.grid ? image.number(axis.extent) / (shape.size.*axis.of) : scale;
    }
    // A side that fills asks for no room of its own, and gets its size in placeIn.
    return {fills(image, HORIZONTAL) ? 0 : shape.size.x * scale, fills(image, VERTICAL) ? 0 : shape.size.y * scale};
}

Box measure(const Element& element, const Symbols::Shapes& pictures) {
    Box box{&element, {}, {}, element.number("scale", 1), {}};
    for (const Element& child : element.children) {
        if (child.kind != "tween") {
            box.children.push_back(measure(child, pictures));
        }
    }
    if (element.kind == "image") {
        box.size = naturalImageSize(element, pictures);
    } else if (element.kind == "text") {
        // Font size 22 and two lines make 52.8, rounded up to 53, and 59 with the margin. The
        // width stays 0, as a text fills or has a fixed width.
        box.size.y = std::ceil(element.number("font") * LINE_HEIGHT * element.number("lines", 1)) + TEXT_MARGIN;
    }
    // Needs the complete list of children, already measured.
    const Table table(box);
    const Padding padding = paddingOf(element);
    for (const Axis axis : AXES) {
        float& size = box.size.*axis.of;
        size += table.total(table.tracks(axis), axis) + padding.before.*axis.of + padding.after.*axis.of;
        // A fixed size includes the padding and overrules the content; whether the content fits is
        // checked in placeChildren.
        size = isFixed(element, axis) ? element.number(axis.extent) : size;
    }
    return box;
}

void placeIn(Box& child, Axis axis, float begin, float room, Point defaultSide) {
    if (fills(*child.element, axis)) {
        // Divided by the scale, so that the scaled child takes exactly the room.
        child.size.*axis.of = room / child.scale;
    }
    const float spare = room - child.scaledSize().*axis.of;
    // A side of 0.5 puts a child of 40 into a room of 100 at 30. The offset "at" is added
    // afterwards and moves no other child.
    child.corner.*axis.of =
        begin + spare * (child.element->side("align", defaultSide).*axis.of) + child.element->point("at").*axis.of;
}

void placeChildren(Box& box, Axis axis) {
    const Element& element = *box.element;
    const Table table(box);
    const Padding padding = paddingOf(element);
    const Point side = element.side("content", CENTER);
    const float room = box.size.*axis.of - padding.before.*axis.of - padding.after.*axis.of;

    std::vector<float> tracks = table.tracks(axis);
    const float needed = table.total(tracks, axis);
    // The half unit allows for rounding in the sums.
    if (needed > room + 0.5F && !element.has("overflow")) {
        element.fail(fmt::format("the content needs a {} of {:.0f}, and has only {:.0f}", axis.extent, needed, room));
    }
    table.widen(tracks, room - needed, axis);

    // If a track has grown, the tracks fill the room and start right at the padding. Otherwise
    // "content" decides where they lie as a block.
    std::vector<float> begins{padding.before.*axis.of + (room - table.total(tracks, axis)) * (side.*axis.of)};
    for (const float track : tracks) {
        begins.push_back(begins.back() + track + table.gap(axis));
    }
    for (size_t i = 0; i < table.children().size(); ++i) {
        const size_t track = table.trackOf(i, axis);
        placeIn(*table.children()[i], axis, begins[track], tracks[track], side);
    }
    for (Box& child : box.children) {
        if (child.element->has("float")) {
            // A floating child refers to the whole box, padding included, and took no part in its
            // size.
            placeIn(child, axis, 0, box.size.*axis.of, CENTER);
        }
        // Comes after the child has been placed, because a filling child only then has the size
        // that its own children share.
        placeChildren(child, axis);
    }
}

}  // namespace

Box Box::layOut(const Element& root, const Symbols::Shapes& pictures) {
    Box box = measure(root, pictures);
    // The root has no parent to stretch or move it, so it keeps the size from measure.
    for (const Axis axis : AXES) {
        placeChildren(box, axis);
    }
    return box;
}

std::string pictureOf(const Element& image) {
    // The last part of the name is the default: "dialog.Plate" shows "Plate". Without a dot, rfind
    // gives npos, and adding 1 wraps to 0, which takes the whole name.
    return image.text("picture", image.name.substr(image.name.rfind('.') + 1));
}

// The result refers into the map, and is valid only as long as the map is.
const Symbols::Shape& shapeOf(const Element& user, const std::string& picture, const Symbols::Shapes& pictures) {
    const auto found = pictures.find(picture);
    if (found == pictures.end()) {
        user.fail(fmt::format("no *.symbols.svg file has the picture \"{}\"", picture));
    }
    return found->second;
}

}  // namespace game::tools
