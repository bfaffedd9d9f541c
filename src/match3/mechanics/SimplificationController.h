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

    /// While the board is built, before anything draws a number.
    virtual void setupSource();

    /// The names of the start boosters that the player is given.
    const std::vector<std::string>& startBoosters() const { return _startBoosters; }

    /// What applies now; null for nothing.
    const SimplificationDataItem* getItem() const;

private:
    FieldBuilderDO* _builderDo = nullptr;
    std::vector<std::string> _startBoosters;
};

/// For boards on which moves are tried: they share their goals with the level, which has changed them already.
class SimplificationControllerClone : public SimplificationController {
public:
    void setupSource() override {}
};

}  // namespace game::match3
