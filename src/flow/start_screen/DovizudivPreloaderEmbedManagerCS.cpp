#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/EmbedManager.h"

namespace game::flow {

namespace {

[[noreturn]] void complain(std::string_view path) {
    throw std::runtime_error(fmt::format("the start does without {}, which is missing or damaged", path));
}

}  // namespace

Ref<display::SceneryTexture> DovizudivPreloaderEmbedManagerCS::texture(std::string_view path) {
    const Ref<display::SceneryTexture> texture = assets::EmbedManager::findTexture(path);
    return texture ? texture : (complain(path), nullptr);
}

std::string DovizudivPreloaderEmbedManagerCS::text(std::string_view path) {
    const std::optional<std::string> text = assets::EmbedManager::getText(path);
    return text ? *text : (complain(path), "");
}

}  // namespace game::flow
