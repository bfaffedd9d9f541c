#include "shell/layout/SafeAreaUtil.h"

#include "platform/engine/Engine.h"
#include "platform/engine/Screen.h"

namespace game::shell {

Rectangle SafeAreaUtil::safeArea() {
    const engine::Screen& screen = engine::Engine::current().screen();
    const engine::Insets& covered = screen.safeInsets();
    return {static_cast<float>(covered.left), static_cast<float>(covered.top),
            static_cast<float>(screen.width() - covered.left - covered.right),
            static_cast<float>(screen.height() - covered.top - covered.bottom)};
}

}  // namespace game::shell
