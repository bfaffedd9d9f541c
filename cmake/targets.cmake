# game_library(FOLDER USES ... WITHOUT ...): a module. All sources of src/FOLDER become one library, those of tests/FOLDER
# its test program and those of bench/FOLDER its benchmarks. USES names modules by their folders, and other libraries by
# their targets. A module may include what it uses, and what that uses in turn, but for the modules after WITHOUT.

enable_testing()
include(GoogleTest)

# Programs find these beside them, wherever the build is.
foreach(folder content tests)
  file(RELATIVE_PATH original "${CMAKE_BINARY_DIR}" "${CMAKE_SOURCE_DIR}/${folder}")
  file(CREATE_LINK "${original}" "${CMAKE_BINARY_DIR}/${folder}" SYMBOLIC)
endforeach()

# One line for each module: its folder, then all folders that it may include. tools/checkIncludes reads it.
set(GAME_MODULE_LIST "${CMAKE_BINARY_DIR}/modules.txt")
file(WRITE "${GAME_MODULE_LIST}" "")
add_test(NAME ModulesIncludeOnlyWhatTheyUse
         COMMAND "${CMAKE_SOURCE_DIR}/tools/checkIncludes" "${GAME_MODULE_LIST}" "${CMAKE_SOURCE_DIR}/src")

# Reads all sources, so it is optimised and has no sanitizers whatever the preset.
file(GLOB sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tools/findUnused/*.cpp")
add_executable(findUnused ${sources} tools/Lines.cpp)
set_target_properties(findUnused PROPERTIES COMPILE_OPTIONS "-O1;${GAME_WARNINGS}" LINK_OPTIONS "")
target_include_directories(findUnused PRIVATE "${CMAKE_SOURCE_DIR}")
target_link_libraries(findUnused PRIVATE fmt::fmt)
add_test(NAME NothingIsUnused COMMAND findUnused "${CMAKE_SOURCE_DIR}")

function(game_target_name folder result)
  string(REPLACE "/" "_" name "${folder}")
  set(${result} "game_${name}" PARENT_SCOPE)
endfunction()

function(game_library folder)
  cmake_parse_arguments(ARG "" "" "USES;WITHOUT" ${ARGN})
  game_target_name(${folder} target)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp")
  set(uses "")
  set(fixtures game_test_support)
  set(allowed ${folder})
  foreach(use IN LISTS ARG_USES)
    game_target_name(${use} own)
    if(TARGET ${own})
      list(APPEND uses ${own})
      list(APPEND fixtures ${own}_fixtures)
      list(APPEND allowed ${GAME_MAY_INCLUDE_${own}})
    else()
      list(APPEND uses ${use})
    endif()
  endforeach()
  list(REMOVE_DUPLICATES allowed)
  foreach(hidden IN LISTS ARG_WITHOUT)
    list(REMOVE_ITEM allowed ${hidden})
  endforeach()
  set(GAME_MAY_INCLUDE_${target} ${allowed} PARENT_SCOPE)
  list(JOIN allowed " " line)
  file(APPEND "${GAME_MODULE_LIST}" "${line}\n")

  set(header kit)
  if("display" IN_LIST allowed OR "shell" IN_LIST allowed)  # whose headers include those of display
    set(header display)
  endif()

  if(sources)
    add_library(${target} STATIC ${sources})
    target_compile_options(${target} PRIVATE ${GAME_WARNINGS})
    if(GAME_DEBUG AND folder MATCHES "^(${GAME_DEBUG})")
      target_compile_options(${target} PRIVATE ${GAME_DEBUG_OPTIONS})
    endif()
    game_build_quickly(${target} ${header})
    set(visibility PUBLIC)
  else()
    add_library(${target} INTERFACE)
    set(visibility INTERFACE)
  endif()
  target_include_directories(${target} ${visibility} "${CMAKE_SOURCE_DIR}/src")
  target_link_libraries(${target} ${visibility} ${uses})

  game_fixtures(${target}_fixtures "tests/${folder}" ${header} ${target} ${fixtures})
  game_tests(${target}_tests "tests/${folder}" ${header} "${allowed}" ${target}_fixtures)
  game_program(${target}_bench "bench/${folder}" ${target}_fixtures game_bench_main)
  if(TARGET ${target}_bench)
    game_build_quickly(${target}_bench ${header})
  endif()
endfunction()

# The sources in a folder, split into fixtures and the rest. A fixture has a header beside it and doesn't end in "Test".
function(game_sources folder fixtures_result others_result)
  file(GLOB_RECURSE others CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/${folder}/*.cpp")
  set(fixtures "")
  foreach(source IN LISTS others)
    cmake_path(REPLACE_EXTENSION source ".h" OUTPUT_VARIABLE header)
    if(folder MATCHES "^tests/" AND EXISTS "${header}" AND NOT source MATCHES "Test.cpp$")
      list(APPEND fixtures "${source}")
      list(REMOVE_ITEM others "${source}")
    endif()
  endforeach()
  set(${fixtures_result} ${fixtures} PARENT_SCOPE)
  set(${others_result} ${others} PARENT_SCOPE)
endfunction()

# A module's fixtures, compiled once for its tests and benchmarks and for those of the modules above it.
function(game_fixtures name folder header)
  game_sources("${folder}" sources ignored)
  if(sources)
    add_library(${name} STATIC EXCLUDE_FROM_ALL ${sources})
    target_compile_options(${name} PRIVATE ${GAME_WARNINGS})
    target_include_directories(${name} PRIVATE "${CMAKE_SOURCE_DIR}")
    target_link_libraries(${name} PUBLIC ${ARGN})
    game_build_quickly(${name} ${header})
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARGN})
  endif()
endfunction()

# What the tests share; linked where a test uses it.
function(game_test_support)
  file(GLOB sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tests/support/*.cpp")
  add_library(game_test_support STATIC EXCLUDE_FROM_ALL ${sources})
  target_compile_options(game_test_support PRIVATE ${GAME_WARNINGS} ${GAME_TEST_OPTIONS})
  game_build_quickly(game_test_support kit_tests)
  # One object for each source, so that tests without a picture don't link the engine and load its hundred libraries.
  set_target_properties(game_test_support PROPERTIES UNITY_BUILD OFF)
  target_include_directories(game_test_support PRIVATE "${CMAKE_SOURCE_DIR}")
  target_link_libraries(game_test_support PUBLIC game_platform_context game_platform_engine GTest::gmock)
endfunction()

# The tests in a folder, where there are any. The precompiled header is kit or display, and `allowed` lists the folders
# that the tested module may include.
function(game_tests name folder header allowed)
  game_program(${name} "${folder}" ${ARGN} game_test_main)
  if(TARGET ${name})
    target_compile_options(${name} PRIVATE ${GAME_TEST_OPTIONS})
    game_build_quickly(${name} ${header}_tests)
    list(LENGTH allowed cost)  # tests of higher modules take longer, and ctest starts the costliest first
    gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES
                         PROPERTIES COST ${cost} ENVIRONMENT "XDG_DATA_HOME=${CMAKE_BINARY_DIR}/test-data")  # never the player's own saves
  endif()
endfunction()

# A program of all sources in a folder, where there are any.
function(game_program name folder)
  game_sources("${folder}" ignored sources)
  if(sources)
    add_executable(${name} ${sources})
    target_compile_options(${name} PRIVATE ${GAME_WARNINGS})
    target_include_directories(${name} PRIVATE "${CMAKE_SOURCE_DIR}")
    target_link_libraries(${name} PRIVATE ${ARGN})
  endif()
endfunction()
