/*
 * Turns a replay text into level settings and a sorted list of steps, and copies the settings into
 * a field builder. The text is cut at semicolons and then at commas; the first entry is read by
 * position as the configuration, the others as steps. A step that fails a check is logged and left
 * out, and parsing goes on with the next.
 */
#include "match3/replay/PlayReplayParams.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>
#include <ranges>

#include "match3/levels/FieldBuilderDO.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

// The parts are views into the text, so they must not outlive it. Neighbouring separators give an
// empty part, but an empty text gives no parts at all.
std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (const auto part : std::views::split(text, separator)) {
        parts.emplace_back(part.begin(), part.end());
    }
    return parts;
}

std::vector<double> numbersIn(std::string_view entry) {
    std::vector<double> numbers;
    // An unreadable field becomes 0 instead of being dropped, so the fields after it keep their
    // positions.
    std::ranges::transform(split(entry, ','), std::back_inserter(numbers),
                           [](std::string_view field) { return parseNumber(field).value_or(0); });
    return numbers;
}

/// The least number of arguments that each kind of step needs.
size_t fewestArguments(ReplayCode code) {
    // Indexed by code. Codes start at 1, so the first element only fills the place of 0.
    constexpr size_t FEWEST[] = {0, 3, 3, 1, 2, 2, 2, 0, 1, 1};
    return FEWEST[static_cast<size_t>(code)];
}

/// Whether the codes for a direction or a booster in the step's arguments are known ones.
bool namesWhatIsKnown(const ReplayStep& step) {
    // Reading these arguments relies on parseStep having checked their number first.
    if (step.code == ReplayCode::SWAP) {
        return ReplayCodes::getDirectionByName(toInt(step.arguments[2]));
    }
    return step.code != ReplayCode::BOOSTER_START || !ReplayCodes::getBoosterName(toInt(step.arguments[0])).empty();
}

std::optional<ReplayStep> parseStep(std::string_view entry) {
    std::vector<double> numbers = numbersIn(entry);
    const int code = numbers.empty() ? 0 : toInt(numbers.front());
    if (code < 1 || code > 9) {
        return {};
    }
    ReplayStep step;
    step.code = static_cast<ReplayCode>(code);
    // The tail is what follows the arguments: end, start and cycles for a swipe, frame and cycles
    // for the rest. In "1,3,5,4,1,812,4" the tail is 812 and 4, the arguments are 3, 5, 4, 1, and
    // both frames are 812.
    const size_t tail = step.code == ReplayCode::SWIPE ? 3 : 2;
    // One for the code, then arguments and tail: a swap needs at least 1 + 3 + 2 = 6 numbers.
    if (numbers.size() < 1 + fewestArguments(step.code) + tail) {
        return {};
    }
    step.frame = toInt(numbers[numbers.size() - 2]);
    step.endFrame = toInt(numbers[numbers.size() - tail]);
    const bool isInTime =
        step.frame >= 0 && step.frame <= step.endFrame && step.endFrame <= PlayReplayParams::LAST_FRAME;
    step.arguments.assign(numbers.begin() + 1, numbers.end() - static_cast<std::ptrdiff_t>(tail));
    return isInTime && namesWhatIsKnown(step) ? std::optional(std::move(step)) : std::nullopt;
}

}  // namespace

PlayReplayParams::PlayReplayParams(std::string_view text) {
    if (text.empty()) {
        return;
    }
    const std::vector<std::string_view> entries = split(text, ';');
    std::vector<double> config = numbersIn(entries.front());
    // Index 18 is the highest one read below, so a short configuration is filled up with zeros.
    // indexByBoosters then becomes 0; its default of -1 survives only an empty text.
    config.resize(std::max<size_t>(config.size(), 19));

    level = toInt(config[0]);
    testAB = toInt(config[1]);
    seed = toInt(config[2]);
    loseCount = toInt(config[3]);
    levelVersion = toInt(config[4]);
    reload = config[11] > 0;
    indexByBoosters = toInt(config[12]);
    loseAttempts = toInt(config[13]);
    freezeAttempts = toInt(config[14]);

    constexpr std::pair<size_t, const char*> START_BOOSTERS[] = {
        {5, "makeSuper"},          {6, "makeIceCream"},         {7, "explodeSquare"}, {8, "makeSuper_video"},
        {9, "makeIceCream_video"}, {10, "explodeSquare_video"}, {15, "makeLine"},     {16, "makeBomb"},
        {17, "makeLine_video"},    {18, "makeBomb_video"},
    };
    for (const auto& [field, name] : START_BOOSTERS) {
        if (config[field] > 0) {
            startBoosters.emplace_back(name);
        }
    }

    for (const std::string_view entry : entries | std::views::drop(1)) {
        if (std::optional<ReplayStep> step = parseStep(entry)) {
            replaySteps.push_back(std::move(*step));
        } else {
            Cc::warn(fmt::format("ReplayPlayer leaves out \"{}\"", entry.substr(0, 100)));
        }
    }
    // Steps with the same frame must keep their order in the text, hence the stable sort. A swipe
    // is placed by the frame in which it began.
    std::ranges::stable_sort(replaySteps, {}, &ReplayStep::frame);
}

void PlayReplayParams::applyTo(FieldBuilderDO& builderDO, int churnBonusMoves) const {
    builderDO.replaySeed = seed;
    builderDO.reload = reload;
    builderDO.loseStreak = loseCount;
    builderDO.loseAttempts = loseAttempts;
    builderDO.freezeAttempts = freezeAttempts;
    builderDO.indexByBoosters = indexByBoosters;
    builderDO.selectedStartBoosters = startBoosters;
    // The passed number counts only if the recorded lose streak equals ALL_HELP. Otherwise the
    // builder's value is cleared, whatever it was.
    builderDO.churnBonusMoves = loseCount == FieldBuilderDO::ALL_HELP ? std::optional(churnBonusMoves) : std::nullopt;
}

}  // namespace game::match3
