#include "platform/base/Hold.h"

#include "platform/base/Log.h"

namespace game {

Hold::Hold(Object* lender, std::function<void()> giveBack)
    : _giveBack([weakLender = weakTo(lender), call = std::move(giveBack)] {
          if (const Ref<Object> lenderDuringCall = weakLender.lock()) {
              call();
          }
      }) {}

Hold& Hold::operator=(Hold&& other) noexcept {
    if (this != &other) {
        // The old hold ends after the new one is in place, so a lock that is renewed never opens in between.
        Hold old(std::move(*this));
        _giveBack = std::exchange(other._giveBack, nullptr);
    }
    return *this;
}

void Hold::release() noexcept {
    if (const std::function<void()> giveBack = std::exchange(_giveBack, nullptr)) {
        log::contained("Hold", giveBack);
    }
}

}  // namespace game
