#pragma once

#include <memory>

#include "match3/ai/clone/CombinationData.h"
#include "platform/base/ClassInfo.h"

namespace game::context {
class Context;
class Injector;
}  // namespace game::context

namespace game::match3 {

class BossFightController;
class CloneGame;
class GameField;
class RandomGenerator;
struct FieldBuilderDO;

/// Owns the clone: a second, headless board of the level on which the hints manager and the boss try moves. It is built
/// when it is first needed, from the same level data and with the same rule classes as the live board.
///
/// The clone's context has no parent, and the clone has its own copies of the goals. So nothing that happens on it can
/// reach the live board, its listeners or the application.
class CloneGameBuilder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    CloneGameBuilder();
    ~CloneGameBuilder() override;

    /// Brings the clone up to date before a series of trials, and returns its board.
    GameField& configure();

    /// Plays a possible move of the live board on the clone, to its end, within this call.
    CombinationData startCreateCombinationData(Combination& combination);

private:
    void start();
    void destroy();
    Ref<FieldBuilderDO> prepareBuilderDO() const;

    context::Injector* _injector = nullptr;
    GameField* _field = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    RandomGenerator* _random = nullptr;
    BossFightController* _bossFightController = nullptr;

    std::unique_ptr<context::Context> _context;
    Ref<CloneGame> _game;
};

}  // namespace game::match3
