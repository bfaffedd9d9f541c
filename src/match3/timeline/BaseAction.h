#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class ActionsFactory;

/// Something that happens in a level at its time.
class BaseAction : public Object {
public:
    /// Seconds by which it comes later than it was queued for.
    virtual float offset() const { return 0; }

    /// Gives it the rest of the level to work with, once and before anything else is asked.
    void init(ActionsFactory* actionsFactory) {
        factory = actionsFactory;
        initComplete();
    }
    bool inited() const { return factory; }

protected:
    virtual void initComplete() {}

    ActionsFactory* factory = nullptr;
};

}  // namespace game::match3
