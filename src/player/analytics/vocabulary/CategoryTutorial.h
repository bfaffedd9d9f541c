#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// Reports the steps of the tutorials: of a level, of the map, and of the farm ("meta").
class CategoryTutorial : public Object {
public:
    static CategoryTutorial& getInstance();

    /// Step 0 marks the level's tutorial as started.
    static void sendLevelEvent(int level, int step, std::string_view description, double value = 1,
                               std::string_view type = {});
    static void sendMapEvent(std::string_view tutorialType, int step, std::string_view description, double value = 1);
    static void sendMetaEvent(std::string_view tutorialType, int step, std::string_view description, double value = 1);

    static void skipLevel(int level, int step);
    static void skipMap(std::string_view tutorialType, int step) { sendMapEvent(tutorialType, step, "MapSkip"); }
    static void skipMeta(std::string_view tutorialType, int step) { sendMetaEvent(tutorialType, step, "MetaSkip"); }

    static void startLevelEvent(int level);
    static void finishLevelEvent(int level);
    /// The player opens the mailbox of a location.
    static void sendMailboxEvent();
    static void sendCatEvent(std::string_view event, Value params);

    /// A level's tutorial is running; the report of the win ends it.
    bool started = false;
};

}  // namespace game::player
