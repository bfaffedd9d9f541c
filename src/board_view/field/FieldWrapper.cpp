/*
 * Puts the board together from its layers, fits it into the screen and pans it over large levels.
 * Two movements are kept apart: the sprite's own position and scale place the board on the stage,
 * while the camera offset in _fieldAnimation moves only the layers that follow the camera.
 * Timeline actions arrive through _views and lead to cell updates, the glow or a pan. A pan or the
 * opening flight switches the helper layers off, tweens the offset, and at its end snaps to the
 * current camera, rebuilds the mask and switches them on again.
 */
#include "board_view/field/FieldWrapper.h"

#include <cmath>

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/cells/PostersLayer.h"
#include "board_view/cells/RuneEscapeLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/createGraphics.h"
#include "board_view/field/BackgroundLayer.h"
#include "board_view/field/CellsBackLayer.h"
#include "board_view/field/ClipMaskLayer.h"
#include "board_view/field/FieldBorder.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "board_view/field/FieldLayers.h"
#include "board_view/field/MaskLayer.h"
#include "board_view/field/ShakeAnimator.h"
#include "board_view/field/geometry.h"
#include "board_view/idle/FieldGlow.h"
#include "board_view/idle/FlareLayer.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameCell;
using match3::GameStone;
using match3::SelectType;

namespace {

/// Seconds after which the cells have settled, and a little more.
constexpr double REDRAW_PAUSE = CellsLayer::SETTLE_SECONDS + 0.005;
constexpr double PREVIEW_DELAY = 1;
// Turns the way between two stops into a duration, so that each takes the same speed before
// easing: 800 pixels last 2 seconds.
constexpr double PREVIEW_PIXELS_PER_SECOND = 400;

}  // namespace

const ClassInfo& FieldWrapper::info() {
    static const ClassInfo info = ClassInfo::of<FieldWrapper, Sprite>("board_view.field.FieldWrapper")
                                      .inject(&FieldWrapper::_injector)
                                      .inject(&FieldWrapper::_ed)
                                      .inject(&FieldWrapper::_views)
                                      .inject(&FieldWrapper::_field)
                                      .inject(&FieldWrapper::_gameTimeline)
                                      .inject(&FieldWrapper::_cameraController)
                                      .inject(&FieldWrapper::_look)
                                      .inject(&FieldWrapper::_stonesVisibilityController)
                                      .inject(&FieldWrapper::_backLayer)
                                      .inject(&FieldWrapper::_cellsBack)
                                      .inject(&FieldWrapper::_cells)
                                      .inject(&FieldWrapper::_fieldBorder)
                                      .inject(&FieldWrapper::_flare)
                                      .inject(&FieldWrapper::_fieldGlow)
                                      .inject(&FieldWrapper::_mask)
                                      .inject(&FieldWrapper::_clipMask)
                                      .inject(&FieldWrapper::_posters)
                                      .inject(&FieldWrapper::_specialDropLayer)
                                      .inject(&FieldWrapper::_runeEscapeLayer)
                                      .inject(&FieldWrapper::_climbExits)
                                      .inject(&FieldWrapper::_stones)
                                      .inject(&FieldWrapper::_flights)
                                      .inject(&FieldWrapper::_counter)
                                      .postConstruct(&FieldWrapper::initialize)
                                      .preDestroy(&FieldWrapper::preDestroy);
    return info;
}

void FieldWrapper::initialize() {
    setName("FieldWrapper");
    touchGroup = true;
    _shakeAnimator = make<ShakeAnimator>(*this, _look->forces.shakeScale);
    _views->add(this, &FieldWrapper::redrawBack);
    _views->add(this, &FieldWrapper::startCameraMove);
    _views->add(this, &FieldWrapper::endCameraMove);
    _views->add(this, &FieldWrapper::glow);
    _views->add(this, &FieldWrapper::updateCells);
    // The order matters: updateField() goes through the cell layers that initLayers() collects,
    // and centerField() moves the layers collected there. The helper layers come last, so that
    // they are set up for a board that is in place.
    initLayers();
    updateField();
    centerField();
    toogleVisibilityOfHelpersLayers(true);
}

void FieldWrapper::initLayers() {
    // Added first, so it lies under all the others, and not put in _layerToMove, so it stays fixed
    // while the board pans.
    addChild(refTo(_backLayer));
    for (const auto& [layer, followsCamera] : fieldLayers(*_injector)) {
        addChild(layer);
        if (followsCamera) {
            _layerToMove.push_back(layer.get());
            _stonesVisibilityController->addLayer(*layer);
        }
    }
    // StoneLayer itself isn't in fieldLayers(), only its parts are, so the loop above doesn't
    // register it.
    _stonesVisibilityController->addAlphaClipLayer(*_stones);
    _cellLayers = cellLayersOf(*_injector);
    _conveyorLayers = conveyorLayersOf(*_injector);
}

void FieldWrapper::preDestroy() {
    // Tweens are ended before the lists are cleared and the sprite leaves its parent, because a
    // pan's updates reach the layers through these plain pointers.
    _pan.kill();
    tween::Tweens::killTweensOf(this);
    _shakeAnimator->stop();
    _layerToMove.clear();
    _cellLayers.clear();
    _conveyorLayers.clear();
    removeFromParent(true);
}

// Its place.

Rectangle FieldWrapper::playedRect() const {
    const match3::Area& area = _field->activeArea();
    // playableArea() only includes the cells that the level's file lists, but plain cells needn't be listed.
    const Rectangle listed = pixelsOf(area).intersection(pixelsOf(_field->fieldTable()->playableArea()));
    // The union brings back plain cells that the file doesn't list but that the cells layer shows.
    const Rectangle cells = listed.unionWith(_cells->getFieldRect());
    // With a camera the window is always filled by some part of the board, so its full size
    // counts, whichever cells are there. Without any cells there is nothing else to measure.
    if (_cameraController->hasAnyCamera() || cells.isEmpty()) {
        return windowOf(area);
    }
    // The cells are in board pixels; adding the camera's offset gives their place in this sprite,
    // where the layers are moved by the same offset.
    const Point offset = getCoordsForCamera(*_field->currentCamera());
    return {cells.x + offset.x, cells.y + offset.y, cells.width, cells.height};
}

void FieldWrapper::resize(const Rectangle& place, Point stageSize) {
    if (disposed()) {
        return;
    }
    const Rectangle played = playedRect();
    const Rectangle bordered{played.x, played.y, played.width, played.height + _fieldBorder->thickness()};
    const Rectangle all = bordered.unionWith(_specialDropLayer->withSmallArrows(played))
                              .unionWith(_runeEscapeLayer->withExits(played))
                              .unionWith(_climbExits->withExits(played));
    // The smaller ratio makes the board fit both ways, together with its border, arrows and exits.
    const float scale = std::min(place.width / all.width, place.height / all.height);
    // The place's centre is meant for everything that is shown, but the other resize() centres the
    // played cells, so the difference is added. If the arrows push the common centre 10 pixels
    // below that of the cells, at scale 0.5 the cells are centred 5 pixels higher.
    resize(place.center() + (played.center() - all.center()) * scale, scale, stageSize);
}

void FieldWrapper::resize(Point centre, float scale, Point stageSize) {
    if (disposed() || scale <= 0) {  // a small window may leave no room for the board
        return;
    }
    // The shake works on this sprite too, so it is ended before a new position is set.
    _shakeAnimator->stop();
    // Where the sprite's origin must lie for the played centre to land on the given one: with
    // centre 400, played centre 300 and scale 2 it is -200, since 300 * 2 - 200 = 400.
    const Point zero = centre - playedRect().center() * scale;
    setScale(scale);
    setX(zero.x);
    setY(zero.y);
    // The stage in this sprite's coordinates, the reverse of the placement above: origin -200,
    // scale 2 and a stage 800 wide give x = 100 and a width of 400. Both masks copy from the
    // background, so they follow only after it has its new place.
    _backLayer->resizeBack({-zero.x / scale, -zero.y / scale, stageSize.x / scale, stageSize.y / scale});
    _clipMask->updateTexture(*_backLayer);
    updateMask();
}

Rectangle FieldWrapper::backBounds() const {
    const Rectangle& back = _backLayer->place();
    return {x() + back.x * scale(), y() + back.y * scale(), back.width * scale(), back.height * scale()};
}

Point FieldWrapper::cellToGlobal(int posX, int posY) const {
    // Converted through a layer that follows the camera, so the result includes the current pan.
    return _cellsBack->localToGlobal(CellsLayer::getPoint(posX, posY));
}

void FieldWrapper::shake(float power) {
    _shakeAnimator->shake(power, _look->forces.shakeTime);
}

// Cells and stones.

void FieldWrapper::updateField() {
    for (int x = 0; x < _field->width(); ++x) {
        for (int y = 0; y < _field->height(); ++y) {
            // Places without a stone are skipped, but their cell is still updated.
            if (const GameStone* const stone = _field->getStone(x, y)) {
                _stones->addStone(*stone);
            }
            updateCell(*_field->getCell(x, y));
        }
    }
    // Drawn once at the end rather than per cell, because it redraws the entire ground.
    _cellsBack->drawBack();
}

void FieldWrapper::updateCell(const GameCell& cell) {
    for (BaseCellLayer* layer : _cellLayers) {
        layer->updateCellGraphics(cell);
    }
}

void FieldWrapper::updateCells(const match3::UpdateCellsAction& action) {
    for (const GameCell* cell : action.cells) {
        updateCell(*cell);
    }
}

void FieldWrapper::updateCellsViews() {
    _field->fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [this](const GameCell* cell) {
        updateCell(*cell);
        return true;
    });
}

void FieldWrapper::updateStone(const GameStone* stone) {
    _stones->updateStone(stone);
}

void FieldWrapper::updateStones() {
    for (const GameStone* stone :
         _field->fieldTable()->selectStones(match3::selectors::ALL, SelectType::ACTIVE_FIELD)) {
        updateStone(stone);
    }
}

void FieldWrapper::udateFieldView() {
    // Brings all that depends on cells in line with the board; the ground and the mask come after
    // the cells. Stones aren't touched, updateStones() is there for them.
    updateCellsViews();
    _cellsBack->drawBack();
    _posters->synkPosterTable();
    updateMask();
}

void FieldWrapper::syncBlockersTables() {
    for (const auto& layer : {_stones->inkElementLayer, _stones->sandLayer, _stones->netLayer, _stones->amberLayer}) {
        layer->synkTable();
    }
}

void FieldWrapper::updateMask() {
    _mask->updateTexture(*_backLayer);
    // The border depends on the same shape of the board as the mask. populate() also renders, so
    // no separate call is needed.
    _fieldBorder->populate();
}

void FieldWrapper::redrawBack(const match3::RedrawCellsBackLayer& action) {
    // Asks again after a pause for as long as the answer is true. The pause is a little longer
    // than the settling time, so if nothing moves in between, the next round can find the cells
    // settled and draw; a later round that finds no change ends the chain.
    if (_cellsBack->redrawBackIfChanged()) {
        tween::Delayed::call(REDRAW_PAUSE, this, &FieldWrapper::redrawBack, action);
    }
}

// The camera.

Point FieldWrapper::getCoordsForCamera(const match3::CameraItem& camera) const {
    // Moving the layers by the negated corner brings the camera's area to the sprite's origin: an
    // area that starts at x = 240 needs an offset of -240.
    const Rectangle shown = pixelsOf(_field->fieldTable()->getCameraArea(camera.posX, camera.posY));
    return {-shown.x, -shown.y};
}

bool FieldWrapper::hasVerticalScroll() const {
    // A board can have a camera and still not scroll this way, when the active area is as high as
    // the board.
    return _cameraController->hasAnyCamera() && _field->activeArea().height() < _field->height();
}

bool FieldWrapper::hasHorisontalScroll() const {
    return _cameraController->hasAnyCamera() && _field->activeArea().width() < _field->width();
}

void FieldWrapper::centerField() {
    moveField(getCoordsForCamera(*_field->currentCamera()));
}

void FieldWrapper::moveField(Point offset) {
    // A running pan would overwrite the offset in its next frame.
    _pan.kill();
    _fieldAnimation = offset;
    moveLayers();
}

/// Tweens the board's offset. The layers are only moved once per frame, when both coordinates are set.
tween::Tween FieldWrapper::moveFieldTo(Point offset, double seconds) {
    constexpr auto X = tween::property<&FieldWrapper::fieldAnimationX, &FieldWrapper::setFieldAnimationX>;
    constexpr auto Y = tween::property<&FieldWrapper::fieldAnimationY, &FieldWrapper::setFieldAnimationY>;
    // The parts are linear because startLevelPreview() eases the flight as a whole; easing each
    // one would slow it down at every stop.
    return tween::to(this, seconds, {{X, offset.x}, {Y, offset.y}})
        .ease(tween::Ease::Linear)
        .onUpdate(this, &FieldWrapper::moveLayers);
}

void FieldWrapper::moveLayers() {
    for (DisplayObject* layer : _layerToMove) {
        layer->setX(_fieldAnimation.x);
        layer->setY(_fieldAnimation.y);
    }
    // The controller and the border come after the loop: render() reads its window from the front
    // layer's position, so it must already be moved.
    _stonesVisibilityController->setFieldAnimation(_fieldAnimation);
    _fieldBorder->render();
}

void FieldWrapper::toogleVisibilityOfHelpersLayers(bool visible) {
    _mask->changeVisible(visible);
    _stonesVisibilityController->toogleVisibility(visible);
    // The flag only acts at the next render, which the populate() below brings about at once.
    // While the board moves, the inner lines lie behind the cells.
    _fieldBorder->drawAllInnerAtBack(!visible);
    _fieldBorder->populate();
}

void FieldWrapper::startCameraMove(const match3::CameraMoveStartAction& action) {
    // Switched before the pan starts, so that its steps within the same cells only change alphas.
    toogleVisibilityOfHelpersLayers(false);
    _flare->stopTimer();
    _fieldGlow->hideGlow();
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START));
    _pan.kill();
    // The target is read from the field, so the field must already have its new camera when this
    // action runs.
    _pan = moveFieldTo(getCoordsForCamera(*_field->currentCamera()), action.moveTime);
}

void FieldWrapper::endCameraMove(const match3::CameraMoveEndAction& /*action*/) {
    _flare->startTimer();
    // The start of the move hid the glow without clearing the flag, so it comes back only if it is
    // still wanted.
    if (_glowShowed) {
        _fieldGlow->populate();
    }
    // Also ends a pan that hasn't quite finished, and sets the exact offset before the mask is
    // rebuilt.
    centerField();
    updateMask();
    toogleVisibilityOfHelpersLayers(true);
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE));
}

// The flight at the start.

bool FieldWrapper::needLevelPreview() const {
    return _cameraController->needLevelPreview();
}

/// The offsets at which the flight over the board stops; at least one.
std::vector<Point> FieldWrapper::previewStops() const {
    const std::vector<match3::CameraItem*>& cameras = _cameraController->getPreviewCamerasList();
    std::vector<Point> stops;
    // Taken from the last camera to the first, so the flight runs backwards through the list and
    // ends at the camera where play begins.
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        stops.push_back(getCoordsForCamera(**camera));
    }
    stops.push_back(getCoordsForCamera(*_field->currentCamera()));
    return stops;
}

void FieldWrapper::centerFieldOnLastCamera() {
    // Locks the field until finishLevelPreview() activates it again. The flight itself is started
    // separately, by startLevelPreview().
    _gameTimeline->addAction(make<match3::DeactivateFieldAction>("CAMERA"), 0);
    moveField(previewStops().front());
    toogleVisibilityOfHelpersLayers(false);
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START));
}

void FieldWrapper::startLevelPreview() {
    _flare->stopTimer();
    const std::vector<Point> stops = previewStops();
    tween::Timeline flight = tween::Timeline::create();
    // Starts at 1, because the first stop is where centerFieldOnLastCamera() has already put the
    // board; that call must come first, or the flight begins from another place with durations
    // that don't match.
    for (size_t next = 1; next < stops.size(); ++next) {
        // Stops that coincide, such as a last preview camera that is also the current one, would
        // only add a tween without movement.
        if (const float way = (stops[next] - stops[next - 1]).length(); way > 1) {
            flight.append(moveFieldTo(stops[next], way / PREVIEW_PIXELS_PER_SECOND));
        }
    }
    _pan.kill();
    // The easing covers the joined flight, so it speeds up once at the start and slows down once
    // at the end.
    _pan = flight.ease(tween::Ease::QuadInOut).delay(PREVIEW_DELAY).onComplete(this, &FieldWrapper::finishLevelPreview);
    _pan.play();
}

void FieldWrapper::finishLevelPreview() {
    _flare->startTimer();
    centerField();
    updateMask();
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE));
    toogleVisibilityOfHelpersLayers(true);
    // Follows the end of the move, so the field is only activated once the board is in its final
    // place and the helper layers are back. LEVEL_PREVIEW_FINISH is sent after this has been
    // queued.
    _gameTimeline->addAction(make<match3::ActivateFieldAction>(std::string(match3::InteractionController::FORCE_ALL)),
                             0);
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::LEVEL_PREVIEW_FINISH));
}

// The glow and statistics.

void FieldWrapper::glow(const match3::FieldGlowAction& action) {
    if (action.show) {
        showGlow();
    } else {
        hideGlow();
    }
}

void FieldWrapper::showGlow() {
    // Remembered apart from the glow itself, so that endCameraMove() can restore it after a pan.
    _glowShowed = true;
    _fieldGlow->populate();
}

void FieldWrapper::hideGlow() {
    _glowShowed = false;
    _fieldGlow->hideGlow();
}

void FieldWrapper::addStarEffect(Point point1Global, Point point2Global, float speed, tween::Callback callback) {
    _flights->createStarTween(point1Global, point2Global, {.speed = speed, .landed = std::move(callback)});
}

int FieldWrapper::avgCombinations() const {
    const int moves = _counter->getValue("moves_made");
    // Rounded to the nearest whole number, halves upwards: 7 combinations in 2 moves give 4.
    // Before the first move the result is 0, which also avoids a division by zero.
    return moves > 0 ? static_cast<int>(std::lround(static_cast<double>(combinationsCount) / moves)) : 0;
}

}  // namespace game::board_view
