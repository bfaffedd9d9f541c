// What the stand-ins for outside services share: scripted answers, a journal, and the box on the screen.
#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

enum class Outcome { Success, Cancel, Error, Never };

/// How a stand-in answers one call.
struct StandInAnswer {
    Outcome outcome = Outcome::Success;
    /// In seconds. With 0 the answer comes in the next frame.
    double delay = 0;
    /// Replaces the text that the stand-in would give for this outcome: a reply, a reason or a receipt.
    std::optional<std::string> text = {};
};

/// A member of each stand-in. Tests queue answers by the name of the call, and read the calls back:
///
///     facebook.script.next("logIn", {.outcome = Outcome::Cancel, .delay = 5});
///     ...
///     EXPECT_EQ(facebook.script.calls("appRequest").back()["message"], "Send me a life!");
class StandInScript {
public:
    using Done = Delegate<void(const StandInAnswer& answer)>;

    struct Call {
        std::string name;
        Value arguments;
    };

    /// The journal keeps only the latest calls, because stand-ins also run in the shipped game.
    static constexpr size_t JOURNAL_LENGTH = 1000;

    // For tests.

    /// Queues the answer to the next call of this name. Calls without a queued answer succeed.
    void next(std::string_view call, StandInAnswer answer);
    const std::deque<Call>& journal() const { return _journal; }
    /// The arguments of the journal's calls of this name, the oldest first.
    std::vector<Value> calls(std::string_view call) const;

    // For stand-ins. Each of these enters the call in the journal.

    /// For a call that has no callback. Returns the answer that was queued for it.
    StandInAnswer note(std::string_view call, Value arguments = {});
    /// Calls `done` in a later frame, unless the outcome is Never.
    void answerLater(std::string_view call, Value arguments, Done done);
    /// For a call at which the real service shows a box of its own. Unless an answer is queued, the player chooses the
    /// outcome on the IStandInScreen; in a game without that screen the call succeeds. The texts are translated.
    void showBox(std::string_view call, Value arguments, std::string title, std::string message, Done done);

private:
    bool hasAnswerFor(std::string_view call) const;

    std::map<std::string, std::deque<StandInAnswer>, std::less<>> _answers;
    std::deque<Call> _journal;
};

}  // namespace game::player
