#include "board_view/graphics/StoneAssets.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/EmbedManager.h"
#include "match3/board/GameStone.h"
#include "platform/base/Json.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

namespace {

void appendConfig(PoolConfig& poolConfig, std::string_view list) {
    const std::optional<std::string> text = assets::EmbedManager::getText(list);
    const std::optional<Value> entries = text ? readJson(*text) : std::nullopt;
    if (!entries) {
        throw std::runtime_error(fmt::format("{} is missing or broken", list));
    }
    for (const auto& [id, entry] : entries->entries()) {
        PoolConfigItem item{.armature = entry["armature"].asString("Explosions"),
                            .isMesh = entry["type"].asString() == "mesh",
                            .useCache = entry["useCache"].asBool(),
                            .count = entry["count"].asInt()};
        for (const Value& animation : entry["animations"].items()) {
            item.animations.push_back(animation.asString());
        }
        poolConfig.set(id, std::move(item));
    }
}

PoolConfig readPoolConfig() {
    PoolConfig poolConfig;
    appendConfig(poolConfig, "graphicsConfigEffects");
    appendConfig(poolConfig, "graphicsConfigStones");
    return poolConfig;
}

}  // namespace

StoneAssets::StoneAssets(const Ref<animation::TarnFactory>& factory)
    : _graphics(std::make_shared<GraphicsFactory>(factory)),
      _armatures(make<ArmaturePool>(_graphics, readPoolConfig())) {
    _instance = this;
}

StoneAssets::~StoneAssets() {
    if (_instance == this) {
        _instance = nullptr;
    }
}

Ref<display::Image> StoneAssets::getImage(std::string_view name) const {
    constexpr float SCALE = 0.5F;  // the atlas has two pixels for one of the board
    const Ref<display::SceneryTexture> texture = getTexture(name);
    const auto image = texture ? make<display::Image>(texture) : make<display::Image>();
    image->alignPivot();
    image->setScale(SCALE);
    return image;
}

std::string StoneAssets::getName(const match3::GameStone& stone) {
    const StoneType* const type = stone.countsAs();
    if (stone.effect() != StoneEffect::NONE && !type->barrier && !type->rune) {
        return fmt::format("{}_{}", type->name, stone.effect()->name);
    }
    return type == StoneType::SWIRL && stone.getLevel() >= 2 ? fmt::format("{}{}", type->name, stone.getLevel())
                                                             : std::string(type->name);
}

std::string StoneAssets::color(std::string_view assetId, const StoneType* stoneType) {
    return fmt::format("{}_{}", assetId, stoneType->name);
}

}  // namespace game::board_view
