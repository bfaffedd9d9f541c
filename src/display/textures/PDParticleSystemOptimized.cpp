/*
 * Sets up a particle system with fixed settings on top of its description, and clears its emit
 * points together with its particles.
 */
#include "display/textures/PDParticleSystemOptimized.h"

#include "display/tree/Scenery.h"
#include "platform/tween/Juggler.h"

namespace game::display {

Ref<PDParticleSystemOptimized> PDParticleSystemOptimized::createParticleSystem(std::string_view config,
                                                                               const Ref<SceneryTexture>& texture,
                                                                               float spreadX, float spreadY) {
    const auto system = make<PDParticleSystemOptimized>(config, texture);
    // The negative value pulls particles back towards their emitter. Neither lifespan nor particle
    // count changes here, so updateEmissionRate() needn't be called again.
    system->settings.radialAcceleration = -220;
    system->settings.startSize = 15;
    system->settings.startSizeVariance = 10;
    system->settings.emitterXVariance = spreadX;
    system->settings.emitterYVariance = spreadY;
    // Scenery::current must exist by now.
    Scenery::current->juggler.add(system.get());
    return system;
}

void PDParticleSystemOptimized::clear() {
    PDParticleSystem::clear();
    clearPlaces();
}

}  // namespace game::display
