#pragma once

#include <string>

#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {
struct FarmLeagueDO;
}
namespace game::match3 {
struct LocationData;
}
namespace game::player {
class GameEventData;
struct TaskDataGoal;
}  // namespace game::player

namespace game::widgets {

/// Shows one picture of a live event around its origin, each kind at its own size; a template scales it from there.
class UIEventIconConinater : public MetagameIconConinater {
public:
    // Paintings, 600 x 314. An event that names none, or has not begun, gets "locked.jpg".

    void drawEventTileBackground(const player::GameEventData& event, bool isComingSoon);
    void drawEventMainBackground(const player::GameEventData& event);
    /// The location may be null.
    void drawEventLocationBigPicture(const match3::LocationData* location);

    // Icons, 100 x 100; the tip is 130 x 130.

    /// The icon of the event's first goal; nothing where that has none.
    void drawEventGoalIcons(const player::GameEventData& event);
    /// For a goal that is collected on the board.
    void drawGoalIcon(const player::TaskDataGoal& goal);
    void drawEventTipIcon(const player::GameEventData& event);
    void drawEventRewardIconByName(const std::string& itemName);

    /// The emblem, 200 x 237; nothing for null and for a league without a title.
    void drawEventLeague(const farm::FarmLeagueDO* league);

private:
    void drawPainting(const std::string& file);
    void drawTexture(const char* atlas, const std::string& texture, Point size);
};

}  // namespace game::widgets
