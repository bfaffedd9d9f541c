#pragma once

#include <deque>
#include <initializer_list>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "match3/generation/StoneGeneratorGroup.h"

namespace game::match3 {

struct BalanceDataSource;
struct BalanceStonesOnCameraDataSource;
struct DropData;

/// The items of a level's balance in groups, by the places that they serve. Each group has the subgroups "runes" and
/// "requlars" of its own items, and keeps two sorts apart from these: "bonus", for the end of the level, and "climb".
class StoneGeneratorGroups {
public:
    /// The balance and the level must outlive this object.
    StoneGeneratorGroups(const BalanceDataSource& balance, const StoneGeneratorItem::Level& level);

    StoneGeneratorGroup& common() const { return *_groups.front().group; }
    /// The group of the special arrow at a cell; null for none.
    StoneGeneratorGroup* getSpecialCellGeneratorGroup(int x, int y) const;
    /// The group of the camera that shows the position now; the common group if that camera has none.
    StoneGeneratorGroup& getCommonItemsGroup(int x, int y) const;
    /// The group of the first camera that could show the position.
    StoneGeneratorGroup& getCommonItemsGroupForStartPos(int x, int y) const;
    /// The groups of all cameras that could show the position.
    std::vector<StoneGeneratorGroup*> getCameraGroups(int x, int y) const;
    /// The group for stones that fall in at a cell.
    StoneGeneratorGroup& getGroupForFall(int x, int y) const;

    /// The common group, those of special arrows, those of cameras.
    std::span<StoneGeneratorGroup* const> all() const { return _all; }
    std::span<StoneGeneratorGroup* const> withoutCameras() const { return all().first(_firstOfCameras); }
    /// The items of the common group and of special arrows, without subgroups.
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

    StoneGeneratorItem::Level _level;
    GameField& _field = _level.field;
    std::deque<StoneGeneratorItem> _items;
    std::vector<Entry> _groups;
    std::vector<StoneGeneratorGroup*> _all;
    size_t _firstOfCameras = 0;
};

}  // namespace game::match3
