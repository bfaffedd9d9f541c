# What makes the build quick: precompiled headers that all modules share, and sources compiled in batches.
# GAME_BATCHES=OFF turns both off, which proves that every file compiles alone.

set(GAME_BATCH_SIZE 14)

# game_precompiled_header(NAME OPTION...): cmake/precompiled/NAME.h, compiled once for all targets with these options.
function(game_precompiled_header name)
  set(source "${CMAKE_BINARY_DIR}/precompiled/${name}.cpp")
  file(CONFIGURE OUTPUT "${source}" CONTENT "")
  add_library(precompiled_${name} OBJECT EXCLUDE_FROM_ALL "${source}")
  target_include_directories(precompiled_${name} PRIVATE "${CMAKE_SOURCE_DIR}/src")
  target_compile_options(precompiled_${name} PRIVATE ${GAME_WARNINGS} ${ARGN})
  target_link_libraries(precompiled_${name} PRIVATE fmt::fmt PkgConfig::UTF8PROC)
  target_precompile_headers(precompiled_${name} PRIVATE "${CMAKE_SOURCE_DIR}/cmake/precompiled/${name}.h")
endfunction()

if(GAME_BATCHES)
  foreach(name IN ITEMS kit display)
    game_precompiled_header(${name})
    game_precompiled_header(${name}_tests ${GAME_TEST_OPTIONS})
    target_link_libraries(precompiled_${name}_tests PRIVATE GTest::gmock)
  endforeach()
endif()

# game_build_quickly(TARGET HEADER): gives the target a precompiled header and compiles its sources in batches.
#
# A batch never spans folders, so file-local names need to be unique only within a folder. A large folder is split by a
# hash of the file names, so that a new file usually changes one batch and not all that follow it.
function(game_build_quickly target header)
  if(NOT GAME_BATCHES)
    return()
  endif()
  target_precompile_headers(${target} REUSE_FROM precompiled_${header})
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)

  get_target_property(sources ${target} SOURCES)
  foreach(source IN LISTS sources)
    cmake_path(GET source PARENT_PATH folder)
    file(RELATIVE_PATH folder "${CMAKE_SOURCE_DIR}" "${folder}")
    string(MAKE_C_IDENTIFIER "${folder}" folder)
    list(APPEND folders ${folder})
    list(APPEND in_${folder} "${source}")
  endforeach()
  list(REMOVE_DUPLICATES folders)

  foreach(folder IN LISTS folders)
    list(LENGTH in_${folder} count)
    math(EXPR batches "(${count} + ${GAME_BATCH_SIZE} - 1) / ${GAME_BATCH_SIZE}")
    foreach(source IN LISTS in_${folder})
      cmake_path(GET source FILENAME name)
      string(MD5 hash "${name}")
      string(SUBSTRING ${hash} 0 4 hash)
      math(EXPR batch "0x${hash} % ${batches}")
      set_source_files_properties("${source}" PROPERTIES UNITY_GROUP ${folder}_${batch})
    endforeach()
  endforeach()
endfunction()
