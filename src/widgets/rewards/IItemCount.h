#pragma once

#include <string>

#include "display/tree/DisplayObject.h"

namespace game::widgets {

/// How an amount is written: "x3" for boosters and collections, a duration for lives, "50%", or the plain number.
enum class CountType { Auto, Default, Booster, Collection, Life, Percent };

/// A widget that shows a reward, and from which the reward can fly to the panels.
class IItemCount {
public:
    virtual ~IItemCount() = default;
    virtual display::DisplayObject& asDisplayObject() = 0;

    /// The name of the reward or goal.
    const std::string& iconName() const { return _iconName; }
    int count() const { return _count; }

protected:
    static std::string countText(int count, CountType type);

    std::string _iconName;
    int _count = 0;
};

}  // namespace game::widgets
