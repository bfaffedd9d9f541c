/*
 * Turns building, scenery and zone records into entities and zones of the farm's configuration. A
 * building becomes a chain of entities: addBuilding writes the slot, if there is one, and then an
 * entity for each level, and each links to the next until the last. Slot and levels take a common
 * base from buildingEntity and paramsOf and lay their own fields over it. Zones have to be in the
 * output before the buildings, because requirementsOf looks there for the zones under a building's
 * corners. Names of other records are registered with farm.use on the way, so that they can be
 * checked at the end.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "tools/makeLibraries/farm/sections.h"

namespace game::tools {

namespace {

constexpr const char* ART_LIBRARY = "metaCommon";

// A missing "slot" counts as yes. A map with the slot's settings has to count as yes too, because
// addSlot reads its class and type from it.
bool hasSlot(const Value& building) {
    return building["slot"].asBool(true);
}

// The kind selects the icon, the default text and the default art of the levels. Buildings with
// different tags can share one kind; without a kind the tag takes its place.
std::string kindOf(const Value& building) {
    return building["kind"].asString(building["tag"].asString());
}

/// Level 0 is the slot. What has no slot and only one level, such as an animal, is named by its tag.
std::string entityName(const Value& building, size_t level) {
    const std::string& tag = building["tag"].asString();
    if (level == 0) {
        return tag + "_slot";
    }
    // With a slot, "mill" gives mill_slot, mill_1, mill_2. Without a slot, "cow" with one level is
    // just "cow", but a second level turns the first into "cow_1", and whatever refers to that
    // entity by name has to follow.
    return !hasSlot(building) && building["levels"].size() == 1 ? tag : fmt::format("{}_{}", tag, level);
}

/// The parameters of a building, with those of one of its levels on top.
Value paramsOf(FarmOutput& farm, const Value& building, const Value& level, const Value& className) {
    Value params = overlaid(building["params"], level["params"]);
    // Icon and class are set after the overlay, so they win over entries of the same name in
    // either "params".
    params.set("icon", "buildings/" + kindOf(building));
    if (!className.isNull()) {
        params.set("className", className);
    }
    // The values of these parameters are names of other records. A new parameter that holds a tag
    // or a text id belongs in this list, or a misspelt name in it goes unnoticed here.
    for (const auto& [key, kind] :
         {std::pair{"parentId", FarmOutput::TAG}, {"targetTag", FarmOutput::TAG}, {"upTabDesc", FarmOutput::TEXT}}) {
        if (params.has(key)) {
            farm.use(kind, params[key].asString());
        }
    }
    return params;
}

/// What the slot and all levels of a building have in common.
Value buildingEntity(FarmOutput& farm, const Value& building, size_t level) {
    Value entity = Value::map({{"name", entityName(building, level)},
                               {"tag", building["tag"]},
                               {"level", level},
                               {"x", building["at"][0]},
                               {"y", building["at"][1]},
                               {"w", building["size"][0]},
                               {"l", building["size"][1]},
                               {"lib", ART_LIBRARY}});
    farm.setTexts(entity, building["text"].asString("farm_" + kindOf(building)));
    // The link to the next level. With two levels, the slot links to level 1 and level 1 to level
    // 2, while level 2 gets no "uName" and ends the chain.
    if (level < building["levels"].size()) {
        entity.set("uName", entityName(building, level + 1));
    }
    return entity;
}

/// Whether the zone's circles cover a place, in cells.
bool covers(const Value& zone, double x, double y) {
    // Cells are turned into the coordinates of the field, in which the circles are given. The cell
    // axes run diagonally there: cell (4, 2) lies at 2000 + 75 * 2 = 2150 and 340 + 25 * 6 = 490.
    const double fieldX = 2000 + 75 * (x - y);
    const double fieldY = 340 + 25 * (x + y);
    return std::ranges::any_of(zone["data"].items(), [&](const Value& circle) {
        const double radius = circle["r"].asDouble();
        // A negative radius covers the whole field, whatever the centre. A place exactly on the
        // edge of a circle is covered.
        return radius < 0 || std::hypot(fieldX - circle["x"].asDouble(), fieldY - circle["y"].asDouble()) <= radius;
    });
}

/// The building's own conditions, and those of the zones in which its corners lie. So it can't be built under the fog.
/// What has no place of its own, such as an animal, has only the first.
Value requirementsOf(FarmOutput& farm, const Value& building) {
    Value list = farm.requirements(building);
    const Value zones = hasSlot(building) ? farm.response.edit("builder").edit("zones") : Value();
    for (const int corner : {0, 1, 2, 3}) {
        // Bit 0 of the corner adds the width and bit 1 the length. A building of 3 by 2 cells at
        // (10, 5) is tested at (10, 5), (13, 5), (10, 7) and (13, 7). A circle that touches only
        // the middle of a side isn't noticed.
        const double x = building["at"][0].asDouble() + (corner % 2) * building["size"][0].asDouble();
        const double y = building["at"][1].asDouble() + (corner / 2) * building["size"][1].asDouble();
        // Each corner counts for the first zone that covers it, in the order of the sources. Where
        // zones overlap, the later one adds nothing for that corner.
        const auto zone = std::ranges::find_if(zones.items(), [&](const Value& each) { return covers(each, x, y); });
        if (zone != zones.items().end()) {
            // Several corners often lie in the same zone, so its conditions are added only where
            // they are missing.
            addMissingRequirements(list, (*zone)["requirements"]);
        }
    }
    return list;
}

// The slot is the entity of level 0. It carries neither price nor requirements; those are on the
// levels.
void addSlot(FarmOutput& farm, const Value& building) {
    const Value& slot = building["slot"];
    allowKeys(farm, slot, "class type");
    Value params = paramsOf(farm, building, {}, slot["class"]);
    // Set after paramsOf, so that the building's own parameters can't override it.
    params.set("construct", 1);
    const Value own = Value::map({{"type", slot["type"].asString("slot")},
                                  {"arm", entityName(building, 0)},
                                  {"frame", building["tag"].asString() + "_level0"},
                                  {"params", params}});
    farm.addEntity(overlaid(buildingEntity(farm, building, 0), own));
}

/// The game takes a parameter for set when it is 1, too.
bool isConstructionSite(const Value& level) {
    const Value& construct = level["params"]["construct"];
    return construct == 1 || construct == true;
}

/// Whether all levels before this one are construction sites.
bool isFirstFinished(const Value& building, size_t number) {
    const ValueList& levels = building["levels"].items();
    // Levels count from 1, so number must not be 0. For level 1 the range is empty and the answer
    // is true. With a site as level 1 and a finished level 2, the answer is true for 1 and 2 and
    // false for 3. The level itself isn't looked at.
    return std::all_of(levels.begin(), levels.begin() + static_cast<std::ptrdiff_t>(number) - 1, isConstructionSite);
}

void addBuildingLevel(FarmOutput& farm, const Value& building, size_t number) {
    const Value& level = building["levels"][number - 1];
    allowKeys(farm, level, "farmLevel cost seconds gives class armature frame makes params");
    allowKeys(farm, level["cost"], "farmStars farmMoney");  // the dialogs that sell it show no others
    // The level wins over the building, so "class" and "makes" can stand once on the building and
    // be replaced for single levels.
    const Value record = overlaid(building, level);
    const std::string kind = kindOf(building);
    // Tasks that ask for this level refer to it by this name, which addTask forms with the same
    // upgradeName.
    farm.define(FarmOutput::UPGRADE, upgradeName(building["tag"].asString(), static_cast<int>(number)));

    Value params = paramsOf(farm, building, level, record["class"]);
    // This has to follow paramsOf, which registers the text as used even when it is dropped here.
    if (isFirstFinished(building, number)) {
        params.remove("upTabDesc");  // it tells what an upgrade adds
    }
    Value styles = Value::list();
    for (const Value& style : building["styles"].items()) {
        // Kind "mill" and style "red" give "mill.mill_red.mill_red".
        styles.append(fmt::format("{0}.{0}_{1}.{0}_{1}", kind, style.asString()));
    }
    if (styles.size() > 0) {
        params.set("styles", styles);
    }
    Value own = Value::map(
        {{"type", record["makes"].size() > 0 ? "factory" : "build"},
         {"arm", level["armature"].asString(kind)},
         {"frame", level["frame"].asString(fmt::format("{}_level{}", kind, number))},
         {"stageLength", level["seconds"].asInt()},
         {"effects", Value::list({farm.use(FarmOutput::EFFECT, "build_speed")})},
         {"requirements", requirementsOf(farm, building)},
         {"reward", farm.reward(Value::map({{"create", costs(level, level["cost"])}, {"finish", level["gives"]}}))},
         {"params", params}});
    // A level without contracts gets no "contracts" key at all.
    for (const Value& contract : record["makes"].items()) {
        farm.use(FarmOutput::CONTRACT, contract.asString());
        own.set("contracts", record["makes"]);
    }
    farm.addEntity(overlaid(buildingEntity(farm, building, number), own));
}

}  // namespace

void addBuilding(FarmOutput& farm, const Value& building) {
    allowKeys(farm, building, "tag kind text at size class slot needs makes styles params levels");
    // The position and size are read by index later, for the entity as well as for the corners, so
    // both need exactly two entries.
    if (building["at"].size() != 2 || building["size"].size() != 2) {
        farm.fail("\"at\" and \"size\" must be two numbers each");
    }
    farm.define(FarmOutput::TAG, building["tag"].asString());
    if (hasSlot(building)) {
        addSlot(farm, building);
    }
    // Starts at 1, because 0 stands for the slot.
    for (size_t level = 1; level <= building["levels"].size(); ++level) {
        addBuildingLevel(farm, building, level);
    }
}

// Scenery is a single entity without a place, price or requirements. Its name also serves as tag,
// armature and frame unless the record gives a tag or frame.
void addScenery(FarmOutput& farm, const Value& scenery) {
    allowKeys(farm, scenery, "name tag type level size class frame params");
    const std::string& name = scenery["name"].asString();
    Value params = overlaid(scenery["params"], {});
    if (scenery.has("class")) {
        params.set("className", scenery["class"]);
    }
    farm.addEntity(Value::map({{"name", name},
                               {"tag", scenery["tag"].asString(name)},
                               {"type", scenery["type"].asString("build")},
                               {"level", scenery["level"].asInt()},
                               {"w", scenery["size"][0]},
                               {"l", scenery["size"][1]},
                               {"lib", ART_LIBRARY},
                               {"arm", name},
                               {"frame", scenery["frame"].asString(name)},
                               {"params", params}}));
}

// Each circle is given as [x, y, radius] in field coordinates, not in cells, and becomes a map
// with the keys that covers reads.
void addZone(FarmOutput& farm, const Value& zone) {
    allowKeys(farm, zone, "name after needs circles");
    Value circles = Value::list();
    for (const Value& circle : zone["circles"].items()) {
        circles.append(Value::map({{"x", circle[0]}, {"y", circle[1]}, {"r", circle[2]}}));
    }
    farm.add("zones",
             Value::map({{"name", zone["name"]}, {"requirements", farm.requirements(zone)}, {"data", circles}}));
}

}  // namespace game::tools
