#pragma once

#include <string_view>

#include "display/textures/ColorArgb.h"

namespace game::display {

/// How particles are emitted, move and die. Each value with a variance is randomized for each particle, at most the
/// variance away from it. Lengths in pixels with y up, angles in radians counterclockwise, times in seconds.
struct ParticleSettings {
    enum class EmitterType { Gravity = 0, Radial = 1 };

    /// Reads the XML that Particle Designer writes. Throws std::invalid_argument unless every value is there.
    static ParticleSettings parse(std::string_view config);

    EmitterType emitterType = EmitterType::Gravity;
    int maxNumParticles = 0;
    float lifespan = 1;
    float lifespanVariance = 0;
    int blendFactorSource = 1;  ///< numbered as in materials
    int blendFactorDestination = 10;

    float emitterXVariance = 0;
    float emitterYVariance = 0;
    float startSize = 0;
    float startSizeVariance = 0;
    float endSize = 0;
    float endSizeVariance = 0;
    float emitAngle = 0;
    float emitAngleVariance = 0;
    float startRotation = 0;
    float startRotationVariance = 0;
    float endRotation = 0;
    float endRotationVariance = 0;
    ColorArgb startColor;
    ColorArgb startColorVariance;
    ColorArgb endColor;
    ColorArgb endColorVariance;

    // For the gravity emitter. Radial acceleration leads away from where a particle began.
    float speed = 0;
    float speedVariance = 0;
    float gravityX = 0;
    float gravityY = 0;
    float radialAcceleration = 0;
    float radialAccelerationVariance = 0;
    float tangentialAcceleration = 0;
    float tangentialAccelerationVariance = 0;

    // For the radial emitter, whose particles circle around it from the maximal to the minimal radius.
    float maxRadius = 0;
    float maxRadiusVariance = 0;
    float minRadius = 0;
    float minRadiusVariance = 0;
    float rotatePerSecond = 0;
    float rotatePerSecondVariance = 0;
};

}  // namespace game::display
