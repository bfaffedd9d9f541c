# game_library(FOLDER USES ...): all sources of src/FOLDER as one library, with its tests and measures beside it.
# A name with a slash or of a folder of src/ is one of our own; any other is a library's target.

enable_testing()
include(GoogleTest)

# Programs find these beside them, wherever the build is.
foreach(folder content tests)
  file(CREATE_LINK "${CMAKE_SOURCE_DIR}/${folder}" "${CMAKE_BINARY_DIR}/${folder}" SYMBOLIC)
endforeach()

function(game_target_name folder result)
  string(REPLACE "/" "_" name "${folder}")
  set(${result} "game_${name}" PARENT_SCOPE)
endfunction()

function(game_library folder)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  game_target_name(${folder} target)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp")
  set(uses "")
  foreach(use IN LISTS ARG_USES)
    game_target_name(${use} own)
    if(TARGET ${own})
      list(APPEND uses ${own})
    else()
      list(APPEND uses ${use})
    endif()
  endforeach()

  if(sources)
    add_library(${target} STATIC ${sources})
    target_compile_options(${target} PRIVATE ${GAME_WARNINGS})
    target_precompile_headers(${target} PRIVATE "${CMAKE_SOURCE_DIR}/cmake/pch.h")
    set(visibility PUBLIC)
  else()
    add_library(${target} INTERFACE)
    set(visibility INTERFACE)
  endif()
  target_include_directories(${target} ${visibility} "${CMAKE_SOURCE_DIR}/src")
  target_link_libraries(${target} ${visibility} ${uses})

  # From the engine upwards, tests may play as a player would.
  get_property(with_engine GLOBAL PROPERTY GAME_WITH_ENGINE)
  foreach(name IN ITEMS ${target} ${uses})
    if(name STREQUAL "game_platform_engine" OR name IN_LIST with_engine)
      set_property(GLOBAL APPEND PROPERTY GAME_WITH_ENGINE ${target})
      set(support game_test_support)
    endif()
  endforeach()

  game_tests(${target}_tests "tests/${folder}" ${target} ${support})
  game_program(${target}_bench "bench/${folder}" ${target} ${support} benchmark::benchmark_main)
endfunction()

# What the tests share; linked where a test uses it.
function(game_test_support)
  file(GLOB sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tests/support/*.cpp")
  add_library(game_test_support STATIC EXCLUDE_FROM_ALL ${sources})
  target_compile_options(game_test_support PRIVATE ${GAME_WARNINGS})
  target_include_directories(game_test_support PRIVATE "${CMAKE_SOURCE_DIR}")
  target_link_libraries(game_test_support PUBLIC game_platform_engine)
endfunction()

# The tests in a folder, where there are any.
function(game_tests name folder)
  game_program(${name} "${folder}" ${ARGN} GTest::gmock_main)
  if(TARGET ${name})
    gtest_discover_tests(${name} DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES
                         PROPERTIES ENVIRONMENT "XDG_DATA_HOME=${CMAKE_BINARY_DIR}/test-data")  # never the player's own saves
  endif()
endfunction()

# A program of all sources in a folder, where there are any.
function(game_program name folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/${folder}/*.cpp")
  if(sources)
    add_executable(${name} ${sources})
    target_compile_options(${name} PRIVATE ${GAME_WARNINGS} ${GAME_TEST_OPTIONS})
    target_include_directories(${name} PRIVATE "${CMAKE_SOURCE_DIR}")
    target_link_libraries(${name} PRIVATE ${ARGN})
  endif()
endfunction()
