#pragma once

#include "display/drawing/Quad.h"
#include "platform/base/Value.h"

namespace game::services {

struct DebugHelper {
    DebugHelper() = delete;

    /// Marks a place on the screen: a rectangle that lets touches through. It replaces a marker of the same name.
    static Ref<display::Quad> quad(display::DisplayObjectContainer& parent, const Rectangle& place, uint32_t color,
                                   float alpha, const std::string& name = {});

    /// The message as a text.
    static std::string traceEX(const Value& message) { return message.toText(); }
};

}  // namespace game::services
