/*
 * Runs particle systems in a scene and judges them by what is drawn. Descriptions come from
 * config, which fills in zeros for whatever a test leaves out, and go through
 * ParticleSettings::parse directly or through the constructor of a system. The fixture puts a
 * system into the scene; a test then starts it, moves time on by hand or by frames, and reads
 * particle positions back with middles. Time steps are kept small and exact because the expected
 * positions are worked out step by step.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/PDParticleSystemOptimized.h"
#include "display/textures/SubTexture.h"
#include "tests/display/SceneryTest.h"

using namespace game;
using namespace game::display;
using testing::ElementsAre;

namespace {

// A description in which everything is 0 except the given elements.
std::string config(const std::map<std::string, std::string>& given) {
    // Elements with a single value attribute. The spelling, capitals included, has to match what
    // the parser looks for.
    const char* numbers[] = {"emitterType",
                             "maxParticles",
                             "particleLifeSpan",
                             "particleLifespanVariance",
                             "startParticleSize",
                             "startParticleSizeVariance",
                             "finishParticleSize",
                             "FinishParticleSizeVariance",
                             "angle",
                             "angleVariance",
                             "rotationStart",
                             "rotationStartVariance",
                             "rotationEnd",
                             "rotationEndVariance",
                             "speed",
                             "speedVariance",
                             "radialAcceleration",
                             "radialAccelVariance",
                             "tangentialAcceleration",
                             "tangentialAccelVariance",
                             "maxRadius",
                             "maxRadiusVariance",
                             "minRadius",
                             "minRadiusVariance",
                             "rotatePerSecond",
                             "rotatePerSecondVariance",
                             "blendFuncSource",
                             "blendFuncDestination"};
    // The map is sorted, so the elements are written in the order of their names and not in the
    // order given here.
    std::map<std::string, std::string> all{{"sourcePositionVariance", "x='0' y='0'"}, {"gravity", "x='0' y='0'"}};
    for (const char* element : {"startColor", "startColorVariance", "finishColor", "finishColorVariance"}) {
        all[element] = "red='0' green='0' blue='0' alpha='0'";
    }
    for (const char* element : numbers) {
        all[element] = "value='0'";
    }
    std::string xml = "<particleEmitterConfig>";
    for (auto& [element, attributes] : all) {
        // The attributes given replace the default ones entirely, which lets a test leave one out
        // or break it. A name in given that isn't among the defaults is dropped without a word, so
        // a typing mistake there leaves the value at 0.
        const auto value = given.find(element);
        xml += fmt::format("<{} {}/>", element, value == given.end() ? attributes : value->second);
    }
    return xml + "</particleEmitterConfig>";
}

// Twice as wide as it is high, so that a particle lying on its side can be told from an upright
// one.
Ref<SceneryTexture> texture() {
    return SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(8, 4, engine::TextureFormat::Rgba32)));
}

// Gives the message of a refused description, or an empty string if it was accepted.
std::string errorOf(const std::string& xml) {
    try {
        ParticleSettings::parse(xml);
    } catch (const std::invalid_argument& error) {
        return error.what();
    }
    return "";
}

// The positions of the particles as the scene shows them.
std::vector<Point> middles() {
    std::vector<Point> points;
    for (const engine::Drawn& call : engine::drawn()) {
        // Four vertices make one particle; the first and the last are opposite corners, so their
        // mean is its middle.
        for (size_t i = 0; i + 3 < call.vertices.size(); i += 4) {
            const engine::Vec2 a = call.vertices[i].position;
            const engine::Vec2 b = call.vertices[i + 3].position;
            // Particles shrunk to a point are still among the vertices but can't be seen, so they
            // don't count.
            if (!(a == b)) {
                // The engine's y axis points up and the scene's points down, hence the minus.
                points.push_back({(a.x + b.x) / 2, -(a.y + b.y) / 2});
            }
        }
    }
    return points;
}

// One particle a second, that lives for two.
const std::map<std::string, std::string> ONE_A_SECOND{{"maxParticles", "value='2'"},
                                                      {"particleLifeSpan", "value='2'"},
                                                      {"startParticleSize", "value='8'"},
                                                      {"finishParticleSize", "value='8'"},
                                                      {"speed", "value='100'"}};

struct ParticleSystemTest : SceneryTest {
    // The kind of system can't be deduced from the arguments and has to be named in the call. The
    // system is in the scene afterwards but not started.
    template <class System>
    Ref<System> add(const std::map<std::string, std::string>& given) {
        const Ref<System> system = make<System>(config(given), texture());
        scenery->root()->addChild(system);
        return system;
    }
};

}  // namespace

TEST(ParticleSettings, readsWhatParticleDesignerWrites) {
    const ParticleSettings s =
        ParticleSettings::parse(config({{"sourcePositionVariance", "x='1' y='-2.5'"},
                                        {"emitterType", "value='1'"},
                                        {"maxParticles", "value='99.9'"},
                                        {"angle", "value='180'"},
                                        {"speed", "value='30'"},
                                        {"finishColor", "red='0.1' green='0.2' blue='0.3' alpha='2'"},
                                        {"blendFuncSource", "value='770'"},
                                        {"blendFuncDestination", "value='771'"}}));
    EXPECT_EQ(s.emitterXVariance, 1);
    EXPECT_EQ(s.emitterYVariance, -2.5F);
    EXPECT_EQ(s.emitterType, ParticleSettings::EmitterType::Radial);
    // The fraction is cut off, not rounded: 99.9 gives 99.
    EXPECT_EQ(s.maxNumParticles, 99);
    // Angles are written in degrees and kept in radians.
    EXPECT_NEAR(s.emitAngle, 3.14159, 1e-5);
    EXPECT_EQ(s.speed, 30);
    // The alpha of 2 is kept as it is; limits are applied when a particle is drawn.
    EXPECT_EQ(s.endColor, (ColorArgb{0.1F, 0.2F, 0.3F, 2}));
    // The numbers in the file are translated into the engine's own: 770 becomes 5 and 771 becomes
    // 10.
    EXPECT_EQ(s.blendFactorSource, 5);
    EXPECT_EQ(s.blendFactorDestination, 10);
}

TEST(ParticleSettings, refusesBrokenDescriptions) {
    // An empty root fails at sourcePositionVariance, the first element looked for. A missing
    // attribute is reported like one without a number, and inf is refused although common number
    // parsers take it.
    const std::pair<std::string, std::string> cases[] = {
        {"<a", "Particles: "},
        {"<a/>", "Particles: there is no <sourcePositionVariance>"},
        {config({{"gravity", "x='0'"}}), "<gravity>: \"\" is no number in y"},
        {config({{"speed", "value='inf'"}}), "<speed>: \"inf\" is no number in value"},
        {config({{"maxParticles", "value='-1'"}}), "Particles: <maxParticles> is negative"},
        {config({{"blendFuncSource", "value='776'"}}), "unsupported blending function: 776"},
    };
    for (const auto& [xml, message] : cases) {
        // Just the beginning is compared, as the text after it may come from the XML parser.
        EXPECT_THAT(errorOf(xml), testing::StartsWith(message));
    }
}

TEST_F(ParticleSystemTest, emitsAtARateAndLetsParticlesEnd) {
    const auto system = add<PDParticleSystem>(ONE_A_SECOND);
    // Emission ends after 1.5 seconds; particles already born live on to their own end.
    system->start(1.5F);
    const auto pass = [&](float seconds) {
        // The margin of 0.001 keeps rounding errors in the sum from adding a step too many.
        for (float time = 0; time < seconds - 0.001F; time += 0.025F) {
            system->advanceTime(0.025F);
        }
    };
    // The first particle is born in the very first step, not after a full second of waiting.
    pass(0.025F);
    EXPECT_EQ(system->numParticles(), 1);
    // 1.125 s have passed, so the second particle is there, about one second after the first.
    pass(1.1F);
    EXPECT_EQ(system->numParticles(), 2);
    // At 1.625 s the time for emitting is over, while both particles are still alive.
    pass(0.5F);
    EXPECT_FALSE(system->isEmitting());
    // At 2.225 s the first has lived its two seconds and is gone; the second has about 0.8 s left.
    pass(0.6F);
    EXPECT_EQ(system->numParticles(), 1);
    // At 3.225 s both are gone, and nothing at all may be drawn for the empty system.
    pass(1);
    EXPECT_EQ(system->numParticles(), 0);
    EXPECT_TRUE(engine::drawn().empty());
}

TEST_F(ParticleSystemTest, isSeenOnlyWhereItWasAdded) {
    const auto system = make<PDParticleSystem>(config(ONE_A_SECOND), texture());
    system->start();
    system->advanceTime(0.01F);
    EXPECT_TRUE(engine::drawn().empty());
    // The particle born before is shown at once, without another step in time.
    scenery->root()->addChild(system);
    EXPECT_EQ(engine::drawn().size(), 1u);
}

TEST_F(ParticleSystemTest, keepsSoManyAliveAsDescribed) {
    const auto system = add<PDParticleSystem>({{"maxParticles", "value='100'"}, {"particleLifeSpan", "value='2'"}});
    // The rate is the maximum divided by the life span, 100 / 2 = 50, which keeps the number alive
    // near the maximum.
    EXPECT_EQ(system->emissionRate(), 50);
    // Asking for more than the maximum fills the system up to it and no further.
    system->populate(1000);
    EXPECT_EQ(system->numParticles(), 100);
    // A life span of 0 counts as 0.01 s, so the division gives 100 / 0.01 = 10000 and not
    // infinity.
    EXPECT_EQ(add<PDParticleSystem>({{"maxParticles", "value='100'"}})->emissionRate(), 10000);

    // With a maximum of 0 a whole second has to pass without a particle and without hanging.
    const auto none = add<PDParticleSystem>({{"maxParticles", "value='0'"}});
    none->start();
    none->advanceTime(1);
    EXPECT_EQ(none->numParticles(), 0);
}

TEST_F(ParticleSystemTest, movesParticlesInALongFrameAsInAShortOne) {
    const auto system = add<PDParticleSystem>(ONE_A_SECOND);
    system->start();
    system->advanceTime(0.5F);
    ASSERT_EQ(middles().size(), 1u);
    // At 100 a second, 3.3 is the way of 0.033 s. The rest of the half second doesn't move the
    // particle, so a stalled frame can't throw it far away.
    EXPECT_NEAR(middles()[0].x, 3.3F, 1e-4);
}

TEST_F(ParticleSystemTest, withoutADescriptionParticlesRise) {
    // The base class needs no XML; it brings its own movement and growth.
    const auto system = make<ParticleSystem>(texture(), 1.0F, 1, 1, 10);
    scenery->root()->addChild(system);
    system->start();
    system->advanceTime(0.01F);
    system->advanceTime(0.01F);
    ASSERT_EQ(middles().size(), 0u) << "still too small to be seen";
    // Together with the two steps above this makes 0.32 s. A y of -80 after that time is a speed
    // of 250 a second, and negative y is up.
    for (int i = 0; i < 30; ++i) {
        system->advanceTime(0.01F);
    }
    ASSERT_EQ(middles().size(), 1u);
    EXPECT_NEAR(middles()[0].y, -80, 1e-2);
    // A texture is required, and its absence is reported when the system is made.
    EXPECT_THROW(make<ParticleSystem>(nullptr, 1.0F, 1, 1, 10), std::invalid_argument);
}

TEST_F(ParticleSystemTest, bothKindsOfEmitter) {
    struct Case {
        const char* name;
        std::map<std::string, std::string> given;
        Point place;  // after steps of 0.01 s and of a second
    };
    // In a step of 0.01 s an acceleration of 10000 adds 100 to the speed, and the speed is changed
    // before the place: gravity gives 1 + 2 = 3, downwards, as its y is turned round. Radial and
    // tangential acceleration have no direction at the emitter itself, so they act from the second
    // step on: 1 + 2 = 3 and (1 + 1, -1). 4500 degrees a second are 45 a step, a quarter circle
    // after two.
    const Case cases[] = {
        {"gravity", {{"gravity", "x='0' y='-10000'"}}, {0, 3}},
        {"radial acceleration", {{"speed", "value='100'"}, {"radialAcceleration", "value='10000'"}}, {3, 0}},
        {"tangential acceleration", {{"speed", "value='100'"}, {"tangentialAcceleration", "value='10000'"}}, {2, -1}},
        {"around the emitter",
         {{"emitterType", "value='1'"},
          {"maxRadius", "value='50'"},
          {"minRadius", "value='50'"},
          {"rotatePerSecond", "value='4500'"}},
         {0, 50}},
    };
    for (const Case& c : cases) {
        std::map<std::string, std::string> given = c.given;
        // Inserting leaves existing keys alone, so a case's own values would win over these.
        given.insert({{"maxParticles", "value='1'"},
                      {"particleLifeSpan", "value='1'"},
                      {"startParticleSize", "value='8'"},
                      {"finishParticleSize", "value='8'"}});
        const auto system = add<PDParticleSystem>(given);
        system->start();
        system->advanceTime(0.01F);
        system->advanceTime(0.01F);
        ASSERT_EQ(middles().size(), 1u) << c.name;
        EXPECT_NEAR(middles()[0].x, c.place.x, 1e-3) << c.name;
        EXPECT_NEAR(middles()[0].y, c.place.y, 1e-3) << c.name;
        // A system left in the scene would add its particle to the next case and spoil the count
        // of one.
        scenery->root()->removeChild(system.get(), true);
    }
}

TEST_F(ParticleSystemTest, changesSizeAndColorOverALife) {
    const auto system = add<PDParticleSystem>({{"maxParticles", "value='1'"},
                                               {"particleLifeSpan", "value='0.02'"},
                                               {"startParticleSize", "value='16'"},
                                               {"finishParticleSize", "value='32'"},
                                               {"rotationStart", "value='90'"},
                                               {"rotationEnd", "value='90'"},
                                               {"startColor", "red='2' green='0' blue='-1' alpha='0'"},
                                               {"finishColor", "red='2' green='1' blue='-1' alpha='1'"},
                                               {"blendFuncSource", "value='770'"},
                                               {"blendFuncDestination", "value='1'"}});
    system->start();
    // Half of the life of 0.02 s, so size and colour are halfway between start and end.
    system->advanceTime(0.01F);
    const auto calls = engine::drawn();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_EQ(calls[0].sourceBlend, 5);
    EXPECT_EQ(calls[0].destinationBlend, 1);
    // The texture is twice as wide as it is high; the particle lies on its side.
    EXPECT_NEAR(calls[0].bounds().size().x, 12, 1e-3);
    // Halfway from 16 to 32 is 24 for the texture's width, and its height is half of that, 12.
    // Turned by 90 degrees, the 24 lie along y.
    EXPECT_NEAR(calls[0].bounds().size().y, 24, 1e-3);
    const engine::VertexColor color = calls[0].vertices[0].color;
    // Channels have 16 bits. Red of 2 and blue of -1 are held at the limits instead of wrapping
    // round.
    EXPECT_EQ(color.r, 0xFFFF);
    // Half of 0xFFFF. Multiplied by the alpha of one half it would be near 0x4000, so colours are
    // passed on unmultiplied.
    EXPECT_NEAR(color.g, 0x8000, 0x100);
    EXPECT_EQ(color.b, 0);
    EXPECT_NEAR(color.a, 0x8000, 0x100);
}

TEST_F(ParticleSystemTest, showsOneSimulationAtSeveralPoints) {
    const auto system = PDParticleSystemOptimized::createParticleSystem(config(ONE_A_SECOND), texture(), 0, 0);
    scenery->root()->addChild(system);
    system->start();
    // The frame itself advances the system; no call to advanceTime is needed. The particle exists
    // now, but without a point there is no place to show it.
    frame(0.02);
    EXPECT_TRUE(engine::drawn().empty());

    system->addEmitPoint({10, 20});
    system->addEmitPoint({50, 20});
    frame(0.01);
    const auto places = middles();
    ASSERT_EQ(places.size(), 2u);
    // 0.02 s and 0.01 s at 100 a second are 3 to the right of a point. Both points show the same
    // particle, which had already started before they were added.
    EXPECT_NEAR(places[0].x, 10 + 3, 0.1);
    EXPECT_NEAR(places[1].x, 50 + 3, 0.1);
    EXPECT_NEAR(places[0].y, 20, 1e-3);
    EXPECT_EQ(engine::drawn().size(), 1u) << "one draw call";

    // A plain stop hides the system and keeps its points and particles, so that start brings both
    // places back without a frame in between.
    system->stop();
    EXPECT_TRUE(engine::drawn().empty());
    system->start();
    EXPECT_EQ(middles().size(), 2u);
    // With true the points are dropped as well, and a new start alone shows nothing.
    system->stop(true);
    system->start();
    frame();
    EXPECT_TRUE(engine::drawn().empty()) << "the points are gone";
    system->dispose();
    EXPECT_FALSE(scenery->juggler.contains(system.get()));
    // A step after dispose, when the juggler has let go of the system, must do no harm.
    system->advanceTime(0.01F);
}
