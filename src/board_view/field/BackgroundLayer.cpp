#include "board_view/field/BackgroundLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

using match3::GameCell;

namespace {

constexpr float CELL = CellsLayer::CELL;

/// Teleports may stand in holes, and stay to be seen.
bool isHole(const GameCell& cell) {
    return cell.isNull && !cell.isTeleportIn() && !cell.isTeleportOut();
}

}  // namespace

const ClassInfo& BackgroundLayer::info() {
    static const ClassInfo info = ClassInfo::of<BackgroundLayer, BaseLayer>("board_view.field.BackgroundLayer")
                                      .inject(&BackgroundLayer::_table)
                                      .inject(&BackgroundLayer::_look)
                                      .postConstruct(&BackgroundLayer::initialise);
    return info;
}

void BackgroundLayer::initialise() {
    _back = make<display::Image>(_look->background);
    _piece = make<display::Image>(_look->background);
    mask->touchable = false;
    addChild(_back);
    mask->addChild(_batch);
}

void BackgroundLayer::fill(const Rectangle& stage, const Rectangle& board) {
    const float scale = std::max(stage.width / _back->nativeWidth(), stage.height / _back->nativeHeight());
    const Rectangle all{stage.right() - _back->nativeWidth() * scale, stage.bottom() - _back->nativeHeight() * scale,
                        _back->nativeWidth() * scale, _back->nativeHeight() * scale};
    _back->setScale(scale);
    _back->setX(all.x);
    _back->setY(all.y);
    _batch->reset();
    cover({all.x, all.y, all.width, board.y - all.y});
    cover({all.x, board.bottom(), all.width, all.bottom() - board.bottom()});
    cover({all.x, board.y, board.x - all.x, board.height});
    cover({board.right(), board.y, all.right() - board.right(), board.height});
    for (int x = 0; x < _table->width(); ++x) {
        for (int y = 0; y < _table->height(); ++y) {
            if (isHole(*_table->getCell(x, y))) {
                cover(board.intersection({static_cast<float>(x) * CELL, static_cast<float>(y) * CELL, CELL, CELL}));
            }
        }
    }
}

/// With what of the picture lies there.
void BackgroundLayer::cover(const Rectangle& place) {
    if (place.isEmpty()) {
        return;
    }
    const Rectangle all = _back->bounds();
    _piece->setTexCoordsTo(0, (place.x - all.x) / all.width, (place.y - all.y) / all.height);
    _piece->setTexCoordsTo(3, (place.right() - all.x) / all.width, (place.bottom() - all.y) / all.height);
    _piece->setX(place.x);
    _piece->setY(place.y);
    _piece->setScaleX(place.width / _piece->nativeWidth());
    _piece->setScaleY(place.height / _piece->nativeHeight());
    _batch->addImage(*_piece);
}

}  // namespace game::board_view
