/*
 * Sets up the characters for one of three kinds of level and keeps the boss's health or goals in
 * step with the rules. Flying pieces report through addDamage() and decreaseCounter(), which move
 * the display in small steps but not past what the rules have counted. After each move with a
 * boss, a delayed updateCounters() sets the display to the exact counts. Which characters exist
 * tells the kind of level: only the heroine, only the boss for a fight, or both for a duel.
 */
#include "sample/CharactersPanel.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "board_view/graphics/StoneAssets.h"
#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "sample/GoalItem.h"
#include "sample/LevelInfoPanel.h"
#include "sample/panelParts.h"
#include "services/text/T.h"

namespace game::sample {

using board_view::CharacterAnimationView;
using board_view::HeroTable;
using match3::HeroEvent;
using match3::HeroState;
using match3::LevelRequirement;
using match3::M3GameEvent;

namespace {

constexpr float CARD_WIDTH = 176;
constexpr float HEALTH_BAR_WIDTH = 140;
constexpr float CHARACTER_HEIGHT = 250;
/// At which the two of a duel fit over each other, also the one whose turn it is.
constexpr float DUEL_SCALE = 0.72F;
/// Of the stars that the streak hasn't reached.
constexpr float UNLIT = 0.45F;
constexpr int LAST_MOVES = 5;
/// Seconds after which all pieces of a move have arrived.
constexpr double LONGEST_FLIGHT = 1.9;

// Half the height above the character's origin, that is 125 in its own units. The conversion to
// global coordinates includes its scale, so in a duel the point lies 90 of the panel's units up.
std::optional<Point> chestOf(const Ref<HeroContainer>& character) {
    return character ? std::optional(character->localToGlobal({0, -CHARACTER_HEIGHT / 2})) : std::nullopt;
}

}  // namespace

void CharactersPanel::construct() {
    if (_field.bossAIController()->isBossLevel()) {
        _heroine = make<HeroContainer>(_level, CharacterAnimationView::BOSS_AI_PROTAGONIST, HeroTable::bossAI(),
                                       HeroEvent::PROTAGONIST);
        _boss = make<HeroContainer>(_level, CharacterAnimationView::BOSS_AI_ANTAGONIST, HeroTable::bossAI(),
                                    HeroEvent::ANTAGONIST);
        _boss->addChildAt(board_view::StoneAssets::getInstance()->getImage("panel_balcony"), 0)->setScale(0.5F);
        createBossGoals();
        // Needs both characters and the stars, which have no parent until this call hangs them on
        // the side whose turn it is.
        changeHero(HeroEvent::PROTAGONIST);
    } else if (_field.bossFightController()->isBossLevel()) {
        _boss = make<HeroContainer>(_level, CharacterAnimationView::ANTAGONIST, HeroTable::antagonist());
        createHealthBar();
    } else {
        _heroine = make<HeroContainer>(_level, CharacterAnimationView::MAIN_CHARACTER, HeroTable::protagonist());
    }
    // Added before the characters, so they are drawn over the card where they overlap, and the
    // heroine over the boss.
    addChild(_card);
    for (const Ref<HeroContainer>& character : {_boss, _heroine}) {
        if (character) {
            character->setScale(_boss && _heroine ? DUEL_SCALE : 1);
            addChild(character);
        }
    }
    _listeners.push_back(_level.listen(M3GameEvent::MOVE_END, {this, &CharactersPanel::onMoveEnd}));
    _listeners.push_back(_level.listen(M3GameEvent::BOSS_AI_COUNT_CHANGE, {this, &CharactersPanel::onStreakChange}));
    _listeners.push_back(_level.listen(M3GameEvent::BONUS_STATE_START, {this, &CharactersPanel::onWin}));
}

void CharactersPanel::dispose() {
    _listeners.clear();
    tween::Tweens::killTweensOf(this);
    Sprite::dispose();
}

// The card's origin is the middle of its lower edge, so everything on it has a negative y. The
// title sits 25 below the top: at -69 on a card 94 high.
void CharactersPanel::addCard(float height) {
    const Ref<display::Scale9Image> plate = createPlate();
    setPlace(*plate, Rectangle{-CARD_WIDTH / 2, -height, CARD_WIDTH, height});
    _card->addChild(plate);
    _card->addChild(createText(services::T::domainText("common", "boss"), 19, PALE_BROWN, 110))->setY(25 - height);
}

Point CharactersPanel::layOut(bool isRow, float height) {
    const bool isDuel = _boss && _heroine;
    const Point size = isRow ? Point{600, CHARACTER_HEIGHT} : Point{_boss ? CARD_WIDTH : 150, height};
    // Where the characters stand: the middle of the panel, 10 above its lower edge.
    const Point ground{size.x / 2, size.y - 10};
    if (!_boss) {
        // construct() makes at least one character, so without a boss there is a heroine.
        setPlace(*_heroine, ground);
    } else if (isRow) {
        // In a duel the card stands between the two: in the row of 600 the heroine is at x 110,
        // the card at 300 and the boss at 490. In a fight the card is at 170 and the boss at 410.
        setPlace(*_card, ground + Point{isDuel ? 0.0F : -130.0F, -40});
        setPlace(*_boss, ground + Point{isDuel ? 190.0F : 110.0F, 0});
    } else {
        // A duel's column stacks the card, the boss and the heroine from top to bottom. At height
        // 600 she stands at y 590, the boss at 368, and the card's lower edge is at 142. As that
        // card is 132 high, its top is at 10; a column under 590 would push it past the upper
        // edge.
        const Point bossPlace = ground - Point{0, isDuel ? 222.0F : 0.0F};
        setPlace(*_boss, bossPlace);
        setPlace(*_card, bossPlace - Point{0, isDuel ? 226 : CHARACTER_HEIGHT + 36});
    }
    if (isDuel) {
        setPlace(*_heroine, ground - Point{isRow ? 190.0F : 0.0F, 0});
    }
    return size;
}

display::DisplayObjectContainer* CharactersPanel::stonesContainer() {
    return (_boss ? _boss : _heroine)->stonesContainer();
}

void CharactersPanel::onMoveEnd(events::Event& /*event*/) {
    const match3::LevelCounter& counter = *_field.getCounter();
    // Tests for equality, so the cue comes when exactly five are left, as with 25 and 20, and not
    // on every later move.
    if (counter.mode == "modeMoves" && counter.getValue("has_moves") - counter.getValue("move_count") == LAST_MOVES) {
        _level.dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::LAST_5_MOVES));
    }
    if (_boss) {
        // A move made while the previous one's pieces are still flying starts the wait anew, so
        // the exact counts don't appear before the later pieces land.
        tween::Delayed::killCallsTo(this, &CharactersPanel::updateCounters);
        tween::Delayed::call(LONGEST_FLIGHT, this, &CharactersPanel::updateCounters);
    }
}

// Handles both kinds of boss: the bar exists only in a fight, and the list of goals is filled only
// in a duel.
void CharactersPanel::updateCounters() {
    if (_health) {
        showDamage(_field.getCounter()->getValue("boss_fight"));
    }
    for (const Ref<GoalItem>& item : _bossGoals) {
        item->setLeft(countLeft(item->requirement()));
    }
}

// A fight

void CharactersPanel::createHealthBar() {
    constexpr float BAR_TOP = -50;
    addCard(94);
    const Ref<display::Scale9Image> trough = createBar("panel_trough");
    setPlace(*trough, Rectangle{-HEALTH_BAR_WIDTH / 2, BAR_TOP, HEALTH_BAR_WIDTH, trough->height()});
    _card->addChild(trough);
    _health = createBar("panel_health");
    setPlace(*_card->addChild(_health), Point{-HEALTH_BAR_WIDTH / 2, BAR_TOP});
    _healthText = createText("", 18, 0xFFFFFF, 80);
    _card->addChild(_healthText)->setY(BAR_TOP + trough->height() / 2);
    // Fills in the text and the width for full health; it needs both the bar and the text to
    // exist.
    showDamage(0);
}

int CharactersPanel::bossHealthPercent() const {
    // At least 1, as the health is a divisor below.
    const double health = std::max(_field.bossFightController()->boss()->getCount(), 1);
    // Rounded up, so the bar shows 0 only when no health is left: 299 damage of 300 leaves a third
    // of a percent, shown as 1. Damage beyond the health stays at 0.
    return static_cast<int>(std::ceil(std::clamp(100 * (health - _shownDamage) / health, 0.0, 100.0)));
}

/// Never ahead of the rules.
void CharactersPanel::showDamage(int damage) {
    constexpr float ROUND_ENDS = 30;
    // If 10 is shown and the rules have counted 12, a piece worth 5 brings the display to 12, not
    // 15.
    _shownDamage = std::min(damage, _field.getCounter()->getValue("boss_fight"));
    const int percent = bossHealthPercent();
    // Even at 0 percent the width below is 30, so an empty bar has to be hidden.
    _health->setVisible(percent > 0);
    // Only the part beyond the round ends scales: 50 percent gives 30 + 110 * 0.5 = 85 of 140.
    _health->setWidth(ROUND_ENDS + (HEALTH_BAR_WIDTH - ROUND_ENDS) * static_cast<float>(percent) / 100);
    _healthText->setText(fmt::format("{}%", percent));
}

void CharactersPanel::addDamage(int damage) {
    showDamage(_shownDamage + damage);
    pulse(*_healthText);
}

/// The rules have no state for a boss who has lost; this is his last.
void CharactersPanel::onWin(events::Event& /*event*/) {
    if (_boss) {
        _boss->insistOn(_heroine ? HeroState::BOSS_AI_DAMAGE : HeroState::LAST_ACTION_TO_WIN);
        // Shows the final counts at once, without waiting for the delayed call.
        updateCounters();
    }
}

// A duel

void CharactersPanel::createBossGoals() {
    addCard(132);
    const match3::LevelRequirements goals = _field.bossAIController()->bossReq();
    // The goals share the card's width less a margin of 12 on each side. Two goals get 76 each and
    // are capped at scale 0.8; four get 38 each and shrink to 0.475.
    const float width = (CARD_WIDTH - 24) / static_cast<float>(goals.size());
    for (const Ref<LevelRequirement>& goal : goals) {
        const auto item = make<GoalItem>(goal);
        item->setScale(std::min(width / 80, 0.8F));
        // The number of items added so far serves as the index, so the item joins the list only
        // after it is placed. Two goals land at x -38 and 38.
        setPlace(*item, Point{width * (static_cast<float>(_bossGoals.size()) + 0.5F) - CARD_WIDTH / 2 + 12, -66});
        _card->addChild(_bossGoals.emplace_back(item));
    }
    for (int index = 0; index < match3::BossAIController::FULL_STREAK; ++index) {
        const Ref<DisplayObject> star = board_view::StoneAssets::getInstance()->getImage("panel_streak");
        // Relative to the character that will carry the star: a column on its left that rises by
        // 42 per star, from -30 to -72 and on.
        setPlace(*star, Point{-118, -30 - static_cast<float>(index) * 42});
        star->setScale(0.9F);
        star->setAlpha(UNLIT);
        _streak.push_back(star);
    }
}

void CharactersPanel::onStreakChange(events::Event& /*event*/) {
    int lit = _field.bossAIController()->count();
    for (const Ref<DisplayObject>& star : _streak) {
        // Counts down along the column: with a count of 2, the first two stars are lit and the
        // rest are dimmed.
        star->setAlpha(lit-- > 0 ? 1 : UNLIT);
    }
}

GoalItem* CharactersPanel::itemOf(const LevelRequirement& goal) const {
    // Compares addresses, not contents. A goal of the player's that asks for the same thing as one
    // of the boss's is therefore not mistaken for it.
    const auto found = std::ranges::find(_bossGoals, &goal, [](const auto& item) { return &item->requirement(); });
    return found != _bossGoals.end() ? found->get() : nullptr;
}

int CharactersPanel::countLeft(const LevelRequirement& bossGoal) const {
    // The boss's progress is in a counter of his own, apart from the one that the field's
    // getCounter() returns.
    const int reached = _field.levelCompleteController()->getCount(bossGoal, *_field.bossAIController()->bossCounter());
    // Collecting more than the goal asks for leaves 0: 12 of 10 doesn't become -2.
    return std::max(bossGoal.getCount() - reached, 0);
}

std::optional<Point> CharactersPanel::getTargetPoint(const LevelRequirement& goal) const {
    const GoalItem* const item = itemOf(goal);
    // A goal that isn't on the boss's card is taken to be the player's and passed to the other
    // panel.
    return item ? item->localToGlobal({}) : _playerPanel.getPointForRequirement(goal);
}

void CharactersPanel::decreaseCounter(const LevelRequirement& goal) {
    if (GoalItem* const item = itemOf(goal)) {
        // One piece takes off one, but not below what the rules leave: from 5 the item goes to 4
        // if they say 3, and stays at 5 if they say 5.
        item->setLeft(std::max(item->left() - 1, countLeft(goal)));
    } else {
        _playerPanel.decreaseCounter(goal);
    }
}

// Only for a duel, as it uses both characters unchecked. A side that is neither of the two makes
// both inactive and gives the stars to the boss.
void CharactersPanel::changeHero(std::string_view side) {
    _heroine->setActive(side == HeroEvent::PROTAGONIST);
    _boss->setActive(side == HeroEvent::ANTAGONIST);
    for (const Ref<DisplayObject>& star : _streak) {
        (side == HeroEvent::PROTAGONIST ? _heroine : _boss)->addChild(star);
    }
}

/// A side's bonus hits the other side.
std::optional<Point> CharactersPanel::getProtagonistPoint() const {
    // Empty where the level has no boss, so the caller must check before aiming at it.
    return chestOf(_boss);
}

std::optional<Point> CharactersPanel::getAntagonistPoint() const {
    return chestOf(_heroine);
}

void CharactersPanel::playProtagonistComboAnimation() {
    // The last argument names the side that is hurt, not the one that made the combo.
    _level.dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::BOSS_AI_DAMAGE, HeroEvent::ANTAGONIST));
}

void CharactersPanel::playAntagonistComboAnimation() {
    _level.dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::BOSS_AI_DAMAGE, HeroEvent::PROTAGONIST));
}

}  // namespace game::sample
