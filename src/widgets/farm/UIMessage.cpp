/*
 * Puts a short text on the cursor layer, lets it rise and fade, and removes it. show() builds the
 * message, place() finds it a free spot on the screen, and a tween does the rest. An opening
 * dialog, a loading state or a tutorial message cuts this short through giveWay(). Messages don't
 * know each other: they share only the list of recent places in the context.
 */
#include "widgets/farm/UIMessage.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "assets/CoreLoaderBase.h"
#include "display/tree/Stage.h"
#include "display/tree/tweenProperties.h"
#include "flow/StateEvent.h"
#include "flow/tutorial/TutorialEvent.h"
#include "flow/views/DovizudivCloudsAnimation.h"
#include "platform/tween/Tween.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/time/TimeUtil.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::widgets {

namespace {

constexpr double MESSAGE_SECONDS = 2;

// Keeps times and rectangles, not the messages themselves, so the place of a message that gave way
// early stays taken until its time is up.
struct RecentMessages : Object {
    struct Place {
        double time;
        Rectangle bounds;
    };
    std::vector<Place> places;
};

}  // namespace

void UIMessage::show(std::string_view text, Point point, const DisplayObject* targetSpace,
                     std::string_view templateName) {
    constexpr float RISE = 50;
    if (flow::DovizudivCloudsAnimation::isShown()) {
        return;
    }
    const auto message = make<UIMessage>();
    message->setName("UIMessage");
    message->touchable = false;
    message->setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    message->buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, templateName));
    display::TextField& label = *message->getTextField("tfLabel");
    // The text goes in before alignPivot() and textBounds(), whose results depend on it.
    label.setText(text);
    message->alignPivot();

    DisplayObjectContainer& layer = *shell::ApplicationLayers::getInstance()->cursorLayer;
    message->place(layer.globalToLocal(targetSpace ? targetSpace->localToGlobal(point) : point), label.textBounds());
    layer.addChild(message);
    events::EventDispatcher& shared = player::M3Repository::getInstance().eventDispatcher();
    for (const std::string_view interruption : std::initializer_list<std::string_view>{
             shell::DialogEvent::OPEN_DIALOG, flow::StateEvent::STATE_LOAD, flow::TutorialEvent::MESSAGE}) {
        message->_interruptions.push_back(shared.listen(interruption, {message.get(), &UIMessage::giveWay}));
    }
    // QuadIn starts slowly, which keeps the text readable at first: halfway through the time it
    // has risen 12.5 of the 50 and is still at alpha 0.75.
    tween::to(message, MESSAGE_SECONDS, {{display::Y, message->y() - RISE}, {display::ALPHA, 0}})
        .delay(0.1)
        .ease(tween::Ease::QuadIn)
        .onComplete(message.get(), [raw = message.get()] { raw->removeFromParent(true); });
}

/// It would lie over the dialog, the lesson's character or the clouds, to which it doesn't belong.
void UIMessage::giveWay(events::Event& /*event*/) {
    constexpr double SECONDS = 0.2;
    // Dropped first, so that a second interruption can't start the fade again.
    _interruptions.clear();
    // The first tween also changes the alpha and removes the message at its end, so it must not
    // run beside the new one.
    tween::Tweens::killTweensOf(this);
    tween::to(this, SECONDS, {{display::ALPHA, 0}}).onComplete(this, [this] { removeFromParent(true); });
}

void UIMessage::showInTheMiddle(std::string_view text) {
    const display::Stage& stage = *display::Stage::globalStage;
    show(text, {static_cast<float>(stage.stageWidth) / 2, static_cast<float>(stage.stageHeight) / 2});
}

void UIMessage::place(Point point, const Rectangle& text) {
    constexpr float MARGIN = 10;
    constexpr float TOP_MARGIN = 60;
    const auto stageWidth = static_cast<float>(resizer().stageWidth());
    const auto stageHeight = static_cast<float>(resizer().stageHeight());
    // The point is the middle of the text. With a stage 800 wide and a text 200 wide, x = 50
    // becomes 110 and x = 790 becomes 690.
    point.x = std::min(stageWidth - MARGIN - text.width / 2, std::max(text.width / 2 + MARGIN, point.x));
    point.y = std::min(stageHeight - MARGIN - text.height / 2, std::max(text.height / 2 + TOP_MARGIN, point.y));

    // Several harvests or rewards at once speak one below the other.
    Rectangle bounds{point.x - text.width / 2, point.y - text.height / 2, text.width, text.height};
    std::vector<RecentMessages::Place>& recent = context::AppContext::getOrAdd<RecentMessages>().places;
    const double now = player::TimeUtil::localTimeSeconds();
    // The absolute difference also drops places that lie in the future after the clock was set
    // back, which would otherwise linger.
    std::erase_if(recent, [now](const auto& other) { return std::abs(now - other.time) >= MESSAGE_SECONDS; });
    // From top to bottom, one pass is enough. With texts 30 high, a third message at y = 100 moves
    // below the first to 130, and then below the second to 160.
    std::ranges::sort(recent, {}, [](const auto& other) { return other.bounds.y; });
    for (const RecentMessages::Place& other : recent) {
        // Where no room is left under the other message, the text overlaps it rather than leave
        // the screen.
        if (bounds.intersects(other.bounds) && other.bounds.bottom() + text.height < stageHeight) {
            bounds.y = other.bounds.bottom();
        }
    }
    recent.push_back({now, bounds});
    setX(point.x);
    setY(bounds.y + text.height / 2);
}

}  // namespace game::widgets
