#pragma once

#include <string>
#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

struct FieldBuilderDO;
struct SimplificationDataItem;

/// Gives a player who keeps losing the level what its file promises: lower goals, and start boosters.
class SimplificationController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call while the board is built, before any random number is drawn.
    virtual void setupSource();

    /// The names of the start boosters that the player is given.
    const std::vector<std::string>& startBoosters() const { return _startBoosters; }

    /// The simplification that applies now; null for none.
    const SimplificationDataItem* getItem() const;

private:
    FieldBuilderDO* _builderDo = nullptr;
    std::vector<std::string> _startBoosters;
};

/// The variant for the cloned board, which shares its goals with the level, where they have already been changed.
class SimplificationControllerClone : public SimplificationController {
public:
    void setupSource() override {}
};

}  // namespace game::match3
