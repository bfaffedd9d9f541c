#pragma once

#include <limits>
#include <vector>

#include "display/textures/ColorArgb.h"
#include "display/textures/SceneryTexture.h"
#include "display/tree/DisplayObject.h"
#include "platform/engine/MeshRenderer.h"
#include "platform/tween/IAnimatable.h"

namespace game::display {

/// Emits small quads of one texture that live, move and end on their own. Give it to a juggler, then start it.
///
/// Particles move in pixels around the object's origin, with y up. They are drawn above all else in their layer.
class ParticleSystem : public DisplayObject, public tween::IAnimatable {
public:
    static constexpr int MAX_NUM_PARTICLES = 16383;
    static constexpr float ENDLESS = std::numeric_limits<float>::max();

    /// Blend factors as materials number them. Throws std::invalid_argument without a texture.
    ParticleSystem(Ref<SceneryTexture> texture, float emissionRate, int maxCapacity, int blendFactorSource,
                   int blendFactorDestination);
    void construct() override;
    void dispose() override;

    /// Shows the system and emits for so many seconds.
    void start(float duration = ENDLESS);
    /// Hides the system at once. Its particles live on unseen, unless they are cleared.
    void stop(bool clearParticles = false);
    virtual void clear();
    /// Adds `count` particles of mixed ages at once.
    void populate(int count);

    bool isEmitting() const { return _emissionTime > 0 && _emissionRate > 0; }
    int numParticles() const { return static_cast<int>(_particles.size()); }
    int maxCapacity() const { return _maxCapacity; }
    void setMaxCapacity(int capacity) { _maxCapacity = std::min(capacity, MAX_NUM_PARTICLES); }
    float emissionRate() const { return _emissionRate; }
    void setEmissionRate(float particlesPerSecond) { _emissionRate = particlesPerSecond; }
    const Ref<SceneryTexture>& texture() const { return _texture; }

    void advanceTime(float time) override;
    void setTarnLayer(int layer) override;
    /// Always empty: particles have no bounds and take no touches.
    Rectangle getBounds(const DisplayObject*) override { return {}; }

    float emitterX = 0;
    float emitterY = 0;

protected:
    struct Particle {
        float x = 0;
        float y = 0;
        float scale = 1;
        float rotation = 0;
        ColorArgb color{1, 1, 1, 1};
        float currentTime = 0;
        float totalTime = 1;  ///< a particle with 0 is never emitted

        // Rates of change per second
        float scaleDelta = 0;
        float rotationDelta = 0;
        ColorArgb colorDelta;

        float startX = 0;
        float startY = 0;
        float velocityX = 0;
        float velocityY = 0;
        float radialAcceleration = 0;
        float tangentialAcceleration = 0;

        float emitRadius = 0;
        float emitRadiusDelta = 0;
        float emitRotation = 0;
        float emitRotationDelta = 0;
    };

    /// Creates the renderers; by default one at the system's origin.
    virtual void initComponents() { addPlace({}); }
    virtual void initParticle(Particle& particle);
    virtual void advanceParticle(Particle& particle, float passedTime);

    /// Draws the same particles once more, around another point of the system. In the scene's coordinates, y up.
    void addPlace(engine::Vec2 position);
    void clearPlaces() { _places.clear(); }

private:
    struct Place {
        engine::Node node{"emitPoint"};
        engine::MeshRenderer renderer{node};
    };

    void emit(float passedTime);
    void age(float passedTime);
    void draw();
    void show(engine::Mesh& mesh) const;

    Ref<SceneryTexture> _texture;
    Ref<engine::Material> _material;
    std::vector<Particle> _particles;  // the live particles
    std::vector<std::unique_ptr<Place>> _places;
    // Four corners for each live particle, plus spare degenerate quads so that the mesh is seldom resized.
    std::vector<engine::Vec2> _positions;
    std::vector<engine::VertexColor> _colors;
    std::vector<engine::Vec2> _uvs;
    int _maxCapacity;
    float _emissionRate;
    float _emissionTime = 0;  // seconds left
    float _frameTime = 0;     // seconds since the last particle was due
};

}  // namespace game::display
