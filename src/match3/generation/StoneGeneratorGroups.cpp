/*
 * Sorts a level's balance entries into groups and finds the group that serves a cell. The
 * constructor makes one item for each entry and fills the common group first, then those of
 * special arrows, then those of cameras; common() and withoutCameras() rely on that order. A
 * falling stone takes the special arrow's group if there is one, then the group of the current
 * camera, then the common one. Start positions pass over the arrows and go by the cameras that
 * could show them.
 */
#include "match3/generation/StoneGeneratorGroups.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/DropData.h"
#include "match3/board/GameField.h"
#include "match3/levels/BalanceDataSource.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

/// Reads the position in a key like "WORD_X_Y"; nothing if one of its numbers is missing.
std::optional<Position> positionIn(std::string_view key) {
    const size_t x = key.find('_');
    // Without a first underscore the second search is skipped, because npos + 1 wraps to 0 and
    // would search from the start. In "WORD_3_7" the underscores are at 4 and 6, so the numbers
    // are read from 5 and 7. The word itself must have no underscore, or the wrong parts would be
    // read.
    const size_t y = x == std::string_view::npos ? x : key.find('_', x + 1);
    if (y == std::string_view::npos) {
        return {};
    }
    return Position{parseInt(key.substr(x + 1)), parseInt(key.substr(y + 1))};
}

}  // namespace

StoneGeneratorGroups::StoneGeneratorGroups(const BalanceDataSource& balance, const StoneGeneratorItem::Level& level)
    : _level(level) {
    const int runeOnField = balance.runes.runeOnField;
    _groups.push_back({std::make_unique<StoneGeneratorGroup>("common")});
    fill(common(), {&balance.stones.children, &balance.runes.children}, runeOnField);

    std::vector<std::pair<std::string_view, const BalanceDataSource*>> arrows;
    for (const auto& [key, ofArrow] : balance.specialArrows) {
        arrows.emplace_back(key, &ofArrow);
    }
    // Items are numbered as they are made, and their configs receive the seeded random, so the
    // arrows are handled in the order of their keys and not in that of the container.
    std::ranges::sort(arrows);
    for (const auto& [key, ofArrow] : arrows) {
        addSpecialArrow(key, *ofArrow, runeOnField);
    }

    // Marks the end of the common and special groups; groups added from here on must be those of
    // cameras.
    _firstOfCameras = _groups.size();
    for (const BalanceStonesOnCameraDataSource& camera : balance.stonesOnCameras) {
        _groups.push_back({std::make_unique<StoneGeneratorGroup>("camera"), nullptr, &camera});
        fill(*_groups.back().group, {&camera.stones.children}, runeOnField);
    }
    // Must come after the last group is added. The pointers stay good when _groups grows, since
    // each group is on the heap.
    std::ranges::transform(_groups, std::back_inserter(_all), [](const Entry& entry) { return entry.group.get(); });
}

void StoneGeneratorGroups::addSpecialArrow(std::string_view key, const BalanceDataSource& balance, int runeOnField) {
    const std::optional<Position> place = positionIn(key);
    GameCell* cell = place ? _field.getCell(place->x, place->y) : nullptr;
    if (!cell) {
        Cc::error(fmt::format("The special arrow \"{}\" is on no cell", key));
        return;
    }
    StoneGeneratorGroup* group = getSpecialCellGeneratorGroup(place->x, place->y);
    if (!group) {
        // The DropData's address is what identifies the group later, so a cell without one gets an
        // empty one with no arrow type.
        if (!cell->dropData) {
            cell->dropData = _field.arena().create<DropData>(CellDropArrowType::NONE, std::vector<GameStone*>());
        }
        _groups.push_back({std::make_unique<StoneGeneratorGroup>("special"), cell->dropData});
        group = _groups.back().group.get();
    }
    fill(*group, {&balance.stones.children, &balance.runes.children}, runeOnField);
}

void StoneGeneratorGroups::fill(StoneGeneratorGroup& group,
                                std::initializer_list<const std::vector<ParsedStoneDataSource>*> entries,
                                int runeOnField) {
    for (const std::vector<ParsedStoneDataSource>* list : entries) {
        for (const ParsedStoneDataSource& entry : *list) {
            // The number runs on across all groups, so no two items share one.
            const int number = static_cast<int>(_items.size());
            // The groups keep plain pointers to the items; a deque doesn't move its elements when
            // it grows at the end, as a vector could.
            StoneGeneratorItem* item = &_items.emplace_back(entry, runeOnField, number, _level);
            // The bonus test comes first, so a climbing entry that is for the bonus state goes to
            // "bonus". In the group of a special arrow climbing entries stay among the ordinary
            // items.
            if (entry.bonusStateOnly) {
                group.getSubGroup("bonus").addItem(item);
            } else if (entry.effect == StoneEffect::CLIMB && group.groupID() != "special") {
                group.getSubGroup("climb").addItem(item);
            } else {
                group.addItem(item);
            }
        }
    }
    // These copy the group's own list, so they must follow the loop; bonus items, and climbing
    // ones set apart, don't get into them.
    group.createSubGroup("runes", GeneratorFilterRunes);
    group.createSubGroup("requlars", GeneratorFilterRegulars);
}

StoneGeneratorGroup* StoneGeneratorGroups::getSpecialCellGeneratorGroup(int x, int y) const {
    const GameCell* cell = _field.getCell(x, y);
    if (!cell) {
        Cc::log("Create stone but not setted generatorPointPosX and generatorPointPosY");
        return nullptr;
    }
    const auto found =
        std::ranges::find_if(_groups, [&](const Entry& entry) { return entry.arrow && entry.arrow == cell->dropData; });
    return found != _groups.end() ? found->group.get() : nullptr;
}

StoneGeneratorGroup& StoneGeneratorGroups::getCommonItemsGroup(int x, int y) const {
    const CameraItem* camera = _field.currentCamera();
    const auto found = std::ranges::find_if(_groups, [&](const Entry& entry) {
        return entry.camera && entry.camera->cameraPosX == camera->posX && entry.camera->cameraPosY == camera->posY;
    });
    // A position outside the active area gets the common group even if the current camera has its
    // own.
    return found != _groups.end() && _field.activeArea().contains(x, y) ? *found->group : common();
}

std::vector<StoneGeneratorGroup*> StoneGeneratorGroups::getCameraGroups(int x, int y) const {
    std::vector<StoneGeneratorGroup*> groups;
    for (const Entry& entry : _groups) {
        if (entry.camera &&
            _field.fieldTable()->getCameraArea(entry.camera->cameraPosX, entry.camera->cameraPosY).contains(x, y)) {
            groups.push_back(entry.group.get());
        }
    }
    return groups;
}

StoneGeneratorGroup& StoneGeneratorGroups::getCommonItemsGroupForStartPos(int x, int y) const {
    const std::vector<StoneGeneratorGroup*> ofCameras = getCameraGroups(x, y);
    return ofCameras.empty() ? common() : *ofCameras.front();
}

// The arrow's group replaces the others and isn't merged with them.
StoneGeneratorGroup& StoneGeneratorGroups::getGroupForFall(int x, int y) const {
    StoneGeneratorGroup* special = getSpecialCellGeneratorGroup(x, y);
    return special ? *special : getCommonItemsGroup(x, y);
}

StoneGeneratorItems StoneGeneratorGroups::stoneItems() const {
    StoneGeneratorItems items;
    for (const StoneGeneratorGroup* group : withoutCameras()) {
        std::ranges::copy(group->stoneGeneratorItems(), std::back_inserter(items));
    }
    return items;
}

}  // namespace game::match3
