#pragma once

#include <memory>
#include <string>

#include "platform/base/Bytes.h"
#include "platform/base/Object.h"

namespace game::assets {

/// A loaded file that all its users share.
using LoadedBytes = Box<Bytes>;

inline std::shared_ptr<const Bytes> bytesOf(const Ref<LoadedBytes>& loaded) {
    return {loaded, &loaded->value};
}

/// The file as text, without a byte order mark.
inline std::string textOf(const Bytes& file) {
    constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";
    const std::string_view text = asText(file);
    return std::string(text.substr(text.starts_with(BYTE_ORDER_MARK) ? BYTE_ORDER_MARK.size() : 0));
}

}  // namespace game::assets
