#pragma once

#include "board_view/stones/StoneLayer.h"
#include "match3/board/StartEffect.h"
#include "match3/timeline/ViewActions.h"
#include "platform/tween/Tweens.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

/// A board of 9 x 9 without matches, over which things fly and roll.
class FlightsTest : public EffectsTest {
protected:
    using Clips = std::vector<Ref<EffectAnimation>>;

    FlightsTest()
        : EffectsTest({"RGBYRGBYR", "BYRGBYRGB", "RGBYRGBYR", "BYRGBYRGB", "RGBYRGBYR", "BYRGBYRGB", "RGBYRGBYR",
                       "BYRGBYRGB", "RGBYRGBYR"}) {}

    void begin() {
        EffectsTest::begin();
        began = tween::Tweens::time();
    }
    /// Runs frames until this many seconds after begin().
    void until(double seconds) {
        while (tween::Tweens::time() < began + seconds) {
            player.frames(1);
        }
    }

    StoneWrapper* viewAt(int x, int y) { return board.get<StoneLayer>().getStoneWrapper(board.stone(x, y)); }

    match3::Explosion& childAt(int x, int y, match3::Explosion& parent) {
        match3::Explosion& child = explosionAt(x, y);
        child.parentExplosion = &parent;
        parent.explosions.push_back(&child);
        return child;
    }
    void start(match3::Explosion& explosion, const match3::StartEffect* effect) {
        explosion.startEffect = effect;
        tell(match3::ShowStoneStartEffectAction{&explosion});
    }

    /// All clips on the stage whose id contains the text, from the bottom up.
    Clips clips(std::string_view text) const { return clipsIn(*scenery->root(), text); }
    static Clips clipsIn(const display::DisplayObjectContainer& parent, std::string_view text) {
        Clips found;
        for (int i = 0; i < parent.numChildren(); ++i) {
            auto* const clip = dynamic_cast<EffectAnimation*>(parent.getChildAt(i));
            if (clip && clip->id().find(text) != std::string::npos) {
                found.push_back(refTo(clip));
            }
            if (const auto* const container = dynamic_cast<display::DisplayObjectContainer*>(parent.getChildAt(i))) {
                std::ranges::copy(clipsIn(*container, text), std::back_inserter(found));
            }
        }
        return found;
    }
    /// The same clips as "id x,y".
    Texts places(std::string_view text) const {
        Texts texts;
        for (const auto& clip : clips(text)) {
            texts.push_back(fmt::format("{} {},{}", clip->id(), std::lround(clip->x()), std::lround(clip->y())));
        }
        return texts;
    }

    double began = 0;
};

/// A flight may be a frame or two ahead or behind, so its position is only compared roughly.
MATCHER_P2(IsNear, point, pixels, "") {
    *result_listener << "at " << arg.x << "," << arg.y;
    return Point::distance(arg, point) <= static_cast<float>(pixels);
}

}  // namespace game::board_view
