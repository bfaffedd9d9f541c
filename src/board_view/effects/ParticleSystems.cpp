/*
 * Makes the edges of cells glow with two particle systems that are always started and stopped
 * together. Each call of addEdge() gives one of them another point to emit from, and the first
 * call also sets both going. After stop(), the next addEdge() starts them again.
 */
#include "board_view/effects/ParticleSystems.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/libraries/AssetManager.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"

namespace game::board_view {

using display::ColorArgb;
using display::PDParticleSystemOptimized;
using match3::StoneType;

namespace {

constexpr float HALF_CELL = CellsLayer::CELL / 2;

ColorArgb startColorOf(const StoneType* stoneType) {
    // The components go red, green, blue, alpha, whatever the type's name suggests: {1, 1, 0, 1}
    // is an opaque yellow. Rows are matched by the address of the type.
    static const std::pair<const StoneType*, ColorArgb> START_COLORS[] = {
        {StoneType::RED, {1, 0, 0, 1}},
        {StoneType::BLUE, {0, 0.41F, 0.78F, 1}},
        {StoneType::GREEN, {0.5F, 1, 0.28F, 1}},
        {StoneType::YELLOW, {1, 1, 0, 1}},
        {StoneType::ORANGE, {1, 0.47F, 0.28F, 1}},
        {StoneType::PURPLE, {1, 0, 1, 1}},
        {StoneType::PINK, {1, 0.17F, 0.48F, 1}},
    };
    const auto found = std::ranges::find_if(START_COLORS, [&](const auto& row) { return row.first == stoneType; });
    // Null and kinds without a row end up here, with a slightly transparent white.
    return found != std::end(START_COLORS) ? found->second : ColorArgb{1, 1, 1, 0.81F};
}

Ref<PDParticleSystemOptimized> createSystem(std::string_view edge, Point spread) {
    const Value config = assets::AssetManager::getObject(fmt::format("misc/particles/particle_{}.pex", edge));
    return PDParticleSystemOptimized::createParticleSystem(
        config.asString(), StoneAssets::getInstance()->getTexture("field_glow_particle"), spread.x, spread.y);
}

}  // namespace

ParticleSystems::ParticleSystems(display::DisplayObjectContainer& layer)
    : _horisontal(createSystem("horizontal", {HALF_CELL, 0})), _vertical(createSystem("vertical", {0, HALF_CELL})) {
    layer.addChild(_horisontal);
    layer.addChild(_vertical);
}

ParticleSystems::ParticleSystems(const StoneType* stoneType, display::DisplayObjectContainer& layer)
    : ParticleSystems(layer) {
    // The delegated constructor has already made both systems, so their settings can be changed
    // here.
    _horisontal->settings.startColor = _vertical->settings.startColor = startColorOf(stoneType);
}

void ParticleSystems::addEdge(match3::Position cell, const match3::Direction* side) {
    (side->x != 0 ? _vertical : _horisontal)
        ->addEmitPoint(CellsLayer::getPoint(cell.x, cell.y) +
                       match3::Direction::approximatePoint({HALF_CELL, HALF_CELL}, side));
    // The flag is read and set in one step, so further edges don't restart systems that already
    // run.
    if (!std::exchange(_started, true)) {
        _vertical->start();
        _horisontal->start();
    }
}

void ParticleSystems::stop() {
    if (std::exchange(_started, false)) {
        _vertical->stop(true);
        _horisontal->stop(true);
    }
}

}  // namespace game::board_view
