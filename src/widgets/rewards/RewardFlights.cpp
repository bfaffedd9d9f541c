/*
 * Moves reward icons, and the sparks behind them, along a curve from one point to another. A
 * launch works out one course for all its icons and gives each icon a later start. Two tweens
 * drive each object: one for scale and alpha, one for its place on the curve, whose callbacks show
 * the object at its start and remove it at the end. The trail is made only when the last icon
 * leaves. The stored tweens let clear() stop everything at once.
 */
#include "widgets/rewards/RewardFlights.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "animation/SkeletalAnimationClip.h"
#include "assets/libraries/AssetManager.h"
#include "board_view/panels/BezierAnimator.h"
#include "display/tree/tweenProperties.h"
#include "player/rewards/FarmRewardItemCheckersFactory.h"
#include "services/sound/SoundManager.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::widgets {

using player::RewardNames;

// What the icons and the trail of one launch share. The path is start, control point and end. The
// settings are a copy because the trail is made after launch() has returned.
struct RewardFlights::Course {
    std::array<Point, 3> path;
    double duration;
    RewardEffectsSettings settings;
};

namespace {

constexpr double FLIGHT_SPEED = 500;  // units a second
constexpr double ICON_GAP = 0.13;     // seconds
constexpr double PARTICLE_GAP = 0.06;
constexpr int TRAIL_PARTICLES = 6;
constexpr int MOST_ICONS = 5;

/// The sounds of a reward: one when its first icon leaves, and one for each icon that lands.
struct RewardSounds {
    const char* start = nullptr;
    const char* end = nullptr;
};

// The table goes first, then farm resources, then boosters. A null id means silence: coins sound
// when they leave but not when they land.
RewardSounds soundsOf(const RewardAnimationData& reward) {
    static constexpr std::pair<std::string_view, RewardSounds> SOUNDS[] = {
        {RewardNames::LIFE, {"life_click_fly", "life_collect"}},
        {RewardNames::UNLIMITED_LIVES, {"life_click_fly", "life_collect"}},
        {RewardNames::COINS, {"buy_gold"}},
        {"coin_one", {"buy_gold"}},
        {RewardNames::FARM_STARS, {"paying_by_stars"}},
        {RewardNames::FARM_MONEY, {nullptr, "coin_fly"}},
        {RewardNames::XP, {nullptr, "add_experience"}},
    };
    for (const auto& [name, sounds] : SOUNDS) {
        if (name == reward.name) {
            return sounds;
        }
    }
    if (player::FarmRewardItemCheckersFactory::isResourceField(reward.name)) {
        return {"harvest", "add_resource"};
    }
    return {reward.isBooster() ? "buy_booster" : nullptr};
}

void playRewardSound(const char* id) {
    if (id) {
        services::SoundManager::getInstance()->playSound(id);
    }
}

// A count of 3 gives three icons, 12 gives five, and 0 still gives one. Unlimited lives and XP fly
// as a single icon whatever their count.
int iconCountOf(const RewardAnimationData& reward) {
    const bool isOne =
        reward.count == 0 || reward.name == RewardNames::UNLIMITED_LIVES || reward.name == RewardNames::XP;
    return isOne ? 1 : std::min(reward.count, MOST_ICONS);
}

}  // namespace

RewardFlights::Times RewardFlights::launch(const RewardAnimationData& reward, End from, End to, double delay,
                                           const RewardEffectsSettings& settings, const Delegate<void()>& onLanded) {
    // The control point lies a quarter of the distance away from the start, 45 degrees off the
    // straight line to the end. From (0, 0) to (100, 0), bend is 25, angle is -45 degrees and the
    // control point is about (17.7, 17.7).
    const Point back = from.point - to.point;
    const float bend = std::hypot(back.x, back.y) / 4;
    const float angle = std::atan2(back.x, back.y) + std::numbers::pi_v<float> / 4;
    Course course{
        {from.point, from.point + Point{bend * std::cos(angle), -bend * std::sin(angle)}, to.point}, 0, settings};
    const int count = std::min(settings.maxParticlesForEachReward, iconCountOf(reward));
    if (count > 0) {
        // This animator moves nothing; it only measures the curve. With a bend of 100 and a length
        // of 410, the flight takes 510 / 500 = 1.02 seconds at a speed factor of 1.
        const float length = make<board_view::BezierAnimator>(nullptr, course.path)->totalLength();
        course.duration = (bend + length) / (FLIGHT_SPEED * settings.flySpeedFactor);
    }
    // Heights of 40 and 60 give 1.5. If either height is unknown (0), the icon keeps its size.
    const float endScale = from.height > 0 && to.height > 0 ? to.height / from.height : 1;
    const double particleGap = PARTICLE_GAP * settings.nextParticleDelayFactor;
    const RewardSounds sounds = soundsOf(reward);

    // Objects still waiting for their delay are children too, so an empty sprite means clear()
    // needs none of these tweens any more.
    if (numChildren() == 0) {
        _tweens.clear();  // of flights that have ended
    }
    for (int i = 0; i < count; ++i) {
        const bool isLast = i == count - 1;
        const auto icon = make<MetagameIconConinater>();
        icon->setName("RewardIcon");
        icon->targetSize(from.height, from.height);
        icon->updateByName(reward.name);
        ++_icons;
        // Captures by value, as it runs when launch() is long over. The trail starts with the last
        // icon and so follows right behind it.
        const auto leave = [=, this, raw = icon.get()] {
            raw->setVisible(true);
            playRewardSound(i == 0 ? sounds.start : nullptr);
            if (isLast) {
                launchTrail(course, from.height);
            }
        };
        // The icon is counted off before onLanded(), so a callback for the last icon in the air
        // already gets false from hasIcons().
        const auto land = [=, this, raw = icon.get()] {
            --_icons;
            raw->removeFromParent(true);
            playRewardSound(sounds.end);
            onLanded();
        };
        fly(icon, course, delay, endScale, false).onStart(this, leave).onComplete(this, land);
        // With three icons, no initial delay and factors of 1, they leave at 0, 0.13 and 0.26, and
        // delay ends at 0.32.
        delay += isLast ? particleGap : ICON_GAP * settings.nextIconDelayFactor;
    }
    // The last spark leaves five gaps after the last icon, while this end time allows seven, so it
    // falls a little after the trail is gone.
    return {delay, delay + course.duration + TRAIL_PARTICLES * particleGap};
}

void RewardFlights::launchTrail(const Course& course, float iconWidth) {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("common");
    // Without the library or the clip the icons fly with no trail.
    for (int i = 0; library && i < TRAIL_PARTICLES; ++i) {
        const auto clip = library->createSkeletalAnimationClip("CoinPartikl");
        if (!clip) {
            return;
        }
        clip->gotoAndPlay("CoinPartikl");
        clip->setAlpha(1 - 0.1F * static_cast<float>(i));
        // Sparks shrink as they fade: the first is as wide as the icon, the sixth has half that
        // width and an alpha of 0.5.
        clip->setScale((clip->width() > 0 ? iconWidth / clip->width() : 1) * clip->alpha());
        // Counted from the moment the last icon leaves, since its start callback calls this
        // method.
        const double delay = PARTICLE_GAP * course.settings.nextParticleDelayFactor * i;
        fly(clip, course, delay, clip->scale() * course.settings.finalParticleScaleFactor, true)
            .onStart(clip.get(), [raw = clip.get()] { raw->setVisible(true); })
            .onComplete(clip.get(), [raw = clip.get()] { raw->removeFromParent(true); });
    }
}

/// Adds the object, hidden, below all that left before it. Returns the tween that moves it.
tween::Tween RewardFlights::fly(const Ref<DisplayObject>& object, const Course& course, double delay, float endScale,
                                bool turns) {
    object->setVisible(false);
    addChildAt(object, 0);
    const auto curve = make<board_view::BezierAnimator>(object, course.path);
    curve->alignRotation(turns);
    // Puts the object at the start of the curve now, before its delayed tween first moves it.
    curve->setProgress(0);
    // Both tweens need the same duration, delay and ease, or size and alpha would run out of step
    // with the position. The final alpha is relative: a spark of 0.5 with a finalAlpha of 0.4 ends
    // at 0.2.
    _tweens.push_back(
        tween::to(object, course.duration,
                  {{display::SCALE, endScale}, {display::ALPHA, object->alpha() * course.settings.finalAlpha}})
            .delay(delay)
            .ease(course.settings.ease));
    return _tweens.emplace_back(tween::to(curve, course.duration, {{board_view::PROGRESS, 1}})
                                    .delay(delay)
                                    .ease(course.settings.ease)
                                    .keep(curve));
}

void RewardFlights::clear() {
    // Tweens are killed before their objects are removed, because their callbacks hold raw
    // pointers to these objects.
    for (tween::Tween& tween : std::exchange(_tweens, {})) {
        tween.kill();
    }
    removeChildren(0, -1, true);
    // Killed flights never reach their landing callback, which would have counted them off.
    _icons = 0;
}

void RewardFlights::dispose() {
    clear();
    Sprite::dispose();
}

}  // namespace game::widgets
