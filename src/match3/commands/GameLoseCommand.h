#pragma once

#include "platform/base/ClassInfo.h"
#include "platform/base/Value.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BoardViews;
class FuuuChecker;
class LevelHost;
struct FieldBuilderDO;

/// The level is lost for good. Tells "failLevel" at once, with whether it was a near miss, and when the server knows of
/// it "loseCommandComplete", which opens the dialog, and "failLevel" on the repository. Neither the server nor the
/// repository hears of a replay.
class GameLoseCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void execute();

private:
    void onLevelEndedLose(const Value& data);
    void showLoss();

    events::EventDispatcher* _ed = nullptr;
    events::EventDispatcher* _repository = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    FuuuChecker* _fuuuChecker = nullptr;
    BoardViews* _views = nullptr;
    LevelHost* _host = nullptr;
};

}  // namespace game::match3
