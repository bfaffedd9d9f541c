/*
 * Sorts the story pages of a location, works out how far the player may read and shows one page at
 * a time. initialize() sets _items and _location before it calls findLastIndex(), which reads
 * both, and the result limits _currentIndex. After that turn() moves the index and setContent()
 * shows the page it stands on, unless the parameters name one. The continue button and the escape
 * button take the same way out: report, save the setting, run the caller's callback, close.
 */
#include "dialogs/story/StorylineDialog.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>

#include "net/ApiConnector.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/commands/Methods.h"
#include "player/locations/LocationFactory.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

using display::Event;
using player::M3User;
using player::STORYLINE_DIALOG;
using player::StorylineItem;
using services::T;

namespace {

std::string taskLineOf(const StorylineItem& page) {
    // An empty id gives the general line, a whole number from 1 up goes into the numbered line,
    // and anything else is looked up as a text id. So "12" is a number, while "12a", "0" and "-3"
    // are text ids.
    if (page.taskId.empty()) {
        return T::domainText("common", "task2");
    }
    int number = 0;
    const char* const end = page.taskId.data() + page.taskId.size();
    // For digits too large for an int, from_chars reads to the end but leaves number at 0, so the
    // test for at least 1 turns these away as well.
    const bool isNumber = std::from_chars(page.taskId.data(), end, number).ptr == end && number >= 1;
    return isNumber ? T::domainText("common", "task", T::Params{page.taskId}) : T::text(page.taskId);
}

/// The name comes from the configuration and becomes part of a path.
bool isPictureName(std::string_view name) {
    // An empty name needs its own test, because all_of is true for it. "old_man-2" passes, while a
    // slash or a dot fails, so the name stays a single plain part of the path. The characters are
    // taken as unsigned because isalnum is undefined for negative values.
    return !name.empty() &&
           std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

}  // namespace

const ClassInfo& StorylineDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<StorylineDialog, DialogWindowScenery>("dialogs.StorylineDialog")
            .bind(&StorylineDialog::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&StorylineDialog::_tfChapter, "PopupCanvas.tfChapter")
            .bind(&StorylineDialog::_tfTask, "PopupCanvas.tfTask.tfTask")
            .bind(&StorylineDialog::_tfShow, "PopupCanvas.tfShow")
            .bind(&StorylineDialog::_scrollController, "PopupCanvas.TextStoryScrollBlock")
            .bind(&StorylineDialog::_tfText, "PopupCanvas.TextStoryScrollBlock.ScrollContainer.Content.tfText")
            .bind(&StorylineDialog::_containerAvatar, "PopupCanvas.ContainerStoryImg")
            .bind(&StorylineDialog::_buttonContinue, "PopupCanvas.ButtonContinue")
            .bind(&StorylineDialog::_buttonPrev, "PopupCanvas.ButtonPrev")
            .bind(&StorylineDialog::_buttonNext, "PopupCanvas.ButtonNext")
            .bind(&StorylineDialog::_buttonCheck, "PopupCanvas.TouchButtonCheck")
            .bind(&StorylineDialog::_cbHide, "PopupCanvas.CheckboxShow");
    return info;
}

void StorylineDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "StoryLineDialog";
    _blurBlocker = ui::BlockerManager::getInstance().createBlurBlocker();
    setTemplates(ui::TemplateVariants::both("PopupStoryline"));
}

void StorylineDialog::initialize() {
    const player::StorylineWindowParams& story = params(STORYLINE_DIALOG);
    // Without pages there is nothing for _currentIndex to point at, so the rest is left out, but
    // the caller still gets the callback. _items stays empty, which onPostResize() checks.
    if (story.items.empty()) {
        story.callback();
        close();
        return;
    }
    _items = story.items;
    std::ranges::stable_sort(_items, {}, [](const Ref<const StorylineItem>& page) {
        // False sorts before true, so within a level the LEVEL_COMPLETE pages come last, and the
        // stable sort keeps the given order among equals. Complete 5, start 5, complete 3 become
        // complete 3, start 5, complete 5.
        return std::pair(page->level, page->trigger == StorylineItem::LEVEL_COMPLETE);
    });
    _location = match3::LocationManager::getInstance().getLocationFromLevel(story.level)->location;
    _lastIndex = findLastIndex();
    // If no page may be read yet, _lastIndex is -1. The first page is shown all the same, and the
    // button for the next one stays hidden.
    _currentIndex = std::max(0, _lastIndex);
    _openTime = player::TimeUtil::getUTCTime();

    // The box asks not to show the story again, so it is the reverse of the stored flag.
    _cbHide->setChecked(!M3User::instance().showStoryline);
    _tfShow->setText(T::domainText("common", "dont_show_again"));
    _buttonContinue->setLabel(T::domainText("common", "continue"));
    _buttonContinue->addEventListener(Event::TRIGGERED, {this, &StorylineDialog::onCloseClick});
    _buttonPrev->addEventListener(Event::TRIGGERED, {this, &StorylineDialog::onPrevClick});
    _buttonNext->addEventListener(Event::TRIGGERED, {this, &StorylineDialog::onNextClick});
    _buttonCheck->addEventListener(Event::TRIGGERED, {this, &StorylineDialog::onCheckClick});
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->setHasClipRect(true);
    _scrollController->wheelStep = 10;
    _scrollController->horisontalScrollEnabled(false);
    _scrollController->setSpring(0.15F);
    setContent();
    fitCheckButton();
}

/// The last page that the player may read; -1 for none.
int StorylineDialog::findLastIndex() const {
    const player::StorylineWindowParams& story = params(STORYLINE_DIALOG);
    const int count = static_cast<int>(_items.size());
    // The limit by level applies to the last opened location alone. In another one all pages may
    // be read.
    if (_location != M3User::instance().findLastOpenedLocation()) {
        return count - 1;
    }
    if (story.storylineItem) {
        const auto given = std::ranges::find(_items, story.storylineItem);
        return given == _items.end() ? -1 : static_cast<int>(given - _items.begin());
    }
    // The first page at or past the given level sets the limit. With the pages 3, start 5 and
    // complete 5, level 5 gives index 1, level 4 gives 0 and level 2 gives -1. The LEVEL_COMPLETE
    // page of the given level itself stays closed. This relies on the order made in initialize().
    for (int i = 0; i < count; ++i) {
        if (_items[i]->level >= story.level) {
            return _items[i]->level == story.level && _items[i]->trigger == StorylineItem::LEVEL_START ? i : i - 1;
        }
    }
    return count - 1;
}

/// If the parameters name a page, the player can't turn to another one.
void StorylineDialog::setContent() {
    const Ref<const StorylineItem>& given = params(STORYLINE_DIALOG).storylineItem;
    const StorylineItem& page = given ? *given : *_items[_currentIndex];
    _tfTitle->setText(T::text(page.title));
    _tfText->setText(T::text(page.text));
    _tfTask->setText(taskLineOf(page));
    _tfChapter->setText(T::domainText("common", "chapter") + " " + std::to_string(_currentIndex + 1));
    _buttonPrev->setVisible(!given && _currentIndex > 0);
    _buttonNext->setVisible(!given && _currentIndex < _lastIndex);
    showAvatar();
    layOutText();
}

void StorylineDialog::showAvatar() {
    constexpr int SIZE = 260;
    const std::string& personage = _items[_currentIndex]->personage;
    // An empty or unsuitable name falls back to the picture named by the location's number.
    const std::string id = isPictureName(personage) ? personage : std::to_string(_location);
    updateIcon(player::LocationFactory::getLocationStoryAvatarPath(id), _containerAvatar,
               {.maxWidth = SIZE, .maxHeight = SIZE, .vAlign = "bottom"});
}

void StorylineDialog::layOutText() {
    // The text keeps its font size and grows in height instead, so the height measured below is
    // that of the whole text.
    _tfText->setAutoScale(false);
    _tfText->setAutoSize("vertical");
    _scrollController->updateScrollSize();
    // A short text is centred: a view of 300 and a text of 200 leave 100 to spare, so it starts at
    // 50. A text of 400 would start at -50, which max() turns into 0, so it begins at the top and
    // is scrolled.
    const float spare = _scrollController->viewPort().height - _tfText->height();
    _tfText->setY(std::max(0.0F, spare / 2));
    _scrollController->updateContentSize({0, 0, _tfText->width(), _tfText->height()});
    // Back to the start, or a new page would open where the last one was scrolled to.
    _scrollController->setPosition({});
}

/// The button over the check box and its text ends where the text does, which differs between languages.
void StorylineDialog::fitCheckButton() {
    const DisplayObject* const parent = _buttonCheck->parent();
    const float end = _tfShow->getBounds(parent).x + _tfShow->textBounds().right();
    const Rectangle button = _buttonCheck->getBounds(parent);
    // Stretches the button until its right edge meets the end of the text: from a left edge at
    // 100, a width of 200 and an end at 400, the scale grows by 300 / 200 = 1.5. It starts from
    // the current scale and bounds, so it can be repeated after each resize.
    _buttonCheck->setScaleX(_buttonCheck->scaleX() * (end - button.x) / button.width);
    // Scaling can move the left edge, so the bounds are measured again and the shift is taken
    // back.
    _buttonCheck->setX(_buttonCheck->x() + button.x - _buttonCheck->getBounds(parent).x);
}

void StorylineDialog::onPostResize(int /*width*/, int /*height*/) {
    // A resize may come before initialize() has filled the pages, when there is no text to lay
    // out.
    if (!_items.empty()) {
        layOutText();
        fitCheckButton();
    }
}

void StorylineDialog::turn(int pages) {
    // The inner max() is for a _lastIndex of -1, as clamp() needs an upper bound that is not below
    // the lower one.
    _currentIndex = std::clamp(_currentIndex + pages, 0, std::max(0, _lastIndex));
    ++_leafOverCount;
    setContent();
}

void StorylineDialog::updateVisibility(bool visible) {
    DialogWindowScenery::updateVisibility(visible);
    _blurBlocker.updateVisibility(visible);
}

// Closing.

bool StorylineDialog::onEscapeButtonClicked() {
    // A second press while the dialog is closing must not report or call back again.
    if (!closed()) {
        reportAndSaveSetting();
        params(STORYLINE_DIALOG).callback();
        close();
    }
    return true;
}

void StorylineDialog::reportAndSaveSetting() {
    const auto report = [this](const std::string& event, double value) {
        player::CategoryInterface::buttonClickState(event + player::M3Analytics::areaLocation(_location), {}, value);
    };
    // The difference is divided by 1000 and rounded: 12,400 is reported as 12, and 12,600 as 13.
    report("CatTime:", std::round((player::TimeUtil::getUTCTime() - _openTime) / 1000));
    if (_leafOverCount > 0) {
        report("CatScenarioLeafOver:", _leafOverCount);
    }
    // The exchange stores the new value and returns the old one, so the server call and the report
    // are made only if the player has changed the setting.
    if (const bool show = !_cbHide->checked(); std::exchange(M3User::instance().showStoryline, show) != show) {
        net::ApiConnector::getInstance().call(player::Methods::setShowStoryLine(show));
        report(show ? "CatScenarioShowedByUser:" : "CatScenarioHidedByUser:", 1);
    }
}

void StorylineDialog::closeTween() {
    // The blur goes before the closing tween starts, so it doesn't linger behind the dialog.
    _blurBlocker.destroy();
    DialogWindowScenery::closeTween();
}

void StorylineDialog::dispose() {
    // Repeated for a dialog that is disposed without a closing tween. After a normal close this is
    // the second call on the same blocker.
    _blurBlocker.destroy();
    DialogWindowScenery::dispose();
}

}  // namespace game::dialogs
