/*
 * Splits a location's drawing into what stays and what can change. Each top-level group is cut out
 * into the atlas and its corner is remembered; the painting is then rendered without these groups
 * and becomes the background. describeMap turns the layout and the road into a tree of layers, in
 * which the remembered corners place the cutouts. Postcards come from a second rendering that has
 * the rewards in it. The layout is in units of the view box; addPostcards converts them to pixels.
 */
#include "tools/makeLibraries/makeMap.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

#include "platform/base/Json.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/pictures/Atlas.h"
#include "tools/makeLibraries/pictures/Drawing.h"
#include "tools/makeLibraries/pictures/expandDrawing.h"

namespace game::tools {

namespace {

/// The heroine waits this far to the side of a level's marker, and follows the road up or down within the limit.
constexpr float CHECKPOINT_DISTANCE = 88;
constexpr float CHECKPOINT_RISE_LIMIT = 40;
// In units of the drawing, which addPostcards multiplies by the pixels per unit.
constexpr Point POSTCARD_SIZE{560, 315};

/// Where the pictures that are no part of the background have their upper left corners, by id.
using Corners = std::map<std::string, Point>;

// A negative scale mirrors a layer from side to side only, since scaleY takes the absolute value:
// -0.5 gives scaleX -0.5 and scaleY 0.5.
Value mapLayer(std::string_view type, const std::string& name, const Place& place) {
    return Value::map({{"type", type},
                       {"instanceName", name},
                       {"x", double{place.point.x}},
                       {"y", double{place.point.y}},
                       {"scaleX", double{place.scale}},
                       {"scaleY", double{std::abs(place.scale)}}});
}

Value withSize(Value layer, Point size) {
    layer.set("width", double{size.x});
    layer.set("height", double{size.y});
    return layer;
}

// Makes a layer that isn't seen and matters by its size, which is how areas and parallax heights
// get into the template.
Value invisible(Value layer, Point size) {
    layer.set("alpha", 0);
    return withSize(std::move(layer), size);
}

Point onlyPoint(pugi::xml_attribute attribute) {
    const std::vector<Place> places = readPlaces(attribute.value());
    if (places.size() != 1) {
        throw std::runtime_error(fmt::format("expected one X,Y instead of \"{}\"", attribute.value()));
    }
    return places.front().point;
}

Value textureLayer(const std::string& name, std::string_view texture, Point corner) {
    Value layer = mapLayer("image", name, {corner});
    layer.set("textureName", texture);
    return layer;
}

/// Adds a sprite for each place of each <layer> below a node.
void addNamedLayers(pugi::xml_node parent, const Corners& pictures, Value& layers) {
    for (const pugi::xml_node element : parent.children("layer")) {
        const std::string picture = element.attribute("picture").value();
        const std::string clip = element.attribute("clip").value();
        Value content = Value::list();
        if (!picture.empty()) {
            if (!pictures.contains(picture)) {
                throw std::runtime_error(fmt::format("no top-level group has the id \"{}\"", picture));
            }
            content.append(textureLayer("picture", picture, pictures.at(picture)));
        }
        if (!clip.empty()) {
            content.append(mapLayer("animation", "animation_" + clip, {}));
        }
        if (const pugi::xml_attribute area = element.attribute("area")) {
            content.append(invisible(textureLayer("area", "back", {}), onlyPoint(area)));
        }
        if (const pugi::xml_attribute height = element.attribute("parallax-height")) {
            content.append(invisible(textureLayer("parallax_height", "back", {}), {1, height.as_float()}));
        }
        // Nested layers go into the content before the places are read, so each place gets the
        // whole subtree.
        addNamedLayers(element, pictures, content);
        for (const Place& place : readPlaces(element.attribute("at").as_string("0,0"))) {
            // The number is the count of layers already in this list. As describeMap puts in two
            // beforehand, an unnamed layer that comes first in the layout is "decor2".
            const std::string unnamed = fmt::format("decor{}", layers.items().size());
            Value layer = mapLayer("sprite", element.attribute("name").as_string(unnamed.c_str()), place);
            if (!content.items().empty()) {
                layer.set("layers", content);
            }
            layers.append(layer);
        }
    }
}

// Adds a marker and a checkpoint for each marked point of the road, numbered onwards from the
// given level. The loop starts at the second point because a checkpoint needs the point before it,
// so a mark on the first one has no effect.
void addLevelLayers(const std::vector<Place>& road, int level, Value& layers) {
    for (size_t i = 1; i < road.size(); ++i) {
        if (!road[i].isMarked) {
            continue;
        }
        const Point marker = road[i].point;
        const Point back = road[i - 1].point - marker;
        // For a marker at 500,300 after a point at 400,200, back is -100,-100: the heroine stands
        // at 412,260, as half the rise, -50, is limited to -40. When both points have the same x,
        // she stands on the right.
        const Point feet = marker + Point{std::copysign(CHECKPOINT_DISTANCE, back.x),
                                          std::clamp(back.y / 2, -CHECKPOINT_RISE_LIMIT, CHECKPOINT_RISE_LIMIT)};
        layers.append(mapLayer("sprite", fmt::format("lvl{}", level), {marker}));
        layers.append(mapLayer("sprite", fmt::format("mainCharacterCheckpoint{}", level), {feet}));
        ++level;
    }
}

Value describeMap(pugi::xml_node svg, Point size, const Corners& pictures) {
    const pugi::xml_node layout = svg.child("layout");
    const pugi::xml_node road = svg.select_node(".//*[@id='road']").node();
    // pugixml answers a missing node with an empty one, so this also catches a map without a
    // layout or a road.
    if (!layout.attribute("first-level") || !road.attribute("through")) {
        throw std::runtime_error("a map needs <layout first-level> and <curve id=\"road\">");
    }
    Value back = withSize(textureLayer("back", "back", {}), size);
    Value layers = Value::list({back, mapLayer("sprite", "pivot", {})});
    addNamedLayers(layout, pictures, layers);
    addLevelLayers(readPlaces(road.attribute("through").value()), layout.attribute("first-level").as_int(), layers);
    return Value::map({{"width", double{size.x}}, {"height", double{size.y}}, {"layers", layers}});
}

/// The pictures without those that appear when a level is won, which the postcards show.
std::set<std::string> withoutRewards(pugi::xml_node layout, std::set<std::string> pictures) {
    for (const pugi::xml_node layer : layout.children("layer")) {
        const std::string_view name = layer.attribute("name").value();
        // A picture taken out of this set gets painted, as renderWithout leaves out what the set
        // holds. A reward with the suffix "_old" stays in the set and so out of the postcard.
        if (name.starts_with("reward_") && !name.ends_with("_old")) {
            pictures.erase(layer.attribute("picture").value());
        }
    }
    return pictures;
}

void addPostcards(pugi::xml_node postcard, const Bitmap& painting, float density, Output& output) {
    const auto pixels = [&](float units) { return static_cast<int>(units * density); };
    const Point corner = onlyPoint(postcard.attribute("at"));
    Bitmap card(pixels(POSTCARD_SIZE.x), pixels(POSTCARD_SIZE.y));
    // The painting is shifted so that the postcard's corner falls on 0,0: at 2 pixels per unit, a
    // postcard at 100,50 pastes it at -200,-100 into a card of 1120 by 630.
    card.paste(painting, -pixels(corner.x), -pixels(corner.y));
    const Bytes jpeg = card.toJpeg();
    const char* location = postcard.attribute("location").value();
    const char* name = postcard.attribute("name").as_string(location);
    output.addLibrary(fmt::format("misc/posts/locations/location_{}.jpg", location), jpeg);
    output.addLibrary(fmt::format("locations/locationPosters/location_icon_{}.jpg", name), jpeg);
    output.addLibrary(fmt::format("locations/locationComplete/location_complete_{}.jpg", name), jpeg);
}

}  // namespace

FileMap makeMap(const fs::path& file, Output& output) {
    const Drawing drawing(file);
    const pugi::xml_node svg = drawing.root();
    const pugi::xml_node layout = svg.child("layout");
    Atlas atlas;
    Corners corners;
    std::set<std::string> pictures;
    for (const std::string& id : drawing.topGroups()) {
        Cutout cutout = drawing.cut(id);
        corners[id] = cutout.corner;
        atlas.add(id, std::move(cutout.bitmap));
        pictures.insert(id);
    }
    const Bitmap painting = drawing.renderWithout(pictures);
    try {
        Point size;
        // Only a view box that starts at 0,0 matches, so the drawing's coordinates serve as the
        // map's without a shift.
        if (std::sscanf(svg.attribute("viewBox").value(), "0 0 %f %f", &size.x, &size.y) != 2) {
            throw std::runtime_error("a map needs viewBox=\"0 0 WIDTH HEIGHT\"");
        }
        FileMap files = pictures.empty() ? FileMap{} : atlas.files("atlas");
        files["back.jpg"] = painting.toJpeg();
        const Bytes json = toBytes(writeJson(describeMap(svg, size, corners)));
        // The attribute may list several names with spaces between them, and each file gets the
        // same JSON.
        std::istringstream names(layout.attribute("files").as_string("ui.json"));
        for (std::string name; names >> name;) {
            files[name] = json;
        }
        if (layout.child("postcard")) {
            const Bitmap finished = drawing.renderWithout(withoutRewards(layout, pictures));
            for (const pugi::xml_node postcard : layout.children("postcard")) {
                addPostcards(postcard, finished, static_cast<float>(painting.width) / size.x, output);
            }
        }
        return files;
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
    }
}

}  // namespace game::tools
