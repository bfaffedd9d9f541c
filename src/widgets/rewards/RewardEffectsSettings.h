#pragma once

#include <string>

#include "platform/tween/Tween.h"

namespace game::widgets {

/// Tunes the flights of one show of the RewardEffectsLayer.
struct RewardEffectsSettings {
    /// The settings as statements, for the log.
    std::string debugString() const;

    /// Amounts float up as texts only in a show of fewer rewards than this.
    size_t hideFloatingTextIfItemsMoreThan = 9999;
    /// The most icons that fly for one reward.
    int maxParticlesForEachReward = 9999;
    double flySpeedFactor = 1;
    double nextParticleDelayFactor = 1;
    double nextIconDelayFactor = 1;
    double nextRewardDelayFactor = 1;
    /// The alpha of icons when they land. A trail's particles end at their own alpha times this.
    float finalAlpha = 1;
    float finalParticleScaleFactor = 1;
    tween::Ease ease = tween::Ease::Linear;
};

}  // namespace game::widgets
