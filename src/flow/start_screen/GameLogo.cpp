/*
 * Picks the logo's picture by language, and sets its pivot, position and size to suit a wide or a
 * tall area.
 */
#include "flow/start_screen/GameLogo.h"

#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"

namespace game::flow {

using Embedded = DovizudivPreloaderEmbedManagerCS;

namespace {

const char* pictureIn(std::string_view language) {
    // Any language other than these two gets the English picture.
    return language == "ru" || language == "ua" ? Embedded::PRELOADER_LOGO_RU : Embedded::PRELOADER_LOGO_EN;
}

}  // namespace

GameLogo::GameLogo(std::string_view language) : ImageByURL(Embedded::texture(pictureIn(language))) {
    setName(pictureIn(language));
    touchable = false;
}

void GameLogo::place(const Rectangle& area, float scale) {
    const bool isWide = area.width > area.height;
    alignImagePivot(isWide ? "right" : "center", "top");
    // The pivot chosen above decides what x means: at scale 1, in a wide area from 0 to 1000, the
    // logo's right edge is at 970. A square area counts as tall.
    setX(area.x + (isWide ? area.width - 30 * scale : area.width / 2));
    setY(area.y + 10 * scale);
    setScale(0.9F * scale * Embedded::DETAIL);
}

}  // namespace game::flow
