/*
 * Stands in for the network in the connector's tests: it keeps each request and the one callback
 * that waits, reads the last request back, and signs the answer that a test makes up.
 */
#include "tests/net/FakeTransport.h"

#include "net/SignatureUtil.h"
#include "platform/util/JsonExtension.h"

namespace game::test {

void FakeTransport::send(const assets::RequestData& request, Done done) {
    requests.push_back(request);
    _done = std::move(done);
}

// Needs a request whose body is a form; std::get throws if it is a JSON text.
Value FakeTransport::field(std::string_view name) const {
    for (const auto& [key, value] : std::get<engine::WebForm>(requests.back().data)) {
        if (key == name) {
            return std::get<std::string>(value);
        }
    }
    return {};
}

Value FakeTransport::commands() const {
    return JsonExtension::jsonToArray(field("commands").asString());
}

std::vector<std::string> FakeTransport::commandNames() const {
    std::vector<std::string> names;
    const Value batch = commands();
    for (const Value& command : batch.items()) {
        names.push_back(command["command"].asString());
    }
    return names;
}

// Signs with the token of the last request itself, so the answer fits whatever token the connector
// has sent.
void FakeTransport::answer(const std::string& content) {
    Value token = field("token");
    finish({.content = content, .signature = net::SignatureUtil::make({token == "" ? Value() : token, content})});
}

void FakeTransport::answerBatch(ValueList replies) {
    answer(Value::map({{"response", Value::list(std::move(replies))}}).toText());
}

}  // namespace game::test
