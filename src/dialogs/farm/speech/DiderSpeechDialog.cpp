/*
 * Plays a queue of spoken lines. initialize() takes the lock on the dialog queue, wires the
 * buttons and passes the parameters to initializeSpeech(), which can be called again with further
 * lines. nextSpeak() shows one line on portraits, task card and farm, then sets a timer for the
 * next; taps lead to the same method. At the end of the queue or on a skip the dialog only
 * dispatches CLOSING, and stays open until its listener closes it or gives it more lines.
 */
#include "dialogs/farm/speech/DiderSpeechDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/BuilderState.h"
#include "farm/field/objects/MetaCharacter.h"
#include "platform/tween/Delayed.h"
#include "services/text/T.h"
#include "ui/dialogs/DialogManager.h"

namespace game::dialogs {

using display::Event;
using player::CharacterDO;
using player::ScenarioStepItem;
using services::T;

namespace {

// Gives null while there is no farm state or it is not yet initialized. The callers then leave out
// the camera and the marks, and the conversation goes on without them.
farm::BuilderState* farmUnderSpeech() {
    farm::BuilderState* const state = farm::BuilderState::instance();
    return state && state->initialized() ? state : nullptr;
}

}  // namespace

const ClassInfo& DiderSpeechDialog::info() {
    using Self = DiderSpeechDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DiderSpeechDialog")
                                      .bind(&Self::_buttonSkip, "DialogBlock.ButtonSkip")
                                      .bind(&Self::_buttonNext, "DialogBlock.ButtonNext")
                                      .bind(&Self::_clickZone, "DialogBlock.ClickZone")
                                      .bind(&Self::_actorText, "DialogBlock.tfText")
                                      .bind(&Self::_taskBlock, "NewTaskBlock")
                                      .bind(&Self::_emotionsLeft, "DialogBlock.CharacterEmotions_left")
                                      .bind(&Self::_emotionsRight, "DialogBlock.CharacterEmotions_right");
    return info;
}

void DiderSpeechDialog::construct() {
    DialogWindowScenery::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates(ui::TemplateVariants::both("templateMetagameDialogs", assets::CoreLoaderBase::UI));
}

void DiderSpeechDialog::initialize() {
    _queueLock = ui::DialogManager::getInstance().addLockShow();
    _buttonNext->setLabel(T::domainText("common", "continue"));
    _buttonNext->addEventListener(Event::TRIGGERED, {this, &DiderSpeechDialog::onTextClicked});
    _clickZone->addEventListener(Event::TRIGGERED, {this, &DiderSpeechDialog::onTextClicked});
    _buttonSkip->setLabel(T::domainText("common", "skip"));
    _buttonSkip->addEventListener(Event::TRIGGERED, {this, &DiderSpeechDialog::onSkip});
    initializeSpeech(params(farm::SPEECH_DIALOG));
}

void DiderSpeechDialog::close() {
    // Without this the timer of the current line could still fire and move a closing dialog on to
    // its next line.
    tween::Delayed::killCallsTo(this, &DiderSpeechDialog::nextSpeak);
    DialogWindowScenery::close();
    _queueLock.release();
}

void DiderSpeechDialog::dispose() {
    // Covers a dialog that is disposed of without its closing tween having ended. The same goes
    // for the lock below, which close() would otherwise have released.
    releaseBlocker();
    DialogWindowScenery::dispose();
    _queueLock.release();
}

// The veil, which all dialogs share, hardly darkens the farm while this one holds it.

void DiderSpeechDialog::createBlocker() {
    constexpr float FAINT = 0.05F;
    _clickBlocker = ui::BlockerManager::getInstance().createBlocker(FAINT);
    _clickBlocker.setMaxAlpha(FAINT);
}

void DiderSpeechDialog::releaseBlocker() {
    // The limit is raised again before the handle is given up. Left at 0.05, it would keep the
    // shared veil faint for the dialogs that follow.
    _clickBlocker.setMaxAlpha(0.7F);
    _clickBlocker.destroy();
}

void DiderSpeechDialog::completeTweenClose() {
    releaseBlocker();
    DialogWindowScenery::completeTweenClose();
}

// The characters.

/// The pattern is a path below the block, with {} for the side's suffix.
template <class Element>
Element& DiderSpeechDialog::partOf(const Side& side, std::string_view pattern) {
    // For the left side, "BlockName{}.tfName" becomes "DialogBlock.BlockName_left.tfName". An
    // element that is missing or of another type than Element throws, so a faulty template shows
    // itself at once.
    const std::string path = "DialogBlock." + fmt::format(fmt::runtime(pattern), side.suffix);
    auto* const element = dynamic_cast<Element*>(getElement(path));
    return element ? *element : throw std::runtime_error("The speech dialog's template lacks " + path);
}

void DiderSpeechDialog::placeCharacters(Side& side, const Value& list) {
    // A null list leaves the side as it was, and so does the same list again, which spares
    // rebuilding the portraits. The exchange stores the new text while comparing the old one.
    if (!list.isNull() && std::exchange(side.characters, list.toText()) != list.toText()) {
        // The exchange empties side.portraits before the new ones are made, which the choice of
        // container below depends on.
        for (const Ref<SpeechPortrait>& portrait : std::exchange(side.portraits, {})) {
            portrait->removeFromParent(true);
        }
        for (const CharacterDO& character : ScenarioStepItem::getCharactersArrayFromString(side.characters)) {
            // The heroine's pictures look to the right, and all others to the left.
            const bool isMirrored = &side == &_left && character.id != player::DovizudivGameConstants::mainCharacter.id;
            const auto portrait = make<SpeechPortrait>(character, isMirrored);
            // The first portrait gets a container of its own, and all later ones go into the
            // second. With three characters, the second and third share it.
            partOf(side, side.portraits.empty() ? "ContainerImage{}" : "ContainerImageSecond{}").addChild(portrait);
            side.portraits.push_back(portrait);
        }
        if (!side.portraits.empty()) {
            showName(side, side.portraits.front()->character());
        }
    }
    // Runs for an unchanged list too, so a side that has never had a portrait does not show an
    // empty name plate.
    partOf(side, "BlockName{}").setVisible(!side.portraits.empty());
}

void DiderSpeechDialog::showName(const Side& side, const CharacterDO& character) {
    partOf<display::TextField>(side, "BlockName{}.tfName").setText(T::text(character.name));
}

void DiderSpeechDialog::showSpeakers(const ScenarioStepItem& line, const Characters& speakers) {
    for (const Side* side : {&_left, &_right}) {
        bool hasSpeaker = false;
        for (const Ref<SpeechPortrait>& portrait : side->portraits) {
            const bool speaks = std::ranges::count(speakers, portrait->character().id, &CharacterDO::id) > 0;
            if (speaks) {
                portrait->setEmotion(line.text("emotionArt"));
                hasSpeaker = true;
            }
            // nextSpeak() raises _curSpeak only after this call, so it is still 0 for the first
            // line of a speech. The portraits then take their state at once, and change with an
            // animation from the second line on.
            portrait->setSpeaking(speaks, /*animate=*/_curSpeak > 0);
        }
        partOf<DisplayObject>(*side, "SpeechCorner{}").setVisible(hasSpeaker);
    }
    const bool isRight = line.isOnTheRight();
    // A line without speakers keeps the name shown before. With several, the plate on the line's
    // side shows the first.
    if (!speakers.empty()) {
        showName(isRight ? _right : _left, speakers.front());
    }
    const bool hasIdea = line.text("emotionIdea") == "true" || line.text("emotionIdea") == "1";
    (isRight ? _emotionsLeft : _emotionsRight)->show(false, "");
    (isRight ? _emotionsRight : _emotionsLeft)->show(hasIdea, line.text("emotionMark"));
}

void DiderSpeechDialog::markOnTheFarm(const Characters& speakers) {
    farm::BuilderState* const state = farmUnderSpeech();
    // Marks need a farm that is active as well as initialized, which is stricter than the
    // condition for moving the camera.
    if (!state || !state->active()) {
        return;
    }
    for (const CharacterDO& speaker : speakers) {
        _marked.insert(speaker.name);
    }
    for (const std::string_view name : _marked) {
        if (const Ref<farm::MetaCharacter> character = state->getField()->getOrCreateCharacter(name)) {
            character->emotionIndication(std::ranges::count(speakers, name, &CharacterDO::name) > 0);
        }
    }
}

// The lines.

void DiderSpeechDialog::initializeSpeech(const farm::SpeechDialogParam& param) {
    // The new lines replace the old queue. The two sides are set up from the first line alone, so
    // character lists on later lines have no effect.
    _lines = param.queueSpeak;
    _curSpeak = 0;
    if (!_lines.empty()) {
        placeCharacters(_left, _lines.front().params["characterLeft"]);
        placeCharacters(_right, _lines.front().params["characterRight"]);
    }
    nextSpeak();
}

void DiderSpeechDialog::nextSpeak() {
    constexpr double SECONDS_PER_LINE = 20;
    // A tap can get here before the timer does. Were the old timer left running, it would cut the
    // next line short: after a tap at 15 seconds, that line would have only 5.
    tween::Delayed::killCallsTo(this, &DiderSpeechDialog::nextSpeak);
    // An empty queue ends here as well, without a line having been shown.
    if (_curSpeak >= _lines.size()) {
        dispatchClosing(false);
        return;
    }
    const ScenarioStepItem& line = _lines[_curSpeak];
    const Characters speakers = ScenarioStepItem::getCharactersArrayFromString(line.text("tag"));
    _taskBlock->setSpeakItem(line);
    if (farm::BuilderState* const state = farmUnderSpeech()) {
        state->scrollToPlace(line.text("camera"), /*animate=*/true);
    }
    showSpeakers(line, speakers);
    markOnTheFarm(speakers);
    _actorText->animateShowText(T::text(line.text("textId")), 3, 0.02);
    ++_curSpeak;
    // The time runs from the start of the line and includes the typing. A tap that only finishes
    // the typing does not start it anew.
    tween::Delayed::call(SECONDS_PER_LINE, this, &DiderSpeechDialog::nextSpeak);
}

void DiderSpeechDialog::onTextClicked(Event& /*event*/) {
    if (_actorText->isShowingText()) {
        _actorText->finishShowText();
    } else {
        nextSpeak();
    }
}

void DiderSpeechDialog::dispatchClosing(bool skipAll) {
    // With no speakers given, nobody counts as speaking, so the marks are turned off. This comes
    // before the event, whose listener may close the dialog.
    markOnTheFarm({});
    dispatchEventWith(CLOSING, false, skipAll);
}

}  // namespace game::dialogs
