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

    /// Without packing for what is packed already, such as pictures and sounds.
    void add(const std::string& name, Bytes content, Packing packing = Packing::Deflate);

    /// The whole archive; the last call. Throws std::runtime_error when something can't be stored, or there is nothing.
    Bytes finish();

private:
    struct Close {
        void operator()(zip* archive) const;
    };
    struct Free {
        void operator()(zip_source* source) const;
    };

    std::vector<std::unique_ptr<Bytes>> _contents;  // read only when it is finished
    std::unique_ptr<zip_source, Free> _target;
    std::unique_ptr<zip, Close> _archive;
};

}  // namespace game::engine
