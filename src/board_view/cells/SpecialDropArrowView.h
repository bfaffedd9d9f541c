#pragma once

#include <string>
#include <vector>

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class Direction;
class GameCell;
class GameStone;
}  // namespace game::match3

namespace game::board_view {

/// Small pictures of up to five stones, and arrows that move when one drops out. A poly arrow fills a cell and points
/// into some of its neighbours; any other stands at the upper edge of its own cell and points down.
class SpecialDropArrowView : public display::Sprite {
public:
    using Stones = std::vector<const match3::GameStone*>;
    using Directions = std::vector<const match3::Direction*>;

    /// Needs at least one stone. With directions, the view is a poly arrow.
    SpecialDropArrowView(const match3::GameCell& cell, Stones gameStones, Directions polyDirections = {})
        : _cell(cell), _gameStones(std::move(gameStones)), _polyDirections(std::move(polyDirections)) {}
    void construct() override;
    void dispose() override;

    bool isPolydropArrow() const { return !_polyDirections.empty(); }
    const Directions& getPolyDirections() const { return _polyDirections; }
    const Stones& gameStones() const { return _gameStones; }
    /// Seconds into the cycle in which it shows its stones.
    float time() const;
    /// Whether the arrow to that side is animating; a view that isn't a poly arrow uses BOTTOM.
    bool isDropping(const match3::Direction* direction) const;

    /// Animates the arrow for a stone that dropped into that cell.
    void actionAnimate(const match3::GameCell& neighbourCell);
    /// A copy at the same moment of its animation.
    Ref<SpecialDropArrowView> clone() const;

    /// The name of a stone's thumbnail animation.
    static std::string getAnimationName(const match3::GameStone& gameStone);

private:
    struct Arrow {
        const match3::Direction* direction;
        ArmaturePoolObject figure;
    };

    void addStoneItem(const match3::GameStone& gameStone, size_t slotNumber);
    void addArrow(const match3::Direction* direction);

    const match3::GameCell& _cell;
    Stones _gameStones;
    Directions _polyDirections;

    ArmaturePoolObject _body;
    std::vector<ArmaturePoolObject> _stoneArmatures;
    std::vector<Arrow> _arrows;
};

}  // namespace game::board_view
