/*
 * Shows the rules' counters as goals, moves and a score, and keeps its own copies of what is on
 * screen, so that numbers can lag behind the rules while pieces fly or a tween runs.
 * setRequirements builds the goal items, which placeItems lays out again for each template. Moves
 * and score are read from the same counter, and updateMovesCount also refreshes the score. The bar
 * and stars need setMedalScores first and stay empty until then.
 */
#include "screens/level/hud/DovizudivLevelInfoPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "platform/base/Utf8.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/user/UserLevel.h"
#include "services/text/T.h"

namespace game::screens {

using display::SCALE;
using match3::LevelRequirement;
using services::T;
using tween::Ease;

namespace {

using GoalItem = DovizudivRequirementsPanelItem;

/// A row of goals: how many fit at full size, and how far apart they are. More goals shrink to the same width.
struct GoalRow {
    size_t places;
    float spacing;
};
constexpr GoalRow LANDSCAPE_ROW{2, 90};
constexpr GoalRow PORTRAIT_ROW{5, 86.65F};

/// Where the bronze, silver and gold stars stand on the score bar.
constexpr double STAR_PLACES[] = {72.0 / 330, 180.0 / 330, 320.0 / 330};

}  // namespace

const ClassInfo& DovizudivLevelInfoPanel::info() {
    using Panel = DovizudivLevelInfoPanel;
    // The goal rows and their frame are optional. Code that uses them runs only when there are
    // goal items, and setRequirements creates none without a first row.
    static const ClassInfo info = ClassInfo::of<Panel, UIElement>("screens.DovizudivLevelInfoPanel")
                                      .inject(&Panel::_bossFightController)
                                      .inject(&Panel::_lCController)
                                      .inject(&Panel::_counter)
                                      .bind(&Panel::_progressElements, "ProgreessElements")
                                      .bind(&Panel::_containerScores, "ProgreessElements.ScoreText")
                                      .bind(&Panel::_txtScores, "ProgreessElements.ScoreText.tfScore")
                                      .bind(&Panel::_txtMovesContainer, "ProgreessElements.MovesText")
                                      .bind(&Panel::_txtMoves, "ProgreessElements.MovesText.tfMoves")
                                      .bind(&Panel::_txtMovesRedCont, "ProgreessElements.MovesTextRed")
                                      .bind(&Panel::_txtMovesRed, "ProgreessElements.MovesTextRed.tfMoves")
                                      .bind(&Panel::_progressBar, "ProgressBar")
                                      .bind(&Panel::_background, "MainPanelBg")
                                      .bind(&Panel::_goalsFrameBg, "GoalsFrameBg", ClassInfo::Need::Optional)
                                      .bind(&Panel::_firstRow, "ContainerElements_1", ClassInfo::Need::Optional)
                                      .bind(&Panel::_secondRow, "ContainerElements_2", ClassInfo::Need::Optional);
    return info;
}

void DovizudivLevelInfoPanel::onUIInitialized() {
    _txtScores->setText("0");
    _txtMoves->setText("0");
    _txtMovesRedCont->setVisible(false);
    _progressBar->setAutoMinSize(false);
    _progressBar->setBarName("LevelProgressBar");
}

void DovizudivLevelInfoPanel::onTemplateChanged() {
    // The new template has its own height again. With the old value kept, stretch would find no
    // difference and leave the panel too short for a second row.
    _extraHeight = 0;
    onLangChanged();
    placeItems();
    updateBarAndStars();
}

void DovizudivLevelInfoPanel::onLangChanged() {
    const std::string level = player::UserLevel::idToName(player::M3Repository::getInstance().currentLevel);
    setTfText("tfLevel", T::domainText("common", "level", {{level}}));
    setTfText("tfGoals", T::domainText("common", "goals"));
    setTfText("ProgreessElements.tfMovesTitle", T::domainText("common", "moves"));
    setTfText("ProgreessElements.tfScoreTitle", utf8::upperCase(T::domainText("common", "score")));
}

// Goals

void DovizudivLevelInfoPanel::setRequirements(const match3::LevelRequirements& goals) {
    if (!_firstRow) {
        return;
    }
    const bool isFight = _bossFightController->isBossLevel();
    for (const Ref<LevelRequirement>& goal : goals) {
        if (goal->getType() != "boss_fight" && goal->getType() != "boss_ai") {
            // Items are added to those already there, so the goals are to be set once.
            _requirmentsItems.push_back(make<GoalItem>(goal, isFight));
        }
    }
    placeItems();
    if (isFight) {
        _hearingTasks = eventDispatcher().listen(match3::M3GameEvent::BOSS_FIGHT_UPDATE,
                                                 {this, &DovizudivLevelInfoPanel::onBossFightUpdate});
        // The event tells only of later changes, so the first state is applied here.
        dimWaitingTasks();
    }
}

/// One row in portrait; in landscape up to two, for the second of which the panel grows.
void DovizudivLevelInfoPanel::placeItems() {
    const size_t count = _requirmentsItems.size();
    if (count == 0) {
        // Without items the rows may be null, so this return has to come before they are used.
        return;
    }
    // The template decides the layout: a second row that lies lower than the first means
    // landscape.
    const bool hasTwoRows = _secondRow->y() > _firstRow->y();
    const GoalRow row = hasTwoRows ? LANDSCAPE_ROW : PORTRAIT_ROW;
    // Five goals in landscape give max(2, 3) = 3 per row and a scale of 2/3, with two goals left
    // for the second row. Seven in portrait all stay in one row at 5/7. Up to the number of
    // places, the scale is 1.
    const size_t perRow = std::max(row.places, hasTwoRows ? (count + 1) / 2 : count);
    const float scale = static_cast<float>(row.places) / static_cast<float>(perRow);
    for (size_t index = 0; index < count; ++index) {
        const bool isInFirst = index < perRow;
        const auto inRow = static_cast<float>(isInFirst ? std::min(count, perRow) : count - perRow);
        const Ref<GoalItem>& item = _requirmentsItems[index];
        // Centres each row on x = 0 by its own number of items. For five goals in landscape, the
        // step is 90 * 2/3 = 60: the first row stands at -60, 0 and 60, the second at -30 and 30.
        item->setX((static_cast<float>(index % perRow) - (inRow - 1) / 2) * row.spacing * scale);
        item->setIconScale(scale);
        (isInFirst ? _firstRow : _secondRow)->addChild(item);
    }
    stretch(count > perRow ? _secondRow->y() - _firstRow->y() : 0);
}

void DovizudivLevelInfoPanel::stretch(float extraHeight) {
    // Only the difference to the last call is applied, so repeated calls don't add up. Going from
    // 0 to 80 adds 80, 80 again adds nothing, and 0 takes the 80 back.
    const float growth = extraHeight - std::exchange(_extraHeight, extraHeight);
    _background->setHeight(_background->height() + growth);
    _goalsFrameBg->setHeight(_goalsFrameBg->height() + growth);
    _progressElements->setY(_progressElements->y() + growth);
    _progressBar->setY(_progressBar->y() + growth);
}

/// Dims the tasks of a boss fight that can't hurt the boss now.
void DovizudivLevelInfoPanel::dimWaitingTasks() {
    for (const Ref<GoalItem>& item : _requirmentsItems) {
        const auto hurts = [&](const match3::BossFightData& task) {
            // Goals are compared by address, so the task must hold the same object as the item.
            // One matching task with damage available is enough for full brightness.
            return task.requirement.get() == &item->requirement() && task.availableDamage();
        };
        item->setAlpha(std::ranges::any_of(_bossFightController->active(), hurts) ? 1 : 0.3F);
    }
}

GoalItem* DovizudivLevelInfoPanel::itemOf(const LevelRequirement& goal) const {
    const auto goalOf = [](const Ref<GoalItem>& item) { return &item->requirement(); };
    // Looks for the very same goal object; another one with equal contents isn't found, and the
    // callers then do nothing or return no point.
    const auto found = std::ranges::find(_requirmentsItems, &goal, goalOf);
    return found != _requirmentsItems.end() ? found->get() : nullptr;
}

GoalItem* DovizudivLevelInfoPanel::getRequirementItem(size_t index) const {
    return index < _requirmentsItems.size() ? _requirmentsItems[index].get() : nullptr;
}

int DovizudivLevelInfoPanel::reachedCount(const LevelRequirement& goal) const {
    return _lCController->getCount(goal, *_counter);
}

void DovizudivLevelInfoPanel::updateCounters() {
    for (const Ref<GoalItem>& item : _requirmentsItems) {
        // Jumps straight to the rules' count, also past pieces that are still flying;
        // decreaseCounter then has no step left to make for them.
        item->setCount(reachedCount(item->requirement()));
    }
}

void DovizudivLevelInfoPanel::updateByRequirement(const LevelRequirement& goal) {
    if (GoalItem* const item = itemOf(goal)) {
        item->setCount(reachedCount(goal));
    }
}

/// Moves the shown count one step towards the count of the rules, and never past it: a goal's tick can't be taken back.
void DovizudivLevelInfoPanel::decreaseCounter(const LevelRequirement& goal) {
    GoalItem* const item = itemOf(goal);
    const int step = goal.isSpreading() ? -1 : 1;
    // The sign makes one test serve both directions. A usual goal with 3 shown and 5 reached gives
    // 2 * 1 > 0 and goes to 4. A spreading one with 10 shown and 8 reached gives -2 * -1 > 0 and
    // goes to 9. Equal counts give 0, and nothing changes.
    if (item && (reachedCount(goal) - item->count()) * step > 0) {
        item->setCount(item->count() + step);
    }
}

std::optional<Point> DovizudivLevelInfoPanel::getPointForRequirement(const LevelRequirement& goal) const {
    const GoalItem* const item = itemOf(goal);
    return item ? std::optional(item->iconContainer().localToGlobal({})) : std::nullopt;
}

std::optional<Point> DovizudivLevelInfoPanel::getItemPoint(std::string_view goalType) const {
    const auto hasType = [&](const Ref<GoalItem>& item) { return item->requirement().getType() == goalType; };
    const auto found = std::ranges::find_if(_requirmentsItems, hasType);
    return found != _requirmentsItems.end() ? getPointForRequirement((*found)->requirement()) : std::nullopt;
}

// Moves

std::optional<int> DovizudivLevelInfoPanel::movesLeft(const match3::LevelCounter& counter) {
    if (counter.mode != "modeMoves") {
        return {};
    }
    // More moves made than granted, such as 21 of 20, show as 0.
    return std::max(counter.getValue("has_moves") - counter.getValue("move_count"), 0);
}

void DovizudivLevelInfoPanel::updateMovesCount() {
    const std::optional<int> left = movesLeft(*_counter);
    // A level without a move count is never in the red and shows a dash in the plain field.
    // Otherwise 5 is already red, and 6 isn't.
    const bool areFew = left && *left <= FEW_MOVES;
    (areFew ? _txtMovesRed : _txtMoves)->setText(left ? std::to_string(*left) : "-");
    _txtMovesContainer->setVisible(!areFew);
    _txtMovesRedCont->setVisible(areFew);
    // The pulse is created once and goes on while the red number is hidden, so moves gained and
    // used up again don't start a second one.
    if (areFew && !_redTween) {
        addRedTween();
    }
    updateCounter();  // at the end, the moves that are left turn into points, which no event announces
}

void DovizudivLevelInfoPanel::addRedTween() {
    _redTween = tween::to(_txtMovesRedCont, 0.5, {{display::SCALE_X, 1.25}, {display::SCALE_Y, 1.3}})
                    .yoyo()
                    .repeat(tween::FOREVER);
}

// The score

void DovizudivLevelInfoPanel::setMedalScores(const match3::StarsDataSource& stars) {
    _starsData = stars;
    updateBarAndStars();
}

void DovizudivLevelInfoPanel::updateCounter() {
    using Panel = DovizudivLevelInfoPanel;
    const int score = _counter->getValue("scores");
    // Calls with an unchanged score end here. Otherwise each update of the moves would restart the
    // count and the bounce.
    if (std::exchange(_oldScore, score) == score) {
        return;
    }
    // Stops the earlier count where it is. If 340 is shown on the way to 500 and the score becomes
    // 800, the number goes on from 340 to 800.
    tween::Tweens::killTweensOf(this);
    tween::to(this, 0.6, {{tween::property<&Panel::scoreTweener, &Panel::setScoreTweener>, score}});
    tween::Tweens::killTweensOf(_containerScores);
    tween::to(_containerScores, 0.6, {{SCALE, 1.2}}).ease(Ease::BackOut);
    // The delay equals the length of the growth, so the shrinking starts when that has ended; the
    // whole bounce takes 1.02 seconds.
    tween::to(_containerScores, 0.42, {{SCALE, 1}}).ease(Ease::BackOut).delay(0.6);
    // The bar and stars take the new score at once, as they read _oldScore, which is already
    // replaced, and not the number still counting.
    updateBarAndStars();
}

void DovizudivLevelInfoPanel::setScoreTweener(int score) {
    // Many tween steps round to the same whole number, and the text is set only when that changes.
    if (std::exchange(_curScore, score) != score) {
        _txtScores->setText(std::to_string(score));
    }
}

double DovizudivLevelInfoPanel::getScoresFactor(int score, const match3::StarsDataSource& stars) {
    // Each mark belongs to the place with the same index, and the score is interpolated between
    // two of them. With stars at 1000, 2000 and 3000, a score of 1500 is halfway from 72/330 to
    // 180/330, about 0.38. Halfway from 3000 to 30000, at 16500, it is 325/330.
    const double marks[] = {0, 1.0 * stars.bronze, 1.0 * stars.silver, 1.0 * stars.gold, 10.0 * stars.gold};
    const double places[] = {0, STAR_PLACES[0], STAR_PLACES[1], STAR_PLACES[2], 1};
    for (size_t next = 1; next < std::size(marks) && score >= 0; ++next) {
        // The score has already reached the previous mark here, so passing this test means that
        // the marks differ. Equal marks are skipped and never cause a division by zero.
        if (score < marks[next]) {
            const double share = (score - marks[next - 1]) / (marks[next] - marks[next - 1]);
            return places[next - 1] + share * (places[next] - places[next - 1]);
        }
    }
    // From ten times the gold score on, the bar is full; a negative score leaves it empty.
    return score >= 0 ? 1 : 0;
}

void DovizudivLevelInfoPanel::updateBarAndStars() {
    // The default values only give the loop below something to run over. Without star data the
    // factor is 0 and the stars stay off, whatever the score.
    const match3::StarsDataSource stars = _starsData.value_or(match3::StarsDataSource{});
    const double factor = _starsData ? getScoresFactor(_oldScore, stars) : 0;
    _progressBar->setProgress(factor, false);
    setVisibleIfPresent(_progressBar->getElement("LevelProgressBar"), factor > 0);
    int number = 0;
    for (const int mark : {stars.bronze, stars.silver, stars.gold}) {
        // The elements are numbered from 1 in the order bronze, silver, gold. A score equal to a
        // mark already lights its star, just as the bar then reaches its place.
        setVisibleIfPresent(getElement(fmt::format("ProgreessElements.StarProgress_{}.StarProgressInner", ++number)),
                            _starsData && _oldScore >= mark);
    }
}

}  // namespace game::screens
