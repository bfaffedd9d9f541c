#pragma once

#include <string_view>

#include "platform/base/Object.h"

namespace game::match3 {

/// One state of a board, such as normal play. The board view switches states: the old one stops, then the new one
/// starts.
class IFieldWrapperState : public Object {
public:
    virtual std::string_view name() const = 0;
    virtual void start() = 0;
    virtual void stop() = 0;

    void dispose() override { stop(); }
};

}  // namespace game::match3
