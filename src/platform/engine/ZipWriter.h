#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/base/Bytes.h"

struct zip;
struct zip_source;

namespace game::engine {

/// Makes a ZIP archive in memory. The same files in the same order give the same bytes at any time.
class ZipWriter {
public:
    enum class Packing { Deflate, None };

    ZipWriter();

    /// Turn compression off for data that is already compressed, such as pictures and sounds.
    void add(const std::string& name, Bytes content, Packing packing = Packing::Deflate);

    /// Returns the whole archive; must be the last call. Throws std::runtime_error if an entry can't be stored or there
    /// are no entries.
    Bytes finish();

private:
    struct Close {
        void operator()(zip* archive) const;
    };
    struct Free {
        void operator()(zip_source* source) const;
    };

    std::vector<std::unique_ptr<Bytes>> _contents;  // kept because they are only read in finish()
    std::unique_ptr<zip_source, Free> _target;
    std::unique_ptr<zip, Close> _archive;
};

}  // namespace game::engine
