/*
 * Writes a tree of values as AMF3, by recursion: a byte for the type, then the content. The writer
 * remembers the strings and whether the object traits were written, since later references count
 * on what came before in the same output. So each call of writeAmf() needs a Writer of its own.
 * writePackedAmf() compresses the finished bytes.
 */
#include "tools/makeLibraries/motion/amf.h"

#include <zlib.h>

#include <bit>
#include <map>
#include <stdexcept>

namespace game::tools {

namespace {

enum : uint8_t { NULL_VALUE = 1, INTEGER = 4, DOUBLE = 5, STRING = 6, ARRAY = 9, OBJECT = 10 };

class Writer {
public:
    Bytes bytes;

    void write(const Value& value) {
        switch (value.kind()) {
            case Value::Kind::Int:
                put(INTEGER);
                // AMF3 integers have 29 bits in two's complement: -1 becomes 0x1FFFFFFF and is
                // written as four bytes FF.
                putNumber(static_cast<uint32_t>(value.asInt()) & 0x1FFFFFFF);
                return;
            case Value::Kind::Double:
                put(DOUBLE);
                // The highest byte goes first, whatever the order of the machine.
                for (int shift = 56; shift >= 0; shift -= 8) {
                    put(static_cast<uint8_t>(std::bit_cast<uint64_t>(value.asDouble()) >> shift));
                }
                return;
            case Value::Kind::String:
                put(STRING);
                putString(value.asString());
                return;
            case Value::Kind::List:
                put(ARRAY);
                // The low bit says that the list itself follows and not a reference, so 3 items
                // give 7. The empty string after it ends the named members, of which a list has
                // none.
                putNumber(static_cast<uint32_t>(value.size() << 1 | 1));
                putString("");
                for (const Value& item : value.items()) {
                    write(item);
                }
                return;
            case Value::Kind::Map:
                put(OBJECT);
                putTraits();
                for (const auto& [key, member] : value.entries()) {
                    putString(key);
                    write(member);
                }
                // An empty key ends the members; without it a reader would take what follows for
                // another key.
                putString("");
                return;
            default:
                put(NULL_VALUE);
        }
    }

private:
    void put(uint8_t byte) { bytes.push_back(std::byte{byte}); }

    /// Seven bits a byte, and eight in the fourth.
    void putNumber(uint32_t value) {
        // Every byte but the last has its high bit set to say that more follow: 300 becomes 82 2C.
        if (value >= 0x200000) {
            put(static_cast<uint8_t>(value >> 22 | 0x80));
            put(static_cast<uint8_t>(value >> 15 | 0x80));
            put(static_cast<uint8_t>(value >> 8 | 0x80));
            put(static_cast<uint8_t>(value));
            return;
        }
        if (value >= 0x4000) {
            put(static_cast<uint8_t>(value >> 14 | 0x80));
        }
        if (value >= 0x80) {
            put(static_cast<uint8_t>(value >> 7 | 0x80));
        }
        put(static_cast<uint8_t>(value & 0x7F));
    }

    void putString(const std::string& text) {
        const auto known = _strings.find(text);
        if (known != _strings.end()) {
            // An even number is a reference: the third string remembered has index 2 and is
            // written as 4. Keys and values share one table.
            putNumber(known->second << 1);
            return;
        }
        putNumber(static_cast<uint32_t>(text.size() << 1 | 1));
        for (const char c : text) {
            put(static_cast<uint8_t>(c));
        }
        // AMF3 never counts the empty string in the table; adding it would shift all later
        // references.
        if (!text.empty()) {
            _strings.emplace(text, static_cast<uint32_t>(_strings.size()));
        }
    }

    /// All objects are alike: without a class, and with no member that each of them has.
    void putTraits() {
        if (_hasTraits) {
            // Refers to the first traits, which are the only ones written.
            put(0x01);
            return;
        }
        put(0x0B);
        putString("");
        _hasTraits = true;
    }

    std::map<std::string, uint32_t> _strings;
    bool _hasTraits = false;
};

}  // namespace

Bytes writeAmf(const Value& value) {
    Writer writer;
    writer.write(value);
    return writer.bytes;
}

Bytes writePackedAmf(const Value& value) {
    const Bytes bytes = writeAmf(value);
    // An upper bound at first; compress2() replaces it with the real length, to which the buffer
    // is then cut.
    uLongf size = compressBound(bytes.size());
    Bytes packed(size);
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
                  bytes.size(), Z_BEST_COMPRESSION) != Z_OK) {
        throw std::runtime_error("zlib can't pack a file");
    }
    packed.resize(size);
    return packed;
}

}  // namespace game::tools
