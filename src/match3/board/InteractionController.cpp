#include "match3/board/InteractionController.h"

#include "match3/board/GameField.h"

namespace game::match3 {

const ClassInfo& InteractionController::info() {
    static const ClassInfo info = ClassInfo::of<InteractionController, Object>("match3.board.InteractionController")
                                      .inject(&InteractionController::_ed)
                                      .inject(&InteractionController::_field);
    return info;
}

void InteractionController::lock(std::string_view flag) {
    _locks.emplace(flag == FORCE_ALL ? DEFAULT : flag);
    updateLock();
}

void InteractionController::unlock(std::string_view flag) {
    if (flag == FORCE_ALL) {
        _locks.clear();
    } else if (const auto found = _locks.find(flag); found != _locks.end()) {
        _locks.erase(found);
    }
    updateLock();
}

void InteractionController::updateLock() {
    const bool isLocked = !_locks.empty();
    _field->active = !isLocked;
    if (isLocked != std::exchange(_lastLockedStatus, isLocked)) {
        _ed->dispatchEvent(events::Event(isLocked ? "deactivateInteraction" : "activateInteraction"));
    }
}

}  // namespace game::match3
