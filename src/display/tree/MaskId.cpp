#include "display/tree/MaskId.h"

#include "display/tree/Stage.h"

namespace game::display {

Ref<MaskId> MaskId::take() {
    Stage* const stage = Stage::globalStage;
    const uint8_t id = stage ? stage->requestMask() : uint8_t{0};
    return id ? std::make_shared<MaskId>(refTo(stage), id) : nullptr;
}

MaskId::~MaskId() {
    if (const Ref<Stage> stage = _stage.lock()) {
        stage->releaseMask(value);
    }
}

}  // namespace game::display
