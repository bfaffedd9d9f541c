#include "match3/timeline/ActionsFactory.h"

#include "match3/explosions/EffectsConfiguration.h"
#include "match3/timeline/ExplodeAction.h"

namespace game::match3 {

const ClassInfo& ActionsFactory::info() {
    static const ClassInfo info = ClassInfo::of<ActionsFactory, Object>("match3.timeline.ActionsFactory")
                                      .inject(&ActionsFactory::effectsConfiguration);
    return info;
}

Ref<BaseAction> ActionsFactory::init(Ref<BaseAction> action) {
    action->init(this);
    return action;
}

Ref<BaseAction> ActionsFactory::createExplodeAction(Explosion* explosion) {
    return init(make<ExplodeAction>(explosion));
}

}  // namespace game::match3
