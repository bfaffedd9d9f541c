/*
 * Reads a language's JSON out of its archive in the current engine's resources and passes it to
 * T::init; for "en" that is en.json from locale/en.
 */
#include "tests/services/text/loadTexts.h"

#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/engine/ZipReader.h"
#include "services/text/T.h"

namespace game::test {

void loadTexts(const std::string& language) {
    const engine::ZipReader archive(
        std::make_shared<const Bytes>(engine::Engine::current().resources().bytes("locale/" + language).value()));
    services::T::init(asText(archive.read(language + ".json")), language);
}

}  // namespace game::test
