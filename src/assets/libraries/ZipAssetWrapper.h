#pragma once

#include <deque>
#include <optional>

#include "assets/LoadedBytes.h"
#include "assets/libraries/IAssetWrapper.h"
#include "platform/engine/Later.h"
#include "platform/engine/ZipReader.h"

namespace game::assets {

/// A library that is a ZIP archive. Other threads unpack its pictures.
class ZipAssetWrapper : public IAssetWrapper {
public:
    /// Throws std::runtime_error if the bytes aren't a ZIP archive or are damaged.
    explicit ZipAssetWrapper(const Ref<LoadedBytes>& archive);
    void dispose() override;

    bool hasFile(std::string_view path) const override;
    std::string getText(std::string_view path) const override;
    std::vector<std::string> getFileList() const override;
    Bytes getBytes(std::string_view path) const override;
    void getBitmapData(std::string_view path, const PictureCallback& callback) override;
    Ref<services::SoundExt> getSound(std::string_view path) const override;

private:
    struct Picture {
        std::string path;
        PictureCallback callback;
        std::optional<engine::Later<Ref<engine::Texture>>> texture;  // set once decoding has begun
    };

    const engine::ZipReader& zip() const;
    void unpackPictures();
    engine::Task handPicturesOver();

    std::optional<engine::ZipReader> _zip;  // empty once disposed
    std::deque<Picture> _pictures;          // requested and not yet delivered
    uint64_t _handingOver = 0;
};

}  // namespace game::assets
