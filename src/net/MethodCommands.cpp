/*
 * Packs queued commands into one command that lists them as JSON. The constructor keeps the nodes'
 * methods, not their callbacks, and merges the flags; the query names the children, while the
 * variables carry their parameters.
 */
#include "net/MethodCommands.h"

#include <algorithm>
#include <stdexcept>

#include "net/SignatureUtil.h"
#include "platform/base/Json.h"

namespace game::net {

MethodCommands::MethodCommands(const MethodQueue& nodes)
    : Method("commands", {}, {.maxTries = 5, .versionCheck = false, .wrapInCommand = false}) {
    for (const MethodQueueNode& node : nodes) {
        _childCommands.push_back(node.method);
        // The lowest limit wins: children with 3 and 7 give 3, and 7 alone leaves 5.
        _flags.maxTries = std::min(_flags.maxTries, node.method->flags().maxTries);
        // The first child that names a host decides it for the whole batch.
        _flags.host = _flags.host.empty() ? node.method->flags().host : _flags.host;
    }
}

std::string MethodCommands::getTokenQuery(const Value& token) const {
    std::string query = "?commands=";
    for (const Ref<Method>& child : _childCommands) {
        query += (child == _childCommands.front() ? "" : ",") + child->method();
    }
    return token.isNull() ? query : query + "&token=" + token.asString();
}

void MethodCommands::addParamsIntoDictionary(Value& vars) {
    if (vars.has("sig")) {
        throw std::logic_error("Sig already exists");
    }
    vars.set("commands", buildCommandsJson());
    if (vars.has("token")) {
        // The signature covers the JSON text stored just above, so the commands must be set first.
        vars.set("sig", SignatureUtil::make({Value(vars["token"]), Value(vars["commands"])}));
    }
}

std::string MethodCommands::buildCommandsJson() const {
    Value commands = Value::list();
    for (const Ref<Method>& child : _childCommands) {
        Value vars = Value::map();
        child->addParamsIntoURLVariables(vars);
        // Set after the child's own variables, so that none of them can replace the method name.
        vars.set("command", child->method());
        commands.append(vars);
    }
    return writeJson(commands);
}

}  // namespace game::net
