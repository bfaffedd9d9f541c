/*
 * Reads ZIP archives from memory with libzip. The constructor opens the archive, adds up the
 * unpacked sizes that it states and indexes the names, once as stored and once in lower case.
 * read() and verify() then look up an entry's place and open it as a PackedFile, which closes
 * itself. libzip reads straight from the shared bytes, so _bytes must outlive _archive; the order
 * of the members sees to that.
 */
#include "platform/engine/ZipReader.h"

#include <fmt/format.h>
#include <zip.h>

#include <algorithm>
#include <array>
#include <memory>
#include <stdexcept>

#include "platform/engine/openArchive.h"
#include "platform/engine/zeroedBytes.h"

namespace game::engine {

namespace {

/// How large all files of an archive may be together, so that a small download can't fill the memory.
uint64_t mostUnpackedBytes(uint64_t archiveSize) {
    constexpr uint64_t MEGABYTE = 1 << 20;
    constexpr uint64_t PLAUSIBLE_RATIO = 20;
    // An archive of 1 MB may unpack to 16 + 20 = 36 MB. From 12 MB on, the cap of 256 MB applies.
    return std::min(16 * MEGABYTE + PLAUSIBLE_RATIO * archiveSize, 256 * MEGABYTE);
}

struct CloseFile {
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};

// Releases the message that libzip may allocate for an error. A copy would release it twice.
struct Error : zip_error_t {
    Error() { zip_error_init(this); }
    ~Error() { zip_error_fini(this); }
    Error(const Error&) = delete;
    Error& operator=(const Error&) = delete;
};

// Changes only the letters A to Z, whatever the locale, so the bytes of UTF-8 letters such as
// umlauts stay as they are.
std::string lowerCase(std::string_view name) {
    std::string lower(name);
    std::ranges::transform(lower, lower.begin(),
                           [](char letter) { return 'A' <= letter && letter <= 'Z' ? char(letter + 32) : letter; });
    return lower;
}

[[noreturn]] void refuse(std::string_view name, std::string_view why) {
    throw std::runtime_error(fmt::format("the file \"{}\" of an archive can't be read: {}", name, why));
}

/// A file of an archive while it is read.
struct PackedFile {
    std::unique_ptr<zip_file_t, CloseFile> handle;
    size_t size;  ///< unpacked

    // If opening fails after the size was found, the exception leaves nothing open, since handle
    // is still empty.
    PackedFile(zip_t* archive, std::string_view name, size_t place) {
        zip_stat_t about;
        if (zip_stat_index(archive, place, 0, &about) != 0) {
            refuse(name, zip_strerror(archive));
        }
        size = about.size;
        handle.reset(zip_fopen_index(archive, place, 0));
        if (!handle) {
            refuse(name, zip_strerror(archive));
        }
    }
};

}  // namespace

void ZipReader::Close::operator()(zip* archive) const {
    zip_discard(archive);
}

ZipReader::ZipReader(std::shared_ptr<const Bytes> archive) : _bytes(std::move(archive)) {
    Error error;
    // libzip would treat an empty source as an archive that is still to be written.
    zip_source_t* source =
        _bytes->empty() ? nullptr : zip_source_buffer_create(_bytes->data(), _bytes->size(), 0, &error);
    // ZIP_CHECKCONS makes libzip compare the directory with the files' own headers. An opened
    // archive owns the source; after a failure it is still ours to free, and freeing null does
    // nothing.
    _archive.reset(source ? openArchive(source, ZIP_RDONLY | ZIP_CHECKCONS, &error) : nullptr);
    if (!_archive) {
        zip_source_free(source);
        throw std::runtime_error(
            fmt::format("this is no ZIP archive, or a damaged one: {}", zip_error_strerror(&error)));
    }
    const auto count = static_cast<size_t>(std::max<zip_int64_t>(zip_get_num_entries(_archive.get(), 0), 0));
    uint64_t room = mostUnpackedBytes(_bytes->size());
    for (size_t i = 0; i < count; ++i) {
        zip_stat_t about;
        // The size is compared before it is subtracted; room is unsigned and would otherwise wrap
        // round to a huge number.
        if (zip_stat_index(_archive.get(), i, 0, &about) != 0 || !(about.valid & ZIP_STAT_SIZE) || about.size > room) {
            throw std::runtime_error("the files of this archive are too large, or their sizes are wrong");
        }
        room -= about.size;
        // Raw names are the stored bytes, without libzip's guess at their encoding.
        const char* name = zip_get_name(_archive.get(), i, ZIP_FL_ENC_RAW);
        _names.emplace_back(name ? name : "");
        // emplace() keeps the first of several entries with the same name, while names() lists
        // them all.
        _places.emplace(_names.back(), i);
        _placesInLowerCase.emplace(lowerCase(_names.back()), i);
    }
}

bool ZipReader::has(std::string_view name) const {
    // This can be true for a name that read() refuses: with "Map.png" stored, "map.png" is found
    // here, but read() needs the exact spelling.
    return _placesInLowerCase.contains(lowerCase(name));
}

void ZipReader::verify() const {
    // Files are read in pieces of 64 KB and thrown away, so that even a large one needs no memory
    // of its own size.
    std::array<std::byte, 1 << 16> buffer;
    for (const auto& [name, place] : _places) {
        const PackedFile file(_archive.get(), name, place);
        size_t size = 0;
        zip_int64_t count = 0;
        while ((count = zip_fread(file.handle.get(), buffer.data(), buffer.size())) > 0) {
            size += static_cast<size_t>(count);
        }
        if (count < 0 || size != file.size) {  // libzip tests the checksum at the end of the file
            refuse(name, "it is damaged");
        }
    }
}

Bytes ZipReader::read(std::string_view name) const {
    const auto place = _places.find(name);
    if (place == _places.end()) {
        refuse(name, "there is none");
    }
    const PackedFile file(_archive.get(), name, place->second);
    // The constructor has counted this size against its limit, so no more than 256 MB are
    // requested here.
    Bytes content = zeroedBytes(file.size);
    // Reads one byte beyond the end, because libzip tests the checksum only there.
    std::byte beyond;
    // The second read must give 0. A 1 would mean that the file is longer than stated, and -1 that
    // its checksum is wrong. An empty file passes with two reads of 0.
    if (zip_fread(file.handle.get(), content.data(), content.size()) != static_cast<zip_int64_t>(content.size()) ||
        zip_fread(file.handle.get(), &beyond, 1) != 0) {
        refuse(name, "it is damaged");
    }
    return content;
}

}  // namespace game::engine
