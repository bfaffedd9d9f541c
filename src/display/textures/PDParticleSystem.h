#pragma once

#include "display/textures/ParticleSettings.h"
#include "display/textures/ParticleSystem.h"

namespace game::display {

/// Particles as the files of Particle Designer describe them.
class PDParticleSystem : public ParticleSystem {
public:
    /// Throws std::invalid_argument for a broken description.
    PDParticleSystem(std::string_view config, Ref<SceneryTexture> texture);

    /// Applies a changed lifespan or number of particles: so many are alive at a time, as far as lifespans don't vary.
    void updateEmissionRate();

    ParticleSettings settings;  ///< may be changed at any time; affects future particles

protected:
    void initParticle(Particle& particle) override;
    void advanceParticle(Particle& particle, float passedTime) override;

private:
    PDParticleSystem(const ParticleSettings& parsed, Ref<SceneryTexture> texture);
    void advanceAroundEmitter(Particle& particle, float passedTime) const;
    void advanceFreely(Particle& particle, float passedTime) const;
};

}  // namespace game::display
