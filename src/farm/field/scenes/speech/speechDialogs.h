// What the scenes of a speech need of its dialogs, which lie in a higher module.
#pragma once

#include "display/tree/Event.h"
#include "player/speech/ScenarioData.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::farm {

class SpeechDialogParam : public Object {
public:
    explicit SpeechDialogParam(player::ScenarioData::Steps lines) : queueSpeak(std::move(lines)) {}

    /// The lines, of which the first names the characters on both sides.
    player::ScenarioData::Steps queueSpeak;
};

/// The dialog in which characters talk. It never closes by itself.
class ISpeechDialog {
public:
    /// Dispatched on the dialog: with true when the player skips the speech, with false after the last line.
    inline static const display::EventType CLOSING = "closing";

    /// Goes on with other lines.
    virtual void initializeSpeech(const SpeechDialogParam& param) = 0;

protected:
    ~ISpeechDialog() = default;
};

/// A dialog that covers the screen with a message. It calls the callback of its parameters when it has faded in.
class IScreenFadeDialog {
public:
    virtual void fadeOut(Delegate<void()> onComplete) = 0;

protected:
    ~IScreenFadeDialog() = default;
};

inline constexpr shell::DialogKey<SpeechDialogParam> SPEECH_DIALOG{"MetaSpeak"};
inline constexpr shell::DialogKey<shell::DialogWindowParams> SCREEN_FADE_DIALOG{"PopupScreenFade"};

}  // namespace game::farm
