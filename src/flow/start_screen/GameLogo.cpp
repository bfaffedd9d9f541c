#include "flow/start_screen/GameLogo.h"

#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"

namespace game::flow {

namespace {

Ref<display::SceneryTexture> logoTexture(std::string_view language) {
    using Embedded = DovizudivPreloaderEmbedManagerCS;
    const bool isRussian = language == "ru" || language == "ua";
    return Embedded::texture(isRussian ? Embedded::PRELOADER_LOGO_RU : Embedded::PRELOADER_LOGO_EN);
}

}  // namespace

GameLogo::GameLogo(std::string_view language) : ImageByURL(logoTexture(language)) {
    touchable = false;
}

void GameLogo::place(const Rectangle& area, float scale) {
    const bool isWide = area.width > area.height;
    alignImagePivot(isWide ? "right" : "center", "top");
    setX(area.x + (isWide ? area.width - 30 * scale : area.width / 2));
    setY(area.y + 10 * scale);
    setScale(0.9F * scale * DovizudivPreloaderEmbedManagerCS::DETAIL);
}

}  // namespace game::flow
