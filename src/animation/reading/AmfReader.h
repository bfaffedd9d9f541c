#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "animation/ByteInput.h"
#include "platform/base/Value.h"

namespace game::animation {

/// Reads AMF3 data as they come, without building a tree of them: whoever knows what an object is reads its members
/// one by one. References to strings and to the members' names are followed; objects and lists must stand where they
/// belong, each in its own place.
///
/// Everything here throws std::runtime_error for data that can't be read, also for those that would fill the memory.
class AmfReader {
public:
    explicit AmfReader(ByteInput& input) : _input(input) {}
    AmfReader(const AmfReader&) = delete;
    AmfReader& operator=(const AmfReader&) = delete;

    /// The next value. Objects, lists and bytes are passed over and give null.
    Value read();
    void skip() { read(); }

    int readIntNumber();
    float readNumber();
    /// Any value, written out.
    std::string readText() { return read().toText(); }
    /// A text, or null, which is empty here.
    std::string readString();

    /// Calls the function with the name of each member, whose value it has to read. What is no object is passed over.
    void readObject(const std::function<void(const std::string& key)>& onKeyFound);
    /// Calls the function for each item, which it has to read. What is no list is passed over.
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
    /// Stays where it is as long as the reader.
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
    size_t _left = size_t{256} << 20;  // of the memory that one file may take
    int _depth = 0;
};

}  // namespace game::animation
