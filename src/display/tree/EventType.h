#pragma once

#include <string>
#include <string_view>

namespace game::display {

/// The type of an event: an interned string, so that comparing two compares addresses.
class EventType {
public:
    EventType(std::string_view text);
    EventType(const char* text) : EventType(std::string_view(text)) {}
    EventType(const std::string& text) : EventType(std::string_view(text)) {}

    const std::string& text() const { return *_text; }

    friend bool operator==(EventType, EventType) = default;

private:
    const std::string* _text;
};

/// The type of events that are of the class E: its listeners may take an E.
template <class E>
class EventOf : public EventType {
public:
    EventOf(const char* text) : EventType(text) {}
};

}  // namespace game::display
