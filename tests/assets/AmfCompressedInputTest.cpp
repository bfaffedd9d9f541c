/*
 * Packs known bytes with zlib and reads them back one by one through the decompressing input,
 * which has to throw at the end of the content and on data cut off in the middle.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "assets/AmfCompressedInput.h"

namespace game::assets {
namespace {

Ref<LoadedBytes> pack(const Bytes& content) {
    uLongf size = compressBound(content.size());
    Bytes packed(size);
    // size goes in as the room available and comes back as the length used, so the unused rest is
    // cut off below.
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(content.data()),
             content.size());
    packed.resize(size);
    return make<LoadedBytes>(packed);
}

TEST(AmfCompressedInput, givesAllBytesAndThenSaysSo) {
    for (const size_t size : {0, 1, 1024, 5000}) {
        Bytes content(size);
        for (size_t i = 0; i < size; ++i) {
            content[i] = static_cast<std::byte>(i * i);
        }
        AmfCompressedInput input(pack(content));
        for (const std::byte expected : content) {
            ASSERT_EQ(input.readByte(), expected);
        }
        // With size 0 the loop is skipped and the very first read has to throw.
        EXPECT_THROW(input.readByte(), std::runtime_error);
    }
}

TEST(AmfCompressedInput, refusesDamagedData) {
    const Ref<LoadedBytes> packed = pack(Bytes(5000));
    packed->value.resize(packed->value.size() / 2);
    // Stands outside the expectation, so the damage has to show while reading and not here.
    AmfCompressedInput input(packed);
    const auto readAll = [&] {
        for (int i = 0; i < 5000; ++i) {
            input.readByte();
        }
    };
    EXPECT_THROW(readAll(), std::runtime_error);
}

}  // namespace
}  // namespace game::assets
