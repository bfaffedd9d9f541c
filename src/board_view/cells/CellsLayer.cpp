#include "board_view/cells/CellsLayer.h"

#include "board_view/effects/EffectAnimation.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

CellsLayer::CellsLayer(std::string_view name, Pictures kind, PictureOf pictureOf)
    : BaseCellLayer(name), _kind(kind), _pictureOf(std::move(pictureOf)) {}

void CellsLayer::updateCellGraphics(const match3::GameCell& cell) {
    const std::string picture = cell.isNull ? "" : _pictureOf(cell);
    View& view = _cellViews[&cell];
    if (picture != view.picture) {
        view.picture = picture;
        if (view.shown) {
            std::exchange(view.shown, nullptr)->removeFromParent(true);
        }
        if (!picture.empty()) {
            view.shown = create(picture);
            addChild(view.shown);
        }
    }
    if (view.shown) {
        const Point point = getPoint(cell.posX(), cell.posY());
        view.shown->setX(point.x);
        view.shown->setY(point.y);
    }
}

Ref<display::DisplayObject> CellsLayer::create(const std::string& picture) const {
    if (_kind == Pictures::Clips) {
        return make<EffectAnimation>(picture, true);
    }
    return StoneAssets::getInstance()->getImage(picture);
}

}  // namespace game::board_view
