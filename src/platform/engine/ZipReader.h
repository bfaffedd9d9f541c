#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Bytes.h"

struct zip;

namespace game::engine {

/// A ZIP archive in memory, for one thread at a time. What fails throws std::runtime_error with one clear message.
class ZipReader {
public:
    /// Refuses an archive whose files together are implausibly large for its size.
    explicit ZipReader(std::shared_ptr<const Bytes> archive);

    /// In the order in which they are stored, folders too.
    const std::vector<std::string>& names() const { return _names; }
    /// Whatever the case of the letters.
    bool has(std::string_view name) const;
    /// Of the first file that is stored under exactly this name. Its size and its checksum are tested.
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
