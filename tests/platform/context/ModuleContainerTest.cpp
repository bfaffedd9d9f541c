/*
 * Checks a container that keeps one module per type and wires them to each other through an
 * injector. The modules are added while the container is constructed and wired when it is built by
 * an injector. The second test works without one and looks at the types under which modules are
 * stored.
 */
#include <gmock/gmock.h>

#include "platform/context/Context.h"
#include "platform/context/ModuleContainer.h"

namespace game::context {
namespace {

struct Module : Object {};

struct Lives : Module {};

/// Knows another module, which is added after it.
struct Shop : Module {
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<Shop, Object>("test.Shop").inject(&Shop::lives);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    Lives* lives = nullptr;
};

struct Player : ModuleContainer<Module> {
    // Shop is added before the Lives that it points to, so wiring has to wait until both are
    // there.
    void construct() override {
        addModule(make<Shop>());
        addModule(make<Lives>());
    }
};

TEST(ModuleContainer, itsModulesGetToKnowEachOther) {
    Context context;
    const Ref<Player> player = context.injector().build<Player>();
    EXPECT_EQ(player->getModule<Shop>()->lives, player->getModule<Lives>().get());
    // The modules are mapped in the context's injector too, as the same objects.
    EXPECT_EQ(context.injector().get<Shop>(), player->getModule<Shop>());
    EXPECT_FALSE(player->hasModule<Player>());
    EXPECT_THAT([&] { player->addModule(make<Lives>()); },
                testing::ThrowsMessage<std::logic_error>("Module Lives already exists"));
    make<Player>()->injectModules();  // without an injector
}

TEST(ModuleContainer, aModuleCanBeFoundByItsBaseAndReplaced) {
    const Ref<Player> player = make<Player>();
    const Ref<Lives> lives = make<Lives>();
    // Stored under Module, apart from the Lives that construct has added under their own type.
    player->putModule<Module>(lives);
    EXPECT_EQ(player->getModule<Module>(), lives);
    // Module is taken by now, and putModule doesn't replace.
    EXPECT_THROW(player->putModule<Module>(make<Shop>()), std::logic_error);

    // Replaces the Lives from construct, where addModule would throw.
    player->putUpdateModule<Lives>(lives);
    EXPECT_EQ(player->getModule<Lives>(), lives);
}

}  // namespace
}  // namespace game::context
