#pragma once

#include <deque>
#include <initializer_list>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "match3/generation/StoneGeneratorGroup.h"

namespace game::match3 {

class GameField;
struct BalanceDataSource;
struct BalanceStonesOnCameraDataSource;
struct DropData;

/// The items of a level's balance in groups, by the places that they serve. Each group has the subgroups "runes" and
/// "requlars" of its own items, and keeps two sorts apart from these: "bonus", for the end of the level, and "climb".
class StoneGeneratorGroups {
public:
    /// The balance and the board must stay.
    StoneGeneratorGroups(const BalanceDataSource& balance, GameField& field);

    StoneGeneratorGroup& common() const { return *_groups.front().group; }
    /// For the special arrow at a cell; null for none.
    StoneGeneratorGroup* getSpecialCellGeneratorGroup(int x, int y) const;
    /// For the camera that shows the place now; without one of its own, the common group.
    StoneGeneratorGroup& getCommonItemsGroup(int x, int y) const;
    /// For the first camera that could show the place.
    StoneGeneratorGroup& getCommonItemsGroupForStartPos(int x, int y) const;
    /// For the cameras that could show the place.
    std::vector<StoneGeneratorGroup*> getCameraGroups(int x, int y) const;
    /// For stones that fall in at a cell.
    StoneGeneratorGroup& getGroupForFall(int x, int y) const;

    /// The common group, those of special arrows, those of cameras.
    std::span<StoneGeneratorGroup* const> all() const { return _all; }
    std::span<StoneGeneratorGroup* const> withoutCameras() const { return all().first(_firstOfCameras); }
    /// Those of the common group and of special arrows, without subgroups.
    StoneGeneratorItems stoneItems() const;

private:
    struct Entry {
        std::unique_ptr<StoneGeneratorGroup> group;
        /// Moves with the cell on conveyors and platforms.
        const DropData* arrow = nullptr;
        const BalanceStonesOnCameraDataSource* camera = nullptr;
    };

    void addSpecialArrow(std::string_view key, const BalanceDataSource& balance, int runeOnField);
    void fill(StoneGeneratorGroup& group, std::initializer_list<const std::vector<ParsedStoneDataSource>*> entries,
              int runeOnField);

    GameField& _field;
    std::deque<StoneGeneratorItem> _items;
    std::vector<Entry> _groups;
    std::vector<StoneGeneratorGroup*> _all;
    size_t _firstOfCameras = 0;
};

}  // namespace game::match3
