/*
 * Keeps a queue of scripted answers for each name of a call, and a journal of the calls. note() is
 * the core: it enters the call and takes the next answer from the queue. answerLater() builds on
 * it and delivers the answer by a delayed call, while showBox() lets the player choose if nothing
 * is queued.
 */
#include "player/stand_in/StandInScript.h"

#include "platform/context/AppContext.h"
#include "platform/tween/Delayed.h"
#include "player/stand_in/IStandInScreen.h"

namespace game::player {

void StandInScript::next(std::string_view call, StandInAnswer answer) {
    _answers[std::string(call)].push_back(std::move(answer));
}

std::vector<Value> StandInScript::calls(std::string_view call) const {
    std::vector<Value> found;
    for (const Call& entry : _journal) {
        if (entry.name == call) {
            found.push_back(entry.arguments);
        }
    }
    return found;
}

bool StandInScript::hasAnswerFor(std::string_view call) const {
    const auto queue = _answers.find(call);
    return queue != _answers.end() && !queue->second.empty();
}

StandInAnswer StandInScript::note(std::string_view call, Value arguments) {
    _journal.push_back({std::string(call), std::move(arguments)});
    if (_journal.size() > JOURNAL_LENGTH) {
        _journal.pop_front();
    }
    if (!hasAnswerFor(call)) {
        return {};
    }
    std::deque<StandInAnswer>& queue = _answers.find(call)->second;
    StandInAnswer answer = std::move(queue.front());
    // The emptied queue stays in the map, which is why hasAnswerFor() also tests for an empty one.
    queue.pop_front();
    return answer;
}

void StandInScript::answerLater(std::string_view call, Value arguments, Done done) {
    const StandInAnswer answer = note(call, std::move(arguments));
    if (answer.outcome != Outcome::Never) {
        tween::Delayed::call(answer.delay, done, answer);
    }
}

void StandInScript::showBox(std::string_view call, Value arguments, std::string title, std::string message, Done done) {
    IStandInScreen* const screen = context::AppContext::find<IStandInScreen>();
    // This has to be asked before note(), which takes the answer out of the queue.
    if (!screen || hasAnswerFor(call)) {
        answerLater(call, std::move(arguments), std::move(done));
        return;
    }
    note(call, std::move(arguments));
    // The choice goes through a delayed call too, so `done` runs in a later frame, as it does
    // after answerLater().
    const auto answer = [done](Outcome outcome) { tween::Delayed::call(0, done, StandInAnswer{outcome}); };
    screen->show(std::move(title), std::move(message), Delegate<void(Outcome)>::closure(done.owner().get(), answer));
}

}  // namespace game::player
