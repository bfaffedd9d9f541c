/*
 * Simulates particles on the CPU and draws them all as one mesh of quads. Each advanceTime() ages
 * the live particles, emits the new ones that are due and then rebuilds the corner and color
 * buffers, which every place shows at its own position. Subclasses shape the effect through
 * initParticle() and advanceParticle(), while this class decides when particles are born and
 * removed. Changes to the particles become visible only with the next draw().
 */
#include "display/textures/ParticleSystem.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "display/drawing/BlendMode.h"
#include "display/drawing/quadIndices.h"
#include "platform/base/random.h"

namespace game::display {

namespace {

constexpr float LONGEST_STEP = 0.033f;  // a slow frame doesn't throw particles far

using engine::Vec2;

// The corners of a rotated rectangle, given by its middle and half of its sides.
QuadCorners cornersAround(Vec2 middle, Vec2 half, float rotation) {
    // Without rotation the sine and cosine are known, which saves two calls for each particle. The
    // corners come in the order of getUVs(): lower left, lower right, upper left, upper right.
    const float cosine = rotation == 0 ? 1 : std::cos(rotation);
    const float sine = rotation == 0 ? 0 : std::sin(rotation);
    const Vec2 right{half.x * cosine, half.x * sine};
    const Vec2 up{-half.y * sine, half.y * cosine};
    return {{middle - right - up, middle + right - up, middle - right + up, middle + right + up}};
}

}  // namespace

ParticleSystem::ParticleSystem(Ref<SceneryTexture> texture, float emissionRate, int maxCapacity, int blendFactorSource,
                               int blendFactorDestination)
    : _texture(SceneryTexture::required(std::move(texture))),
      _maxCapacity(std::min(maxCapacity, MAX_NUM_PARTICLES)),
      _emissionRate(emissionRate) {
    setName("ParticleSystem");
    // The blend factors are set on a copy, as the shared material also serves other users of the
    // texture.
    _material = _texture->getSharedMaterial(BlendMode::NORMAL, maskId(), nullptr)->copy();
    _material->set("SrcMode", blendFactorSource);
    _material->set("DstMode", blendFactorDestination);
}

void ParticleSystem::construct() {
    // A virtual call in the constructor wouldn't reach a subclass's initComponents(), so the
    // renderers are created in this separate step.
    initComponents();
}

void ParticleSystem::dispose() {
    // The order matters: clear() still draws into the places, so they go after it, and their nodes
    // go before the base class disposes of the object they hang on.
    leaveJuggler();
    clear();
    clearPlaces();
    DisplayObject::dispose();
}

void ParticleSystem::start(float duration) {
    setVisible(true);
    // With a rate of 0 the system is shown but no emission time is set, so raising the rate later
    // doesn't start it.
    if (_emissionRate != 0) {
        _emissionTime = duration;
    }
}

void ParticleSystem::stop(bool clearParticles) {
    setVisible(false);
    _emissionTime = 0;
    if (clearParticles) {
        clear();
    }
}

void ParticleSystem::clear() {
    _particles.clear();
    draw();
}

void ParticleSystem::populate(int count) {
    // Only free room is filled. At or above capacity the count is 0 or negative and the loop
    // doesn't run.
    for (int i = std::min(count, _maxCapacity - numParticles()); i > 0; --i) {
        Particle particle;
        initParticle(particle);
        advanceParticle(particle, static_cast<float>(randomDouble()) * particle.totalTime);
        _particles.push_back(particle);
    }
}

void ParticleSystem::advanceTime(float time) {
    const float passedTime = std::min(time, LONGEST_STEP);
    // Ageing comes first: it frees room for new particles, and those get their share of this step
    // in emit() and must not be moved twice.
    age(passedTime);
    if (isEmitting()) {
        emit(passedTime);
    }
    draw();
}

void ParticleSystem::age(float passedTime) {
    for (size_t i = 0; i < _particles.size();) {
        Particle& particle = _particles[i];
        if (particle.currentTime < particle.totalTime) {
            advanceParticle(particle, passedTime);
            ++i;
        } else {
            // The last particle fills the gap, which avoids shifting the rest but changes their
            // order. `i` stays, because the particle moved here hasn't been aged yet.
            particle = _particles.back();
            _particles.pop_back();
        }
    }
}

void ParticleSystem::emit(float passedTime) {
    const float interval = 1 / _emissionRate;
    // `_frameTime` carries the remainder between steps. At 50 particles per second the interval is
    // 0.02: a first step of 0.033 emits particles aged 0.033 and 0.013 and leaves -0.007, so the
    // next one is due 0.007 seconds into the following step.
    for (_frameTime += passedTime; _frameTime > 0; _frameTime -= interval) {
        if (numParticles() >= _maxCapacity) {
            // The loop still subtracts the interval, so particles due while the system is full are
            // dropped and don't burst out later.
            continue;
        }
        Particle particle;
        initParticle(particle);
        if (particle.totalTime > 0) {
            advanceParticle(particle, _frameTime);
            _particles.push_back(particle);
        }
    }
    if (_emissionTime != ENDLESS) {
        _emissionTime = std::max(0.0f, _emissionTime - passedTime);
    }
}

void ParticleSystem::draw() {
    const size_t quadsBefore = _positions.size() / 4;
    _positions.clear();
    _colors.clear();
    for (const Particle& particle : _particles) {
        // Sizes are cut to whole pixels, then halved and cut again: a width of 15 at scale 0.5
        // gives 7, then 3, so the quad is 6 wide.
        const Vec2 half{std::floor(std::trunc(_texture->width() * particle.scale) / 2),
                        std::floor(std::trunc(_texture->height() * particle.scale) / 2)};
        const QuadCorners corners = cornersAround({particle.x, particle.y}, half, particle.rotation);
        _positions.insert(_positions.end(), corners.begin(), corners.end());
        const ColorArgb& color = particle.color;
        _colors.insert(
            _colors.end(), 4,
            engine::VertexColor::fromFloats({color.red, color.green, color.blue, color.alpha * realAlpha()}));
    }

    // The number of quads grows in powers of two and falls only when no particle is left: 5
    // particles take 8 quads, 3 later still take 8, 9 take 16, none take 0.
    const size_t quads = _particles.empty() ? 0 : std::max(quadsBefore, std::bit_ceil(_particles.size()));
    _positions.resize(quads * 4);
    _colors.resize(quads * 4);
    for (const QuadCorners uvs = _texture->getUVs(); _uvs.size() < _positions.size();) {
        _uvs.insert(_uvs.end(), uvs.begin(), uvs.end());
    }
    for (const auto& place : _places) {
        show(place->renderer.mesh());
    }
}

void ParticleSystem::show(engine::Mesh& mesh) const {
    // UVs and indices depend only on the number of quads, so they are set just when it changes.
    // `_uvs` never shrinks and may be longer than the mesh, hence first().
    if (mesh.positions().size() != _positions.size()) {
        mesh.resize(_positions.size());
        mesh.setUVs(std::span(_uvs).first(_positions.size()));
        mesh.setIndices(quadIndices(_positions.size() / 4));
    }
    mesh.setPositions(_positions);
    mesh.setColors(_colors);
}

void ParticleSystem::addPlace(Vec2 position) {
    const auto& place = _places.emplace_back(std::make_unique<Place>());
    // The new place shows nothing of the particles until the next draw() fills its mesh.
    place->node.setParent(&sceneObject());
    place->node.setPosition(position);
    place->renderer.setMaterial(_material);
    place->renderer.setSortingLayer(tarnLayer());
}

void ParticleSystem::setTarnLayer(int layer) {
    DisplayObject::setTarnLayer(layer);
    for (const auto& place : _places) {
        place->renderer.setSortingLayer(layer);
    }
}

void ParticleSystem::initParticle(Particle& particle) {
    particle.x = emitterX;
    particle.y = emitterY;
    particle.color = ColorArgb::fromRgb(static_cast<uint32_t>(randomInt(0, 0xFFFFFF)));
}

void ParticleSystem::advanceParticle(Particle& particle, float passedTime) {
    // The scale is taken before the time is added, so it starts at 0 and stays one step behind the
    // age.
    particle.scale = particle.currentTime / particle.totalTime;
    particle.currentTime += passedTime;
    particle.y += passedTime * 250;
}

}  // namespace game::display
