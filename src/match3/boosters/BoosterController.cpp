/*
 * Drives one booster use from an event to its effect on the board. A pick creates the shared use
 * record, and stone taps fill it. Once it has its targets, the board is locked and the host is
 * asked for a charge, or a test booster gets its answer through the timeline. The answer leads to
 * applying or cancelling, and both close the record before they go on. Start boosters take a
 * separate path that counts replies instead.
 */
#include "match3/boosters/BoosterController.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/boosters/BoosterViewActions.h"
#include "match3/boosters/boosterHandlers.h"
#include "match3/commands/LevelHost.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/states/FieldStates.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr const char* LOG = "BoosterController";

/// The offers of the out-of-moves dialog, which are taken while the board is locked.
bool isAllowedThruLockedField(std::string_view name) {
    return name == BoosterNames::BONUS_MOVES || name == BoosterNames::BONUS_ASKED_MOVES;
}

/// Whether nobody could tell the board with the two stones from the one in which they have changed places.
bool areAlike(const GameStone& one, const GameStone& other) {
    // Swapping two plain stones of one kind would change nothing, so onStoneTap() turns down such
    // a second target. An effect, a block or a mark on either stone makes the swap count.
    const auto isPlain = [](const GameStone& stone) {
        return stone.ownKind()->regular && stone.effect() == StoneEffect::NONE && stone.notBlocked() && !stone.mark;
    };
    return one.ownKind() == other.ownKind() && isPlain(one) && isPlain(other);
}

/// Stands in for the server's reply to a test booster. It goes by the level's frames, so that a replay never applies a
/// booster later than the recorded attempt did.
class TestResponseAction : public BaseAction {
public:
    explicit TestResponseAction(Delegate<void()> respond) : _respond(std::move(respond)) {}

    void execute() override { _respond(); }

private:
    Delegate<void()> _respond;
};

}  // namespace

const ClassInfo& BoosterController::info() {
    static const ClassInfo info =
        ClassInfo::of<BoosterController, Object>("match3.boosters.BoosterController")
            .inject(&BoosterController::_level)
            .inject(&BoosterController::_bonusTargets)
            .inject(&BoosterController::_simplification)
            .inject(&BoosterController::_host)
            .inject(&BoosterController::_ed)
            .inject(&BoosterController::_repository, "M3Repository", ClassInfo::Need::Optional)
            .postConstruct(&BoosterController::initialise)
            .preDestroy(&BoosterController::preDestroy);
    return info;
}

void BoosterController::initialise() {
    if (_level->fieldBuilderDO->isClone) {
        return;
    }
    if (_level->fieldBuilderDO->replaySeed) {
        _testBooster = REPLAY;
    }
    using Self = BoosterController;
    _listening.push_back(_ed->listen(BoosterEvent::BOOSTER, {this, &Self::boosterClickHandler}));
    _listening.push_back(_ed->listen(BoosterEvent::EFFECT, {this, &Self::effectHandler}));
    _listening.push_back(_ed->listen(BoosterEvent::EFFECT_CANCEL, {this, &Self::effectCancelHandler}));
    _listening.push_back(_ed->listen(InteractiveStoneMouseEvent::RAW_CLICK, {this, &Self::onStoneTap}));
}

// Clearing the state turns late answers into no-ops: isCurrent() finds no use, and
// onResponseStartBooster() returns at a zero count.
void BoosterController::preDestroy() {
    _listening.clear();
    _use.reset();
    _startBoostersDue = 0;
    _panelsFrozenForUse = {};
    _panelsFrozenForStartBoosters = {};
}

void BoosterController::setTestBooster(std::string marker) {
    if (_testBooster != EDITOR) {
        _testBooster = std::move(marker);
    }
}

void BoosterController::announce(const char* type, const Value& data) const {
    _ed->dispatchEvent(events::Event(type, false, false, data));
}

// Picking a booster.

void BoosterController::boosterClickHandler(BoosterEvent& event) {
    const std::string& name = event.boosterName;
    if (!isAllowedThruLockedField(name) && _level->interactionController->isLocked()) {
        Cc::warnch(LOG, fmt::format("Can't use booster {}. Field is locked", name));
        return;
    }
    const int stock = _host->boosterStock(name);
    Cc::logch(LOG, fmt::format("use booster:'{}', has count:{}", name, stock));
    // An empty stock doesn't stop the request in two cases: a test marker is set, or a use is
    // open, since a pick then releases that use instead of starting one.
    if (stock > 0 || !_testBooster.empty() || _use) {
        useStart(event);
    } else if (!BoosterNames::isBonusMoves(name)) {
        _host->offerBooster(name);
    } else if (stock == 0) {
        announce(M3GameEvent::BONUS_MOVES_NULL);
    }
}

void BoosterController::effectHandler(BoosterEvent& event) {
    // useStart() returns nothing, so a changed count is the sign that a use began. With the same
    // count, the request was turned down or met an open use, and the perk that asked is told of
    // the cancellation.
    const int number = _useCount;
    useStart(event);
    if (number == _useCount) {
        announce(M3GameEvent::CANCEL_EFFECT, event.effect);
    }
}

void BoosterController::effectCancelHandler(events::Event& /*event*/) {
    if (_use && !_use->isApply) {
        _level->replayRecorder->boosterStart(_use->name);  // played back, a second start releases the booster
        useCancel();
    }
}

// An open use is looked for before the tests of the active field and the running cycle, so a
// second pick can release it even when those would forbid a new start. Move boosters skip these
// last two tests, but only the two names allowed through a locked field skip the one for the play
// state.
void BoosterController::useStart(const BoosterEvent& request) {
    const std::string& name = request.boosterName;
    const BoosterHandler* const handler = findBoosterHandler(name);
    if (!handler) {
        Cc::errorch(LOG, "[start] unknown booster:" + name);
        return;
    }
    if (!_level->states->isPlayState() && !isAllowedThruLockedField(name)) {
        return;
    }
    const bool givesMoves = BoosterNames::isBonusMoves(name);
    if (_use) {
        if (!_use->isApply) {
            // If a moves booster interrupts the open one, the open one's name is written, because
            // a start of moves isn't recorded at this point and these moves won't be granted.
            _level->replayRecorder->boosterStart(givesMoves ? _use->name : name);
        }
        cancelUseBooster();
        return;
    }
    if (!givesMoves && !_level->field->active) {
        return;
    }
    if (!givesMoves && _level->timeline->cycleStarted()) {
        Cc::logch(LOG, "Booster can`t be used becouse cycle started");
        return;
    }

    if (!givesMoves) {  // moves are recorded when they are added: a replay adds them at once, but the server may refuse
        _level->replayRecorder->boosterStart(name);
    }
    Cc::logch(LOG, "[start] use booster:" + name);
    // Asked moves ignore the shop item. For other move boosters the bought number wins: an item
    // with 10 moves against a configured 5 gives 10, and without an item the 5 stands.
    const std::optional<int> bought =
        name == BoosterNames::BONUS_ASKED_MOVES ? std::nullopt : request.associatedBillingItem.bonusMoves;
    _use =
        Use{name, handler, request.effect, givesMoves ? bought.value_or(_host->configuredMoves(name)) : 0, ++_useCount};
    _level->views->show(BoosterModeAction{name, true, handler->targetCount > 0});
    if (handler->activateSound) {
        _level->views->show(PlaySoundViewAction{handler->activateSound});
    }
    // onStoneTap() confirms a use only after adding a stone, so a booster without targets has to
    // be confirmed here.
    if (handler->targetCount == 0) {
        useApply();
    }
}

void BoosterController::onStoneTap(InteractiveStoneMouseEvent& event) {
    const GameCell* const cell = event.cell;
    GameStone* const stone = cell ? cell->getStone() : nullptr;
    if (!stone || !_use || _use->isApply) {
        return;
    }
    std::vector<GameStone*>& stones = _use->stones;
    const bool isAccepted = _use->handler->accepts(*stone, *cell) && std::ranges::find(stones, stone) == stones.end() &&
                            (stones.empty() || !areAlike(*stones.front(), *stone));
    if (isAccepted || _use->handler->recordsEveryTap) {
        _level->replayRecorder->boosterActivate(*stone);
    }
    if (!isAccepted) {
        return;
    }
    stones.push_back(stone);
    if (stones.size() == _use->handler->targetCount) {
        useApply();
    } else {
        _level->views->show(PlaySoundViewAction{"7_boost_moove_click"});
        _level->views->show(AddBoosterMarkAction{stone});
    }
}

// A booster for one stone is confirmed by the tap that adds the stone, so a single stone in an
// unconfirmed use means that another is awaited.
const GameStone* BoosterController::firstOfTwo() const {
    return _use && !_use->isApply && _use->stones.size() == 1 ? _use->stones.front() : nullptr;
}

// Confirming and applying it.

void BoosterController::useApply() {
    Cc::logch(LOG, "[apply] send request");
    GameTimeline& timeline = *_level->timeline;
    // Set before the request goes out: from here on taps are ignored, and neither another pick nor
    // the cancel event releases the use.
    _use->isApply = true;
    timeline.addAction(make<DeactivateFieldAction>(BoosterUse::BOOSTER_LOCK), 0);
    _level->hintsManager->stopAnalyzeCombinations();
    timeline.show(ToggleHintsLayerAction{false});

    const int number = _use->number;
    // The answer carries the number, not the use itself, because the use may be cancelled before
    // the reply comes.
    const auto answer =
        LevelHost::Answer::closure(this, [this, number](const Value& reply) { onResponse(number, reply); });
    if (!_use->effect.empty()) {
        _host->chargeEffect(_use->effect, answer);
    } else if (!_testBooster.empty()) {
        const auto respond = Delegate<void()>::closure(this, [this, number] {
            if (isCurrent(number)) {
                // Has to come before applyUse(): the easing reads the name from the open use,
                // which applyUse() takes away.
                simplifyByBooster();
                applyUse();
            }
        });
        timeline.addActionToFrame(make<TestResponseAction>(respond), timeline.currentFrame());
    } else {
        _panelsFrozenForUse = _host->freezePanels();
        // "bonusMoves" is charged by the move: a use worth 5 moves asks for 5, while another
        // booster asks for 1.
        _host->chargeBooster(_use->name, _use->name == BoosterNames::BONUS_MOVES ? _use->moves : 1, false, answer);
    }
}

void BoosterController::onResponse(int useNumber, const Value& reply) {
    if (!isCurrent(useNumber)) {
        return;
    }
    // Taken out of the member so that the hold lasts until this method returns, on either branch,
    // and covers the applying as well.
    const Hold frozenUntilTheEnd = std::move(_panelsFrozenForUse);
    const std::string name = _use->name;
    const bool isPerk = !_use->effect.empty();
    Cc::logch(LOG, isPerk ? "[apply] effect received response" : "[apply] received response");
    // The two replies are judged differently: a perk passes if there is no error, a booster only
    // if its response has "changed". A booster reply with neither is therefore refused too.
    if (isPerk ? reply["error"].isNull() : processingResponse(reply["response"], name)) {
        _level->statistics->boosterUsed |= !isPerk;
        applyUse();
        return;
    }
    if (!reply["error"].isNull()) {
        Cc::errorch(LOG, "[apply] network error cancelled: " + reply["error"]["message"].toText());
    }
    Cc::errorch(LOG, "[apply] booster not used!");
    useCancel();
    announce(M3GameEvent::BOOSTER_REFUSED, name);
}

/// Counts a use that the server has charged; false if it hasn't.
bool BoosterController::processingResponse(const Value& response, const std::string& name) {
    if (response["changed"].isNull()) {
        return false;
    }
    announce(M3GameEvent::BOOSTER_USE, name);
    _level->counter->addCounterValue(name, 1);
    simplifyByBooster();
    return true;
}

/// The first paid booster makes the rest of the level easier. A replay has to be eased in the same way.
void BoosterController::simplifyByBooster() {
    // Easing is for paid uses, where the marker is empty, and for replays. In a replay, an open
    // use whose name begins with "effect", such as "effectMoves", is left out; with no use open,
    // the marker alone decides.
    const bool isReplayed = _testBooster == REPLAY && !(_use && _use->name.starts_with("effect"));
    if (!_repository || !_level->fieldBuilderDO->balanceData.allowSimplification ||
        (!_testBooster.empty() && !isReplayed)) {
        return;
    }
    const int index = _level->generator->getIndexByBooster();
    // A live level is eased only if the host stores the index; in a replay the host isn't asked at
    // all.
    if (isReplayed || _host->storeBoosterSimplification(index)) {
        _repository->dispatchEvent(events::Event(M3GameEvent::BOOSTER_SIMPLIFICATION, false, false, index));
    }
}

void BoosterController::applyUse() {
    // Closes the use first, so isHandler() is already false while the handler runs; the local copy
    // keeps the targets and moves for it.
    const Use use = useEnd();
    if (use.name == BoosterNames::EFFECT_MOVES) {
        _level->replayRecorder->effectMoves(use.moves);
    } else if (use.name == BoosterNames::BONUS_MOVES) {
        _level->replayRecorder->boosterCustomMovesStart(use.name, use.moves);
    } else if (use.name == BoosterNames::BONUS_ASKED_MOVES) {
        _level->replayRecorder->boosterStart(use.name);
    }

    const bool isPerk = !use.effect.empty();
    if (!isPerk) {
        announce(M3GameEvent::PREPARE_APPLY_BOOSTER, use.name);
    }
    if (!use.handler->handle({*_level, *_bonusTargets, use.stones, use.moves})) {
        unlockBoard();
    }
    announce(isPerk ? M3GameEvent::APPLY_EFFECT : M3GameEvent::APPLY_BOOSTER, isPerk ? use.effect : use.name);
}

// Ending the use.

auto BoosterController::useEnd() -> Use {
    Cc::logch(LOG, "[end] use booster");
    // Needs an open use, which the callers check: the result of the exchange is dereferenced
    // without a test.
    Use use = *std::exchange(_use, std::nullopt);
    _level->views->show(RemoveBoosterMarksAction{use.stones});
    _level->views->show(BoosterModeAction{use.name, false});
    return use;
}

void BoosterController::useCancel() {
    if (!_use) {
        return;
    }
    Cc::logch(LOG, "[cancel] use booster");
    const Use use = useEnd();
    _panelsFrozenForUse = {};
    // Only a confirmed use has locked the board; a booster that was merely picked has no lock to
    // take off.
    if (use.isApply) {
        unlockBoard();
    }
    if (!use.effect.empty()) {
        announce(M3GameEvent::CANCEL_EFFECT, use.effect);
    }
}

void BoosterController::cancelUseBooster() {
    if (!_use) {
        return;
    }
    Cc::logch(LOG, "[start] controller is captured: can't use great than one booster at the moment");
    if (!_use->isApply) {
        useCancel();
        _level->views->show(PlaySoundViewAction{"click"});
    }
}

/// Undoes what useApply() did to the board.
void BoosterController::unlockBoard() const {
    GameTimeline& timeline = *_level->timeline;
    timeline.addAction(make<ActivateFieldAction>(BoosterUse::BOOSTER_LOCK), 0);
    // The lock is lifted in any case, but boosters and hints come back only if no cycle is running
    // and the game hasn't ended.
    if (!timeline.cycleStarted() && !_level->field->gameEnded) {
        timeline.show(ActivateBoostersAction{});
        _level->hintsManager->showHints();
    }
}

// Start boosters.

void BoosterController::useStartBoosters() {
    std::vector<std::string> bought = _level->fieldBuilderDO->selectedStartBoosters;
    // Names ending in "_video" aren't in the start list, so they drop out here without a charge,
    // as do those that the easing already provides.
    std::erase_if(bought, [this](const std::string& name) {
        return !BoosterNames::contains(BoosterNames::START_BOOSTERS_LIST, name) ||
               std::ranges::count(_simplification->startBoosters(), name) > 0;
    });
    if (!_testBooster.empty()) {
        if (!bought.empty()) {
            simplifyByBooster();
        }
        announce(APPLY_START_BOOSTERS);
        return;
    }
    if (bought.empty()) {
        allStartSuccess();
        return;
    }

    _panelsFrozenForStartBoosters = _host->freezePanels();
    // Set before the first request: a reply that came during the loop would otherwise meet a zero
    // count and be dropped.
    _startBoostersDue = bought.size();
    for (const std::string& name : bought) {
        // Compares addresses, not names, so only the last element is sent undelayed, even if names
        // repeat. Three boosters give true, true, false.
        _host->chargeBooster(name, 1, /*delayed=*/&name != &bought.back(),
                             LevelHost::Answer::closure(
                                 this, [this, name](const Value& reply) { onResponseStartBooster(name, reply); }));
    }
}

void BoosterController::onResponseStartBooster(const std::string& name, const Value& reply) {
    if (_startBoostersDue == 0) {
        return;  // the level has ended
    }
    Cc::logch(LOG, "[StartBooster] received  response");
    // The result isn't used: a refused booster isn't counted as used, yet its reply still lowers
    // the number due, so the start doesn't wait forever.
    processingResponse(reply["response"], name);
    if (--_startBoostersDue == 0) {
        allStartSuccess();
    }
}

void BoosterController::allStartSuccess() {
    announce(APPLY_START_BOOSTERS);
    _level->statistics->boosterUsed = true;
    _panelsFrozenForStartBoosters = {};
}

}  // namespace game::match3
