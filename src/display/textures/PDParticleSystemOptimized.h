#pragma once

#include "display/textures/PDParticleSystem.h"

namespace game::display {

/// One system of particles seen at several points at once. Without any point, nothing is seen.
class PDParticleSystemOptimized : public PDParticleSystem {
public:
    using PDParticleSystem::PDParticleSystem;

    /// A glow along a line, already in the juggler: the particles begin at most `spreadX` and `spreadY` away from
    /// their point.
    static Ref<PDParticleSystemOptimized> createParticleSystem(std::string_view config,
                                                               const Ref<SceneryTexture>& texture, float spreadX,
                                                               float spreadY);

    void addEmitPoint(Point point) { addPlace({point.x, -point.y}); }

    /// Drops the emit points too.
    void clear() override;

protected:
    void initComponents() override {}
};

}  // namespace game::display
