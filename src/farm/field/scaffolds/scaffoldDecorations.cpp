/*
 * Lists the decorations of a scaffold, each with its place in tiles and the phase in which it is
 * shown. createExtraItems() chooses cloths, dust, tools and a final sign by the building's
 * ScaffoldType; the two functions for clearing don't look at the type and work out places of their
 * own. A decoration that the configuration lacks is left out.
 */
#include "farm/field/scaffolds/scaffoldDecorations.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/scaffolds/fencePaths.h"
#include "farm/model/config/FarmGameConfig.h"
#include "platform/base/random.h"

namespace game::farm {

namespace {

using ExtraItems = std::vector<ExtraItem>;

constexpr int DUST_PRIORITY = 1;
constexpr int TOOL_PRIORITY = 2;

const BuildingDO* findDecoration(std::string_view name) {
    return FarmGameConfig::instance().buildingInfo.getByName(name);
}

/// Covers the footprint column by column from its front corner, with the largest pieces that fit.
void addCloths(ExtraItems& items, float w, float l, BuildPhase phase) {
    std::vector<const BuildingDO*> pieces;
    for (const char* size : {"2x2", "2x1", "1x2", "1x1"}) {
        const BuildingDO* const piece =
            findDecoration(fmt::format("scaffold_cloth{}{}", phase == BuildPhase::All ? "_gray" : "", size));
        // A piece without length would never shorten the column below, and the loop would not end.
        if (piece && piece->w >= 1 && piece->l >= 1) {
            pieces.push_back(piece);
        }
    }
    // The first piece found sets the step between columns. If all four have the sizes in their
    // names, 3 x 3 tiles get a 2x2 at (1, 1) and a 2x1 at (1, 0), then a 1x2 at (0, 1) and a 1x1
    // at (0, 0), each moved by 0.01.
    for (float x = w; x > 0 && !pieces.empty(); x -= pieces.front()->w) {
        float y = l;
        for (const BuildingDO* piece : pieces) {
            for (; x >= piece->w && y >= piece->l; y -= piece->l) {
                items.push_back({piece, x - piece->w + 0.01F, y - piece->l + 0.01F, 0, phase});
            }
        }
    }
}

void addDustCloud(ExtraItems& items, int number, float x, float y) {
    if (const BuildingDO* const dust = findDecoration(fmt::format("scaffold_dust{}", number))) {
        items.push_back({dust, x, y, DUST_PRIORITY, BuildPhase::Start});
    }
}

/// A cloud for each block of 2 x 2 tiles.
void addDust(ExtraItems& items, float w, float l) {
    if (w == 1 && l == 1) {
        addDustCloud(items, 4, 1, 1);
    }
    // Only whole blocks count: 5 x 4 tiles get clouds at x 4 and 2 and y 3 and 1, with none for
    // the odd column. 1 x 3 tiles get no cloud.
    for (float x = w; x >= 2; x -= 2) {
        for (float y = l; y >= 2; y -= 2) {
            addDustCloud(items, randomInt(1, 3), x - 1, y - 1);
        }
    }
}

/// The building's tools, "instr2" before "instr1". Their places are not set yet.
ExtraItems findTools(const BuildingDO& building) {
    constexpr std::string_view TOOLS[]{"can", "hammer", "paint", "rake", "saw", "shovel"};
    ExtraItems tools;
    for (const char* parameter : {"instr2", "instr1"}) {
        const std::string name = textOf(building.params.getParam(parameter));
        // A name outside the list is passed over without a message, like an absent one, so the
        // result has from zero to two tools.
        const BuildingDO* const tool = std::ranges::count(TOOLS, name) ? findDecoration("scaffold_" + name) : nullptr;
        if (tool) {
            tools.push_back({tool, 0, 0, TOOL_PRIORITY, BuildPhase::Start});
        }
    }
    return tools;
}

void placeAt(ExtraItem& item, float x, float y) {
    item.x = x;
    item.y = y;
}

/// A single tool stands in the middle of the footprint, two stand in its left and right corners.
void addTools(ExtraItems& items, const BuildingDO& building, float w, float l) {
    ExtraItems tools = findTools(building);
    // A quarter of the side, but at most one tile. For 2 x 4 tiles that is 0.5 and 1, so two tools
    // stand at (0.5, 3) and (1.5, 1).
    const Point margin{std::min(1.0F, w / 4), std::min(1.0F, l / 4)};
    if (tools.size() == 1) {
        placeAt(tools[0], w / 2, l / 2);
    } else if (tools.size() == 2) {
        placeAt(tools[0], margin.x, l - margin.y);
        placeAt(tools[1], w - margin.x, margin.y);
    }
    items.insert(items.end(), tools.begin(), tools.end());
}

}  // namespace

std::vector<ExtraItem> createExtraItems(const BuildingDO& building, float w, float l) {
    const ScaffoldType* const type = ScaffoldType::of(building);
    ExtraItems items;
    if (!type) {
        return items;
    }
    if (type->cover != ScaffoldType::Cover::None) {
        addCloths(items, w, l, type->cover == ScaffoldType::Cover::FromStart ? BuildPhase::All : BuildPhase::Finish);
    }
    addDust(items, w, l);
    if (type->hasTools) {
        addTools(items, building, w, l);
    }
    // Ropes have their sign in the middle. Otherwise it fills the front corner: one of 1 x 1 on 3
    // x 3 tiles stands at (2.02, 2.02).
    if (const BuildingDO* const sign = findDecoration(type->finishSign)) {
        items.push_back(type->isRopes()
                            ? ExtraItem{sign, w / 2, l / 2, 1, BuildPhase::Finish}
                            : ExtraItem{sign, w - sign->w + 0.02F, l - sign->l + 0.02F, 0, BuildPhase::Finish});
    }
    return items;
}

std::vector<ExtraItem> createExtraItemsForCropClear(const BuildingDO& building, float w, float l) {
    ExtraItems items = findTools(building);
    const Point places[]{{-w, -1}, {1, -1 - l}};
    // A single tool takes the first place, whichever parameter it came from.
    for (size_t i = 0; i < std::min(items.size(), std::size(places)); ++i) {
        placeAt(items[i], places[i].x, places[i].y);
    }
    addDustCloud(items, 1, 1 - w, 1);
    addDustCloud(items, 2, 1, 1 - l);
    addDustCloud(items, 3, 1, 1);
    return items;
}

std::vector<ExtraItem> createExtraItemsForGTreeClear(const BuildingDO& building) {
    const ExtraItems tools = findTools(building);
    ExtraItems items;
    // Without tools no plot is visited, which also keeps the remainder below from dividing by
    // zero. Two tools take turns from plot to plot.
    for (const Rectangle& plot : tools.empty() ? std::vector<Rectangle>() : getOrchardPlots()) {
        items.push_back(tools[items.size() % tools.size()]);
        placeAt(items.back(), plot.x + 0.5F, plot.y + 0.5F);
    }
    return items;
}

const char* getScaffoldSound(const BuildingDO& building) {
    // A rake in either parameter decides the sound; the scaffold's type plays no part.
    const bool hasRake = building.params.getParam("instr1") == "rake" || building.params.getParam("instr2") == "rake";
    return hasRake ? "weeding" : "building";
}

}  // namespace game::farm
