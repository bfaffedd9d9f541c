#include "services/sound/Sounds.h"

namespace game::services {

const Sounds::Ids Sounds::COMBINATIONS = {"combination_01", "combination_02", "combination_03", "combination_04",
                                          "combination_05"};
const Sounds::Ids Sounds::NOTIFICATIONS = {"19_notification_01", "19_notification_02", "19_notification_03",
                                           "19_notification_04"};
const Sounds::Ids Sounds::NO_BOSS_CLAP_SOUNDS = {"19_notification_01", "19_notification_02", "19_notification_03",
                                                 "19_notification_04", "task_clap"};
const Sounds::Ids Sounds::STARS = {"", "star_received_1", "star_received_2", "star_received_3"};
const Sounds::Ids Sounds::MOTION_IDLE = {"motion_idle_1", "motion_idle_2", "motion_idle_3", "motion_idle_4",
                                         "motion_idle_5"};
const Sounds::Ids Sounds::GNOME = {"gnome_01", "gnome_02", "gnome_03", "gnome_04"};

const Sounds::Ids Sounds::COMMON_MOST_USED = {"click", "window_appears", "win"};
const Sounds::Ids Sounds::FIELD_MOST_USED = {"12_swap",
                                             "bomb_gem",
                                             "bonus_appear",
                                             "bonus_created",
                                             "single_gem_blow",
                                             "line_gem",
                                             "super_gem",
                                             "gem_fall",
                                             "19_notification_01",
                                             "19_notification_02",
                                             "19_notification_03",
                                             "19_notification_04",
                                             "combination_01",
                                             "combination_02",
                                             "combination_03",
                                             "combination_04",
                                             "combination_05"};

std::string Sounds::getCombinationSoundId(int index) {
    return index >= 1 && index <= std::ssize(COMBINATIONS) ? COMBINATIONS[static_cast<size_t>(index - 1)] : "";
}

}  // namespace game::services
