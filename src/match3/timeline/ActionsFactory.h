// What actions need of their level.
#pragma once

#include "match3/timeline/BaseAction.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class EffectsConfiguration;
class Explosion;

/// Every action finds the level's members here.
class ActionsFactory : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual Ref<BaseAction> createExplodeAction(Explosion* explosion);

    EffectsConfiguration* effectsConfiguration = nullptr;

protected:
    Ref<BaseAction> init(Ref<BaseAction> action);
};

}  // namespace game::match3
