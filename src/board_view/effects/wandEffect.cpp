/*
 * Shows the wand's rabbit as a chain of four animations: it rises to the stone with "Start", acts,
 * goes "Back" and sinks away with "End". The action, taken from the rules, chooses the animations
 * and the sound, and EAT also moves a copy of the stone into the clip. Each step plays its
 * animation and schedules the next for when it is over. The kit and the stone are held by
 * reference and must outlive the chain up to the action.
 */
#include "board_view/effects/wandEffect.h"

#include <fmt/format.h>

#include "board_view/effects/effectTweens.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/boosters/WandAction.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::WandAction;

namespace {

constexpr const char* WAND_CLIP = "BoosterWand";
constexpr Point BELOW_SCREEN{0, 1000};

struct WandLook {
    /// The beginning of the names of its four animations.
    const char* animation;
    const char* sound;
};

// Actions other than EAT and FLY all get the "Destroy" look.
WandLook wandLookOf(WandAction action) {
    switch (action) {
        case WandAction::EAT:
            return {"Eat", "3_Magic_stick_03"};
        case WandAction::FLY:
            return {"Fly", "3_Magic_stick_02"};
        default:
            return {"Destroy", "3_Magic_stick"};
    }
}

/// Hides the stone and puts a copy of its view into the clip's slot that moves to the rabbit's mouth.
void takeStone(EffectKit& kit, EffectAnimation& rabbit, const match3::GameStone& stone) {
    StoneWrapper* const wrapper = kit.stones->getStoneWrapper(&stone);
    display::Sprite* const slot = rabbit.slot("1");
    // The copy stays null if the stone has no view or the clip no such slot. Then nothing is
    // hidden, so the stone doesn't vanish without being seen in the rabbit's mouth.
    if (const Ref<BaseStoneGfx> copy = wrapper && slot ? wrapper->clone() : nullptr) {
        // For a mirrored rabbit the two factors of -1 cancel out.
        copy->setScaleX(rabbit.scaleX() * EffectAnimation::SLOT_SCALE);  // the stone isn't mirrored with the rabbit
        copy->setScaleY(EffectAnimation::SLOT_SCALE);
        slot->addChild(copy);
        wrapper->setGfxVisible(false);
    }
}

}  // namespace

/// All steps are bound to the clip, so they end with it.
void effectWand(EffectKit& kit, const match3::Explosion& explosion) {
    display::DisplayObjectContainer& layer = kit.overPanels();
    // A wand that is still playing is removed first, found by the name that is set on the clip
    // below, so that two don't overlap.
    if (display::DisplayObject* const former = layer.getChildByName(WAND_CLIP)) {
        former->removeFromParent(true);
    }
    const match3::GameStone& stone = *explosion.stone();
    // The action is settled once, before the first step, and copied into the later ones, so they
    // agree even if the board changes meanwhile.
    const WandAction action = match3::getWandAction(*kit.field, *kit.judge, stone);
    const WandLook look = wandLookOf(action);
    const Point target = kit.toOverPanels(pointOf(stone));

    EffectAnimation& rabbit = *kit.showExplosionClip(layer, WAND_CLIP);
    rabbit.setName(WAND_CLIP);
    // The clip is mirrored for a target beyond the middle of the stage. The comparison needs
    // global coordinates, hence the conversion.
    rabbit.setScaleX(layer.localToGlobal(target).x > onStage(0.5F, 0).x ? -1 : 1);
    const auto play = [&rabbit, look](std::string_view step) {
        rabbit.play(fmt::format("{}{}", look.animation, step));
    };
    // totalTime() is read at the moment of the call, so `play` has to come before `then` in every
    // step.
    const auto then = [&rabbit](auto step) { tween::Delayed::call(rabbit.totalTime(), &rabbit, step); };

    // The steps are defined last to first because each copies the one that follows it. Copies are
    // needed, as effectWand has long returned when they run.
    const auto startEnd = [=, &rabbit] {
        // Empties the slot, so that an eaten stone doesn't show again on the way out. Each round
        // removes a child, which ends the loop; a missing slot skips it.
        for (display::Sprite* const mouth = rabbit.slot("1"); mouth && mouth->numChildren() > 0;) {
            mouth->getChildAt(0)->removeFromParent(true);
        }
        play("End");
        tweenExcalibur(rabbit, target, target + BELOW_SCREEN, tween::Ease::QuadIn);
    };
    const auto startBack = [=] {
        play("Back");
        then(startEnd);
    };
    const auto startAction = [=, &kit, &rabbit, &stone] {
        kit.playSound(look.sound);
        if (action == WandAction::EAT) {
            takeStone(kit, rabbit, stone);
        }
        // The action's own animation has no suffix: for EAT it is plain "Eat", between "EatStart"
        // and "EatBack".
        play("");
        then(startBack);
    };
    play("Start");
    // The rabbit starts 1000 units below the target and slows down as it arrives; startEnd takes
    // the same way back, speeding up.
    tweenExcalibur(rabbit, target + BELOW_SCREEN, target, tween::Ease::QuadOut, false);
    then(startAction);
}

}  // namespace game::board_view
