# The tools that turn content/ into what the game loads; docs/art.md tells how to use them.

pkg_check_modules(RSVG REQUIRED IMPORTED_TARGET librsvg-2.0)

# makeLibraries runs in every build, so it is optimised and has no sanitizers whatever the preset. It compiles its own
# copies of the few sources that it shares with the game, so that a change to any other doesn't make it run again.
file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tools/makeLibraries/*.cpp")
foreach(source IN LISTS sources)
  cmake_path(GET source PARENT_PATH folder)
  cmake_path(GET folder FILENAME folder)
  set_source_files_properties("${source}" PROPERTIES UNITY_GROUP ${folder})
endforeach()
add_executable(makeLibraries ${sources} tools/Lines.cpp
               src/platform/base/ClassInfo.cpp src/platform/base/Json.cpp src/platform/base/Numbers.cpp
               src/platform/base/Object.cpp src/platform/base/Utf8.cpp src/platform/base/Value.cpp
               src/platform/geom/Point.cpp src/platform/engine/ZipWriter.cpp src/platform/util/Md5Extension.cpp
               src/match3/levels/LevelFile.cpp)
set_target_properties(makeLibraries PROPERTIES
                      COMPILE_OPTIONS "-O1;-ffp-contract=off;${GAME_WARNINGS}" LINK_OPTIONS ""
                      UNITY_BUILD ${GAME_BATCHES} UNITY_BUILD_MODE GROUP)
target_include_directories(makeLibraries PRIVATE "${CMAKE_SOURCE_DIR}" "${CMAKE_SOURCE_DIR}/src")
target_link_libraries(makeLibraries PRIVATE fmt::fmt nlohmann_json::nlohmann_json pugixml::pugixml OpenSSL::Crypto
                      ZLIB::ZLIB PkgConfig::LIBZIP PkgConfig::PNG PkgConfig::RSVG PkgConfig::TURBOJPEG
                      PkgConfig::UTF8PROC)

# The tool finds out itself what has changed, so a new file in content/ needs no entry here.
add_custom_target(libraries ALL COMMAND makeLibraries "${CMAKE_SOURCE_DIR}/content" "${CMAKE_BINARY_DIR}/libraries"
                  COMMENT "Making the libraries")

# The game, and the tests and benchmarks of each module that can load libraries.
add_dependencies(game libraries)
get_property(programs DIRECTORY PROPERTY BUILDSYSTEM_TARGETS)
list(FILTER programs INCLUDE REGEX "_(tests|bench)$")
foreach(program IN LISTS programs)
  string(REGEX REPLACE "_(tests|bench)$" "" module ${program})
  if("assets" IN_LIST GAME_MAY_INCLUDE_${module})
    add_dependencies(${program} libraries)
  endif()
endforeach()

game_tests(game_tools_tests tests/tools kit "" game_match3 game_test_support)
target_sources(game_tools_tests PRIVATE tools/makeLibraries/pictures/AtlasPacker.cpp
               tools/findUnused/Declaration.cpp tools/findUnused/findUnused.cpp
               tools/findUnused/Token.cpp tools/findUnused/TokenStream.cpp)
add_dependencies(game_tools_tests makeLibraries)

# Tests and benchmarks of armatures write their skeletons with the tool's writer.
foreach(program IN ITEMS game_animation_tests game_animation_bench)
  target_sources(${program} PRIVATE tools/makeLibraries/motion/amf.cpp)
endforeach()

# tuneLevels and the tests of the shipped levels read the levels' sources, so neither waits for the art.
file(GLOB sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tools/makeLibraries/levels/*.cpp")
add_library(game_level_sources STATIC EXCLUDE_FROM_ALL ${sources} tools/Lines.cpp)
target_include_directories(game_level_sources PUBLIC "${CMAKE_SOURCE_DIR}")
target_compile_options(game_level_sources PRIVATE ${GAME_WARNINGS})
target_link_libraries(game_level_sources PUBLIC game_platform_base)
target_link_libraries(game_match3_fixtures PUBLIC game_level_sources)
target_link_libraries(game_tools_tests PRIVATE game_level_sources)
game_program(tuneLevels tools/tuneLevels game_match3_fixtures)

# Fonts and sounds seldom change, so they are committed. The targets "fonts" and "sounds" make them again.
add_executable(makeFonts EXCLUDE_FROM_ALL tools/makeFonts.cpp)
target_compile_options(makeFonts PRIVATE ${GAME_WARNINGS})
target_link_libraries(makeFonts PRIVATE game_platform_engine)
add_custom_target(fonts COMMAND makeFonts "${CMAKE_SOURCE_DIR}/content")

file(GLOB sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tools/makeSounds/*.cpp")
add_executable(makeSounds EXCLUDE_FROM_ALL ${sources} tools/Lines.cpp)
target_include_directories(makeSounds PRIVATE "${CMAKE_SOURCE_DIR}")
target_compile_options(makeSounds PRIVATE ${GAME_WARNINGS})
target_link_libraries(makeSounds PRIVATE game_platform_base)
add_custom_target(sounds COMMAND makeSounds "${CMAKE_SOURCE_DIR}/content")
