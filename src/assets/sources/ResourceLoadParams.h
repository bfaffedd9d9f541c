#pragma once

#include <algorithm>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "assets/decoders/IResourceDecoder.h"
#include "platform/base/Object.h"

namespace game::assets {

/// Where copies of a library are.
enum class Source { Local, Embed, Network };

/// Which copy of a library is taken. Without a connection the two that ask for the network are the same as Auto.
enum class SourceFlag {
    Auto,                 ///< what the device has, and the network for the rest
    NetworkCheckVersion,  ///< the newest, from the network unless the device has it
    ForceNetwork,
    ForceEmbed,  ///< what came with the game; as Auto when it doesn't have it
    ForceLocal   ///< what was downloaded earlier
};

/// What a file is made into: a text, bytes, a picture or a sound.
enum class NetworkLoadingType { Text, Binary, Image, Sound };

/// How one library is loaded, and for whom. Shared by all who load it at the same time.
struct ResourceLoadParams {
    /// The address tells where there is none.
    std::optional<NetworkLoadingType> type = {};
    /// The name that the decoders register it by.
    std::string libId;
    SourceFlag flag = SourceFlag::Auto;
    /// The address is a whole one already.
    bool skipUrlConstruct = false;
    /// A failure is no concern of the player's.
    bool ignoreErrors = false;
    bool dontSaveToLocal = false;
    /// Else what was loaded stays at hand, for those who ask for it later.
    bool autoRemoveItemFromLoader = false;
    std::vector<Ref<IResourceDecoder>> decoders = {};
    /// Those whose copy was missing or of no use.
    std::set<Source> failedSources = {};

    void addDecoder(const Ref<IResourceDecoder>& decoder) {
        if (decoder && std::ranges::find(decoders, decoder) == decoders.end()) {
            decoders.push_back(decoder);
        }
    }
};

}  // namespace game::assets
