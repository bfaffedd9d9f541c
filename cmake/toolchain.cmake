# How our code is compiled, wherever it is built.

find_program(CCACHE ccache)
if(CCACHE AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
  # Precompiled headers carry times that ccache would otherwise refuse.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${CCACHE})
endif()

find_program(LLD ld.lld)
if(LLD)
  # Not for releases: where GCC moves a function's unlikely part elsewhere and leaves it empty, lld 14 lists it over the
  # next one's, and an exception thrown there finds no handler.
  add_link_options($<$<NOT:$<CONFIG:Release>>:-fuse-ld=lld>)
endif()

# A board must come out the same on every machine, so a product and a sum are never fused into one rounding.
add_compile_options(-ffp-contract=off -fno-math-errno)

if(GAME_SANITIZE)
  add_compile_options(-O1 -g1 -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
  # Tests are built far more often than they run, and AddressSanitizer reports what these checks would.
  set(GAME_TEST_OPTIONS -O0 -fno-sanitize=vptr,null,object-size,alignment)
endif()

if(GAME_FUZZ)
  add_compile_options(-O1 -g1 -fsanitize=fuzzer-no-link,address,undefined -fno-sanitize-recover=undefined)
  add_link_options(-fsanitize=address,undefined)
endif()

# Our own code only: libraries' headers come in as system headers.
set(GAME_WARNINGS -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual -Werror)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 13)
  # It sees overflows in "text" + std::string when it optimises.
  list(APPEND GAME_WARNINGS -Wno-stringop-overflow -Wno-restrict -Wno-array-bounds)
endif()
