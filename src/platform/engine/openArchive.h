#pragma once

#include <zip.h>

namespace game::engine {

/// zip_open_from_source() for any thread. Its first call ever fills two variables of libzip one after the other, and a
/// second thread that comes between them can't write its archive. So the first call is made here, while others wait.
inline zip_t* openArchive(zip_source_t* source, int flags, zip_error_t* error) {
    static const bool isReady = [] {
        zip_discard(zip_open_from_source(zip_source_buffer_create(nullptr, 0, 0, nullptr), ZIP_TRUNCATE, nullptr));
        return true;
    }();
    static_cast<void>(isReady);
    return zip_open_from_source(source, flags, error);
}

}  // namespace game::engine
