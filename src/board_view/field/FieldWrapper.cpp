#include "board_view/field/FieldWrapper.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/BackgroundLayer.h"
#include "board_view/field/CellsBackLayer.h"
#include "board_view/field/FieldLayers.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameField.h"
#include "match3/timeline/BoardViews.h"
#include "platform/context/Injector.h"
#include "services/SoundManager.h"

namespace game::board_view {

using match3::GameCell;

const ClassInfo& FieldWrapper::info() {
    static const ClassInfo info = ClassInfo::of<FieldWrapper, Sprite>("board_view.field.FieldWrapper")
                                      .inject(&FieldWrapper::_injector)
                                      .inject(&FieldWrapper::_views)
                                      .inject(&FieldWrapper::_field)
                                      .inject(&FieldWrapper::_sounds)
                                      .inject(&FieldWrapper::_backLayer)
                                      .inject(&FieldWrapper::_cellsBack)
                                      .inject(&FieldWrapper::_stones)
                                      .postConstruct(&FieldWrapper::initialize)
                                      .preDestroy(&FieldWrapper::preDestroy);
    return info;
}

void FieldWrapper::initialize() {
    setName("FieldWrapper");
    touchGroup = true;
    addChild(refTo(_backLayer));
    for (const FieldLayer& each : fieldLayers(*_injector)) {
        addChild(each.layer);
        if (auto* const cellLayer = dynamic_cast<BaseCellLayer*>(each.layer.get())) {
            _cellLayers.push_back(cellLayer);
        }
    }
    _views->add(this, &FieldWrapper::redrawBack);
    _views->add(this, &FieldWrapper::moveCamera);
    _views->add(this, &FieldWrapper::playSound);
    updateField();
}

void FieldWrapper::preDestroy() {
    removeFromParent(true);
}

Point FieldWrapper::cellToGlobal(int posX, int posY) const {
    return _cellsBack->localToGlobal(CellsLayer::getPoint(posX, posY));
}

void FieldWrapper::redrawBack(const match3::RedrawCellsBackLayer& /*action*/) {
    _cellsBack->drawBack();
}

void FieldWrapper::playSound(const match3::PlaySoundViewAction& action) {
    _sounds->playSound(action.sound);
}

/// What the camera shows of a large board, or all that is no hole.
Rectangle FieldWrapper::shownArea() const {
    const match3::FieldTable& table = *_field->fieldTable();
    const match3::Area& area = table.activeArea();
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
    const float scale = std::min(place.width / board.width, place.height / board.height);
    tween::Tweens::killTweensOf(this);
    setScale(scale);
    setX(place.center().x - board.center().x * scale);
    setY(place.center().y - board.center().y * scale);
    fillBackground();
}

/// Pans to where the board is played next.
void FieldWrapper::moveCamera(const match3::CameraMoveStartAction& action) {
    const Point middle = _place.center() - shownArea().center() * scale();
    tween::to(this, action.moveTime, {{display::X, middle.x}, {display::Y, middle.y}})
        .ease(tween::Ease::Linear)
        .onUpdate(this, &FieldWrapper::fillBackground);
    _cellsBack->drawBack();
}

/// The picture stays where it is on the stage, and so does what is seen of the board.
void FieldWrapper::fillBackground() {
    const auto toBoard = [this](const Rectangle& place) {
        return Rectangle{(place.x - x()) / scale(), (place.y - y()) / scale(), place.width / scale(),
                         place.height / scale()};
    };
    const Rectangle board = shownArea();
    const Point middle = toBoard(_place).center();
    _backLayer->fill(toBoard({0, 0, _stageSize.x, _stageSize.y}),
                     {middle.x - board.width / 2, middle.y - board.height / 2, board.width, board.height});
}

void FieldWrapper::updateField() {
    for (int x = 0; x < _field->width(); ++x) {
        for (int y = 0; y < _field->height(); ++y) {
            updateCell(*_field->getCell(x, y));
            if (const match3::GameStone* const stone = _field->getStone(x, y)) {
                _stones->findOrCreate(*stone);
                _stones->updateStone(stone);
            }
        }
    }
    _cellsBack->drawBack();
}

void FieldWrapper::updateCell(const GameCell& cell) {
    for (BaseCellLayer* layer : _cellLayers) {
        layer->updateCellGraphics(cell);
    }
}

}  // namespace game::board_view
