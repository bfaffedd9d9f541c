/*
 * Sets up the graphics shared by the boards and turns stones, colours and directions into names.
 * Construction reads the configuration lists, builds the factory, lets the pool check the lists
 * against it, and finally loads the default faces. The static functions only compose names, which
 * must match ids in those lists to find an armature.
 */
#include "board_view/graphics/StoneAssets.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/EmbedManager.h"
#include "match3/board/Direction.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

namespace {

PoolConfig readPoolConfig() {
    PoolConfig poolConfig;
    // The order counts: where both lists have the same id, the entry for stones replaces the one
    // for effects.
    for (const std::string_view list : {"graphicsConfigEffects", "graphicsConfigStones"}) {
        const std::optional<std::string> text = assets::EmbedManager::getText(list);
        if (!text) {
            throw std::runtime_error(fmt::format("{} is missing", list));
        }
        appendConfig(poolConfig, *text);
    }
    return poolConfig;
}

}  // namespace

// The pool needs the finished factory, so _graphics must stay declared before _armatures in the
// class.
StoneAssets::StoneAssets(const Ref<animation::TarnFactory>& factory, bool isMobileCanvas)
    : _graphics(std::make_shared<GraphicsFactory>(
          factory, GraphicsFactory::initFps(engine::Engine::current().device().memoryMegabytes, isMobileCanvas))),
      _armatures(make<ArmaturePool>(_graphics, readPoolConfig())) {
    // This asks the factory and not getTexture(), because a face that does not exist must come
    // back as null to be skipped. getTexture() would supply the picture for missing ones instead.
    _friends.initializeDefaultFriends([this](std::string_view name) { return _graphics->getTextureByName(name); });
}

Ref<display::Image> StoneAssets::getImage(std::string_view name) const {
    constexpr float SCALE = 0.5F;  // the atlas has two pixels for one of the board
    const auto image = make<display::Image>(getTexture(name));
    image->alignPivot();
    // A texture 100 pixels wide is thus shown 50 wide.
    image->setScale(SCALE);
    return image;
}

std::string StoneAssets::getName(const StoneType* stoneType, const StoneEffect* effect, int level) {
    // Barriers and runes keep their plain name whatever the effect, and a null effect counts as
    // none.
    if (effect && effect != StoneEffect::NONE && !stoneType->barrier && !stoneType->rune) {
        return fmt::format("{}_{}", stoneType->name, effect->name);
    }
    // Level 1 has the plain name, while level 3 gets a 3 appended.
    if (stoneType == StoneType::SWIRL && level >= 2) {
        return fmt::format("{}{}", stoneType->name, level);
    }
    return std::string(stoneType->name);
}

bool StoneAssets::needPlay(const StoneEffect* effect) {
    return effect != StoneEffect::NONE;
}

std::string StoneAssets::color(std::string_view assetId, const StoneType* stoneType) {
    return fmt::format("{}_{}", assetId, stoneType->name);
}

std::string StoneAssets::direction(std::string_view assetId, const match3::Direction* direction) {
    return fmt::format("{}_{}", assetId, direction->name);
}

}  // namespace game::board_view
