/*
 * Keeps two flags in step with the repository's freeze and unfreeze events. Both events arrive at
 * one handler, which tells them apart by type and picks the flag by the event's data. The two
 * flags are set and cleared apart, so neither kind of freeze ends the other.
 */
#include "ui/elements/UIElementFreezable.h"

#include "shell/Repository.h"

namespace game::ui {

using shell::Repository;

void UIElementFreezable::onUIInitialized() {
    _frozen = _frozenFrowWaiter = false;
    Repository& repository = *Repository::getInstance();
    _hearingFreeze = repository.listen(Repository::FREEZE_PANELS, {this, &UIElementFreezable::toggleFreeze});
    _hearingUnfreeze = repository.listen(Repository::UNFREEZE_PANELS, {this, &UIElementFreezable::toggleFreeze});
}

void UIElementFreezable::dispose() {
    UIElement::dispose();
    _hearingFreeze.release();
    _hearingUnfreeze.release();
}

void UIElementFreezable::unfreeze() {
    // Only a flag that was set calls the hook, so a repeated call does nothing. The wait loader's
    // flag is left as it is.
    if (std::exchange(_frozen, false)) {
        onUnfreezed();
    }
}

void UIElementFreezable::toggleFreeze(events::Event& event) {
    const bool isFreeze = event.type() == Repository::FREEZE_PANELS;
    if (event.data() == Repository::BY_WAIT_LOADER) {
        _frozenFrowWaiter = isFreeze;
    } else if (std::exchange(_frozen, isFreeze) != isFreeze) {
        isFreeze ? onFreezed() : onUnfreezed();
    }
}

}  // namespace game::ui
