// The board of a running level, as it is seen and played.
#pragma once

#include <span>

#include "display/tree/Sprite.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/tween/Tween.h"

namespace game::context {
class Injector;
}
namespace game::events {
class EventDispatcher;
}
namespace game::match3 {
class BoardViews;
class CameraController;
class GameCell;
class GameField;
class GameStone;
class GameTimeline;
struct CameraItem;
}  // namespace game::match3

namespace game::board_view {

class BackgroundLayer;
class BaseCellLayer;
class CellsBackLayer;
class CellsLayer;
class ClipMaskLayer;
class FieldBorder;
class FieldGlow;
class FieldItemsVisibilityController;
class FlareLayer;
class InteractiveStoneLayer;
class MaskLayer;
class PanelFlights;
class PostersLayer;
class ShakeAnimator;
class SpecialDropLayer;
class StoneLayer;
struct BoardLook;

/// The root of all layers of the board; see createGraphics(). It leaves the stage when its level ends.
///
/// What is seen of the board is a window as large as the active area, with its top left corner at the wrapper's zero.
/// To show another part of a large board, the layers are moved under that window. The level is told of that as
/// "cameraMoveAnimationStart" and "cameraMoveAnimationComplete".
class FieldWrapper : public display::Sprite {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Its place, in the parent's coordinates. The background covers a stage of the given size.

    /// With the middle of what is played at a point.
    void resize(Point centre, float scale, Point stageSize);
    /// As large as it fits into a place, with its border and the drop arrows that stand out of it.
    void resize(const Rectangle& place, Point stageSize);
    Rectangle backBounds() const;
    /// In its own coordinates: the window; of a board without cameras, only the part that isn't all holes.
    Rectangle playedRect() const;
    /// Where the middle of a cell is on the stage.
    Point cellToGlobal(int posX, int posY) const;
    /// By so many pixels at first.
    void shake(float power);

    // After cells and stones changed.

    void updateCell(const match3::GameCell& cell);
    void updateCellsViews();
    void updateStone(const match3::GameStone* stone);
    /// Those in the active area.
    void updateStones();
    /// After cells changed places.
    void udateFieldView();
    /// After stones were carried away under their blockers.
    void syncBlockersTables();
    /// After the camera or holes were moved.
    void updateMask();

    /// The layers whose items go along with platforms, and with conveyors; none once the level has ended.
    std::span<BaseCellLayer* const> cellLayers() const { return _cellLayers; }
    std::span<BaseCellLayer* const> conveyorLayers() const { return _conveyorLayers; }

    // The camera.

    /// By how many pixels the layers are moved.
    float fieldAnimationX() const { return _fieldAnimation.x; }
    float fieldAnimationY() const { return _fieldAnimation.y; }
    Point getCoordsForCamera(const match3::CameraItem& camera) const;
    /// Whether cameras show the board a part at a time in that direction.
    bool hasVerticalScroll() const;
    bool hasHorisontalScroll() const;
    /// Pixels above and below the window in which things may still be seen.
    float yClipTop() const { return hasVerticalScroll() ? 14 : 64; }
    float yClipBottom() const { return hasVerticalScroll() ? 0 : 64; }
    /// To the current camera, at once.
    void centerField();
    /// What fits only a board that stands still is taken away while it moves.
    void toogleVisibilityOfHelpersLayers(bool visible);

    // The flight over a large board, from its last camera back to the current one. The game starts after it.

    bool needLevelPreview() const;
    /// Locks the board, and shows where the flight begins.
    void centerFieldOnLastCamera();
    /// At its end all locks are taken back, and "level_preview_finish" is told.
    void startLevelPreview();

    // Touches, the glow and figures.

    void unselectStones();
    /// Taps then pick a booster's target.
    void enableBoosterMode();
    void disableBoosterMode();

    void showGlow();
    void hideGlow();
    bool glowShowed() const { return _glowShowed; }

    /// A star flies between two points of the stage, over the panels.
    void addStarEffect(Point point1Global, Point point2Global, float speed, tween::Callback callback);

    /// Of each move; 0 before the first.
    int avgCombinations() const;
    int combinationsCount = 0;

private:
    void initialize();
    void initLayers();
    void updateField();
    void preDestroy();

    void setFieldAnimationX(float x) { _fieldAnimation.x = x; }
    void setFieldAnimationY(float y) { _fieldAnimation.y = y; }
    void moveField(Point offset);
    void moveLayers();
    tween::Tween moveFieldTo(Point offset, double seconds);
    std::vector<Point> previewStops() const;
    void finishLevelPreview();

    // What happens on the board; see match3::ViewActions
    void redrawBack(const match3::RedrawCellsBackLayer& action);
    void startCameraMove(const match3::CameraMoveStartAction& action);
    void endCameraMove(const match3::CameraMoveEndAction& action);
    void glow(const match3::FieldGlowAction& action);
    void updateCells(const match3::UpdateCellsAction& action);

    context::Injector* _injector = nullptr;
    events::EventDispatcher* _ed = nullptr;
    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::GameTimeline* _gameTimeline = nullptr;
    match3::CameraController* _cameraController = nullptr;
    BoardLook* _look = nullptr;
    FieldItemsVisibilityController* _stonesVisibilityController = nullptr;
    BackgroundLayer* _backLayer = nullptr;
    CellsBackLayer* _cellsBack = nullptr;
    CellsLayer* _cells = nullptr;
    FieldBorder* _fieldBorder = nullptr;
    FlareLayer* _flare = nullptr;
    FieldGlow* _fieldGlow = nullptr;
    MaskLayer* _mask = nullptr;
    ClipMaskLayer* _clipMask = nullptr;
    PostersLayer* _posters = nullptr;
    SpecialDropLayer* _specialDropLayer = nullptr;
    StoneLayer* _stones = nullptr;
    PanelFlights* _flights = nullptr;
    InteractiveStoneLayer* _input = nullptr;

    std::vector<display::DisplayObject*> _layerToMove;
    std::vector<BaseCellLayer*> _cellLayers;
    std::vector<BaseCellLayer*> _conveyorLayers;
    Ref<ShakeAnimator> _shakeAnimator;
    Point _fieldAnimation;
    tween::Tween _pan;
    bool _glowShowed = false;
};

}  // namespace game::board_view
