/*
 * Indexes the story's records once, in the constructor, by trigger and level, and answers each
 * later query from that map. A location's story is put together by asking the map for both
 * triggers of each of its levels, so its pages follow the levels whatever the order of the list.
 */
#include "player/config/ScenarioProcessor.h"

#include "match3/levels/LocationManager.h"
#include "player/checkedEntries.h"

namespace game::player {

ScenarioProcessor::ScenarioProcessor(const Value& list) {
    for (const Value& record : list.items()) {
        const Value& data = record["data"];
        const StorylineItem page{.level = intEntry(record, "level", 0),
                                 .text = record["translationId"].asString(),
                                 .trigger = record["trigger"].asString(),
                                 .taskId = data["taskId"].isNull() ? "" : data["taskId"].toText(),
                                 .title = data["title"].asString(),
                                 .personage = data["personage"].isNull() ? "" : data["personage"].toText()};
        // Assigning through the index lets a later record replace an earlier one with the same
        // key; emplace would keep the first.
        _pages[{page.trigger, page.level}] = std::make_shared<StorylineItem>(page);
    }
}

std::vector<ScenarioProcessor::Page> ScenarioProcessor::getStoryLine(int location) const {
    const auto data = match3::LocationManager::getInstance().getLocationById(location);
    std::vector<Page> pages;
    // A location that doesn't exist skips the loop and so gives an empty list. The last level is
    // included: a location from 5 to 7 looks up levels 5, 6 and 7, for at most six pages.
    for (int level = data->levelBegin(); data->exist && level <= data->levelEnd(); ++level) {
        for (const Page& page : {getLevelCompleteScenario(level), getLevelSelectScenario(level)}) {
            if (page) {
                pages.push_back(page);
            }
        }
    }
    return pages;
}

ScenarioProcessor::Page ScenarioProcessor::find(const std::string& trigger, int level) const {
    // Looks up without the index operator, which would add a null page for each level that has
    // none.
    const auto found = _pages.find({trigger, level});
    return found == _pages.end() ? nullptr : found->second;
}

}  // namespace game::player
