/*
 * Shows the moves, goals and score of a level in three cards, as a row or a column. updateGoals
 * makes one item for each goal, and layOut then gives the items their places. The numbers come
 * from the level's counters through countLeft; decreaseCounter approaches them one at a time,
 * while the update methods jump straight to them. Items are matched to goals by address, not by
 * content.
 */
#include "sample/LevelInfoPanel.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "sample/panelParts.h"
#include "services/text/T.h"

namespace game::sample {

using match3::LevelRequirement;
using services::T;

namespace {

constexpr float TITLE = 52;
constexpr float CAPTION = 36;
constexpr float GAP = 4;
constexpr float COLUMN_WIDTH = 196;
constexpr float ROW_WIDTH = 600;
// The room one goal takes up, across and down.
constexpr Point GOAL{80, 98};

constexpr int FEW_MOVES = 5;
constexpr uint32_t RED = 0xD63B2B;

// Lets a tween run the score through its getter and setter, so that each step rewrites the text.
constexpr auto SHOWN_SCORE = tween::property<&LevelInfoPanel::shownScore, &LevelInfoPanel::setShownScore>;

}  // namespace

void LevelInfoPanel::construct() {
    setName("LevelInfoPanel");
    touchable = false;
    _moves = createText("", 58, BROWN, 110);
    _score = createText("0", 30, BROWN, 120);
    _movesCard = addCard("moves", _moves);
    _goalsCard = addCard("goals", _goals);
    _scoreCard = addCard("score", _score);
    _title = addChild(createRibbon(T::domainText("common", "level", {{std::to_string(_levelNumber)}}), 204));
    addChild(_flights);
    // addCard has already added the goals; adding them again lifts them above _flights.
    addChild(_goals);
    updateGoals();
}

bool LevelInfoPanel::updateGoals() {
    match3::LevelRequirements goals = _field.levelCompleteController()->getCurrentRequirements();
    std::erase_if(goals, [](const Ref<LevelRequirement>& goal) { return goal->getType() == "boss_ai"; });
    // Compares the very objects and their order, so a goal whose count has changed keeps its item.
    const bool haveChanged = !std::ranges::equal(
        goals, _items, [](const auto& goal, const auto& item) { return goal.get() == &item->requirement(); });
    if (haveChanged) {
        for (const Ref<GoalItem>& item : std::exchange(_items, {})) {
            item->removeFromParent(true);
        }
        for (const Ref<LevelRequirement>& goal : goals) {
            _goals->addChild(_items.emplace_back(make<GoalItem>(goal)));
        }
        // New items start at their full counts, which may be out of date in the middle of a level.
        updateCounters();
    }
    for (const match3::BossFightData& task : _field.bossFightController()->active()) {
        // The item is used without a check, so the requirement of each active task has to be among
        // the goals shown.
        itemOf(*task.requirement)->setAlpha(task.availableDamage() ? 1 : 0.3F);
    }
    // On true the caller has to lay the panel out again: new items have no places yet, and the
    // height of a column depends on their number.
    return haveChanged;
}

LevelInfoPanel::Card LevelInfoPanel::addCard(std::string_view caption, const Ref<DisplayObject>& content) {
    const Card card{createPlate(), createText(T::domainText("common", caption), 19, PALE_BROWN, 110), content};
    addChild(card.plate);
    addChild(card.caption);
    addChild(card.content);
    return card;
}

// Where things are

void LevelInfoPanel::Card::moveTo(const Rectangle& place) const {
    setPlace(*plate, place);
    setPlace(*caption, {place.center().x, place.y + 25});
    setPlace(*content, {place.center().x, place.center().y + 9});
}

Point LevelInfoPanel::layOut(bool isRow) {
    // At least 1, because placeGoals divides by the number of columns and a panel without goals
    // still needs a card.
    const int count = std::max(static_cast<int>(_items.size()), 1);
    if (isRow) {
        constexpr float HEIGHT = CAPTION + GOAL.y + 16;
        constexpr float SIDE = 148;
        // Comes to 296, so the cards span 0 to 148, 152 to 448 and 452 to 600.
        constexpr float MIDDLE = ROW_WIDTH - 2 * (SIDE + GAP);
        setPlace(*_title, {ROW_WIDTH / 2, 22});
        _movesCard.moveTo({0, TITLE, SIDE, HEIGHT});
        _goalsCard.moveTo({SIDE + GAP, TITLE, MIDDLE, HEIGHT});
        _scoreCard.moveTo({ROW_WIDTH - SIDE, TITLE, SIDE, HEIGHT});
        placeGoals(count, MIDDLE);
        return {ROW_WIDTH, TITLE + HEIGHT};
    }
    const Rectangle moves{0, TITLE, COLUMN_WIDTH, 122};
    // Rounds up: three goals take two rows, which makes their card 36 + 196 + 16 = 248 high and
    // the whole column 524.
    const int rows = (count + 1) / 2;
    const Rectangle goals{0, moves.bottom() + GAP, COLUMN_WIDTH, CAPTION + GOAL.y * static_cast<float>(rows) + 16};
    const Rectangle score{0, goals.bottom() + GAP, COLUMN_WIDTH, 94};
    setPlace(*_title, {COLUMN_WIDTH / 2, 22});
    _movesCard.moveTo(moves);
    _goalsCard.moveTo(goals);
    _scoreCard.moveTo(score);
    placeGoals(2, COLUMN_WIDTH);
    return {COLUMN_WIDTH, score.bottom()};
}

/// In rows around the middle of their card, and smaller where they are too many for it.
void LevelInfoPanel::placeGoals(int columns, float width) {
    const int count = static_cast<int>(_items.size());
    const int rows = (count + columns - 1) / columns;
    for (int index = 0; index < count; ++index) {
        const int row = index / columns;
        // The last row may be shorter and is centred by its own number. With three goals in two
        // columns, the first two stand at x -40 and 40 and the third at 0; the rows are at y -62
        // and 36.
        const int inRow = std::min(columns, count - row * columns);
        setPlace(*_items[static_cast<size_t>(index)],
                 {GOAL.x * static_cast<float>(2 * (index % columns) - inRow + 1) / 2,
                  GOAL.y * static_cast<float>(2 * row - rows + 1) / 2 - 13});
    }
    // Only ever shrinks: four goals in a row need 320 units but have 272, so the scale is 0.85,
    // while two in a column fit at 1.
    _goalsCard.content->setScale(std::min((width - 24) / (GOAL.x * static_cast<float>(columns)), 1.0F));
}

// Goals

GoalItem* LevelInfoPanel::itemOf(const LevelRequirement& goal) const {
    const auto found = std::ranges::find(_items, &goal, [](const Ref<GoalItem>& item) { return &item->requirement(); });
    return found != _items.end() ? found->get() : nullptr;
}

/// Of what spreads the rules count what is left, of all else what was reached.
int LevelInfoPanel::countLeft(const LevelRequirement& goal) const {
    const match3::LevelCounter* const fight = _field.bossFightController()->bossCounter();
    // During a boss fight the fight's own counter applies instead of the field's.
    const int counted = _field.levelCompleteController()->getCount(goal, fight ? *fight : *_field.getCounter());
    // With 23 reached of 20, nothing is left rather than -3.
    return std::max(goal.isSpreading() ? counted : goal.getCount() - counted, 0);
}

std::optional<Point> LevelInfoPanel::getPointForRequirement(const LevelRequirement& goal) const {
    const GoalItem* const item = itemOf(goal);
    // The origin of an item is the middle of its picture, so that is the point returned.
    return item ? std::optional(item->localToGlobal({})) : std::nullopt;
}

std::optional<Point> LevelInfoPanel::getItemPoint(std::string_view itemName) const {
    const auto isNamed = [&](const Ref<GoalItem>& item) { return item->requirement().getType() == itemName; };
    const auto found = std::ranges::find_if(_items, isNamed);
    return found != _items.end() ? getPointForRequirement((*found)->requirement()) : std::nullopt;
}

/// Never ahead of the rules.
void LevelInfoPanel::decreaseCounter(const LevelRequirement& goal) {
    // With 5 shown and 3 left by the rules, two calls lower the number to 3 and further ones
    // change nothing.
    if (GoalItem* const item = itemOf(goal); item && item->left() > countLeft(goal)) {
        item->setLeft(item->left() - 1);
    }
}

void LevelInfoPanel::updateByRequirement(const LevelRequirement& goal) {
    if (GoalItem* const item = itemOf(goal)) {
        item->setLeft(countLeft(goal));
    }
}

void LevelInfoPanel::updateCounters() {
    for (const Ref<GoalItem>& item : _items) {
        item->setLeft(countLeft(item->requirement()));
    }
}

// Moves and score

void LevelInfoPanel::updateMovesCount() {
    const match3::LevelCounter& counter = *_field.getCounter();
    const int left = std::max(counter.getValue("has_moves") - counter.getValue("move_count"), 0);
    const auto isOpen = [this](const Ref<GoalItem>& item) { return countLeft(item->requirement()) > 0; };
    // Five moves or fewer are a warning only while some goal is still open.
    const bool areFew = left <= FEW_MOVES && std::ranges::any_of(_items, isOpen);
    _moves->setText(counter.mode == "modeMoves" ? std::to_string(left) : "-");
    _moves->setColor(areFew ? RED : BROWN);
    if (areFew) {
        pulse(*_moves);
    }
    updateScore();  // the last moves turn into points, which nobody announces
}

std::optional<Point> LevelInfoPanel::getStarTargetPoint() const {
    return _moves->localToGlobal({});
}

void LevelInfoPanel::updateScore() {
    // The new tween sets out from the score shown at this moment, so quick gains run on without a
    // jump back. This ends every tween on the panel itself, so none of another kind should run on
    // it.
    tween::Tweens::killTweensOf(this);
    tween::to(this, 0.6, {{SHOWN_SCORE, _field.getCounter()->getValue("scores")}});
    for (const Ref<GoalItem>& item : _items) {
        // Goals for points follow the score here at once and don't wait for the running number.
        if (item->requirement().getType() == "scores") {
            updateByRequirement(item->requirement());
        }
    }
}

void LevelInfoPanel::setShownScore(int score) {
    _shownScore = score;
    _score->setText(std::to_string(score));
}

}  // namespace game::sample
