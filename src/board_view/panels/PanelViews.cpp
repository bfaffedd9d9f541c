/*
 * Turns view actions into calls on the panels and the sound manager. initialise() registers one
 * handler for each kind of action, and most handlers only forward to their receiver. Two do more:
 * a change of moves sends a coloured number away from the moves counter, and a counter update
 * first has to find the goal it is meant for.
 */
#include "board_view/panels/PanelViews.h"

#include <fmt/format.h>

#include <array>

#include "board_view/effects/EffectKit.h"
#include "board_view/graphics/createCounterText.h"
#include "board_view/panels/BezierAnimator.h"
#include "board_view/panels/IGameFieldUI.h"
#include "display/tree/tweenProperties.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/BoardViews.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

namespace {

/// How the number of added or lost moves leaves the counter.
struct MovesChangeLook {
    uint32_t color;
    uint32_t outline;
    float size;
    // Offsets from the counter for the start, middle and end of the curve. Negative y is up.
    std::array<Point, 3> way;
    float seconds;
    tween::Ease ease;
};
// Leaves to the right, quickly at first, and ends 94 further right and 20 higher than it began.
constexpr MovesChangeLook LOSS{LOST_MOVES_RED,       0x6E1010, 20, {{{36, 0}, {110, 0}, {130, -20}}}, 0.7F,
                               tween::Ease::CubicOut};
// Rises by 70 with a bow to the right, slowly at first, and takes more than twice as long as a
// loss.
constexpr MovesChangeLook GAIN{0x52FF52, 0x14501A, 30, {{{88, 10}, {100, -25}, {88, -60}}}, 1.6F, tween::Ease::QuadIn};

void showFlyingNumber(EffectKit& kit, Point counter, const std::string& number, const MovesChangeLook& look) {
    display::DisplayObjectContainer& layer = kit.overPanels();
    const Point start = layer.globalToLocal(counter);
    const auto text = createCounterText(look.size, look.color, look.outline);
    text->setText(number);
    layer.addChild(text);
    const auto curve =
        make<BezierAnimator>(text, std::array{start + look.way[0], start + look.way[1], start + look.way[2]});
    // Puts the text at the start of its curve now instead of at the tween's first step.
    curve->setProgress(0);
    tween::to(text, look.seconds, {{display::ALPHA, 0.1F}}).ease(look.ease);
    // Has the same length and easing as the fade, so the text is faintest at the end of its way.
    // Nothing else owns the curve once this function returns, so the tween has to keep it.
    tween::to(curve, look.seconds, {{PROGRESS, 1}})
        .ease(look.ease)
        .keep(curve)
        .onComplete(text.get(), [gone = text.get()] { gone->removeFromParent(true); });
}

}  // namespace

const ClassInfo& PanelViews::info() {
    static const ClassInfo info = ClassInfo::of<PanelViews, Object>("board_view.panels.PanelViews")
                                      .inject(&PanelViews::_views)
                                      .inject(&PanelViews::_builderDO)
                                      .inject(&PanelViews::_sounds)
                                      .inject(&PanelViews::_ui)
                                      .inject(&PanelViews::_kit)
                                      .postConstruct(&PanelViews::initialise);
    return info;
}

void PanelViews::initialise() {
    _views->add(this, &PanelViews::activateBoosters);
    _views->add(this, &PanelViews::deactivateBoosters);
    _views->add(this, &PanelViews::updateMovesCount);
    _views->add(this, &PanelViews::showMovesChange);
    _views->add(this, &PanelViews::updateCounter);
    _views->add(this, &PanelViews::playSound);
    _views->add(this, &PanelViews::playMusic);
    _views->add(this, &PanelViews::playJingle);
}

void PanelViews::activateBoosters(const match3::ActivateBoostersAction& /*action*/) {
    _ui->boostersPanel().enableButtons();
}

void PanelViews::deactivateBoosters(const match3::DeactivateBoostersAction& /*action*/) {
    _ui->boostersPanel().disableButtons();
}

void PanelViews::updateMovesCount(const match3::UpdateMovesCountAction& /*action*/) {
    _ui->movesPanel().updateMovesCount();
}

/// Lost moves drift off to the side. New ones rise, once the dialog with the perk that gave them is out of the way.
void PanelViews::showMovesChange(const match3::ShowMovesChangeAction& action) {
    constexpr float DIALOG_CLOSES = 0.8F;
    const bool isGain = action.change > 0;
    const float delay = isGain ? DIALOG_CLOSES : 0;
    // The number is formatted now, as the action may be gone when the delay ends. The look can be
    // held by reference because GAIN and LOSS are constants that outlive the call. A change of 3
    // reads "+3", one of -2 reads "-2".
    _kit->after(delay, [this, text = fmt::format("{:+}", action.change), &look = isGain ? GAIN : LOSS] {
        // Asked for after the delay, so the number starts where the counter is by then. Without a
        // point nothing is shown.
        if (const std::optional<Point> counter = _ui->movesPanel().getStarTargetPoint()) {
            showFlyingNumber(*_kit, *counter, text, look);
        }
    });
}

void PanelViews::updateCounter(const match3::UpdateCounterAction& action) {
    // The action's type may name a goal's type or its subtype; the type takes precedence. If
    // neither matches, the update is dropped.
    const match3::LevelRequirement* goal = _builderDO->getRequirementByType(action.type);
    if (!goal) {
        goal = _builderDO->getRequirementBySubtype(action.type);
    }
    if (!goal) {
        return;
    }
    _ui->updateByRequirement(*goal);
    // A count of 0 only refreshes the shown value. Any other count is also added on the boss's
    // panel, and for the two types below the boss's progress is refreshed as well.
    if (action.count != 0) {
        _ui->bossPanel().increaseCounter(*goal, action.count);
        if (action.type == "column" || action.type == "cell_color") {
            _ui->updateBossProgress();
        }
    }
}

void PanelViews::playSound(const match3::PlaySoundViewAction& action) {
    _sounds->playSound(action.sound);
}

void PanelViews::playMusic(const match3::PlayMusicViewAction& action) {
    _sounds->playMusic(action.music);
}

void PanelViews::playJingle(const match3::PlayJingleViewAction& action) {
    _sounds->playJingle(action.jingle);
}

}  // namespace game::board_view
