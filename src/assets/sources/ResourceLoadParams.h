#pragma once

#include <algorithm>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "assets/decoders/IResourceDecoder.h"
#include "platform/base/Object.h"

namespace game::assets {

/// The places that may have a copy of a library.
enum class Source { Local, Embed, Network };

/// Which copy of a library is taken. Without a connection the two network flags are the same as Auto.
enum class SourceFlag {
    Auto,                 ///< a copy on the device, or else the network
    NetworkCheckVersion,  ///< the newest, from the network unless the device has it
    ForceNetwork,
    ForceEmbed,  ///< the packaged copy; like Auto if there is none
    ForceLocal   ///< the copy downloaded earlier
};

/// What a file is decoded to: a text, bytes, a picture or a sound.
enum class NetworkLoadingType { Text, Binary, Image, Sound };

/// How one library is loaded, and for which decoders. Shared by all concurrent requests for it.
struct ResourceLoadParams {
    /// If unset, the type is guessed from the URL.
    std::optional<NetworkLoadingType> type = {};
    /// The name that the decoders register it by.
    std::string libId;
    SourceFlag flag = SourceFlag::Auto;
    /// The URL is already absolute.
    bool skipUrlConstruct = false;
    /// A failure is not shown to the player.
    bool ignoreErrors = false;
    bool dontSaveToLocal = false;
    /// If false, the loaded item stays in the loader for later requests.
    bool autoRemoveItemFromLoader = false;
    std::vector<Ref<IResourceDecoder>> decoders = {};
    /// The sources whose copy was missing or unusable.
    std::set<Source> failedSources = {};

    void addDecoder(const Ref<IResourceDecoder>& decoder) {
        if (decoder && std::ranges::find(decoders, decoder) == decoders.end()) {
            decoders.push_back(decoder);
        }
    }
};

}  // namespace game::assets
