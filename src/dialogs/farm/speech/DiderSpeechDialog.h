#pragma once

#include <set>
#include <string>
#include <vector>

#include "dialogs/farm/speech/DiderSpeechTaskBlock.h"
#include "dialogs/farm/speech/SpeechEmotions.h"
#include "dialogs/farm/speech/SpeechPortrait.h"
#include "farm/field/scenes/speech/speechDialogs.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/UITextField.h"

namespace game::dialogs {

/// A conversation on the farm: portraits on a left and a right side, and a box in which each line types itself. A tap
/// finishes the typing or goes to the next line, which also comes by itself after a while. The scene that has opened
/// the dialog gives it further lines, or closes it.
class DiderSpeechDialog : public ui::DialogWindowScenery, public farm::ISpeechDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;
    void close() override;
    bool canAutoClose() const override { return false; }
    void initializeSpeech(const farm::SpeechDialogParam& param) override;

private:
    using Characters = std::vector<player::CharacterDO>;

    struct Side {
        /// What the names of its elements end with.
        const char* suffix;
        std::string characters = {};
        std::vector<Ref<SpeechPortrait>> portraits = {};
    };

    void initialize() override;
    void createBlocker() override;
    void releaseBlocker();
    void completeTweenClose() override;

    template <class Element = DisplayObjectContainer>
    Element& partOf(const Side& side, std::string_view pattern);
    void placeCharacters(Side& side, const Value& list);
    void showName(const Side& side, const player::CharacterDO& character);
    void showSpeakers(const player::ScenarioStepItem& line, const Characters& speakers);
    void markOnTheFarm(const Characters& speakers);

    void nextSpeak();
    void onTextClicked(display::Event& event);
    void onSkip(display::Event& /*event*/) { dispatchClosing(true); }
    void dispatchClosing(bool skipAll);

    ui::UIButton* _buttonSkip = nullptr;
    ui::UIButton* _buttonNext = nullptr;
    ui::UIButton* _clickZone = nullptr;
    ui::UITextField* _actorText = nullptr;
    DiderSpeechTaskBlock* _taskBlock = nullptr;
    SpeechEmotions* _emotionsLeft = nullptr;
    SpeechEmotions* _emotionsRight = nullptr;

    Side _left{"_left"};
    Side _right{"_right"};
    player::ScenarioData::Steps _lines;
    size_t _curSpeak = 0;
    /// The characters that have spoken, and so may have a mark on the field.
    std::set<std::string_view> _marked;
    Hold _queueLock;
};

}  // namespace game::dialogs
