#pragma once

#include <cstdint>
#include <vector>

#include "match3/levels/EaseData.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GeneratorContainer;
class RandomGenerator;
struct FieldBuilderDO;

/// Chooses new stones by the balance of the level's file.
class StoneGenerator : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The seed counts unless the balance has one of its own.
    virtual void initialize(int32_t seed);

    /// The ease with the most lost attempts that the player has reached; null for none.
    static const EaseData* easeByAttemps(const std::vector<EaseData>& eases, int lostAttempts);

private:
    FieldBuilderDO* _builderDO = nullptr;
    GeneratorContainer* _container = nullptr;
    RandomGenerator* _random = nullptr;
};

}  // namespace game::match3
