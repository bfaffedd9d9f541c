/*
 * Turns a list of flying rewards into one line of text, written in the form of constructor calls.
 */
#include "widgets/rewards/RewardAnimationData.h"

#include <fmt/format.h>

namespace game::widgets {

std::string RewardAnimationData::debugStringArrray(std::span<const RewardAnimationData> list) {
    // Either end of a flight may be null and then gives an empty name.
    const auto nameOf = [](const Ref<display::DisplayObject>& object) { return object ? object->name() : ""; };
    std::vector<std::string> entries;
    for (const RewardAnimationData& data : list) {
        entries.push_back(fmt::format("new RewardAnimationData('{}', {}, null /*{}*/, null /*{}*/)", data.name,
                                      data.count, nameOf(data.startDisplayObject), nameOf(data.endDisplayObject)));
    }
    return fmt::format("[{}]", fmt::join(entries, ", "));
}

}  // namespace game::widgets
