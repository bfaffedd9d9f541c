/*
 * Turns a particle effect's XML into a filled ParticleSettings. Two tables pair element names with
 * member pointers, so parse() handles the plain numbers and the colors in two loops and treats
 * only the emitter type, the particle limit and the blend factors one by one. Each value is looked
 * up by name in the whole document, so the order and nesting of elements don't matter. A missing
 * element throws, so a caller gets a complete struct or none.
 */
#include "display/textures/ParticleSettings.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "display/textures/xmlNumbers.h"

namespace game::display {

namespace {

constexpr float DEGREES = 0.017453292f;  // in radians

// One plain number: the element and attribute it is read from, the field it goes to and the factor
// it is multiplied by on the way. The defaults fit a number that is taken unchanged from "value".
struct NumberKey {
    const char* element;
    float ParticleSettings::* field;
    float unit = 1;
    const char* attribute = "value";
};

// An element with two numbers has a row for each attribute. Names are compared exactly, including
// case, so the capital in "FinishParticleSizeVariance" matters.
constexpr NumberKey NUMBERS[] = {
    {"sourcePositionVariance", &ParticleSettings::emitterXVariance, 1, "x"},
    {"sourcePositionVariance", &ParticleSettings::emitterYVariance, 1, "y"},
    {"gravity", &ParticleSettings::gravityX, 1, "x"},
    {"gravity", &ParticleSettings::gravityY, 1, "y"},
    {"particleLifeSpan", &ParticleSettings::lifespan},
    {"particleLifespanVariance", &ParticleSettings::lifespanVariance},
    {"startParticleSize", &ParticleSettings::startSize},
    {"startParticleSizeVariance", &ParticleSettings::startSizeVariance},
    {"finishParticleSize", &ParticleSettings::endSize},
    {"FinishParticleSizeVariance", &ParticleSettings::endSizeVariance},
    {"angle", &ParticleSettings::emitAngle, DEGREES},
    {"angleVariance", &ParticleSettings::emitAngleVariance, DEGREES},
    {"rotationStart", &ParticleSettings::startRotation, DEGREES},
    {"rotationStartVariance", &ParticleSettings::startRotationVariance, DEGREES},
    {"rotationEnd", &ParticleSettings::endRotation, DEGREES},
    {"rotationEndVariance", &ParticleSettings::endRotationVariance, DEGREES},
    {"speed", &ParticleSettings::speed},
    {"speedVariance", &ParticleSettings::speedVariance},
    {"radialAcceleration", &ParticleSettings::radialAcceleration},
    {"radialAccelVariance", &ParticleSettings::radialAccelerationVariance},
    {"tangentialAcceleration", &ParticleSettings::tangentialAcceleration},
    {"tangentialAccelVariance", &ParticleSettings::tangentialAccelerationVariance},
    {"maxRadius", &ParticleSettings::maxRadius},
    {"maxRadiusVariance", &ParticleSettings::maxRadiusVariance},
    {"minRadius", &ParticleSettings::minRadius},
    {"minRadiusVariance", &ParticleSettings::minRadiusVariance},
    {"rotatePerSecond", &ParticleSettings::rotatePerSecond, DEGREES},
    {"rotatePerSecondVariance", &ParticleSettings::rotatePerSecondVariance, DEGREES},
};

struct ColorKey {
    const char* element;
    ColorArgb ParticleSettings::* field;
};

constexpr ColorKey COLORS[] = {
    {"startColor", &ParticleSettings::startColor},
    {"startColorVariance", &ParticleSettings::startColorVariance},
    {"finishColor", &ParticleSettings::endColor},
    {"finishColorVariance", &ParticleSettings::endColorVariance},
};

// Pairs of OpenGL's number of a blend factor and its number in materials.
constexpr std::pair<int, int> BLEND_FACTORS[] = {{0, 0},    {1, 1},   {768, 3}, {769, 6}, {770, 5},
                                                 {771, 10}, {772, 7}, {773, 8}, {774, 2}, {775, 4}};

// The first element of this name, at any depth.
pugi::xml_node find(const pugi::xml_document& document, std::string_view name) {
    // The search goes depth first in document order, so of several elements with the same name the
    // first one counts and the others are ignored.
    const pugi::xml_node element = document.find_node([name](pugi::xml_node node) { return name == node.name(); });
    if (!element) {
        throw std::invalid_argument(fmt::format("Particles: there is no <{}>", name));
    }
    return element;
}

int readInt(const pugi::xml_document& document, std::string_view name) {
    // The cast drops the fraction: 1.9 is read as 1.
    return static_cast<int>(requiredNumber(find(document, name), "value"));
}

int readBlendFactor(const pugi::xml_document& document, std::string_view name) {
    const int value = readInt(document, name);
    // Looks for the value among the first numbers of the pairs and returns the second: 770 in the
    // file becomes 5. A number outside the table throws, because there is nothing to translate it
    // to.
    const auto* factor = std::ranges::find(BLEND_FACTORS, value, &std::pair<int, int>::first);
    if (factor == std::end(BLEND_FACTORS)) {
        throw std::invalid_argument(fmt::format("unsupported blending function: {}", value));
    }
    return factor->second;
}

}  // namespace

ParticleSettings ParticleSettings::parse(std::string_view config) {
    pugi::xml_document document;
    // pugixml parses a copy of the text, so `config` needs to live only during this call.
    const pugi::xml_parse_result result = document.load_buffer(config.data(), config.size());
    if (!result) {
        throw std::invalid_argument(fmt::format("Particles: {} at byte {}", result.description(), result.offset));
    }

    ParticleSettings settings;
    for (const NumberKey& key : NUMBERS) {
        // The unit is applied here, once: an angle of 90 is stored as 90 * 0.017453292, about
        // 1.5708.
        settings.*key.field = requiredNumber(find(document, key.element), key.attribute) * key.unit;
    }
    for (const ColorKey& key : COLORS) {
        const pugi::xml_node element = find(document, key.element);
        settings.*key.field = {requiredNumber(element, "red"), requiredNumber(element, "green"),
                               requiredNumber(element, "blue"), requiredNumber(element, "alpha")};
    }
    // Only 1 selects the radial emitter; any other number falls back to gravity.
    settings.emitterType = readInt(document, "emitterType") == 1 ? EmitterType::Radial : EmitterType::Gravity;
    settings.maxNumParticles = readInt(document, "maxParticles");
    // Zero is accepted and gives a system that may hold no particles.
    if (settings.maxNumParticles < 0) {
        throw std::invalid_argument("Particles: <maxParticles> is negative");
    }
    settings.blendFactorSource = readBlendFactor(document, "blendFuncSource");
    settings.blendFactorDestination = readBlendFactor(document, "blendFuncDestination");
    return settings;
}

}  // namespace game::display
