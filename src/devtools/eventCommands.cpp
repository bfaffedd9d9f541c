/*
 * Builds the console commands that start, advance and expire timed events and work with their
 * leaderboards. Two wrappers do the shared work: withEventName() turns the first word into a
 * configured event name, and withUserEvent() goes on to find the user's own copy of that event.
 * The small handlers behind them therefore get valid input and do one thing each. A command typed
 * without words prints the list of events, whose indexes can then be typed in place of names.
 */
#include "player/commands/EventCommands.h"

#include <fmt/format.h>

#include <algorithm>

#include "devtools/ConsoleManager.h"
#include "devtools/commandTables.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "platform/base/random.h"
#include "platform/util/Cc.h"
#include "player/config/GameConfig.h"
#include "player/events/GameEventsManager.h"
#include "player/user/User.h"

namespace game::devtools {

using player::UserGameEvent;

namespace {

enum class EventKinds { All, Tournaments };

player::GameEventsManager& userEvents() {
    return player::User::instance().events();
}

// Both the printed list and the lookup of an index come from here, so the order must be the same
// on each call. Indexes belong to one kind: with events A, B and C where only C is a tournament, C
// is 2 in the full list and 0 in the tournament list.
std::vector<std::string> eventNames(EventKinds kinds) {
    const player::GameEventConfig& config = player::GameConfig::instance().events;
    std::vector<std::string> names;
    for (const auto& definition : config.taskArray()) {
        if (kinds == EventKinds::All || config.getEventByName(definition->name)->isTournamentEvent()) {
            names.push_back(definition->name);
        }
    }
    return names;
}

// A null event, one the user does not have, gives an empty text. Finished takes precedence over
// completed when both hold. An active event without a counter is shown as 0/0.
std::string describeProgress(const UserGameEvent* event) {
    if (!event) {
        return "";
    }
    if (event->finished() || event->completed()) {
        return event->finished() ? "  |  finished" : "  |  completed";
    }
    const player::UserTaskCounter* const counter = event->firstCounter();
    return fmt::format("  |  active  |  {}/{}", counter ? counter->value : 0, counter ? counter->config.value : 0);
}

void printEvents(std::string_view syntax, EventKinds kinds) {
    Cc::warn(fmt::format("SYNTAX: \n{}\nLIST OF AVAILABLE {}EVENTS: ", syntax,
                         kinds == EventKinds::Tournaments ? "TOURNAMENT " : ""));
    const std::vector<std::string> names = eventNames(kinds);
    size_t longest = 0;
    for (const std::string& name : names) {
        longest = std::max(longest, name.size());
    }
    for (size_t index = 0; index < names.size(); ++index) {
        Cc::warn(fmt::format("{:<2} : {:{}}{}", index, names[index], longest,
                             describeProgress(userEvents().getEvent(names[index]).get())));
    }
}

using NamedEventHandler = std::function<void(const std::string& name, const Arguments&)>;

/// A handler whose first word is an event's name or its index in the list that is printed when there is no word.
Command::Handler withEventName(std::string_view syntax, EventKinds kinds, NamedEventHandler handler) {
    // Captures the syntax text as a view, so it must outlive the handler; the callers pass
    // literals.
    return [=](const Arguments& arguments) {
        if (arguments.empty()) {
            printEvents(syntax, kinds);
            return;
        }
        const std::vector<std::string> names = eventNames(kinds);
        const int index = arguments.integer(1);
        // Converting the number back to text must reproduce the word, so 3 is an index while 03
        // and 3abc are treated as names. Negative numbers and those past the end also become
        // names, and then fail the check below.
        const bool isIndex = std::to_string(index) == arguments.word(1) && index >= 0 && index < std::ssize(names);
        const std::string name = isIndex ? names[index] : arguments.word(1);
        // Guarantees the handler a name from the list of this kind, so tournament commands refuse
        // ordinary events. startEvent() relies on it when it dereferences the configured event.
        if (std::ranges::count(names, name) == 0) {
            Cc::warn(fmt::format("Error, event '{}' was not found!", name));
        } else {
            handler(name, arguments);
        }
    };
}

/// Like withEventName(), for an event that the user must have.
Command::Handler withUserEvent(std::string_view syntax, EventKinds kinds,
                               void (*handler)(UserGameEvent&, const Arguments&)) {
    return withEventName(syntax, kinds, [=](const std::string& name, const Arguments& arguments) {
        if (const Ref<UserGameEvent> event = userEvents().getEvent(name)) {
            handler(*event, arguments);
        } else if (kinds == EventKinds::Tournaments) {
            Cc::warn(fmt::format("Error, event '{}' is not started for the user!", name));
        } else {
            Cc::warn(fmt::format("Error, userEvent '{}' was not found!", name));
        }
    });
}

void startEvent(const std::string& name, const Arguments&) {
    userEvents()._debugCheatStart(*player::GameConfig::instance().events.getByName(name));
}

// Adds the delta to the first counter only. Progress is checked even if the event has no counters.
void progressEvent(UserGameEvent& event, const Arguments& arguments) {
    Cc::warn(fmt::format("UserEvent '{}' + {}", event.name(), arguments.integer(2)));
    if (!event.counters().empty()) {
        event.counters().front().addValue(arguments.integer(2));
    }
    userEvents().checkProgress(event, true);
}

void expireEvent(UserGameEvent& event, const Arguments&) {
    Cc::warn(fmt::format("UserEvent '{}'", event.name()));
    // Goes through the event's own record so that the other fields are read back along with the
    // new end time. The progress check has to follow parse(), or it would still see the old one.
    Value record = event.toDictionary();
    record.set("endTime", 1);
    event.parse(record);
    userEvents().checkAllProgress();
}

void requestLeaderboard(UserGameEvent& event, const Arguments&) {
    Cc::warn(fmt::format("\n\nEvent name = {}\nlbId = {}\n\n", event.name(), event.lbId()));
    ConsoleManager::send(make<player::MethodEventLeaderBoard>(event));
}

void addLeaderboardUser(UserGameEvent& event, const Arguments& arguments) {
    if (!arguments.has(2)) {
        Cc::warn("Error, userID is required!\nSYNTAX: \n> eventLeaderAddUser  event_name|index  userID  scores");
        return;
    }
    const int userId = arguments.integer(2);
    // Without a third word the score is a random one from randomInt(1, 100); the line logged below
    // shows which value was sent.
    const int scores = arguments.integer(3, randomInt(1, 100));
    Cc::warn(fmt::format("\n\nEvent name = {}\nlbId = {}\nuserId = {}\nscores = {}\n\n", event.name(), event.lbId(),
                         userId, scores));
    ConsoleManager::send(make<farm::MethodUserCheat>(
        "addUserScoresToEventLb", Value::map({{"eventLBId", event.lbId()}, {"scores", scores}, {"userId", userId}})));
}

}  // namespace

Commands eventCommands() {
    constexpr EventKinds ALL = EventKinds::All;
    constexpr EventKinds TOURNAMENTS = EventKinds::Tournaments;
    return {
        {"eventStart es", "[event]", withEventName("> eventStart event_name|index", ALL, startEvent)},
        {"eventProgress ep", "[event] [#delta]",
         withUserEvent("> eventProgress event_name|index delta", ALL, progressEvent)},
        {"eventExpire ee", "[event]", withUserEvent("> eventExpire event_name|index", ALL, expireEvent)},
        {"eventLeader", "[event]", withUserEvent("> eventLeader event_name|index", TOURNAMENTS, requestLeaderboard)},
        {"eventLeaderAddUser", "[event] [#userId] [#scores]",
         withUserEvent("> eventLeaderAddUser  event_name|index  userID  [scores]", TOURNAMENTS, addLeaderboardUser)},
    };
}

}  // namespace game::devtools
