/*
 * Draws one picture for each poster and finds it again from any cell it covers. That lookup takes
 * two steps, from position to poster in the table and from poster to picture in the map, so
 * synkPosterTable() has to run again after posters move. A removal event takes the picture out of
 * the map, shows the score and starts the poster's flight. For clipping, hideAllPosters() comes
 * first and updateVisibility() then brings back what a visible cell touches.
 */
#include "board_view/cells/PostersLayer.h"

#include <numbers>

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/panels/ScoreLayer.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/FieldTable.h"
#include "match3/explosions/ScoreController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"

namespace game::board_view {

using match3::Poster;

namespace {

/// How many pixels a poster of this many cells is narrower on each long side, so that its picture isn't distorted.
float getOffsetForPoster(int posterArea) {
    return posterArea == 6 ? 14.0F : posterArea == 15 ? 16.0F : 0.0F;
}

}  // namespace

const ClassInfo& PostersLayer::info() {
    static const ClassInfo info = ClassInfo::of<PostersLayer, BaseCellLayer>("board_view.cells.PostersLayer")
                                      .inject(&PostersLayer::_controller)
                                      .inject(&PostersLayer::_scoreController)
                                      .inject(&PostersLayer::_views)
                                      .inject(&PostersLayer::_ed)
                                      .inject(&PostersLayer::_score)
                                      .postConstruct(&PostersLayer::createdPostersView)
                                      .preDestroy(&PostersLayer::preDestroy);
    return info;
}

void PostersLayer::createdPostersView() {
    _posterTable = {_table->width(), _table->height()};
    for (const Poster* poster : _controller->allPosters()) {
        _posterImages[poster] = drawPoster(*poster);
    }
    // The table and the pictures' positions are derived from the map, so it must be filled by now.
    synkPosterTable();
    _ed->addEventListener(match3::PosterEvent::REMOVE_POSTER, {this, &PostersLayer::onRemovePoster});
}

void PostersLayer::preDestroy() {
    // The same pair of object and method as in createdPostersView() identifies the listener to
    // remove.
    _ed->removeEventListener(match3::PosterEvent::REMOVE_POSTER, {this, &PostersLayer::onRemovePoster});
    _posterImages.clear();
}

Ref<display::DisplayObject> PostersLayer::drawPoster(const Poster& poster) {
    const auto [width, height] = poster.size();
    const Ref<display::Image> picture = StoneAssets::getInstance()->getImage("poster_3x6");
    // The picture is sized upright, short side as width, whichever way the poster lies. A poster
    // of 2 by 3 cells has area 6 and becomes 2 * CELL - 28 wide and 3 * CELL high.
    picture->setWidth(static_cast<float>(std::min(width, height)) * CELL - 2 * getOffsetForPoster(width * height));
    picture->setHeight(static_cast<float>(std::max(width, height)) * CELL);
    if (height < width) {
        // A poster that lies on its side gets the upright picture turned by a quarter.
        picture->setRotation(-std::numbers::pi_v<float> / 2);
    }
    return addChild(picture);
}

void PostersLayer::synkPosterTable() {
    _posterTable.clear();
    for (const auto& [poster, picture] : _posterImages) {
        putPosterImageIntoMatrix(*poster);
        // The middle of the poster: with its left cell at 2 and a width of 3, x is 7 * CELL / 2,
        // or 3.5 cells. Doubling the position keeps the half cell of an odd width.
        picture->setX(static_cast<float>(2 * poster->cellTopLeft()->posX() + poster->size().width) * CELL / 2);
        picture->setY(static_cast<float>(2 * poster->cellTopLeft()->posY() + poster->size().height) * CELL / 2);
    }
}

void PostersLayer::putPosterImageIntoMatrix(const Poster& poster) {
    // The bottom right cell belongs to the poster, so both bounds are inclusive, unlike those of
    // hideAllPosters().
    for (int x = poster.cellTopLeft()->posX(); x <= poster.cellBottomRight()->posX(); ++x) {
        for (int y = poster.cellTopLeft()->posY(); y <= poster.cellBottomRight()->posY(); ++y) {
            _posterTable.putItem(x, y, &poster);
        }
    }
}

/// Only shows the score; the rules have added it already.
void PostersLayer::onRemovePoster(match3::PosterEvent& event) {
    const Poster* const poster = event.poster;
    // Taking the entry out makes a second event for the same poster end at the check below, while
    // the extracted node keeps the picture alive until it has left the tree. The table still holds
    // the poster's pointer, but getView() uses that only as a key and no longer finds a picture.
    const auto shown = _posterImages.extract(poster);
    if (!shown) {
        return;
    }
    const match3::Score score = _scoreController->multiplied(_scoreController->getScorePoster(*poster));
    _score->showScore(CellsLayer::getPosterCenterPoint(*poster), score.value);
    shown.mapped()->removeFromParent(true);
    _views->show(match3::PosterFlyAction{poster});
}

display::DisplayObject* PostersLayer::getView(int posX, int posY) const {
    const auto found = _posterImages.find(_posterTable.getItem(posX, posY));
    return found != _posterImages.end() ? found->second.get() : nullptr;
}

Ref<display::DisplayObject> PostersLayer::getClone(display::DisplayObject& view) const {
    // The cast throws for a view that isn't an image. Pivot, rotation, scale and position are
    // copied so that the clone lies where the original does; visibility isn't, and the caller has
    // to add it to a parent.
    const auto clone = make<display::Image>(dynamic_cast<const display::Image&>(view).texture());
    clone->setPivotX(view.pivotX());
    clone->setPivotY(view.pivotY());
    clone->setRotation(view.rotation());
    clone->setScaleX(view.scaleX());
    clone->setScaleY(view.scaleY());
    clone->setX(view.x());
    clone->setY(view.y());
    return clone;
}

void PostersLayer::hideAllPosters(int areaX1, int areaY1, int areaX2, int areaY2) {
    for (int x = areaX1; x < areaX2 && hasAnyClipVisibleItem(); ++x) {
        for (int y = areaY1; y < areaY2; ++y) {
            if (DisplayObject* const picture = getView(x, y)) {
                picture->setVisible(false);
            }
        }
    }
}

void PostersLayer::updateVisibility(int posX, int posY, bool visible, float /*alpha*/) {
    // An invisible cell is ignored, because another cell of the same poster may be visible. If
    // only one row of a tall poster is in view, the cells of that row switch the whole picture on
    // after hideAllPosters() has switched it off.
    if (DisplayObject* const picture = getView(posX, posY); picture && visible) {
        picture->setVisible(true);
    }
}

bool PostersLayer::hasAnyClipVisibleItem() const {
    return !_controller->allPosters().empty();
}

}  // namespace game::board_view
