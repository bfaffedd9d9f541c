// Libraries loaded as the game does it: from made-up content, from the device's store and from a server of the test.
#pragma once

#include <gmock/gmock.h>

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "assets/CoreResourceLoader.h"
#include "assets/ResourceLoaders.h"
#include "assets/ResourcesConfig.h"
#include "assets/decoders/ResourceDecoderBase.h"
#include "assets/libraries/AssetManager.h"
#include "platform/base/Json.h"
#include "platform/engine/Files.h"
#include "platform/engine/ZipWriter.h"
#include "services/device/InternetExtension.h"
#include "tests/support/LogLines.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/Player.h"

namespace game::assets {

class TestConfig : public ResourcesConfig {
public:
    explicit TestConfig(Value parameters) : _parameters(std::move(parameters)) {}

    const Value& config() const override { return _parameters; }
    bool isMobile() const override { return mobile; }

    bool mobile = true;

private:
    Value _parameters;
};

/// Keeps the decoded content, and fails if that is "useless".
class TestDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override {
        if (item.asString() == "useless") {
            throw std::runtime_error("useless");
        }
        decoded.push_back(libId + "=" + item.asString());
    }
    void failed(const std::string& libId) override { decoded.push_back(libId + " failed"); }

    std::vector<std::string> decoded;
};

/// A server that has files with their versions, and counts the requests.
class ResourceServer {
public:
    std::map<std::string, std::string> files;

    std::vector<std::string> takeRequests() {
        const std::lock_guard lock(_mutex);
        return std::exchange(_requests, {});
    }
    std::string url() const { return _server.url(""); }
    void slowDown() { _server.millisecondsPerByte = 1; }
    size_t takeBytesSent() { return _server.bytesSent.exchange(0); }

private:
    std::string answer(const std::string& request) {
        const std::string path = request.substr(5, request.find(' ', 5) - 5);
        const std::lock_guard lock(_mutex);
        _requests.push_back(path);
        const auto file = files.find(path);
        return file == files.end() ? test::LoopbackServer::reply("none", "", "404 Not Found")
                                   : test::LoopbackServer::reply(file->second);
    }

    std::mutex _mutex;
    std::vector<std::string> _requests;
    test::LoopbackServer _server{[this](const std::string& request) { return answer(request); }};
};

class AssetsTest : public testing::Test {
protected:
    /// Adds a library to the content that comes with the game.
    void pack(const std::string& libId, std::string_view content, std::string_view version) {
        const std::string path = libId.substr(0, libId.rfind('.'));
        packed.write(libId, content);
        _index.set(libId, Value::map({{"type", "file"}, {"resource_path", path}}));
        _versions.set(libId, version);
    }
    void packSeveral(const std::string& libId, const std::string& folder, const Value& files) {
        _index.set(libId, Value::map({{"resource_path", folder}, {"files", files}}));
    }

    /// As in a damaged installation: no library can be found in the game's content.
    void spoilIndex() { _index = Value(); }

    /// Starts the loaders after everything is packed. Called again, it is another run of the game on the same device.
    void start() {
        packed.write("Embed/embed_resources.json", writeJson(_index));
        packed.write("Embed/static_files.json", writeJson(_versions));
        CoreResourceLoader::killAllLoaders();
        config = player.context().add<TestConfig, ResourcesConfig>(
            Value::map({{"resources", server.url()}, {"version", "0"}, {"staticVersion", "7"}, {"lang", "en"}}));
        internet->manualMode = true;
        loader = make<CoreResourceLoader>("TEST_LOADER");
        loader->start();
        completed = 0;
        _ear = make<Ear>(completed);
        loader->addEventListener("complete", {_ear.get(), &Ear::hear});
    }

    void setCurrentVersions(std::initializer_list<Value::Entry> versions) {
        config->versionsFactory.setConfiguration(Value::map(versions));
    }

    /// Returns false if the loader doesn't dispatch "complete" in time.
    bool waitForLoader(double seconds = 3) {
        return player.waitFor([&] { return completed > 0; }, seconds) && std::exchange(completed, 0) > 0;
    }

    struct Ear : Object {
        explicit Ear(int& counted) : count(counted) {}
        void hear(events::Event&) { ++count; }
        int& count;
    };

    test::LogLines log;
    test::FreshFolder contentFolder;
    engine::Files packed{contentFolder.path()};
    ResourceServer server;
    test::Player player{{.recording = true, .contentFolder = contentFolder.path()}};
    Ref<services::InternetExtension> internet = player.context().add<services::InternetExtension>();
    Ref<TestConfig> config;
    Ref<CoreResourceLoader> loader;
    Ref<TestDecoder> decoder = make<TestDecoder>();
    int completed = 0;

private:
    Value _index = Value::map();
    Value _versions = Value::map();
    Ref<Ear> _ear;
};

/// An archive of these files, as the text that a server sends.
inline std::string zipOf(const std::vector<std::pair<std::string, std::string>>& files) {
    engine::ZipWriter zip;
    for (const auto& [name, content] : files) {
        const auto bytes = asBytes(content);
        zip.add(name, Bytes(bytes.begin(), bytes.end()));
    }
    return std::string(asText(zip.finish()));
}

}  // namespace game::assets
