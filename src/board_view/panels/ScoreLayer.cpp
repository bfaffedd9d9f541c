#include "board_view/panels/ScoreLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/BoardViews.h"
#include "services/TextStyleHelper.h"

namespace game::board_view {

namespace {

constexpr float SIZE = 24;
constexpr float SECONDS = 0.9F;
constexpr float GROWTH = 1.5F;
constexpr float LINE = 20;

}  // namespace

const ClassInfo& ScoreLayer::info() {
    static const ClassInfo info = ClassInfo::of<ScoreLayer, BaseLayer>("board_view.panels.ScoreLayer")
                                      .inject(&ScoreLayer::_views)
                                      .inject(&ScoreLayer::_look)
                                      .postConstruct(&ScoreLayer::initialise);
    return info;
}

void ScoreLayer::initialise() {
    _views->add(this, &ScoreLayer::showScores);
    touchable = false;
}

/// The first begins highest, and all end one over the other.
void ScoreLayer::showScores(const match3::ShowExplosionScoreAction& action) {
    const match3::GameStone& stone = *action.explosion->stone();
    const Point place = CellsLayer::getPoint(stone.posX(), stone.posY());
    const std::vector<match3::Score>& scores = action.explosion->scores;
    for (size_t i = 0; i < scores.size(); ++i) {
        const float below = LINE * static_cast<float>(i);
        const float above = LINE * static_cast<float>(scores.size() - i);
        addTextField(std::to_string(scores[i].value), place + Point{0, below - 25}, place.y - above - 95);
    }
}

void ScoreLayer::addTextField(const std::string& text, Point from, float toY) {
    const auto field = make<display::TextField>(250.0F, 50.0F, text, _look->fontName, SIZE, 0x21A1DF);
    field->alignPivot();
    field->setStyle(services::TextStyleHelper::createGlow(4, 0xFFFFFF));
    field->setX(from.x);
    field->setY(from.y);
    addChildAt(field, 0);
    tween::to(field, SECONDS, {{display::Y, toY}, {display::SCALE, GROWTH}, {display::ALPHA, 0}})
        .ease(tween::Ease::QuadIn)
        .onComplete(field.get(), [field = field.get()] { field->removeFromParent(true); });
}

}  // namespace game::board_view
