/*
 * Builds a ZIP archive in a memory buffer with libzip. add() only registers contents, and finish()
 * has libzip pack them into _target and reads the result back from there. The contents, and the
 * target after the archive is closed, must therefore stay alive until then.
 */
#include "platform/engine/ZipWriter.h"

#include <fmt/format.h>
#include <zip.h>

#include <stdexcept>

#include "platform/engine/openArchive.h"

namespace game::engine {

namespace {

constexpr zip_uint16_t MIDNIGHT = 0;
// The format keeps the day in the lowest five bits, the month above it and then the years since
// 1980. So this is 33, the first of January 1980. A fixed date keeps the output independent of the
// clock.
constexpr zip_uint16_t FIRST_DAY = (1 << 5) | 1;  // of 1980, the first that the format knows

[[noreturn]] void fail(std::string_view why) {
    throw std::runtime_error(fmt::format("the archive can't be made: {}", why));
}

}  // namespace

void ZipWriter::Close::operator()(zip* archive) const {
    zip_discard(archive);
}

void ZipWriter::Free::operator()(zip_source* source) const {
    zip_source_free(source);
}

ZipWriter::ZipWriter() : _target(zip_source_buffer_create(nullptr, 0, 0, nullptr)) {
    if (_target) {
        _archive.reset(openArchive(_target.get(), ZIP_TRUNCATE, nullptr));
    }
    if (!_archive) {
        fail("there is no memory");
    }
    // The opened archive has taken over the first reference to the target and drops it on closing.
    // This second one belongs to _target, so finish() can still read the buffer.
    zip_source_keep(_target.get());
}

void ZipWriter::add(const std::string& name, Bytes content, Packing packing) {
    // Each content has its own allocation, so its address stays the same when the vector grows.
    const Bytes& kept = *_contents.emplace_back(std::make_unique<Bytes>(std::move(content)));
    zip_source_t* source = zip_source_buffer(_archive.get(), kept.data(), kept.size(), 0);
    const zip_int64_t place = source ? zip_file_add(_archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    if (place < 0) {
        // Only a successful zip_file_add() takes over the source.
        zip_source_free(source);
        fail(zip_strerror(_archive.get()));
    }
    const auto index = static_cast<zip_uint64_t>(place);
    const zip_int32_t method = packing == Packing::Deflate ? ZIP_CM_DEFLATE : ZIP_CM_STORE;
    if (zip_set_file_compression(_archive.get(), index, method, 0) != 0 ||
        zip_file_set_dostime(_archive.get(), index, MIDNIGHT, FIRST_DAY, 0) != 0) {
        fail(zip_strerror(_archive.get()));
    }
}

Bytes ZipWriter::finish() {
    // All packing happens here. After a failure the archive is still open, and its deleter
    // discards it.
    if (zip_close(_archive.get()) != 0) {
        fail(zip_strerror(_archive.get()));
    }
    static_cast<void>(_archive.release());  // closed, so it's gone
    zip_stat_t about;
    if (zip_source_stat(_target.get(), &about) != 0 || zip_source_open(_target.get()) != 0) {
        fail("there is nothing in it");
    }
    Bytes archive(about.size);
    const zip_int64_t count = zip_source_read(_target.get(), archive.data(), archive.size());
    zip_source_close(_target.get());
    if (count != static_cast<zip_int64_t>(archive.size())) {
        fail("it can't be read back");
    }
    return archive;
}

}  // namespace game::engine
