#pragma once

#include "assets/libraries/IAssetWrapper.h"
#include "platform/base/Value.h"

namespace game::assets {

/// A library that came with the game as separate resources.
class EmbedAssetWrapper : public IAssetWrapper {
public:
    /// Takes the library's entry in the list of packaged libraries.
    explicit EmbedAssetWrapper(const Value& library);
    void dispose() override;

    bool hasFile(std::string_view path) const override { return _files.has(path); }
    std::string getText(std::string_view path) const override;
    std::vector<std::string> getFileList() const override;
    Bytes getBytes(std::string_view path) const override;
    void getBitmapData(std::string_view path, const PictureCallback& callback) override;
    Ref<services::SoundExt> getSound(std::string_view path) const override;

private:
    std::string getResourcePath(std::string_view path) const;

    std::string _resourcePath;  // the common prefix of its resource paths
    Value _files;               // the rest of each path, by file name
};

}  // namespace game::assets
