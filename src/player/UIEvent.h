#pragma once

#include "platform/events/Event.h"

namespace game::player {

/// A notice from one part of the user interface to the others. Only the types that name a payload carry one.
class UIEvent : public events::Event {
public:
    // Raised on the repository.

    /// A farm scenario finished its speech. Payload: the trigger.
    static constexpr const char* SPEECH_COMPLETE = "speechComplete";

    // Raised on the shared dispatcher.

    /// Payload: the booster's name.
    static constexpr const char* BOOSTER_DIALOG_SUCCESS_BUY = "boosterDialogSuccesBuy";
    static constexpr const char* ARROW_SHOWED = "arrowShowed";
    static constexpr const char* ARROW_HIDED = "arrowHided";
    static constexpr const char* FREEZE_SCROLL_CONTROLLERS = "freezeScrollControllers";
    static constexpr const char* UNFREEZE_SCROLL_CONTROLLERS = "unfreezeScrollControllers";
    static constexpr const char* SHOW_RETURN_ARROW = "showReturnArrow";
    /// Payload: the collection.
    static constexpr const char* COLLECTION_SHOW_ARROWS = "colectionShowArrows";
    static constexpr const char* STYLES_PANEL_SHOWN = "stylesPanelShown";
    static constexpr const char* STYLES_PANEL_IDLE_IN = "stylesPanelIdleIn";
    static constexpr const char* STYLES_PANEL_CANCELED = "stylesPanelCanceled";
    static constexpr const char* STYLES_PANEL_CONFIRMED = "stylesPanelConfirmed";
    static constexpr const char* STYLES_PANEL_PICKED = "stylesPanelPicked";
    static constexpr const char* FIELD_PANEL_SHOWN = "fieldPanelShoved";
    /// Payload: the speech data.
    static constexpr const char* SPEECH_TRIGGERED = "speechTriggered";
    /// Payload: the trigger that has no speech.
    static constexpr const char* NO_SPEECH_TRIGGERED = "noSpeechTriggered";
    static constexpr const char* EMPTY_SCENARIO = "emptyScenario";
    /// The network has taken a message to friends, or hasn't. Payload: whether it has.
    static constexpr const char* FRIENDS_MESSAGE_ANSWERED = "friendsMessageAnswered";

    explicit UIEvent(std::string type, const Value& data = {}) : Event(std::move(type), false, false, data) {}
};

}  // namespace game::player
