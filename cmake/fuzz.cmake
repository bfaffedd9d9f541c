# Each file of tests/fuzz is a program that throws made-up input at one reader, until it is stopped or finds something:
#   cmake --preset fuzz && cmake --build --preset fuzz && build/fuzz/AtfFuzz

get_property(libraries DIRECTORY PROPERTY BUILDSYSTEM_TARGETS)
list(FILTER libraries INCLUDE REGEX "^game_")
list(FILTER libraries EXCLUDE REGEX "_(tests|bench|fixtures|support)")

file(GLOB fuzzers CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/tests/fuzz/*Fuzz.cpp")
foreach(fuzzer IN LISTS fuzzers)
  get_filename_component(name "${fuzzer}" NAME_WE)
  add_executable(${name} "${fuzzer}")
  target_compile_options(${name} PRIVATE ${GAME_WARNINGS})
  target_include_directories(${name} PRIVATE "${CMAKE_SOURCE_DIR}")
  target_link_libraries(${name} PRIVATE ${libraries})
  target_link_options(${name} PRIVATE -fsanitize=fuzzer)
endforeach()

# These two feed a whole player.
foreach(name IN ITEMS ReplyFuzz SavedFileFuzz)
  target_link_libraries(${name} PRIVATE game_player_fixtures)
  add_dependencies(${name} libraries)
endforeach()
