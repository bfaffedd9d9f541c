/*
 * Shows what moves earn, as rising numbers and as words of praise. Scores and event goals go
 * through addDisplayObject(), which starts the shared tween and returns it, so that each caller
 * can say what happens to the object at the end. Board points pass through fromBoard() first.
 * Praise is chosen by the combo's score, built once for each id and then kept in _complementCache
 * to be played again.
 */
#include "board_view/panels/ScoreLayer.h"

#include <algorithm>
#include <ranges>

#include "board_view/cells/CellsLayer.h"
#include "board_view/createGraphics.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/RizudoComplement.h"
#include "display/tree/tweenProperties.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/ComplementData.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/timeline/BoardViews.h"
#include "platform/events/EventDispatcher.h"
#include "services/sound/SoundManager.h"
#include "services/sound/Sounds.h"

namespace game::board_view {

using match3::ComplementData;

namespace {

constexpr float SECONDS = 0.9F;
constexpr float GROWTH = 1.5F;
constexpr float LINE = 20;

constexpr uint32_t VIOLET = 0xCC66FF;
// Must stay sorted by score, because getComplement() searches from the end. The ids also select
// the sound in showComplement() and the cache entry in showTurn().
constexpr ComplementData COMPLEMENTS[] = {
    {1, 2500, "1", VIOLET},
    {2, 5000, "2", VIOLET},
    {3, 7500, "3", VIOLET},
    {4, 10000, "4", VIOLET},
};

Point explosionPoint(const match3::Explosion* explosion) {
    return CellsLayer::getPoint(explosion->stone()->posX(), explosion->stone()->posY());
}

}  // namespace

const ClassInfo& ScoreLayer::info() {
    static const ClassInfo info = ClassInfo::of<ScoreLayer, BaseLayer>("board_view.panels.ScoreLayer")
                                      .inject(&ScoreLayer::_views)
                                      .inject(&ScoreLayer::_settings, "", ClassInfo::Need::Optional)
                                      .inject(&ScoreLayer::_ed)
                                      .inject(&ScoreLayer::_sounds)
                                      .inject(&ScoreLayer::_wrapper)
                                      .inject(&ScoreLayer::_look)
                                      .inject(&ScoreLayer::_ui)
                                      .postConstruct(&ScoreLayer::initialise);
    return info;
}

void ScoreLayer::initialise() {
    touchable = false;
    // The pool needs the injected font name, so it can't be created earlier. It has to exist
    // before the handlers below are registered, since they take their texts from it.
    _texts.emplace(_look->fontName).warmUp();
    _views->add(this, &ScoreLayer::showScores);
    _views->add(this, &ScoreLayer::showEventGoalsScores);
    _views->add(this, &ScoreLayer::showComplement);
}

void ScoreLayer::dispose() {
    // Stops the tweens first, so that none of their callbacks touches a child or the pool during
    // the teardown.
    for (const Ref<DisplayObject>& child : _children) {
        tween::Tweens::killTweensOf(child.get());
    }
    // A praise leaves the layer when it has played, so disposing of the layer's children would
    // miss the cached ones.
    for (const auto& [id, complement] : std::exchange(_complementCache, {})) {
        complement->removeFromParent(true);
    }
    BaseLayer::dispose();
}

/// Converts a point of the board. This layer doesn't move when the board pans.
Point ScoreLayer::fromBoard(Point point) const {
    // Adds the offset between where cell (0, 0) appears in this layer and where the board puts it.
    // If these are (100, 50) and (32, 32), the point (96, 32) becomes (164, 50). This only shifts,
    // so both must have the same scale.
    return point + globalToLocal(_wrapper->cellToGlobal(0, 0)) - CellsLayer::getPoint(0, 0);
}

// Numbers

/// Shows several scores one below the other, the first on top. They rise together.
void ScoreLayer::showScores(const match3::ShowExplosionScoreAction& action) {
    const Point place = fromBoard(explosionPoint(action.explosion));
    const std::vector<match3::Score>& scores = action.explosion->scores;
    for (size_t i = 0; i < scores.size(); ++i) {
        const float below = LINE * static_cast<float>(i);
        const float above = LINE * static_cast<float>(scores.size() - i);
        addTextField(scores[i].value, place + Point{0, below - 25}, place.y - above - 95);
    }
}

void ScoreLayer::showScore(Point point, int score) {
    const Point place = fromBoard(point);
    addTextField(score, place - Point{0, 60}, place.y - 80);
}

/// Shows the score in the middle of all explosions that earned it.
void ScoreLayer::showEventGoalsScores(const match3::ShowEventGoalScoreAction& action) {
    // The minimum and maximum below are undefined for an empty range.
    if (action.explosions.empty()) {
        return;
    }
    const auto points = action.explosions | std::views::transform(explosionPoint);
    const auto [left, right] = std::ranges::minmax(points, {}, &Point::x);
    const auto [top, bottom] = std::ranges::minmax(points, {}, &Point::y);
    // The centre of the box around the explosions, not their average: x values of 0, 10 and 100
    // give 50.
    const Point place = fromBoard(Point{left.x + right.x, top.y + bottom.y} * 0.5F);

    const auto element = make<Sprite>();
    const Ref<DisplayObject> icon = _ui->createEventGoalIcon(action.key);
    element->addChild(icon ? icon : AccrualsEffect::getEffect(AccrualsEffect::STAR));
    element->addChild(_texts->get("+" + std::to_string(action.count), ScoreTextPool::SIZE));
    element->setScale(0.75F);
    addDisplayObject(element, place - Point{0, 20}, place.y - 80, 1).onComplete(this, [element = element.get()] {
        element->removeFromParent(true);
    });
}

void ScoreLayer::addTextField(int score, Point from, float toY) {
    const Ref<display::TextField> field = _texts->get(std::to_string(score), ScoreTextPool::SIZE);
    // The finished field goes back to the pool for a later score instead of being thrown away.
    addDisplayObject(field, from, toY, GROWTH).onComplete(this, [this, field = field.get()] {
        _texts->put(std::static_pointer_cast<display::TextField>(removeChild(field)));
    });
}

/// Shows a text or picture that rises and fades. Newer ones lie beneath older ones.
tween::Tween ScoreLayer::addDisplayObject(const Ref<DisplayObject>& object, Point from, float toY, float scaleTo) {
    object->setX(from.x);
    object->setY(from.y);
    addChildAt(object, 0);
    return tween::to(object, SECONDS, {{display::Y, toY}, {display::SCALE, scaleTo}, {display::ALPHA, 0}})
        .ease(tween::Ease::QuadIn);
}

// Praise

const ComplementData* ScoreLayer::getComplement(int score) {
    // Takes the highest step that the score reaches: 6000 misses 10000 and 7500 and gets the one
    // from 5000. Below 2500 there is no praise.
    for (const ComplementData& data : COMPLEMENTS | std::views::reverse) {
        if (data.from <= score) {
            return &data;
        }
    }
    return nullptr;
}

bool ScoreLayer::isEditor() const {
    // The settings are an optional injection; without them this counts as normal play.
    return _settings && _settings->isEditor();
}

void ScoreLayer::showComplement(const match3::ShowComplementAction& action) {
    const ComplementData* const data = getComplement(action.scoresCombo);
    // Checked here as well as in showTurn(), so that the editor gets neither the sound nor the
    // character's reaction.
    if (!data || isEditor()) {
        return;
    }
    _sounds->playSound(services::Sounds::NOTIFICATIONS[static_cast<size_t>(data->id - 1)]);
    _ed->dispatchEvent(match3::HeroEvent(match3::HeroEvent::PLAY, match3::HeroState::SUCCESSFUL_MOVE));
    showTurn(*data);
}

void ScoreLayer::showWellPlayedComplement() {
    showTurn(ComplementData::WELL_PLAYED);
}

void ScoreLayer::showTurn(const ComplementData& data) {
    if (isEditor()) {
        return;
    }
    // The id alone decides which text is reused, so two kinds of praise must never share one.
    Ref<RizudoComplement>& complement = _complementCache[data.id];
    if (!complement) {
        complement = make<RizudoComplement>(_ui->createComplementText(data));
    }
    const Point place = _wrapper->playedRect().center();
    complement->setX(place.x);
    complement->setY(place.y);
    // Added again on each turn, because a praise leaves its parent at the end of its animation.
    // Index 0 puts it beneath the numbers already on show.
    addChildAt(complement, 0);
    complement->play();
}

}  // namespace game::board_view
