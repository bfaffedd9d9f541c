#pragma once

#include <string>

#include "display/tree/DisplayObjectContainer.h"

namespace game::match3 {
class GameCell;
}

namespace game::board_view {

/// One kind of thing that lies on cells, under their stones.
struct CellViewKind {
    enum class Skin { Image, Clip };

    /// Whether a cell has this kind of item.
    bool (*checkView)(const match3::GameCell& cell);
    /// The cell's member with the remaining hits; null for a kind that hits don't remove.
    int match3::GameCell::* level;
    /// The name of the picture or the clip; empty for none.
    std::string (*getImageName)(const match3::GameCell& cell, int level);
    Skin skin;
    /// Whether conveyors show a copy of it at the far side of a portal.
    bool hasClone = true;

    int getlevel(const match3::GameCell& cell) const;
};

extern const CellViewKind ICE_VIEW;
extern const CellViewKind INK_VIEW;
extern const CellViewKind PUDDLE_VIEW;
extern const CellViewKind PLATFORM_VIEW;

/// The ice, ink, puddle or platform of one cell.
class CellViewBase : public display::DisplayObjectContainer {
public:
    CellViewBase(const CellViewKind& kind, int posX, int posY);

    int currentLevel() const { return _currentLevel; }
    const std::string& getSkinName() const { return _skinName; }
    bool isRepresentingCell(const match3::GameCell& cell) const;

    void update(const match3::GameCell& cell);
    /// Lowers the shown level by one if the cell's level is lower, by however much. Returns whether nothing is left.
    bool explode(const match3::GameCell& cell);
    /// A copy at (0, 0); null for kinds that have no copies.
    Ref<CellViewBase> clone() const;

private:
    void setSkin(std::string name);

    const CellViewKind& _kind;
    int _posX;
    int _posY;
    int _currentLevel = 0;
    std::string _skinName;
};

}  // namespace game::board_view
