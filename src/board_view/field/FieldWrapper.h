// The board of a running level, as it is seen and played.
#pragma once

#include "display/tree/Sprite.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::context {
class Injector;
}
namespace game::match3 {
class BoardViews;
class GameCell;
class GameField;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class BackgroundLayer;
class BaseCellLayer;
class CellsBackLayer;
class StoneLayer;

/// The root of all layers of the board; see createGraphics(). It leaves the stage when its level ends.
class FieldWrapper : public display::Sprite {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Fits the board into a place on a stage of that size, both in the parent's coordinates.
    void resize(const Rectangle& place, Point stageSize);

    /// Where the middle of a cell is on the stage.
    Point cellToGlobal(int posX, int posY) const;

    /// After cells and stones changed, came or went.
    void updateField();
    void updateCell(const match3::GameCell& cell);

private:
    void initialize();
    void preDestroy();
    Rectangle shownArea() const;
    void fillBackground();

    // What happens on the board; see match3::ViewActions
    void redrawBack(const match3::RedrawCellsBackLayer& action);
    void moveCamera(const match3::CameraMoveStartAction& action);
    void playSound(const match3::PlaySoundViewAction& action);

    context::Injector* _injector = nullptr;
    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    services::SoundManager* _sounds = nullptr;
    BackgroundLayer* _backLayer = nullptr;
    CellsBackLayer* _cellsBack = nullptr;
    StoneLayer* _stones = nullptr;

    std::vector<BaseCellLayer*> _cellLayers;
    Rectangle _place;
    Point _stageSize;
};

}  // namespace game::board_view
