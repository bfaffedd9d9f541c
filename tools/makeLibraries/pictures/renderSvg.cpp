#include "tools/makeLibraries/pictures/renderSvg.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <stdexcept>

#include "tools/makeLibraries/pictures/Surface.h"
#include "tools/makeLibraries/pictures/renderCache.h"

namespace game::tools {

namespace {

/// Part of every cache key. Raise it when a change to this file changes what is rendered.
constexpr int RENDER_VERSION = 1;

struct Area {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    int width() const { return right - left; }
    int height() const { return bottom - top; }
};

using SvgHandle = std::unique_ptr<RsvgHandle, decltype(&g_object_unref)>;

void throwIfSet(GError* error) {
    if (error) {
        const std::string message = error->message;
        g_error_free(error);
        throw std::runtime_error(message);
    }
}

SvgHandle parseSvg(std::string_view text) {
    GError* error = nullptr;
    SvgHandle handle(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error),
                     &g_object_unref);
    throwIfSet(error);
    return handle;
}

/// librsvg gives each filter, mask and translucent group a surface as large as the whole drawing. So the drawing is
/// nested in another that is only as large as the area, which is many times quicker for one element of a large sheet.
Bitmap renderArea(const Svg& svg, const char* selector, const Area& area) {
    const SvgHandle handle = parseSvg(fmt::format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="{2}" height="{3}" viewBox="{0} {1} {2} {3}">{4}</svg>)",
        area.left, area.top, area.width(), area.height(), svg.text));
    const Surface surface(area.width(), area.height());
    const RsvgRectangle viewport{0, 0, double(area.width()), double(area.height())};
    GError* error = nullptr;
    rsvg_handle_render_layer(handle.get(), surface.context(), selector, &viewport, &error);
    throwIfSet(error);
    return surface.toBitmap();
}

/// Where the element's shapes lie, with a margin for blurs and shadows.
Area estimateArea(const Svg& svg, const char* selector) {
    constexpr double MARGIN = 48;
    const RsvgRectangle viewport{0, 0, double(svg.width), double(svg.height)};
    RsvgRectangle ink{};
    GError* error = nullptr;
    rsvg_handle_get_geometry_for_layer(parseSvg(svg.text).get(), selector, &viewport, &ink, nullptr, &error);
    throwIfSet(error);
    const auto within = [](double value, int low, int high) {
        return static_cast<int>(std::clamp<double>(value, low, high));
    };
    return {within(ink.x - MARGIN, 0, svg.width - 1), within(ink.y - MARGIN, 0, svg.height - 1),
            within(ink.x + ink.width + MARGIN, 1, svg.width), within(ink.y + ink.height + MARGIN, 1, svg.height)};
}

/// The area of the visible pixels. It has no positive width when nothing is visible.
Area visibleArea(const Bitmap& bitmap) {
    constexpr int FAINT = 2;
    Area area{bitmap.width, bitmap.height, 0, 0};
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            if (bitmap.at(x, y).alpha > FAINT) {
                area = {std::min(area.left, x), std::min(area.top, y), std::max(area.right, x + 1), y + 1};
            }
        }
    }
    return area;
}

/// Whether the element may go on beyond the area that was rendered.
bool isCutOff(const Area& visible, const Area& rendered, const Svg& svg) {
    return visible.width() <= 0 || (visible.left == 0 && rendered.left > 0) || (visible.top == 0 && rendered.top > 0) ||
           (visible.right == rendered.width() && rendered.right < svg.width) ||
           (visible.bottom == rendered.height() && rendered.bottom < svg.height);
}

Cutout cutElement(const Svg& svg, const char* selector) {
    Area rendered = estimateArea(svg, selector);
    Bitmap bitmap = renderArea(svg, selector, rendered);
    Area visible = visibleArea(bitmap);
    if (isCutOff(visible, rendered, svg)) {
        rendered = {0, 0, svg.width, svg.height};
        bitmap = renderArea(svg, selector, rendered);
        visible = visibleArea(bitmap);
    }
    if (visible.width() <= 0) {
        throw std::runtime_error("nothing of it is visible within the drawing's width and height");
    }
    Cutout cutout{Bitmap(visible.width(), visible.height()),
                  {static_cast<float>(rendered.left + visible.left), static_cast<float>(rendered.top + visible.top)}};
    cutout.bitmap.paste(bitmap, -visible.left, -visible.top);
    return cutout;
}

std::string cacheKey(const Svg& svg, std::string_view selector) {
    return fmt::format("{} {} {} {}", RENDER_VERSION, LIBRSVG_VERSION, selector, svg.text);
}

}  // namespace

Bitmap renderSvg(const Svg& svg) {
    const auto render = [&] { return Cutout{renderArea(svg, nullptr, {0, 0, svg.width, svg.height}), {}}; };
    return renderCached(cacheKey(svg, ""), render).bitmap;
}

Cutout renderSvgElement(const Svg& svg, const std::string& id) {
    const std::string selector = "#" + id;
    return renderCached(cacheKey(svg, selector), [&] { return cutElement(svg, selector.c_str()); });
}

}  // namespace game::tools
