#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Bytes.h"

struct zip;

namespace game::engine {

/// A ZIP archive in memory, for one thread at a time. Failures throw std::runtime_error with one clear message.
class ZipReader {
public:
    /// Refuses an archive whose files together are implausibly large for its size.
    explicit ZipReader(std::shared_ptr<const Bytes> archive);

    /// The entry names in stored order, including folders.
    const std::vector<std::string>& names() const { return _names; }
    /// Case-insensitive.
    bool has(std::string_view name) const;
    /// Reads the first file with exactly this name, and verifies its size and checksum.
    Bytes read(std::string_view name) const;
    /// Tests the checksums of all files.
    void verify() const;

private:
    struct Close {
        void operator()(zip* archive) const;
    };

    std::shared_ptr<const Bytes> _bytes;
    std::unique_ptr<zip, Close> _archive;
    std::vector<std::string> _names;
    std::map<std::string, size_t, std::less<>> _places;
    std::map<std::string, size_t, std::less<>> _placesInLowerCase;
};

}  // namespace game::engine
