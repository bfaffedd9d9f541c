/*
 * Draws a match-3 board as a stack of layers and keeps it in step with the game. When constructed,
 * it stacks the layers, subscribes to the view actions and draws the present state; later actions
 * arrive through _views and go to the stone, effect, swap and score views or are handled here.
 * Drags take the opposite way and become SwapAction objects on the timeline. Scale and position
 * come from resize, which has to run before a camera move, since that relies on the stored place
 * and stage size.
 */
#include "board_view/FieldWrapper.h"

#include <fmt/format.h>

#include "display/tree/TweenProperties.h"
#include "match3/board/CellColor.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"

namespace game::board_view {

using match3::GameCell;

namespace {

// A cell under ice or with a sand stone gets no colour picture.
std::string colorOf(const GameCell& cell) {
    const bool isSeen = cell.cellColor && cell.iceLevel <= 0 && !(cell.getStone() && cell.getStone()->isSand());
    return isSeen ? std::string(cell.cellColor == match3::CellColor::LIGHT ? "colorCell1" : "colorCell2") : "";
}

std::string iceOf(const GameCell& cell) {
    if (!cell.hasIce()) {
        return "";
    }
    // The poster picture is used at level 1 only. Levels above 3 share the picture of level 3, so
    // level 5 gives ice_3.
    return cell.iceLevel == 1 && cell.activePoster ? "ice_poster" : fmt::format("ice_{}", std::min(cell.iceLevel, 3));
}

std::string puddleOf(const GameCell& cell) {
    return cell.hasPuddle() ? fmt::format("puddle_{}", std::min(cell.puddleLevel, 2)) : "";
}

std::vector<Ref<CellsLayer>> createCellLayers() {
    using enum CellsLayer::Pictures;
    return {
        make<CellsLayer>("layer_field_platforms", Clips,
                         [](const GameCell& cell) {
                             // Cells with a conveyor or a mirror get no platform picture here,
                             // even if they have a platform.
                             const bool isSeen = cell.platformOrUnion() && !cell.conveyorDirections && !cell.mirror;
                             return std::string(isSeen ? "platformBack" : "");
                         }),
        make<CellsLayer>("layer_field_cells_stuff", Clips, colorOf),
        make<CellsLayer>("layer_field_ice", Still, iceOf),
        make<CellsLayer>("layer_field_puddle", Clips, puddleOf),
        make<CellsLayer>("layer_field_ink", Still,
                         [](const GameCell& cell) { return std::string(cell.hasInk() ? "Ink_back" : ""); }),
    };
}

}  // namespace

// The injector must already have the field, the timeline, the effects configuration and the board
// views, as they are dereferenced here. Members are initialised in the order of the header:
// _stones and _effects have to stay before _exploder, and _stones before _swaps, because these are
// built with references to them.
FieldWrapper::FieldWrapper(context::Injector& level, const Ref<display::SceneryTexture>& background,
                           const std::string& fontName, services::SoundManager& sounds)
    : _field(*level.get<match3::GameField>()),
      _timeline(*level.get<match3::GameTimeline>()),
      _sounds(sounds),
      _backLayer(make<BackgroundLayer>(*_field.fieldTable(), background)),
      _cellsBack(make<CellsBackLayer>(*_field.fieldTable())),
      _cellLayers(createCellLayers()),
      _input(make<InteractiveStoneLayer>(_field, sounds)),
      _effects(make<EffectsLayer>(sounds, *level.get<match3::EffectsConfiguration>(), *_field.scoreController())),
      _exploder(make<ExploderView>(*_stones, *_effects)),
      _swaps(make<SwapViews>(*_stones, sounds)),
      _scores(make<ScoreLayer>(fontName)),
      _views(*level.get<match3::BoardViews>()) {
    setName("FieldWrapper");
    touchGroup = true;
}

void FieldWrapper::construct() {
    addChild(_backLayer);
    addChild(_cellsBack);
    for (const Ref<CellsLayer>& layer : _cellLayers) {
        addChild(layer);
    }
    addChild(_effects->cellEffects);
    addChild(_stones->bottomLayer);
    addChild(_stones->middleLayer);
    // The mask and the border are added after the lower two stone layers and before topLayer, so
    // they cover stones in the former but not in the latter.
    addChild(_backLayer->mask);
    addChild(_cellsBack->border);
    addChild(_input);
    addChild(_stones->topLayer);
    addChild(_effects->stoneEffects);
    addChild(_scores);
    addChild(_stones->shuffleLayer);
    _input->onDrag = {this, &FieldWrapper::onDrag};
    listen();
    updateField();
}

void FieldWrapper::dispose() {
    // Only the four layers of _stones are children of this sprite, not _stones itself, so it is
    // disposed explicitly.
    _stones->dispose();
    Sprite::dispose();
}

void FieldWrapper::onDrag(match3::GameStone* stone, const match3::Direction* direction) {
    // Nothing moves on the screen yet. The game handles the swap on its timeline, and the views
    // follow the actions that come back through _views.
    _timeline.addAction(make<match3::SwapAction>(stone, direction), 0);
}

// Each line connects one handler, whose parameter type is the action it takes; a new handler has
// no effect until it is added here. The parts are passed as bare pointers and kept alive by the
// Refs of this object.
void FieldWrapper::listen() {
    _views.add(_swaps.get(), &SwapViews::playerSwap);
    _views.add(_swaps.get(), &SwapViews::dummySwap);
    _views.add(_swaps.get(), &SwapViews::oneDummySwap);
    _views.add(_swaps.get(), &SwapViews::mergeSwap);
    _views.add(_swaps.get(), &SwapViews::blockedSwap);
    _views.add(_effects.get(), &EffectsLayer::showStoneStartEffect);
    _views.add(_exploder.get(), &ExploderView::explode);
    _views.add(_exploder.get(), &ExploderView::combine);
    _views.add(_exploder.get(), &ExploderView::createStone);
    _views.add(_scores.get(), &ScoreLayer::showScores);
    _views.add(this, &FieldWrapper::fall);
    _views.add(this, &FieldWrapper::explodeCell);
    _views.add(this, &FieldWrapper::updateStones);
    _views.add(this, &FieldWrapper::redrawBack);
    _views.add(this, &FieldWrapper::shuffle);
    _views.add(this, &FieldWrapper::returnShuffled);
    _views.add(this, &FieldWrapper::moveCamera);
    _views.add(this, &FieldWrapper::playSound);
}

void FieldWrapper::fall(const match3::FallStoneViewAction& action) {
    _stones->fallStone(*action.stone, action.movePath, _timeline.frameTimeleft());
}

void FieldWrapper::explodeCell(const match3::ExplodeCellsViewAction& action) {
    const match3::GameStone& stone = *action.explosion->stone();
    _effects->showConcreteEffect(*action.explosion);
    // The effect is shown even if the stone's position has no cell; only the redraw needs one.
    if (const GameCell* const cell = _field.getCell(stone.posX(), stone.posY())) {
        updateCell(*cell);
    }
}

void FieldWrapper::updateStones(const match3::UpdateStonesAction& action) {
    for (const match3::GameStone* stone : action.stones) {
        _stones->updateStone(stone);
    }
}

void FieldWrapper::redrawBack(const match3::RedrawCellsBackLayer& /*action*/) {
    _cellsBack->drawBack();
}

void FieldWrapper::shuffle(const match3::ShuffleStartAction& action) {
    _stones->shuffleStones(action.stones, shownArea().center());
}

void FieldWrapper::returnShuffled(const match3::ShuffleReverseAction& action) {
    _stones->returnShuffled(action.stones);
}

void FieldWrapper::playSound(const match3::PlaySoundViewAction& action) {
    _sounds.playSound(action.sound);
}

/// What the camera shows of a large board, or all that is no hole.
Rectangle FieldWrapper::shownArea() const {
    const match3::FieldTable& table = *_field.fieldTable();
    const match3::Area& area = table.activeArea();
    // An active area of 9 by 9 cells on a table of 9 by 18 isn't the whole, so just that part
    // counts. The result is scaled by CELL, from cells to the coordinates of this sprite.
    const bool isWhole = area.width() >= table.width() && area.height() >= table.height();
    const Rectangle cells = isWhole ? table.getAreaRect()
                                    : Rectangle{static_cast<float>(area.posX), static_cast<float>(area.posY),
                                                static_cast<float>(area.width()), static_cast<float>(area.height())};
    constexpr float CELL = CellsLayer::CELL;
    return {cells.x * CELL, cells.y * CELL, cells.width * CELL, cells.height * CELL};
}

void FieldWrapper::resize(const Rectangle& place, Point stageSize) {
    _place = place;
    _stageSize = stageSize;
    const Rectangle board = shownArea();
    // The smaller ratio lets both sides fit: a board of 900 by 600 in a place of 450 by 600 gets
    // min(0.5, 1) = 0.5.
    const float scale = std::min(place.width / board.width, place.height / board.height);
    // A camera move that is still running would go on pulling the board to a target computed for
    // the old place.
    tween::Tweens::killTweensOf(this);
    setScale(scale);
    // Puts the centre of the board on the centre of the place: with a scale of 0.5, a board centre
    // at 450 and a place centre at 300, x is 300 - 225 = 75.
    setX(place.center().x - board.center().x * scale);
    setY(place.center().y - board.center().y * scale);
    fillBackground();
}

/// Pans to where the board is played next.
void FieldWrapper::moveCamera(const match3::CameraMoveStartAction& action) {
    // Centres as resize does, but with the present scale: the new area isn't fitted anew.
    const Point middle = _place.center() - shownArea().center() * scale();
    // The background is a child and moves along with the board, so its rectangles must be computed
    // again at each step of the move.
    tween::to(this, action.moveTime, {{display::X, middle.x}, {display::Y, middle.y}})
        .ease(tween::Ease::Linear)
        .onUpdate(this, &FieldWrapper::fillBackground);
    _cellsBack->drawBack();
}

/// The picture stays where it is on the stage, and so does what is seen of the board.
void FieldWrapper::fillBackground() {
    // Undoes position and scale: with x at 75 and a scale of 0.5, 300 on the stage is (300 - 75) /
    // 0.5 = 450 on the board.
    const auto toBoard = [this](const Rectangle& place) {
        return Rectangle{(place.x - x()) / scale(), (place.y - y()) / scale(), place.width / scale(),
                         place.height / scale()};
    };
    // During a camera move this is already the area it leads to. So only its size is used below,
    // centred on the place, and not its position.
    const Rectangle board = shownArea();
    const Point middle = toBoard(_place).center();
    _backLayer->fill(toBoard({0, 0, _stageSize.x, _stageSize.y}),
                     {middle.x - board.width / 2, middle.y - board.height / 2, board.width, board.height});
}

void FieldWrapper::updateField() {
    for (int x = 0; x < _field.width(); ++x) {
        for (int y = 0; y < _field.height(); ++y) {
            updateCell(*_field.getCell(x, y));
            if (const match3::GameStone* const stone = _field.getStone(x, y)) {
                // Makes sure that the stone has a view before updateStone brings it up to date.
                _stones->findOrCreate(*stone);
                _stones->updateStone(stone);
            }
        }
    }
    // One redraw after the loop is enough for all cells, since updateCell leaves _cellsBack alone.
    _cellsBack->drawBack();
}

// Each layer picks its picture with its own function, so a change in the cell's state can affect
// several layers and all are asked.
void FieldWrapper::updateCell(const GameCell& cell) {
    for (const Ref<CellsLayer>& layer : _cellLayers) {
        layer->updateCellGraphics(cell);
    }
}

}  // namespace game::board_view
