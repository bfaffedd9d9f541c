#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "display/textures/NativeTextureWrapper.h"
#include "platform/base/Bytes.h"
#include "platform/base/Delegate.h"
#include "services/sound/SoundExt.h"

namespace game::assets {

using PictureCallback = Delegate<void(const Ref<display::NativeTextureWrapper>&)>;

/// The files of one loaded library. A missing or damaged file throws std::runtime_error. The owner disposes the wrapper
/// and must not read from it afterwards.
class IAssetWrapper : public Object {
public:
    virtual bool hasFile(std::string_view path) const = 0;
    virtual std::string getText(std::string_view path) const = 0;
    virtual std::vector<std::string> getFileList() const = 0;
    virtual Bytes getBytes(std::string_view path) const = 0;
    /// The picture may come at once or in a later frame; pictures come in the order in which they were asked for. One
    /// that can't be read is black.
    virtual void getBitmapData(std::string_view path, const PictureCallback& callback) = 0;
    virtual Ref<services::SoundExt> getSound(std::string_view path) const = 0;
};

}  // namespace game::assets
