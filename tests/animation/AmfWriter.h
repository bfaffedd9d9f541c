// Skeleton files for tests, written from JSON.
#pragma once

#include <stdexcept>

#include "animation/ByteInput.h"
#include "platform/base/Bytes.h"
#include "platform/base/Json.h"

namespace game::animation {

// Owns its bytes and gives them out in order. The exception at the end lets tests of cut-off data
// recognise it by its text.
class BytesInput : public ByteInput {
public:
    explicit BytesInput(Bytes bytes) : _bytes(std::move(bytes)) {}

    std::byte readByte() override {
        if (_position == _bytes.size()) {
            throw std::runtime_error("Data end");
        }
        return _bytes[_position++];
    }

private:
    Bytes _bytes;
    size_t _position = 0;
};

// Takes int so that numbers and characters can be mixed without casts; each value is cut to its
// low byte.
inline Bytes bytesOf(std::initializer_list<int> values) {
    Bytes bytes;
    for (const int value : values) {
        bytes.push_back(static_cast<std::byte>(value));
    }
    return bytes;
}

/// The value in AMF3: maps are objects without a class, and everything is written out each time.
class AmfWriter {
public:
    static Bytes write(const Value& value) {
        AmfWriter writer;
        writer.put(value);
        return writer._bytes;
    }
    static Bytes fromJson(std::string_view json) {
        std::string reason;
        const auto value = readJson(json, &reason);
        // Broken JSON throws with the parser's reason, so a slip in test data isn't mistaken for a
        // reading error.
        return value ? write(*value) : throw std::invalid_argument(reason);
    }

private:
    void put(const Value& value) {
        switch (value.kind()) {
            case Value::Kind::Null:
                return putByte(1);
            case Value::Kind::Bool:
                return putByte(value.asBool() ? 3 : 2);
            case Value::Kind::Int:
                putByte(4);
                // AMF3 integers have 29 bits, so values from -268435456 to 268435455 fit. The mask
                // removes the upper sign bits: -1 becomes 0x1FFFFFFF.
                return putU29(static_cast<uint32_t>(value.asInt()) & 0x1FFFFFFF);
            case Value::Kind::Double:
                putByte(5);
                return putDouble(value.asDouble());
            case Value::Kind::String:
                putByte(6);
                return putText(value.asString());
            case Value::Kind::List:
                putByte(9);
                // The low bit says that the list follows here and isn't a reference: three items
                // give 3 << 1 | 1 = 7. The empty text after it closes the named part and must
                // precede the items.
                putU29(static_cast<uint32_t>(value.size()) << 1 | 1);
                putText("");
                for (const Value& item : value.items()) {
                    put(item);
                }
                return;
            default:
                putByte(10);
                // Announces an object and its class in place, with no fixed members, so that they
                // follow as pairs of key and value.
                putByte(0x0B);
                putText("");
                for (const auto& [key, member] : value.entries()) {
                    putText(key);
                    put(member);
                }
                // An empty key ends the object, so no member may have one.
                putText("");
        }
    }

    void putText(std::string_view text) {
        putU29(static_cast<uint32_t>(text.size()) << 1 | 1);
        const auto bytes = asBytes(text);
        _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
    }

    void putU29(uint32_t value) {
        // Three bytes hold 21 bits, and this is the first value beyond them. The fourth byte has
        // no continuation bit and carries 8 bits, hence the shifts by 22, 15 and 8.
        if (value >= 0x200000) {
            putByte(value >> 22 | 0x80);
            putByte(value >> 15 | 0x80);
            putByte(value >> 8 | 0x80);
            return putByte(value);
        }
        // Leading groups of zeros are skipped. For 300, the shift by 14 gives 0 and writes
        // nothing, the shift by 7 gives 2 and writes 0x82, and the rest is 0x2C.
        for (const int shift : {14, 7}) {
            if (value >> shift) {
                putByte(value >> shift | 0x80);
            }
        }
        putByte(value & 0x7F);
    }

    void putDouble(double value) {
        // The highest byte goes first, whatever the machine's own order: 1.5 starts with 0x3F
        // 0xF8.
        for (int shift = 56; shift >= 0; shift -= 8) {
            putByte(static_cast<uint32_t>(std::bit_cast<uint64_t>(value) >> shift));
        }
    }

    // The mask lets callers pass a shifted value with higher bits still set.
    void putByte(uint32_t value) { _bytes.push_back(static_cast<std::byte>(value & 0xFF)); }

    Bytes _bytes;
};

inline Ref<ByteInput> amfFile(std::string_view json) {
    return make<BytesInput>(AmfWriter::fromJson(json));
}

}  // namespace game::animation
