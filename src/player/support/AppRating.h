#pragma once

#include "platform/context/AppContext.h"

namespace game::player {

/// Knows whether the player may be asked to rate the game: once in a run, once a day, and never after a rating.
class AppRating : public Object {
public:
    // Preferences.
    static constexpr const char* RATED = "rated";
    static constexpr const char* SHOWN_DATE = "app_rate_dialog_shown_date";
    static constexpr const char* SHOWN_COUNTER = "app_rate_dialog_shown_counter";

    static AppRating& getInstance() { return context::AppContext::getOrAdd<AppRating>(); }

    bool needToShowDialog() const;
    static void setRated();
    /// Notes that the dialog was closed or sent today. Returns whether that has happened more than three times.
    static bool increaseDialogCloseCounter();

    /// Set by the rating dialog.
    bool isShownedThisSession = false;
};

}  // namespace game::player
