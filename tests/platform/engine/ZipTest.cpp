/*
 * Writes small zip archives in memory and reads them back, whole, damaged or with false sizes.
 * `archive` builds the sample the tests share or alter, and `open` wraps bytes in a reader; damage
 * may show when opening or when reading a file.
 */
#include <gmock/gmock.h>

#include <cstring>

#include "platform/engine/ZipReader.h"
#include "platform/engine/ZipWriter.h"

namespace game::engine {
namespace {

using testing::ElementsAre;

Bytes textBytes(std::string_view text) {
    const auto span = asBytes(text);
    return {span.begin(), span.end()};
}

// Holds one long run to pack, one file left unpacked under a name beyond ASCII, and one empty
// file.
Bytes archive() {
    ZipWriter writer;
    writer.add("b.txt", textBytes(std::string(1000, 'b')));
    writer.add("a/Ä.txt", textBytes("stored"), ZipWriter::Packing::None);
    writer.add("empty", {});
    return writer.finish();
}

ZipReader open(Bytes content) {
    return ZipReader(std::make_shared<const Bytes>(std::move(content)));
}

TEST(Zip, givesBackWhatWasPutIn) {
    const ZipReader zip = open(archive());
    EXPECT_THAT(zip.names(), ElementsAre("b.txt", "a/Ä.txt", "empty"));
    EXPECT_EQ(asText(zip.read("b.txt")), std::string(1000, 'b'));
    EXPECT_EQ(asText(zip.read("a/Ä.txt")), "stored");
    EXPECT_TRUE(zip.read("empty").empty());
    // `has` ignores case, while `read` wants the exact name.
    EXPECT_TRUE(zip.has("B.TXT"));
    EXPECT_THROW(zip.read("B.TXT"), std::runtime_error);
    EXPECT_FALSE(zip.has("c"));
    EXPECT_EQ(archive(), archive());
}

TEST(Zip, refusesWhatIsDamaged) {
    EXPECT_THROW(open({}), std::runtime_error);
    EXPECT_THROW(open(textBytes("no archive")), std::runtime_error);
    Bytes cut = archive();
    // A zip's directory is at its end, so half an archive has lost it.
    cut.resize(cut.size() / 2);
    EXPECT_THROW(open(cut), std::runtime_error);

    Bytes changed = archive();
    // Can be found because this file is stored unpacked. One changed letter keeps all sizes right,
    // so the archive opens and the damage shows when this file is read; the others stay readable.
    char* stored = static_cast<char*>(memmem(changed.data(), changed.size(), "stored", 6));
    stored[0] = 'S';
    const ZipReader zip = open(changed);
    EXPECT_THROW(zip.read("a/Ä.txt"), std::runtime_error);
    EXPECT_EQ(zip.read("b.txt").size(), 1000U);
}

TEST(Zip, believesNoSize) {
    // Changes the file's size in the directory at the end of the archive.
    Bytes lying = archive();
    for (size_t i = 0; i + 4 < lying.size(); ++i) {
        const uint32_t size = 1000;
        const uint32_t larger = 0x7FFFFFF0;
        // Each place that holds 1000 in four bytes is changed, wherever the size of "b.txt" is
        // written.
        if (std::memcmp(&lying[i], &size, 4) == 0) {
            std::memcpy(&lying[i], &larger, 4);
        }
    }
    EXPECT_THROW(open(lying).read("b.txt"), std::runtime_error);
}

TEST(Zip, limitsTheSumOfItsFilesSizes) {
    ZipWriter writer;
    for (const char* name : {"a", "b", "c"}) {
        // Three files of 6 MiB make 18 MiB, which is refused on opening, before any file is read.
        writer.add(name, Bytes(6 << 20));
    }
    EXPECT_THROW(open(writer.finish()), std::runtime_error);
}

}  // namespace
}  // namespace game::engine
