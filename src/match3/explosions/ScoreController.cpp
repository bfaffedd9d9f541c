/*
 * Decides how many points a hit on a stone or cell earns, and keeps the running total and the
 * combo. The scoreOf functions choose a base value from the goals, the tables and the combo, and
 * return nullopt where nothing is earned. Their results go through addScores, which multiplies
 * them, attaches them to the explosion and credits them if it is the player's move. The total
 * reaches the level's counter only when sinhroniseScores is called. Goals must be set first, since
 * they change many of the values.
 */
#include "match3/explosions/ScoreController.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/MotionData.h"
#include "match3/board/Poster.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

/// The score of one plain stone.
constexpr int STONE = 60;

// Zero is taken as the wildcard, so a row can't be limited to level 0.
constexpr int ANY_LEVEL = 0;

// A row ties a kind of barrier, and perhaps one level of it, to its points. Where the goal is set
// and the level has it, valueAsGoal replaces the points but the score type stays.
struct BarrierScore {
    const StoneType* kind;
    /// The stone's level before the hit; ANY_LEVEL fits all.
    int level;
    Score score;
    // Empty for barriers that earn the same whatever the goals are; valueAsGoal then has no
    // effect.
    std::string_view goal = {};
    int valueAsGoal = 0;
};

/// The first row that fits the stone counts.
const BarrierScore BARRIERS[] = {
    {StoneType::FISH, 1, {500, &ScoreType::FISH}},
    {StoneType::FISH, ANY_LEVEL, {20, &ScoreType::FISH}},
    {StoneType::CHEST, 1, {1000, &ScoreType::CHEST}},
    {StoneType::GHOST, ANY_LEVEL, {500, &ScoreType::GHOST}, "ghost", 1500},
    {StoneType::WATER, ANY_LEVEL, {20, &ScoreType::WATER}, "water", 150},
    {StoneType::PLATE, ANY_LEVEL, {20, &ScoreType::PLATE}, "plate", 150},
    {StoneType::GNOME, 1, {500, &ScoreType::GNOME}, "gnome", 1000},
    {StoneType::WOLF, 1, {500, &ScoreType::WOLF}, "wolf", 1500},
    {StoneType::LOCK, ANY_LEVEL, {1000, &ScoreType::LOCK}},
    {StoneType::HORN, ANY_LEVEL, {200, &ScoreType::HORN}},
    {StoneType::SWIRL, ANY_LEVEL, {20, &ScoreType::SWIRL}},
    {StoneType::MILK, ANY_LEVEL, {500, &ScoreType::MILK}},
    {StoneType::FLOWER, ANY_LEVEL, {20, &ScoreType::FLOWER}, "flower_levels", 100},
};

// Base points of a blast, to which scoreOfBlast adds 60 for each child that isn't empty. Vertical
// and horizontal lines have no row, because their base comes from a virtual method that a game may
// override.
const struct {
    const ExplosionEffect* effect;
    Score score;
} BLASTS[] = {
    {ExplosionEffect::BOMB, {540, &ScoreType::BOMB}},
    {ExplosionEffect::BIG_BOMB, {540, &ScoreType::BOMB}},
    {ExplosionEffect::SUPER_SUPER, {540, &ScoreType::SUPER}},
    {ExplosionEffect::SUPER, {540, &ScoreType::SUPER}},
    {ExplosionEffect::SUPER_BOMB, {540, &ScoreType::SUPER_LINE}},
    {ExplosionEffect::SUPER_LINE, {540, &ScoreType::SUPER_LINE}},
    {ExplosionEffect::SUPER_DIAGONAL, {540, &ScoreType::SUPER_DIAGONAL}},
    {ExplosionEffect::CROSS, {240, &ScoreType::CROSS}},
    {ExplosionEffect::CROSS_DIAGONAL, {240, &ScoreType::CROSS}},
    {ExplosionEffect::BIG_CROSS, {540, &ScoreType::BIG_CROSS}},
    {ExplosionEffect::SQUARE, {250, &ScoreType::SQUARE}},
    {ExplosionEffect::ICE_CREAM_SUPER, {1000, &ScoreType::ICE_CREAM_SUPER}},
};

// Never returns null: a kind outside the seven colours, or a null one, gets WHITE.
const ScoreType* typeOf(const StoneType* kind) {
    static const struct {
        const StoneType* kind;
        const ScoreType* type;
    } colours[] = {
        {StoneType::RED, &ScoreType::RED},       {StoneType::GREEN, &ScoreType::GREEN},
        {StoneType::BLUE, &ScoreType::BLUE},     {StoneType::YELLOW, &ScoreType::YELLOW},
        {StoneType::ORANGE, &ScoreType::ORANGE}, {StoneType::PURPLE, &ScoreType::PURPLE},
        {StoneType::PINK, &ScoreType::PINK},
    };
    for (const auto& colour : colours) {
        if (colour.kind == kind) {
            return colour.type;
        }
    }
    return &ScoreType::WHITE;
}

// The first test that accepts the bonus sets its value, and 0 stands for a bonus that earns
// nothing. The number is shown in the colour of the stone that the bonus was made of.
std::optional<Score> scoreOfCreatedBonus(const StoneEffect* bonus, const StoneType* madeOf) {
    const int value = StoneEffect::isLine(bonus)       ? 120
                      : StoneEffect::isBomb(bonus)     ? 240
                      : StoneEffect::isSuper(bonus)    ? 540
                      : StoneEffect::isIceCream(bonus) ? 940
                                                       : 0;
    return value > 0 ? std::optional(Score{value, typeOf(madeOf)}) : std::nullopt;
}

// Excludes stones hit by an explosion with an effect of its own, so these don't raise the combo.
bool earnsAsPlainStone(const StoneType* kind, const Explosion& explosion) {
    return explosion.effect == ExplosionEffect::NONE && kind != StoneType::EMPTY && kind != StoneType::MOTION;
}

}  // namespace

// The injected pointers must be set before initialise runs, because it uses the dispatcher at
// once.
const ClassInfo& ScoreController::info() {
    static const ClassInfo info = ClassInfo::of<ScoreController, Object>("match3.explosions.ScoreController")
                                      .inject(&ScoreController::_field)
                                      .inject(&ScoreController::_bossAIController)
                                      .inject(&ScoreController::_counter)
                                      .inject(&ScoreController::_ed)
                                      .postConstruct(&ScoreController::initialise)
                                      .preDestroy(&ScoreController::preDestroy);
    return info;
}

void ScoreController::initialise() {
    _ed->addEventListener(M3GameEvent::SCORE_MULTIPLI, {this, &ScoreController::scoreMultipliHandler});
}

// The listener holds a pointer to this object, so it must go before the object does. Removal names
// the same event and method as the registration.
void ScoreController::preDestroy() {
    _ed->removeEventListener(M3GameEvent::SCORE_MULTIPLI, {this, &ScoreController::scoreMultipliHandler});
}

void ScoreController::scoreMultipliHandler(events::Event& event) {
    // The new factor replaces the old one and doesn't build on it: 2 after 3 means 2. Points
    // already credited stay as they are.
    _multiplicator = static_cast<float>(event.data().asDouble(_multiplicator));
}

// Replaces the goals of an earlier call. Only the keys are kept, so two goals with one key count
// as one.
void ScoreController::setRequirements(const LevelRequirements& requirements) {
    _requirements.clear();
    for (const Ref<LevelRequirement>& requirement : requirements) {
        _requirements.insert(requirement->getKey());
    }
}

Score ScoreController::multiplied(Score score) const {
    score.multipli(_multiplicator);
    return score;
}

Score ScoreController::addScores(Score score, Explosion* explosion) {
    // Callers pass unmultiplied points; a score that has been through multiplied() would be
    // multiplied twice. With a factor of 2, a score of 150 is attached, credited and returned as
    // 300.
    score = multiplied(score);
    if (explosion) {
        explosion->scores.push_back(score);
    }
    if (_field->player) {
        // Calculated as a double, because each match of a cascade earns more than the one before: in a long cascade the
        // sum may exceed the largest int.
        _scores = toInt(static_cast<double>(_scores) + score.value);
        _scoresCombo = toInt(static_cast<double>(_scoresCombo) + score.value);
    } else {
        // scoreOfMatch has already raised the combo by now, so without this reset a boss's matches
        // would grow and leave their combo to the player. The total is left alone.
        resetCombo();
    }
    return score;
}

void ScoreController::resetCombo() {
    _combo = 0;
    _scoresCombo = 0;
    // Starts at 1, not 0, so that the first plain match earns (0 + 1) * 60 = 60 points.
    _comboFactor = 1;
}

// The counter is written before the event goes out, so a listener that reads it finds the new
// total. An unchanged total sends no event.
void ScoreController::sinhroniseScores() {
    if (_counter->getValue("scores") != _scores) {
        _counter->setCounterValue("scores", _scores);
        _ed->dispatchEvent(events::Event(M3GameEvent::SCORES_CHANGE));
    }
}

// One hit may earn up to three scores, each added by itself: for the stone, for a bonus created
// there and for the blast. The explosion must not be null here, unlike in addScores.
void ScoreController::addScoreForStone(Explosion* explosion, const GameStone* stone, bool calcRegular) {
    const auto add = [&](const std::optional<Score>& score) {
        if (score) {
            addScores(*score, explosion);
        }
    };
    add(scoreOfStone(*explosion, stone, calcRegular));
    if (explosion->createdBonus) {
        add(scoreOfCreatedBonus(explosion->createdBonus->effect(), stone->countsAs()));
    }
    add(scoreOfBlast(*explosion));
}

// The cases are ordered by precedence and the first that fits decides, so a stone under a net
// earns for the net alone. scoreOfMatch comes late because it raises the combo, which must not
// happen for a stone that earns in another way.
std::optional<Score> ScoreController::scoreOfStone(const Explosion& explosion, const GameStone* stone,
                                                   bool calcRegular) {
    const StoneType* kind = stone->countsAs();
    if (const auto ofLayer = scoreOfLayer(stone)) {
        return ofLayer;
    }
    // Returns even without a score, so a barrier that has no fitting row never counts as a match.
    if (stone->isBarrier()) {
        return scoreOfBarrier(kind, stone->level());
    }
    if (stone->mark) {
        return Score{1000, &ScoreType::MARK};
    }
    if (explosion.effect == ExplosionEffect::RUNE) {
        return Score{1000, &ScoreType::RUNE};
    }
    if (kind == StoneType::CRAFT) {
        // Only a craft stone at its last level, 1, earns the 1000 of the goal; earlier hits, or a
        // level without that goal, give 60.
        return Score{stone->level() == 1 && isGoal("craft") ? 1000 : STONE, &ScoreType::CRAFT};
    }
    if (const auto ofEffect = scoreOfCounterEffect(stone)) {
        return ofEffect;
    }
    if (calcRegular || stone->mirrorCopy) {
        return scoreOfMatch(kind, explosion);
    }
    // Stones that an ice cream rolls over earn a flat 60 and leave the combo as it is.
    const ExplosionEffect* cause = explosion.parentEffect();
    const bool isRolledOver = cause == ExplosionEffect::ICE_CREAM_ROLL || cause == ExplosionEffect::ICE_CREAM_SUPER;
    return isRolledOver && earnsAsPlainStone(kind, explosion) ? std::optional(Score{STONE, typeOf(kind)})
                                                              : std::nullopt;
}

std::optional<Score> ScoreController::scoreOfLayer(const GameStone* stone) const {
    if (stone->isAmber()) {
        return Score{isGoal("destroyAmber") ? 150 : 20, &ScoreType::AMBER};
    }
    if (stone->isInkElement()) {
        return Score{100, &ScoreType::INK_ELEMENT};
    }
    if (stone->isNet() || stone->countsAs() == StoneType::EMPTY_NET) {
        return Score{isGoal("destroyNet") ? 150 : 20, &ScoreType::NET};
    }
    return stone->isSand() ? std::optional(Score{20, &ScoreType::SAND}) : std::nullopt;
}

// An inkwell is handled before the table because its value is virtual and can't stand in a
// constant row.
std::optional<Score> ScoreController::scoreOfBarrier(const StoneType* kind, int level) const {
    if (kind == StoneType::INKWELL) {
        return Score{getScoresDestroyedInkwell(), &ScoreType::INKWELL};
    }
    for (const BarrierScore& barrier : BARRIERS) {
        if (barrier.kind == kind && (barrier.level == ANY_LEVEL || barrier.level == level)) {
            // A ghost gives 1500 if "ghost" is a goal, otherwise 500.
            const bool serves = !barrier.goal.empty() && isGoal(barrier.goal);
            return Score{serves ? barrier.valueAsGoal : barrier.score.value, barrier.score.scoreType};
        }
    }
    // Reached, for example, by a chest at level 2: its only row is for level 1, so the earlier
    // hits earn nothing.
    return std::nullopt;
}

std::optional<Score> ScoreController::scoreOfCounterEffect(const GameStone* stone) const {
    const StoneEffect* effect = stone->counterEffect;
    if (effect == StoneEffect::KEY) {
        return Score{isGoal("key") ? 150 : STONE, &ScoreType::KEY};
    }
    if (effect == StoneEffect::ENERGY) {
        // The goal changes only the type, and with it the colour; the points are 150 either way.
        return Score{150, isGoal("energy") ? &ScoreType::ENERGY : &ScoreType::WHITE};
    }
    if (effect == StoneEffect::CLIMB) {
        return Score{isGoal("climb") ? 1500 : 250, &ScoreType::CLIMB};
    }
    return effect == StoneEffect::SWIPE && stone->destructibleSwipe ? std::optional(Score{250, &ScoreType::SWIPE})
                                                                    : std::nullopt;
}

std::optional<Score> ScoreController::scoreOfMatch(const StoneType* kind, const Explosion& explosion) {
    if (!kind->regular) {
        return std::nullopt;
    }
    // Tested before the explosion's effect, so a goal's colour earns its 150 even in a blast. It
    // raises the factor but not the combo: a plain match right after it earns (0 + 2) * 60 = 120.
    if (isGoal(kind->name)) {
        ++_comboFactor;
        return Score{150, typeOf(kind)};
    }
    if (!earnsAsPlainStone(kind, explosion)) {
        return std::nullopt;
    }
    // Both counters are read first and raised afterwards, so each plain match adds two more
    // stones' worth: 60, 180, 300.
    return Score{(_combo++ + _comboFactor++) * STONE, typeOf(kind)};
}

// Counts the child explosions, so they must exist before this is called.
std::optional<Score> ScoreController::scoreOfBlast(const Explosion& explosion) const {
    const auto& caused = explosion.explosions;
    // Has no base value, and here empty children count too: five children give 300.
    if (explosion.effect == ExplosionEffect::EXCALIBUR) {
        return Score{STONE * static_cast<int>(caused.size()), &ScoreType::WHITE};
    }
    const auto blast = std::ranges::find(BLASTS, explosion.effect, [](const auto& entry) { return entry.effect; });
    const bool isLine =
        explosion.effect == ExplosionEffect::VERTICAL || explosion.effect == ExplosionEffect::HORIZONTAL;
    if (!isLine && blast == std::end(BLASTS)) {
        return std::nullopt;
    }
    Score score = isLine ? Score{getScoresDestroyedLine(), &ScoreType::LINE} : blast->score;
    // A bomb with eight children, one of them on an empty stone, earns 540 + 7 * 60 = 960.
    score.value += STONE * static_cast<int>(std::ranges::count_if(caused, [](const Explosion* child) {
                       return child->stone()->countsAs() != StoneType::EMPTY;
                   }));
    return score;
}

void ScoreController::addScoreForCell(Explosion* explosion, const GameCell* cell) {
    if (const auto score = scoreOfCell(explosion->cellExplosion, cell)) {
        addScores(*score, explosion);
    }
}

std::optional<Score> ScoreController::scoreOfCell(const ConcreteEffect* effect, const GameCell* cell) const {
    if (effect == ConcreteEffect::INK) {
        return Score{getScoreInk(), &ScoreType::INK};
    }
    if (effect == ConcreteEffect::PUDDLE) {
        return Score{isGoal("puddle") ? 1000 : getScoresPuddle(), &ScoreType::PUDDLE};
    }
    if (effect == ConcreteEffect::ICE || effect == ConcreteEffect::ICE_DESTROYED) {
        // A poster goal lowers the value of ice, from 1000 by default to 20.
        return Score{isGoal("poster") ? 20 : getScoreDestroyedIce(), &ScoreType::ICE};
    }
    // Looked at only when no effect above fits. Cells without motion data are passed over, as the
    // pointer may be null.
    const bool isRoad = cell->motionData && cell->motionData->motionType == MotionData::FINISH;
    return isRoad ? std::optional(Score{1500, &ScoreType::WHITE}) : std::nullopt;
}

void ScoreController::addScoreForConcrateEffect(Explosion* explosion, const ConcreteEffect* subEffect, int effectId) {
    // Paint with another effectId matches no branch and earns nothing. While there is a boss, the
    // fixed 250 also replaces a value that a game overrides.
    if (subEffect == ConcreteEffect::COLOR && effectId == 1) {
        addScores({_bossAIController->boss() ? 250 : getScoreColor(), &ScoreType::COLOR}, explosion);
    } else if (subEffect == ConcreteEffect::COLUMN_DAMAGE) {
        addScores({100, &ScoreType::COLUMN}, explosion);
    } else if (subEffect == ConcreteEffect::COLUMN_DESTROY) {
        addScores({isGoal("column") ? 1000 : 250, &ScoreType::COLUMN}, explosion);
    }
}

// 500 points for each cell covered, so a poster of 2 by 3 gives 3000. The result has no type and
// isn't multiplied yet.
Score ScoreController::getScorePoster(const Poster& poster) const {
    return {poster.size().width * poster.size().height * 500};
}

}  // namespace game::match3
