#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "animation/ByteInput.h"
#include "platform/base/Value.h"

namespace game::animation {

/// A streaming AMF3 reader that builds no tree: the caller reads an object's members one by one. References to strings
/// and to the members' names are followed; objects and lists must be inline, not references.
///
/// Everything here throws std::runtime_error for data that can't be read, also for those that would fill the memory.
class AmfReader {
public:
    explicit AmfReader(ByteInput& input) : _input(input) {}
    AmfReader(const AmfReader&) = delete;
    AmfReader& operator=(const AmfReader&) = delete;

    /// The next value. Objects, lists and bytes are skipped and give null.
    Value read();
    void skip() { read(); }

    int readIntNumber();
    float readNumber();
    /// Reads any value and converts it to text.
    std::string readText() { return read().toText(); }
    /// Reads a string; null gives an empty one.
    std::string readString();

    /// Calls the function with each member's name; the function must read the value. A value that isn't an object is
    /// skipped.
    void readObject(const std::function<void(const std::string& key)>& onKeyFound);
    /// Calls the function for each item; the function must read the item. A value that isn't a list is skipped.
    void readArray(const std::function<void()>& onItem);
    bool isArrayNext();

private:
    struct Traits {
        bool dynamic;
        std::vector<std::string> keys;
    };
    class Nesting;

    uint8_t readByte();
    uint8_t readMarker();
    uint32_t readU29();
    int readInt();
    double readDouble();
    /// The reference stays valid as long as the reader.
    const std::string& readPlainString();
    const Traits& readTraits(uint32_t header);
    Value readBody(uint8_t marker);
    void readObjectBody(const std::function<void(const std::string& key)>& onKeyFound);
    void readArrayBody(const std::function<void()>& onItem);
    void skipBytes();
    void skipMap();
    void spend(size_t bytes);

    ByteInput& _input;
    std::optional<uint8_t> _nextMarker;
    std::deque<std::string> _strings;
    std::deque<Traits> _traits;
    size_t _left = size_t{256} << 20;  // bytes left of the memory budget for one file
    int _depth = 0;
};

}  // namespace game::animation
