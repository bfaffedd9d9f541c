#include "display/text/MiniBitmapFont.h"
namespace game::display {
Ref<BitmapFont> MiniBitmapFont::create() {
    return nullptr;
}
}  // namespace game::display
