/*
 * Lays out the whole throw on the timeline in one go. execute() locks the field, then takes one of
 * two routes, which add up a running time in seconds and queue the explosions of a group through
 * release() when its turn comes. Both routes return the time of the last throw, and the finish
 * action is scheduled from it.
 */
#include "match3/mechanics/start_boosters/StartBoostersDropAction.h"

#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/CharacterController.h"
#include "match3/mechanics/start_boosters/StartBoostersFinishAction.h"
#include "match3/mechanics/start_boosters/StartBoostersViewActions.h"
#include "match3/timeline/CancelBoostersAction.h"
#include "match3/timeline/DelayedAddExplodeAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

class CharacterInAction : public BaseAction {
public:
    explicit CharacterInAction(CharacterController* character) : _character(character) {}

    void execute() override { _character->characterIn(); }

private:
    CharacterController* _character;
};

}  // namespace

void StartBoostersDropAction::added() {
    factory->timeline->addAction(make<CancelBoostersAction>(), 0);
    factory->timeline->show(DeactivateBoostersAction{});
}

void StartBoostersDropAction::execute() {
    constexpr float FLIGHT = 1.7f;
    // StartBoostersFinishAction activates the field with the same "BOOSTER" key, so the two
    // strings have to stay equal.
    factory->timeline->addAction(make<DeactivateFieldAction>("BOOSTER"), 0);
    const bool hasClip = factory->fieldBuilderDO->boosters.dropByCharacter && !_groups.empty() &&
                         _groups.size() <= StartBoostersStartAction::MOST_KINDS;
    const float lastThrow = hasClip ? dropByCharacter() : dropAtOnce();
    // Three groups without the clip are thrown at 0, 0.3 and 0.6 seconds, so the finish comes at
    // 2.3. Without groups there is no flight to wait for, and it is queued with no delay.
    factory->timeline->addAction(make<StartBoostersFinishAction>(), _groups.empty() ? 0 : lastThrow + FLIGHT);
}

/// The hero leaves, and a clip in its place throws the boosters. Returns the seconds until the last throw.
float StartBoostersDropAction::dropByCharacter() {
    GameTimeline& timeline = *factory->timeline;
    StartBoostersStartAction start;
    for (const std::vector<Explosion*>& group : _groups) {
        // front() is taken unchecked, so no group may be empty.
        start.kinds.push_back(group.front());
    }
    float time = _character->characterOut();
    timeline.show(start, time);
    time += StartBoostersStartAction::DURATION;
    timeline.show(StartBoostersShowAction{}, time);
    time += StartBoostersShowAction::DURATION;
    timeline.addAction(make<CharacterInAction>(_character), time);

    for (size_t group = 0; group < _groups.size(); ++group) {
        // Each group after the first waits until the throw before it has ended. Counted from the
        // first wind-up, three groups are thrown at 0.3, 0.9 and 1.5 seconds.
        time += group > 0 ? StartBoostersCycleOutAction::DURATION : 0;
        timeline.show(StartBoostersCycleInAction{}, time);
        time += StartBoostersCycleInAction::DURATION;
        timeline.show(StartBoostersCycleOutAction{group}, time);
        release(group, time);
    }
    timeline.show(StartBoostersEndAction{}, time);
    return time;
}

/// The boosters fly in from the edge of the screen. Returns the seconds until the last throw.
float StartBoostersDropAction::dropAtOnce() {
    constexpr float INTERVAL = 0.3f;
    float time = 0;
    for (size_t group = 0; group < _groups.size(); ++group) {
        time = INTERVAL * static_cast<float>(group);
        release(group, time);
    }
    return time;
}

void StartBoostersDropAction::release(size_t group, float delay) {
    for (Explosion* explosion : _groups[group]) {
        factory->timeline->addAction(make<DelayedAddExplodeAction>(explosion), delay);
    }
}

}  // namespace game::match3
