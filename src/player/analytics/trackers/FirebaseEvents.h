/*
 * Gives the event names one spelling, which the callers share with the lists in FirebaseTracker
 * that decide what is sent only once. The texts are what the service receives, so changing one
 * starts a new event there.
 */
#pragma once

namespace game::player {

/// The names of the game's Firebase events; the service's recommended ones where one fits.
struct FirebaseEvents {
    FirebaseEvents() = delete;

    // Sent once per installation. The stored flag contains this text, so an installation that has
    // already sent the event would send it again under a new one.
    static constexpr const char* TUTORIAL_BEGIN = "tutorial_begin";
    static constexpr const char* TUTORIAL_COMPLETE = "tutorial_complete";
    static constexpr const char* EARN_VIRTUAL_CURRENCY = "earn_virtual_currency";
    static constexpr const char* POST_SCORE = "post_score";
    static constexpr const char* SELECT_CONTENT = "select_content";
    static constexpr const char* UNLOCK_ACHIEVEMENT = "unlock_achievement";
    static constexpr const char* MAILBOX_RECEIVED = "mailbox_received";
    static constexpr const char* COMPLETE_CONTENT = "complete_content";
    static constexpr const char* TUTORIAL_SKIP = "tutorial_skip";
    static constexpr const char* BOOSTER_USED = "booster_used";
    static constexpr const char* LIVE_BOUGHT = "live_bought";
    static constexpr const char* CANCEL_PAYMENT = "cancel_payment";
    // This click and the next two are sent at most once per run through sendEvent().
    static constexpr const char* SHOP_CLICK = "shop_click";
    static constexpr const char* PROMO_CLICK = "promo_click";
    static constexpr const char* GAMECHANGE_CLICK = "gamechange_click";
    static constexpr const char* BONUS_MOVES = "bonus_moves";
    // It is the list ONCE_EVENTS that makes this and FIRST_DIE happen once, not the callers.
    static constexpr const char* FIRST_LOSE = "first_lose";
    static constexpr const char* FIRST_DIE = "first_die";
    static constexpr const char* EVENT_START = "event_start";
    static constexpr const char* EVENT_COMPLETE = "event_complete";
    static constexpr const char* EVENT_VIDEOADS = "videoads_view";
    static constexpr const char* EVENT_LEVEL_UP = "level_up";
    static constexpr const char* EVENT_SPEND_VIRTUAL_CURRENCY = "spend_virtual_currency";
};

}  // namespace game::player
