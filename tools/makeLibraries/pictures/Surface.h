#pragma once

#include <cairo.h>

#include <memory>

#include "tools/makeLibraries/pictures/Bitmap.h"

namespace game::tools {

/// A cairo image surface together with the context that draws on it.
class Surface {
public:
    /// Transparent all over. Throws std::runtime_error for a size that cairo refuses.
    Surface(int width, int height);
    explicit Surface(const Bitmap& bitmap);

    cairo_t* context() const { return _context.get(); }
    cairo_surface_t* get() const { return cairo_get_target(context()); }

    Bitmap toBitmap() const;

private:
    uint32_t* row(int y) const;

    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> _context{nullptr, &cairo_destroy};
};

}  // namespace game::tools
