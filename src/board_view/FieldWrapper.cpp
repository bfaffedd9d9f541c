#include "board_view/FieldWrapper.h"

#include <fmt/format.h>

#include "match3/board/CellColor.h"

namespace game::board_view {

using match3::GameCell;

namespace {

std::string colorOf(const GameCell& cell) {
    const bool isSeen = cell.cellColor && cell.iceLevel <= 0 && !(cell.getStone() && cell.getStone()->isSand());
    return isSeen ? std::string(cell.cellColor == match3::CellColor::LIGHT ? "colorCell1" : "colorCell2") : "";
}

std::string iceOf(const GameCell& cell) {
    if (!cell.hasIce()) {
        return "";
    }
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

FieldWrapper::FieldWrapper(match3::GameField& field, const Ref<display::SceneryTexture>& background,
                           services::SoundManager& sounds, InteractiveStoneLayer::Drag drag)
    : _field(field),
      _backLayer(make<BackgroundLayer>(*field.fieldTable(), background)),
      _cellsBack(make<CellsBackLayer>(*field.fieldTable())),
      _cellLayers(createCellLayers()),
      _input(make<InteractiveStoneLayer>(field, sounds, std::move(drag))) {
    setName("FieldWrapper");
    touchGroup = true;
}

void FieldWrapper::construct() {
    addChild(_backLayer);
    addChild(_cellsBack);
    for (const Ref<CellsLayer>& layer : _cellLayers) {
        addChild(layer);
    }
    addChild(_stones->bottomLayer);
    addChild(_stones->middleLayer);
    addChild(_backLayer->mask);
    addChild(_cellsBack->border);
    addChild(_input);
    addChild(_stones->topLayer);
    addChild(_stones->shuffleLayer);
    updateField();
}

void FieldWrapper::dispose() {
    _stones->dispose();
    Sprite::dispose();
}

/// What the camera shows of a large board, or all that is no hole.
Rectangle FieldWrapper::shownArea() const {
    const match3::FieldTable& table = *_field.fieldTable();
    const match3::Area& area = table.activeArea();
    const bool isWhole = area.width() >= table.width() && area.height() >= table.height();
    const Rectangle cells = isWhole ? table.getAreaRect()
                                    : Rectangle{static_cast<float>(area.posX), static_cast<float>(area.posY),
                                                static_cast<float>(area.width()), static_cast<float>(area.height())};
    constexpr float CELL = CellsLayer::CELL;
    return {cells.x * CELL, cells.y * CELL, cells.width * CELL, cells.height * CELL};
}

void FieldWrapper::resize(const Rectangle& place, Point stageSize) {
    const Rectangle board = shownArea();
    const float scale = std::min(place.width / board.width, place.height / board.height);
    setScale(scale);
    setX(place.center().x - board.center().x * scale);
    setY(place.center().y - board.center().y * scale);
    _backLayer->fill({-x() / scale, -y() / scale, stageSize.x / scale, stageSize.y / scale});
}

void FieldWrapper::updateField() {
    for (int x = 0; x < _field.width(); ++x) {
        for (int y = 0; y < _field.height(); ++y) {
            updateCell(*_field.getCell(x, y));
            if (const match3::GameStone* const stone = _field.getStone(x, y)) {
                _stones->findOrCreate(*stone);
                _stones->updateStone(stone);
            }
        }
    }
    _cellsBack->drawBack();
}

void FieldWrapper::updateCell(const GameCell& cell) {
    for (const Ref<CellsLayer>& layer : _cellLayers) {
        layer->updateCellGraphics(cell);
    }
}

}  // namespace game::board_view
