/*
 * Turns laid-out boxes into the JSON value of a template, in two passes. The first builds a tree
 * of layers whose positions are relative to their parent layer; the second, toValue(), adds the
 * codes of pinned sides and writes the tree out. Between them layers can still be moved, which
 * dotted names need: insert() makes containers on the way and reorders them. Elements without a
 * name get no container, and their content goes into the layer around them. The order of siblings
 * is the order of drawing.
 */
#include "tools/makeLibraries/screens/writeTemplate.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <list>
#include <numbers>
#include <optional>
#include <regex>

namespace game::tools {

namespace {

constexpr const char* FONT = "VURodEdar-Azuv";
constexpr float SMALLEST_FONT = 14;
constexpr Point MIDDLE{0.5, 0.5};

// Multiplies each coordinate by its own; with a side as the second factor it gives that point of a
// size.
Point times(Point a, Point b) {
    return {a.x * b.x, a.y * b.y};
}

double rounded(float number) {
    return std::round(number * 1000.0) / 1000;
}

float radiansOf(const Element& element) {
    return element.number("rotate") * std::numbers::pi_v<float> / 180;
}

// A layer before it is written. The source is where failures are reported, and must outlive the
// layer.
struct Layer {
    const Element* source;
    std::string name;
    std::string type;
    // Relative to the origin of the parent layer, and before toValue() subtracts a pinned side.
    Point position = {};
    std::optional<Point> pin = {};  ///< the side of the canvas to which the layer keeps its distance
    bool isImplied = false;         ///< made for a dotted name
    // All that goes into the JSON besides type, name, position and children, which toValue() adds.
    Value keys = Value::map();
    // A list, because insert() moves a layer to the end with splice() and returns references that
    // have to stay valid while siblings are added.
    std::list<Layer> children = {};
};

/// The game's reader lets these words in a name decide the type of a layer.
std::string typeByName(const std::string& name) {
    const auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
    // The order matters for a name with several of the words: "checkbox_button" is a checkbox. An
    // empty result leaves the type open.
    if (has("animation")) {
        return "animation";
    }
    if (has("checkbox") || has("Checkbox")) {
        return "checkbox";
    }
    return has("button") || has("Button") ? "button" : "";
}

// Sees one part of a dotted name, before toValue() appends the code of a pinned side; after that,
// pinned layers would fail here.
void checkName(const Layer& layer) {
    static const std::regex ALIGN_CODE("_([TCB][LCR]|V[TCB])");
    if (std::regex_search(layer.name, ALIGN_CODE)) {
        layer.source->fail(fmt::format("\"{}\" contains an alignment code; use align= or pin=", layer.name));
    }
    if (const std::string forced = typeByName(layer.name); !forced.empty() && forced != layer.type) {
        layer.source->fail(fmt::format("the name \"{}\" would make the game build this as a {}", layer.name, forced));
    }
}

std::string containerType(const std::string& name) {
    return typeByName(name).empty() ? "sprite" : typeByName(name);
}

std::string colorOf(const Element& element, std::string_view key) {
    const std::string color = element.text(key);
    // A missing attribute reads as empty and fails too, so every text needs a color.
    if (color.size() != 6 || color.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos) {
        element.fail(fmt::format("\"{}\" takes a colour as RRGGBB", key));
    }
    return "0x" + color;
}

void describeText(Layer& layer, Point size) {
    const Element& text = *layer.source;
    // A missing font counts as 0 and fails here as well.
    if (layer.name.empty() || text.number("font") < SMALLEST_FONT) {
        text.fail(fmt::format("a text needs a name, and a font of at least {}", SMALLEST_FONT));
    }
    if (size.x < text.number("font")) {
        text.fail("the text has no room: give it a width, or its container one (such as width=fill)");
    }
    constexpr const char* ACROSS[] = {"left", "center", "right"};
    constexpr const char* DOWN[] = {"top", "center", "bottom"};
    const Point side = text.side("content", MIDDLE);
    layer.keys.set("fontFace", FONT);
    layer.keys.set("fontSize", rounded(text.number("font")));
    layer.keys.set("fontColor", colorOf(text, "color"));
    layer.keys.set("lineSpacing", rounded(text.number("leading")));
    // A side has the fractions 0, 0.5 and 1, which doubled are the indexes 0, 1 and 2.
    layer.keys.set("align", ACROSS[std::lround(side.x * 2)]);
    layer.keys.set("vertAlign", DOWN[std::lround(side.y * 2)]);
    Value effect;
    // An outline takes precedence, so a shadow next to it has no effect.
    if (text.has("outline")) {
        effect = Value::map({{"type", "glow"}, {"color", colorOf(text, "outline")}, {"blurX", "4"}});
    } else if (text.has("shadow")) {
        effect = Value::map({{"type", "dropShadow"},
                             {"color", colorOf(text, "shadow")},
                             {"blurX", "1"},
                             {"strength", "2000"},
                             {"angle", "1.571"},
                             {"distance", "2"}});
    }
    if (!effect.isNull()) {
        layer.keys.set("filters", Value::list({effect}));
    }
}

// One step of an animation. It holds target values, not differences, so it needs the layer's final
// position and has to come after insert().
Value tweenStep(const Element& tween, const Layer& layer) {
    Value step = Value::map({{"delay", rounded(tween.number("delay"))}, {"duration", rounded(tween.number("time"))}});
    if (tween.has("move")) {
        // toValue() changes the position of a pinned layer to a distance from its side, which a
        // target computed here would not match.
        if (layer.pin) {
            tween.fail("a layer that is pinned to the screen can't move; move a named group inside of it");
        }
        // "move" counts from the place at rest: for a layer at x=100, move=-20,0 gives the target
        // 80.
        step.set("x", rounded(layer.position.x + tween.point("move").x));
        step.set("y", rounded(layer.position.y + tween.point("move").y));
    }
    if ((tween.has("scale") || tween.has("rotate")) && (layer.type == "image" || layer.type == "text")) {
        tween.fail("only a container can scale and turn around its middle; put this into a named group");
    }
    if (tween.has("scale")) {
        // One number serves both axes, two are for x and y. They are relative to the element's own
        // scale: with scale=0.5 on the element, a tween to 2 writes 1.
        step.set("scaleX", rounded(tween.numbers("scale").front() * layer.source->number("scale", 1)));
        step.set("scaleY", rounded(tween.numbers("scale").back() * layer.source->number("scale", 1)));
    }
    if (tween.has("rotate")) {
        // Taken as it is, like alpha below: it is not added to the element's own rotation.
        step.set("rotation", rounded(radiansOf(tween)));
    }
    if (tween.has("alpha")) {
        step.set("alpha", rounded(tween.number("alpha")));
    }
    return step;
}

/// What any kind of element may have.
void describeCommon(Layer& layer) {
    const Element& element = *layer.source;
    if (element.has("alpha")) {
        layer.keys.set("alpha", rounded(element.number("alpha")));
    }
    if (element.has("rotate")) {
        layer.keys.set("rotation", rounded(radiansOf(element)));
    }
    // There is one customParams, so preview=no displaces a key or sample, and a key displaces a
    // sample.
    if (element.text("preview") == "no") {
        layer.keys.set("customParams", "hidden");
    } else if (element.has("key") || element.has("sample")) {
        layer.keys.set("customParams", element.has("key") ? "key:" + element.text("key")  //
                                                          : "sample:" + element.text("sample"));
    }
    Value tweens = Value::map();
    for (const Element& tween : element.children) {
        if (tween.kind != "tween") {
            continue;
        }
        if (tween.name.empty() || layer.name.empty()) {
            tween.fail("a tween needs a name (open, close, idle), and so does the element above it");
        }
        // Tweens with the same name become the steps of one list, in the order of their lines.
        Value steps = tweens[tween.name].isNull() ? Value::list() : tweens.edit(tween.name);
        steps.append(tweenStep(tween, layer));
        tweens.set(tween.name, steps);
        layer.keys.set("tweenParams", tweens);
    }
}

class TemplateWriter {
public:
    TemplateWriter(const Box& root, const Symbols::Shapes& pictures) : _root(root), _pictures(pictures) {}

    Value write() {
        const Element& element = *_root.element;
        // Only collects the others; toValue() gets its children, and the layer itself is not
        // written.
        Layer top{&element, "", "sprite"};
        // An item's origin decides where its 0,0 is: with "center" and 200x100, the corner lies at
        // -100,-50.
        const Point corner = Point{} - times(_root.size, element.side("origin", {0, 0}));
        addBack(_root, top, corner, {});
        for (const Box& child : _root.children) {
            const bool isPinned = element.kind == "screen";
            // On a screen, elements keep to the side that they are aligned to, unless they have a
            // "pin". In an item nothing is pinned by default.
            add(child, top, corner, isPinned ? std::optional(child.element->side("align", MIDDLE)) : std::nullopt);
        }
        return Value::map(
            {{"width", rounded(_root.size.x)}, {"height", rounded(_root.size.y)}, {"layers", toValue(top.children)}});
    }

private:
    /// `offset` is where the corner of the box's parent lies within the layer `parent`.
    void add(const Box& box, Layer& parent, Point offset, std::optional<Point> pin) {
        const Element& element = *box.element;
        const Point corner = offset + box.corner;
        // The element's own pin wins over the one from above, and is handed down as long as the
        // elements have no name.
        pin = element.has("pin") ? element.side("pin", {}) : pin;
        if (element.kind == "image" || element.kind == "text") {
            addLeaf(box, parent, corner, pin);
        } else if (!element.name.empty()) {
            addContainer(box, parent, corner, pin);
        } else {
            // These would be written to the element's layer, which it doesn't have without a name,
            // so they would be lost silently.
            for (const char* key : {"scale", "rotate", "alpha", "origin", "type", "preview", "sample"}) {
                if (element.has(key)) {
                    element.fail(fmt::format("\"{}\" needs a name on this element", key));
                }
            }
            if (element.kind == "slot" || element.kind == "animation" ||
                element.children.size() > box.children.size()) {
                element.fail("this element needs a name");
            }
            // Before the children, so that it is drawn behind them.
            addBack(box, parent, corner, pin);
            for (const Box& child : box.children) {
                add(child, parent, corner, pin);
            }
        }
    }

    void addContainer(const Box& box, Layer& parent, Point corner, std::optional<Point> pin) {
        const Element& element = *box.element;
        const Point origin = element.side("origin", MIDDLE);
        const bool isAnimation = element.kind == "animation";
        // The part after the last dot; without a dot, rfind() gives npos, and adding 1 makes that
        // 0, the whole name.
        const std::string name = element.name.substr(element.name.rfind('.') + 1);
        if (isAnimation != (typeByName(name) == "animation")) {
            element.fail("animations, and nothing else, are named animation_ARMATURE");
        }
        // The place in the parent uses the scaled size, but the inside is measured unscaled. For
        // 100x40 with scale 2 at 0,0 the origin is at 100,40 and `inside` is -50,-20, which the
        // scale takes back to 0,0.
        const Point position = corner + times(box.scaledSize(), origin);
        Layer& layer = insert(
            parent, {&element, element.name, element.text("type", containerType(name)), position, pin}, position);
        if (layer.type != "sprite" && layer.type != "button" && layer.type != "checkbox" && !isAnimation) {
            element.fail("\"type\" takes button or checkbox");
        }
        setSize(layer, box.size);
        if (box.scale != 1) {
            layer.keys.set("scaleX", rounded(box.scale));
            layer.keys.set("scaleY", rounded(box.scale));
        }
        // After insert(), which may have made the position relative to another container and
        // shortened the name.
        describeCommon(layer);
        const Point inside = Point{} - times(box.size, origin);
        addBack(box, layer, inside, {});
        // Children inherit no pin, as they move along with this container.
        for (const Box& child : box.children) {
            add(child, layer, inside, {});
        }
    }

    /// Images and texts have their origin in their corner. They are placed so that they turn around their middle.
    void addLeaf(const Box& box, Layer& parent, Point corner, std::optional<Point> pin) {
        const Element& element = *box.element;
        const Point middle = corner + times(box.size, MIDDLE);
        const Point size = element.kind == "image" ? fittedSize(box) : box.size;
        const float cos = std::cos(radiansOf(element));
        const float sin = std::sin(radiansOf(element));
        // Turns the way from corner to middle, half the size, and goes back by it. An image of
        // 100x40 with rotate=90 has its middle at -20,50 from its corner, so the corner is put at
        // 20,-50 from the middle of the box.
        const Point position = middle - times({size.x * cos - size.y * sin, size.x * sin + size.y * cos}, MIDDLE);
        Layer& layer = insert(parent, {&element, element.name, element.kind, position, pin}, middle);
        setSize(layer, size);
        if (element.kind == "text") {
            describeText(layer, size);
        } else if (element.has("unchecked")) {
            // The picture is not looked up, so it may be one that no source has; it gets no
            // scaling grid either.
            layer.keys.set("textureName", pictureOf(element));
        } else {
            describePicture(layer, pictureOf(element));
        }
        describeCommon(layer);
    }

    void addBack(const Box& box, Layer& parent, Point corner, std::optional<Point> pin) {
        if (box.element->has("back")) {
            // Without a name, so it can't collide with other layers, and takes the whole box
            // whatever the picture's proportions.
            Layer& layer = insert(parent, {box.element, "", "image", corner, pin}, corner);
            setSize(layer, box.size);
            describePicture(layer, box.element->text("back"));
        }
    }

    /// A picture that is not sliced keeps its proportions within its box.
    Point fittedSize(const Box& box) const {
        const Element& image = *box.element;
        if (box.size.x <= 0 || box.size.y <= 0) {
            image.fail("the image has no room: give it a size, or its container one");
        }
        if (image.has("unchecked") || image.has("stretch")) {
            return box.size;
        }
        const Symbols::Shape& shape = shapeOf(image, pictureOf(image), _pictures);
        // The tighter side decides: a picture of 200x100 in a box of 100x100 gets the scale 0.5
        // and becomes 100x50. One with a grid fills the box.
        const float scale = std::min(box.size.x / shape.size.x, box.size.y / shape.size.y);
        return shape.grid ? box.size : times(shape.size, {scale, scale});
    }

    void describePicture(Layer& layer, const std::string& picture) const {
        layer.keys.set("textureName", picture);
        // The lookup also makes an unknown picture fail, whether or not a grid is needed.
        if (const std::optional<Rectangle>& grid = shapeOf(*layer.source, picture, _pictures).grid) {
            layer.keys.set("scalingGridRect", Value::map({{"x", rounded(grid->x)},
                                                          {"y", rounded(grid->y)},
                                                          {"width", rounded(grid->width)},
                                                          {"height", rounded(grid->height)}}));
        }
    }

    static void setSize(Layer& layer, Point size) {
        layer.keys.set("width", rounded(size.x));
        layer.keys.set("height", rounded(size.y));
    }

    /// Follows the dots of the layer's name. A container that is made on the way gets its origin at `middle`, and is
    /// drawn over everything that came before its last child.
    Layer& insert(Layer& parent, Layer layer, Point middle) {
        // Handles one part per call: "panel.head.title" finds or makes "panel", then inserts
        // "head.title" into it.
        const size_t dot = layer.name.find('.');
        const std::string first = layer.name.substr(0, dot);
        // Layers without a name never match, so there can be many of them side by side.
        auto found = first.empty() ? parent.children.end() : std::ranges::find(parent.children, first, &Layer::name);
        if (dot == std::string::npos) {
            if (found != parent.children.end()) {
                layer.source->fail(fmt::format("the name \"{}\" is already used at {}", first, found->source->place));
            }
            checkName(layer);
            return parent.children.emplace_back(std::move(layer));
        }
        if (found == parent.children.end()) {
            // The new container takes over the pin, because it is now the one that lies directly
            // in `parent`. Its type follows from its name alone.
            found = parent.children.insert(found, {layer.source, first, containerType(first), middle, layer.pin, true});
            checkName(*found);
        } else if (found->isImplied) {
            // Moves it behind its siblings without copying; `found` stays valid. A container that
            // the source wrote itself keeps its place in the order.
            parent.children.splice(parent.children.end(), parent.children, found);
        } else if (found->type == "image" || found->type == "text" || found->source->has("scale") ||
                   found->source->has("rotate")) {
            layer.source->fail(fmt::format("\"{}\" is no plain container, so nothing can be put into it", first));
        }
        layer.name.erase(0, dot + 1);
        // Makes the position relative to the container by subtraction alone, which is why scaled
        // and rotated ones are refused above. A layer at 300,200 in a container at 250,180 gets
        // 50,20.
        layer.position = layer.position - found->position;
        layer.pin.reset();
        return insert(*found, std::move(layer), middle - found->position);
    }

    Value toValue(std::list<Layer>& layers) {
        Value list = Value::list();
        for (Layer& layer : layers) {
            Value value = layer.keys;
            std::string name = layer.name;
            Point position = layer.position;
            if (layer.pin) {
                // Only a layer with a name follows its side when the window's size changes. The other orientation
                // must not share the name, because an image that is kept also keeps its picture.
                name = name.empty() ? fmt::format("Unnamed{}of{:.0f}", ++_unnamed, _root.size.x) : name;
                // The code has the row first and then the column: a pin to the top right turns
                // "Close" into "Close_TR".
                name += {'_', "TCB"[std::lround(layer.pin->y * 2)], "LCR"[std::lround(layer.pin->x * 2)]};
                // The distance from the side: on a canvas 1280 wide, x=1200 pinned to the right
                // becomes -80.
                position = position - times(_root.size, *layer.pin);
            }
            value.set("type", layer.type);
            if (!name.empty()) {
                value.set("instanceName", name);
            }
            value.set("x", rounded(position.x));
            value.set("y", rounded(position.y));
            if (!layer.children.empty()) {
                value.set("layers", toValue(layer.children));
            }
            list.append(value);
        }
        return list;
    }

    const Box& _root;
    const Symbols::Shapes& _pictures;
    // Counts through all levels of the template, so that the names made for pinned layers are
    // distinct within it.
    int _unnamed = 0;
};

}  // namespace

Value writeTemplate(const Box& root, const Symbols::Shapes& pictures) {
    return TemplateWriter(root, pictures).write();
}

}  // namespace game::tools
