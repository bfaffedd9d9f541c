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
class LevelCounter;
struct CameraItem;
}  // namespace game::match3

namespace game::board_view {

class BackgroundLayer;
class BaseCellLayer;
class CellsBackLayer;
class CellsLayer;
class ClimbOutLayer;
class ClipMaskLayer;
class FieldBorder;
class FieldGlow;
class FieldItemsVisibilityController;
class FlareLayer;
class MaskLayer;
class PanelFlights;
class PostersLayer;
class ShakeAnimator;
class RuneEscapeLayer;
class SpecialDropLayer;
class StoneLayer;
struct BoardLook;

/// The root of all layers of the board; see createGraphics(). It leaves the stage when its level ends.
///
/// The visible part of the board is a window as large as the active area, with its top left corner at the wrapper's
/// origin. To show another part of a large board, the layers are moved under that window. Such a move dispatches
/// "cameraMoveAnimationStart" and "cameraMoveAnimationComplete".
class FieldWrapper : public display::Sprite {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Placement, in the parent's coordinates. The background covers a stage of the given size.

    /// Puts the centre of the played area at a point.
    void resize(Point centre, float scale, Point stageSize);
    /// Scales the board to fit into a rectangle, including its border, protruding drop arrows and exits.
    void resize(const Rectangle& place, Point stageSize);
    Rectangle backBounds() const;
    /// The played area in the wrapper's own coordinates: the window or, for a board without cameras, only the part that
    /// isn't all holes.
    Rectangle playedRect() const;
    /// Where the middle of a cell is on the stage.
    Point cellToGlobal(int posX, int posY) const;
    /// Shakes the board, with an initial amplitude of `power` pixels.
    void shake(float power);

    // Updates after cells and stones changed.

    void updateCell(const match3::GameCell& cell);
    void updateCellsViews();
    void updateStone(const match3::GameStone* stone);
    /// Updates the stones in the active area.
    void updateStones();
    /// Call after cells changed places.
    void udateFieldView();
    /// Call after stones were carried away under their blockers.
    void syncBlockersTables();
    /// Call after the camera or holes were moved.
    void updateMask();

    /// The layers whose items go along with platforms, and with conveyors; none once the level has ended.
    std::span<BaseCellLayer* const> cellLayers() const { return _cellLayers; }
    std::span<BaseCellLayer* const> conveyorLayers() const { return _conveyorLayers; }

    // The camera.

    /// The layers' offset in pixels.
    float fieldAnimationX() const { return _fieldAnimation.x; }
    float fieldAnimationY() const { return _fieldAnimation.y; }
    Point getCoordsForCamera(const match3::CameraItem& camera) const;
    /// Whether cameras show the board a part at a time in that direction.
    bool hasVerticalScroll() const;
    bool hasHorisontalScroll() const;
    /// Pixels above and below the window in which things may still be seen.
    float yClipTop() const { return hasVerticalScroll() ? 14 : 64; }
    float yClipBottom() const { return hasVerticalScroll() ? 0 : 64; }
    /// Jumps to the current camera.
    void centerField();
    /// Hides, while the board moves, the layers that only suit a board at rest.
    void toogleVisibilityOfHelpersLayers(bool visible);

    // The flight over a large board, from its last camera back to the current one. The game starts after it.

    bool needLevelPreview() const;
    /// Locks the board, and shows where the flight begins.
    void centerFieldOnLastCamera();
    /// Starts the flight. At its end all locks are released, and "level_preview_finish" is dispatched.
    void startLevelPreview();

    // The glow and statistics.

    void showGlow();
    void hideGlow();
    bool glowShowed() const { return _glowShowed; }

    /// A star flies between two points of the stage, over the panels.
    void addStarEffect(Point point1Global, Point point2Global, float speed, tween::Callback callback);

    /// Average number of combinations per move; 0 before the first move.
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

    // Handlers of view actions; see match3::ViewActions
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
    RuneEscapeLayer* _runeEscapeLayer = nullptr;
    ClimbOutLayer* _climbExits = nullptr;
    StoneLayer* _stones = nullptr;
    PanelFlights* _flights = nullptr;
    match3::LevelCounter* _counter = nullptr;

    std::vector<display::DisplayObject*> _layerToMove;
    std::vector<BaseCellLayer*> _cellLayers;
    std::vector<BaseCellLayer*> _conveyorLayers;
    Ref<ShakeAnimator> _shakeAnimator;
    Point _fieldAnimation;
    tween::Tween _pan;
    bool _glowShowed = false;
};

}  // namespace game::board_view
