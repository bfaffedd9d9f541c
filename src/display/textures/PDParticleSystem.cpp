/*
 * Gives each particle random starting values and rates of change, then moves it by those rates.
 * initParticle() draws start and end values and divides their differences by the lifespan;
 * advanceParticle() adds the rates in proportion to the time passed. Depending on the emitter
 * type, a particle either circles the emitter or flies under gravity and acceleration. Settings
 * are read at both stages, but the drawn values stay with the particle.
 */
#include "display/textures/PDParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "platform/base/random.h"

namespace game::display {

namespace {

// These lower limits keep divisors above zero and particles from vanishing or turning inside out.
constexpr float SHORTEST_LIFESPAN = 0.01f;
constexpr float SMALLEST_SIZE = 0.1f;
constexpr float SHORTEST_DISTANCE = 0.01f;

// A draw of 0.75 adds half the variance, and one of 0.25 subtracts half.
float varied(float value, float variance) {
    return value + variance * static_cast<float>(randomDouble() * 2 - 1);
}

// Each channel has its own draw, so the hue can vary as well as the brightness.
ColorArgb varied(const ColorArgb& color, const ColorArgb& variance) {
    return {varied(color.red, variance.red), varied(color.green, variance.green), varied(color.blue, variance.blue),
            varied(color.alpha, variance.alpha)};
}

}  // namespace

PDParticleSystem::PDParticleSystem(std::string_view config, Ref<SceneryTexture> texture)
    : PDParticleSystem(ParticleSettings::parse(config), std::move(texture)) {}

PDParticleSystem::PDParticleSystem(const ParticleSettings& parsed, Ref<SceneryTexture> texture)
    : ParticleSystem(std::move(texture), 0, 0, parsed.blendFactorSource, parsed.blendFactorDestination),
      settings(parsed) {
    // The base class starts with no capacity and no emission, since `settings` doesn't exist until
    // it is built. Both are set here.
    updateEmissionRate();
}

void PDParticleSystem::updateEmissionRate() {
    settings.lifespan = std::max(settings.lifespan, SHORTEST_LIFESPAN);
    setMaxCapacity(settings.maxNumParticles);
    // Emitting the whole capacity once per lifespan keeps the number alive steady: 500 particles
    // living 2 seconds need 250 per second. The capacity must be set first, because it is read
    // back here.
    setEmissionRate(static_cast<float>(maxCapacity()) / settings.lifespan);
}

void PDParticleSystem::initParticle(Particle& particle) {
    const ParticleSettings& s = settings;
    const float lifespan = varied(s.lifespan, s.lifespanVariance);
    particle.totalTime = std::max(lifespan, 0.0f);
    // Leaves before the divisions by the lifespan below. The particle has a total time of 0, and
    // its other fields aren't touched.
    if (lifespan <= 0) {
        return;
    }

    particle.x = varied(emitterX, s.emitterXVariance);
    particle.y = varied(emitterY, s.emitterYVariance);
    // The emitter's exact position, without the variance: advanceFreely() measures directions from
    // it.
    particle.startX = emitterX;
    particle.startY = emitterY;

    const float angle = varied(s.emitAngle, s.emitAngleVariance);
    const float speed = varied(s.speed, s.speedVariance);
    particle.velocityX = speed * std::cos(angle);
    particle.velocityY = speed * std::sin(angle);
    particle.radialAcceleration = varied(s.radialAcceleration, s.radialAccelerationVariance);
    particle.tangentialAcceleration = varied(s.tangentialAcceleration, s.tangentialAccelerationVariance);

    // Filled in for both emitter types, like the velocity above, so a change of type also works
    // for living particles. The radius goes from the maximum to the minimum: 100 to 20 in 2
    // seconds is -40 per second.
    particle.emitRadius = varied(s.maxRadius, s.maxRadiusVariance);
    particle.emitRadiusDelta = (varied(s.minRadius, s.minRadiusVariance) - particle.emitRadius) / lifespan;
    particle.emitRotation = varied(s.emitAngle, s.emitAngleVariance);
    particle.emitRotationDelta = varied(s.rotatePerSecond, s.rotatePerSecondVariance);

    const float startSize = std::max(varied(s.startSize, s.startSizeVariance), SMALLEST_SIZE);
    const float endSize = std::max(varied(s.endSize, s.endSizeVariance), SMALLEST_SIZE);
    // Sizes are in units of the texture's width: a size of 32 with a texture 64 wide is a scale of
    // 0.5.
    particle.scale = startSize / texture()->width();
    particle.scaleDelta = (endSize - startSize) / lifespan / texture()->width();

    particle.color = varied(s.startColor, s.startColorVariance);
    // Needs the start colour just drawn, as the rotation below needs its start value, so that the
    // rates lead exactly to the drawn end values.
    particle.colorDelta = (varied(s.endColor, s.endColorVariance) - particle.color) * (1 / lifespan);

    particle.rotation = varied(s.startRotation, s.startRotationVariance);
    particle.rotationDelta = (varied(s.endRotation, s.endRotationVariance) - particle.rotation) / lifespan;
}

void PDParticleSystem::advanceParticle(Particle& particle, float passedTime) {
    // The last step is cut to the time left, so no value overshoots its end however long the frame
    // was.
    const float time = std::min(passedTime, particle.totalTime - particle.currentTime);
    particle.currentTime += time;
    if (settings.emitterType == ParticleSettings::EmitterType::Radial) {
        advanceAroundEmitter(particle, time);
    } else {
        advanceFreely(particle, time);
    }
    particle.scale += particle.scaleDelta * time;
    particle.rotation += particle.rotationDelta * time;
    particle.color = particle.color + particle.colorDelta * time;
}

void PDParticleSystem::advanceAroundEmitter(Particle& particle, float passedTime) const {
    particle.emitRotation += particle.emitRotationDelta * passedTime;
    particle.emitRadius += particle.emitRadiusDelta * passedTime;
    // Uses the emitter's present position, so living particles follow it when it moves. Velocity
    // plays no part.
    particle.x = emitterX - std::cos(particle.emitRotation) * particle.emitRadius;
    particle.y = emitterY - std::sin(particle.emitRotation) * particle.emitRadius;
}

void PDParticleSystem::advanceFreely(Particle& particle, float passedTime) const {
    const float dx = particle.x - particle.startX;
    const float dy = particle.y - particle.startY;
    // At the start point itself the distance would be 0. With the limit, the direction becomes
    // zero there and only gravity acts.
    const float distance = std::max(std::sqrt(dx * dx + dy * dy), SHORTEST_DISTANCE);
    const float outX = dx / distance;
    const float outY = dy / distance;
    // The tangential direction is the outward one turned by 90 degrees: (0.6, 0.8) outwards gives
    // (-0.8, 0.6).
    particle.velocityX +=
        passedTime * (settings.gravityX + outX * particle.radialAcceleration - outY * particle.tangentialAcceleration);
    particle.velocityY +=
        passedTime * (settings.gravityY + outY * particle.radialAcceleration + outX * particle.tangentialAcceleration);
    // Uses the velocity already updated for this step; swapping the two would change the paths.
    particle.x += particle.velocityX * passedTime;
    particle.y += particle.velocityY * passedTime;
}

}  // namespace game::display
