#include "services/storage/Cookie.h"

#include "platform/engine/Engine.h"
#include "platform/engine/Preferences.h"

namespace game::services {

namespace {

engine::Preferences& preferences() {
    return engine::Engine::current().preferences();
}

}  // namespace

int Cookie::getInt(std::string_view name) const {
    return preferences().getInt(key(name));
}

float Cookie::getFloat(std::string_view name) const {
    return preferences().getFloat(key(name));
}

std::string Cookie::getString(std::string_view name) const {
    return preferences().getString(key(name));
}

void Cookie::setInt(std::string_view name, int value) const {
    preferences().setInt(key(name), value);
}

void Cookie::setFloat(std::string_view name, float value) const {
    preferences().setFloat(key(name), value);
}

void Cookie::setString(std::string_view name, std::string_view value) const {
    preferences().setString(key(name), value);
}

bool Cookie::has(std::string_view name) const {
    return preferences().has(key(name));
}

void Cookie::deleteKey(std::string_view name) const {
    preferences().remove(key(name));
}

void Cookie::flush() {
    preferences().flush();
}

void Cookie::flushNow() {
    preferences().flush();
    preferences().finishFlush();
}

void Cookie::deleteAll() {
    preferences().removeAll();
}

}  // namespace game::services
