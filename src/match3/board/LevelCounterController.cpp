#include "match3/board/LevelCounterController.h"

namespace game::match3 {

const ClassInfo& LevelCounterController::info() {
    static const ClassInfo info = ClassInfo::of<LevelCounterController, Object>("match3.board.LevelCounterController")
                                      .inject(&LevelCounterController::_levelCounter);
    return info;
}

void LevelCounterController::addCounterValue(Explosion*, std::string_view key, int value) {
    _levelCounter->addCounterValue(key, value);
}

void LevelCounterController::decrementCounterValue(Explosion*, std::string_view key, int value) {
    _levelCounter->decrementCounterValue(key, value);
}

}  // namespace game::match3
