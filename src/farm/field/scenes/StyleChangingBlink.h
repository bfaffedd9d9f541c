#pragma once

#include <vector>

#include "farm/field/objects/BuilderObjectBase.h"
#include "farm/field/scenes/AnimationScenarioBase.h"

namespace game::farm {

/// Lets a decoration and the pieces of its group blink while the player chooses its style.
class StyleChangingBlink : public AnimationScenarioBase {
public:
    StyleChangingBlink(Ref<BuilderObjectBase> main, std::vector<Ref<BuilderObjectBase>> fakes);

    void start() override;
    void abort() override;
    /// Stops the blinking. May also be called before the scene has started, and after it has ended.
    void stop();

    float effectValue() const { return _effectValue; }
    void setEffectValue(float alpha);

private:
    void fadeDown();
    void fadeUp();

    std::vector<Ref<BuilderObjectBase>> _objects;
    float _effectValue = 1;
};

}  // namespace game::farm
