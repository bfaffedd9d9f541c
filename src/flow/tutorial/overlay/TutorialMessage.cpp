/*
 * Shows a character with a speech bubble and finds a place for both. The template is built by the
 * first show(), which stores the settings, fills in the text and then calls updatePosition(). That
 * picks the settings for the present screen, turns their point into the parent's coordinates, and
 * pushes the result back onto the screen and off the overlay's holes. A click, a tap beside the
 * message and the timeout all end in click(), which leaves the message showing until hide().
 */
#include "flow/tutorial/overlay/TutorialMessage.h"

#include <algorithm>

#include "assets/CoreLoaderBase.h"
#include "board_view/cells/CellsLayer.h"
#include "flow/tutorial/TutorialEvent.h"
#include "flow/tutorial/overlay/fittedScale.h"
#include "platform/geom/findWayOut.h"
#include "platform/tween/Delayed.h"
#include "services/text/T.h"
#include "ui/elements/whenClicked.h"
#include "ui/templates/UIOrientation.h"

namespace game::flow {

const ClassInfo& TutorialMessage::info() {
    static const ClassInfo info = ClassInfo::of<TutorialMessage, UIConstructor>("flow.TutorialMessage")
                                      .bind(&TutorialMessage::_button, "TutorialMessageBlock.ButtonOk")
                                      .bind(&TutorialMessage::_icon, "TutorialIconCont")
                                      .bind(&TutorialMessage::_messageBlock, "TutorialMessageBlock")
                                      .bind(&TutorialMessage::_messageText, "TutorialMessageBlock.tfMessage");
    return info;
}

void TutorialMessage::createTemplate() {
    setName("TutorialMessage");
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, "TutorialMessage"));
    for (const char* character : {"FairyTutorial", "BobTutorial"}) {
        for (const bool entersFirst : {false, true}) {
            // The order gives `iconId` its meaning: 0 and 1 are the first character without and
            // with its entrance, 2 and 3 the second. Another id shows no character.
            _icon->addChild(_icons.emplace_back(make<TutorialIconAnimated>(character, entersFirst)));
        }
    }
    _icon->setX(0);
    _icon->setY(0);
    _icon->touchable = false;
    _messageText->touchable = false;
    ui::whenClicked(this, _button, [this] { click(); });
    onLangChanged();
}

void TutorialMessage::onLangChanged() {
    // The language may change before the first show(), when there is no button yet.
    if (_button) {
        _button->setLabel(services::T::domainText("tutorialMessage", "btnOk"));
    }
}

void TutorialMessage::show(std::string_view text, const player::TutorialActionDialogData& data,
                           Ref<DisplayObject> target, Delegate<void()> onClick, Ref<DisplayObject> grid) {
    if (!_button) {
        createTemplate();
    }
    _data = data;
    _target = std::move(target);
    _grid = std::move(grid);
    _onClick = std::move(onClick);
    _isLastTimeTimeOut = false;
    setVisible(true);
    _button->setVisible(static_cast<bool>(_onClick));
    _messageBlock->touchable = static_cast<bool>(_onClick);
    _messageText->setText(text);
    for (int id = 0; const Ref<TutorialIconAnimated>& icon : _icons) {
        icon->setVisible(id++ == data.iconId);
        if (icon->visible()) {
            icon->initialise();
        }
    }
    // Comes after the text and the button's visibility, since placing the bubble depends on both.
    updatePosition();
    eventDispatcher().dispatchEvent(TutorialEvent(TutorialEvent::MESSAGE));

    // The timer of an earlier message would otherwise end this one's first second too soon.
    _firstSecond.kill();
    _isNew = true;
    _firstSecond = tween::Delayed::call(1, this, [this] { _isNew = false; });
    _autoClose.kill();
    // A timeout needs a callback to run: 2500 with `onClick` clicks after 2.5 s, while 0 waits for
    // the player. The flag is set before click(), so the callback can already read it.
    if (data.timeoutMs >= 1 && _onClick) {
        _autoClose = tween::Delayed::call(data.timeoutMs / 1000.0, this, [this] {
            _isLastTimeTimeOut = true;
            click();
        });
    }
}

void TutorialMessage::hide() {
    _autoClose.kill();
    setVisible(false);
    // From here showed() is false and updatePosition() does nothing. The timeout flag is kept, so
    // it can still be asked for after hiding.
    _data.reset();
    _onClick = {};
    _target = _grid = nullptr;
}

void TutorialMessage::click() {
    _autoClose.kill();
    // Runs a copy, because the callback may call hide() or show(), which replace `_onClick` while
    // it is still running.
    Delegate<void()>{_onClick}();
}

void TutorialMessage::clickBeside() {
    if (!_isNew) {
        click();
    }
}

// Its place.

TutorialMessage::Layout TutorialMessage::layout() const {
    const player::TutorialActionDialogData& data = *_data;
    const bool isPortrait = ui::UIOrientation::isPortrait();
    const bool isPhone = ui::UIOrientation::isMobileTemplate();
    Layout result{{data.cellX, data.cellY}, data.direction, data.flip, data.scale};
    // On a phone these settings give the point in both orientations, but direction and flip only
    // in landscape. The portrait settings below then replace all three.
    if (data.landscape && isPhone) {
        result.point = {data.cellLX, data.cellLY};
        if (!isPortrait) {
            result.direction = data.directionL;
            result.flip = data.flipL;
        }
    }
    if (data.portrait && isPortrait) {
        result = {{data.cellPX, data.cellPY}, data.directionP, data.flipP, data.scale};
    }
    // The scale for the orientation counts even if the `portrait` or `landscape` flag is off, and
    // 0 means that there is none. In portrait, `scale` 100 with `scaleP` 80 gives 80, and with
    // `scaleP` 0 it gives 100.
    const int ownScale = isPortrait ? data.scaleP : isPhone ? data.scaleL : 0;
    result.scalePercent = ownScale > 0 ? ownScale : data.scale;
    return result;
}

Point TutorialMessage::placeOf(Point point) const {
    if (_target) {
        return parent()->globalToLocal(_target->localToGlobal(point));
    }
    if (_data->cellPivot && _grid) {
        return parent()->globalToLocal(
            _grid->localToGlobal(board_view::CellsLayer::getDiscretePoint(point.x, point.y)));
    }
    return point + Point{static_cast<float>(resizer().uiX()), static_cast<float>(resizer().uiY())};
}

void TutorialMessage::updatePosition() {
    if (!showed() || !parent()) {
        return;
    }
    // The order matters: the bounds used by the last two steps depend on the position, the scale
    // and the bubble's place. The event comes last, so that the skip button, which listens for it,
    // reads the final position.
    const Layout wanted = layout();
    const Point place = placeOf(wanted.point);
    setX(place.x);
    setY(place.y);
    setScale(fittedScale() * static_cast<float>(wanted.scalePercent) / 100);
    _icon->setScaleX(wanted.flip ? -1 : 1);
    placeBubble(wanted.direction);
    keepOnScreen();
    keepHolesFree();
    dispatchEventWith(display::Event::RESIZE);
}

void TutorialMessage::placeBubble(std::string_view direction) {
    // The bubble's top left corner lies this far from the point that the table below gives.
    constexpr Point CORNER{110, -60};
    // An unknown direction puts the bubble on the right. "TOP" lifts it 50 further to make room
    // for the button: its corner is at -220, -350 without one and at -220, -400 with it.
    const Point place = direction == "LEFT"     ? Point{-660, -54}
                        : direction == "BOTTOM" ? Point{-330, 170}
                        : direction == "TOP"    ? Point{-330, _button->visible() ? -340.0F : -290.0F}
                                                : Point{0, -54};
    _messageBlock->setX(place.x + CORNER.x);
    _messageBlock->setY(place.y + CORNER.y);
}

Rectangle TutorialMessage::visibleBounds() const {
    // The box is symmetrical about the origin, so flipping the character doesn't change it.
    constexpr Rectangle CHARACTER{-105, -120, 210, 240};
    Rectangle own = CHARACTER.unionWith(_messageBlock->bounds());
    return {x() + own.x * scaleX(), y() + own.y * scaleY(), own.width * scaleX(), own.height * scaleY()};
}

void TutorialMessage::keepOnScreen() {
    const float margin = 8 * scaleY();
    const auto shiftInto = [margin](float from, float to, int start, int size) {
        // On a screen from 0 to 1000 with a margin of 8, a box from 900 to 1050 shifts by -58 and
        // one from -20 to 300 by 28. If the box is too large for the screen, its left or top edge
        // wins.
        return std::max(static_cast<float>(start) + margin - from,
                        std::min(0.0F, static_cast<float>(start + size) - margin - to));
    };
    const Rectangle box = visibleBounds();
    setX(x() + shiftInto(box.x, box.right(), resizer().uiX(), resizer().uiWidth()));
    setY(y() + shiftInto(box.y, box.bottom(), resizer().uiY(), resizer().uiHeight()));
}

/// Where the target isn't where the lesson's author saw it.
void TutorialMessage::keepHolesFree() {
    const Rectangle screen{static_cast<float>(resizer().uiX()), static_cast<float>(resizer().uiY()),
                           static_cast<float>(resizer().uiWidth()), static_cast<float>(resizer().uiHeight())};
    // Moves the message only up or down. If no way out is found, it stays where it is, even over a
    // hole.
    setY(y() + findWayOut(visibleBounds(), _findHoles(), screen, Axis::Y).value_or(0));
}

}  // namespace game::flow
