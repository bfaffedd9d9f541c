/*
 * Builds the skip button, fades it in after a pause and keeps it in place. The place comes from
 * the action's settings for the present kind of screen, or else is the bottom right corner. The
 * button may stand relative to the message, so it places itself again whenever the message reports
 * a RESIZE, as well as when new settings arrive.
 */
#include "flow/tutorial/overlay/TutorialSkipBtn.h"

#include "assets/CoreLoaderBase.h"
#include "display/tree/tweenProperties.h"
#include "flow/tutorial/overlay/fittedScale.h"
#include "services/text/T.h"
#include "ui/elements/whenClicked.h"
#include "ui/templates/UIOrientation.h"

namespace game::flow {

void TutorialSkipBtn::construct() {
    UIConstructor::construct();
    setName("TutorialSkip");
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, "TutorialSkip"));
    // The callback is taken out before it runs, so a second click finds nothing to call.
    ui::whenClicked(this, getButton("ButtonSkip"), [this] { std::exchange(_callback, {})(); });
    _dialog->addEventListener(display::Event::RESIZE,
                              display::Listener::closure(this, [this](display::Event&) { updatePosition(); }));
    onLangChanged();
    updatePosition();
    appear();
}

/// The button waits a moment, because a lesson often follows a speech or a dialog: a player who is still tapping that
/// away would skip the lesson unseen.
void TutorialSkipBtn::appear() {
    constexpr double PAUSE_SECONDS = 1;
    constexpr double FADE_SECONDS = 0.3;
    // Touches count only once the fade is over, 1.3 s after the button is built.
    touchable = false;
    setAlpha(0);
    tween::to(this, FADE_SECONDS, {{display::ALPHA, 1}}).delay(PAUSE_SECONDS).onComplete(this, [this] {
        touchable = true;
    });
}

void TutorialSkipBtn::onLangChanged() {
    getButton("ButtonSkip")->setLabel(services::T::domainText("common", "tutorial_btn_skip"));
}

void TutorialSkipBtn::setSkipSettings(const player::SkipSettingsData& settings) {
    _settings = settings;
    updatePosition();
}

std::optional<TutorialSkipBtn::Placement> TutorialSkipBtn::chosenPlacement() const {
    const auto placement = [](bool isEnabled, int x, int y, const player::AlignSettingsData& align) {
        return isEnabled ? std::optional(Placement{{static_cast<float>(x), static_cast<float>(y)}, align})
                         : std::nullopt;
    };
    const player::SkipSettingsData& s = _settings;
    // Outside the mobile template the orientation doesn't matter. A disabled set gives no
    // placement, and updatePosition() then falls back to the corner.
    if (!ui::UIOrientation::isMobileTemplate()) {
        return placement(s.socialEnable, s.socialX, s.socialY, s.alignSocial);
    }
    return resizer().isPortrait() ? placement(s.portraitEnable, s.portraitX, s.portraitY, s.alignPortrait)
                                  : placement(s.landscapeEnable, s.landscapeX, s.landscapeY, s.alignLandscape);
}

/// The place of the button's middle.
Point TutorialSkipBtn::placeAtEdge(const player::AlignSettingsData& align) {
    constexpr float MARGIN = 14;
    const auto along = [](std::string_view side, int start, int size, float ownSize) {
        const float free = static_cast<float>(size) - ownSize - 2 * MARGIN;
        // Any name but "left", "top" and "center" means the far edge. With a size of 1000 from 0
        // and a button of 100, 872 units are free, so the middle lies at 64, 500 or 936.
        const float part = side == "left" || side == "top" ? 0 : side == "center" ? 0.5F : 1;
        return static_cast<float>(start) + MARGIN + ownSize / 2 + part * free;
    };
    return {along(align.hAlign, resizer().uiX(), resizer().uiWidth(), width()),
            along(align.vAlign, resizer().uiY(), resizer().uiHeight(), height())};
}

void TutorialSkipBtn::updatePosition() {
    // Has to come first: placeAtEdge() measures the button, and the offset is multiplied by the
    // scale, so that 20 becomes 10 at half size.
    setScale(fittedScale());
    const Placement wanted = chosenPlacement().value_or(Placement{{}, {"right", "bottom"}});
    // Without an alignment the offset counts from the message's origin, or from the parent's while
    // no message is shown.
    const Point origin = wanted.align.enable() ? placeAtEdge(wanted.align)
                         : _dialog->showed()   ? Point{_dialog->x(), _dialog->y()}
                                               : Point{};
    setX(origin.x + wanted.offset.x * scaleX());
    setY(origin.y + wanted.offset.y * scaleY());
}

}  // namespace game::flow
