// A context is built for every hint: here with a hundred members, each of which knows ten others.
#include <benchmark/benchmark.h>

#include <utility>
#include <vector>

#include "platform/context/Context.h"

namespace game::context {
namespace {

// It is both the number of member types and the modulus by which Neighbour wraps round, so each
// wire ends at a type that allMembers() also lists.
constexpr size_t memberCount = 100;

// Every index makes a class of its own, so the injector has to tell a hundred types apart rather
// than a hundred objects of one type.
template <size_t I>
class Member : public Object {
public:
    static const ClassInfo& info() {
        // The static is set up on the first call, so this chain runs once for each index and not
        // once for each context.
        static const ClassInfo info = ClassInfo::of<Member, Object>("Member")
                                          .inject(&Member::_a)
                                          .inject(&Member::_b)
                                          .inject(&Member::_c)
                                          .inject(&Member::_d)
                                          .inject(&Member::_e)
                                          .inject(&Member::_f)
                                          .inject(&Member::_g)
                                          .inject(&Member::_h)
                                          .inject(&Member::_i)
                                          .inject(&Member::_j)
                                          .postConstruct(&Member::start);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

private:
    // The index wraps at the end: for Member<95>, a distance of 8 gives (95 + 8) % 100, which is
    // Member<3>. The wires therefore run in circles, and no order of construction could have all
    // neighbours ready first.
    template <size_t Distance>
    using Neighbour = Member<(I + Distance) % memberCount>;

    void start() { benchmark::DoNotOptimize(_j); }

    Neighbour<1>* _a = nullptr;
    Neighbour<2>* _b = nullptr;
    Neighbour<3>* _c = nullptr;
    Neighbour<5>* _d = nullptr;
    Neighbour<8>* _e = nullptr;
    Neighbour<13>* _f = nullptr;
    Neighbour<21>* _g = nullptr;
    Neighbour<34>* _h = nullptr;
    Neighbour<55>* _i = nullptr;
    Neighbour<89>* _j = nullptr;
};

template <size_t... I>
std::vector<Component> allMembers(std::index_sequence<I...>) {
    return {Component::of<Member<I>>()...};
}

void buildAndEndAContext(benchmark::State& state) {
    const std::vector<Component> members = allMembers(std::make_index_sequence<memberCount>());
    // Built once, outside the loop: only the level below it is measured.
    Context application;
    for (auto _ : state) {
        // It goes out of scope at the end of each pass, so ending the context is timed along with
        // building it.
        Context level(&application);
        level.injector().injectInto(level.injector().construct(members));
    }
}
BENCHMARK(buildAndEndAContext)->Unit(benchmark::kMicrosecond);

/// What the same objects cost without an injector, and without their wires.
void makeTheObjectsOnly(benchmark::State& state) {
    const std::vector<Component> members = allMembers(std::make_index_sequence<memberCount>());
    for (auto _ : state) {
        // Released at the end of each pass, so the time includes destroying the objects as well as
        // making them.
        std::vector<Ref<Object>> objects;
        for (const Component& member : members) {
            objects.push_back(member.maker.make().object);
        }
    }
}
BENCHMARK(makeTheObjectsOnly)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::context
