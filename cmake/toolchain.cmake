# How our code is compiled and linked. The presets choose clang, which is about twice as quick here; the code is
# standard C++20, and the preset "gcc" proves it.

if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  set(GAME_CLANG ON)
endif()

find_program(CCACHE ccache)
if(CCACHE AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
  # Precompiled headers carry times that ccache would otherwise refuse.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime CCACHE_DEPEND=1 ${CCACHE})
endif()

add_link_options(-Wl,--as-needed)

if(GAME_CLANG)
  add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
  add_link_options(-fuse-ld=lld)
endif()

# A board must come out the same on every machine, so a product and a sum are never fused into one rounding.
add_compile_options(-ffp-contract=off -fno-math-errno)

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(CMAKE_CXX_FLAGS_DEBUG "-g1")  # a debugger then shows lines and functions, which is enough for most
set(GAME_DEBUG_OPTIONS -g)
if(GAME_CLANG)
  list(APPEND GAME_DEBUG_OPTIONS -fstandalone-debug)  # else it leaves out std::string
endif()

if(GAME_SANITIZE)
  add_compile_options(-O1 -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  # AddressSanitizer reports what these checks would, and they make up a third of the code to compile.
  add_compile_options(-fno-sanitize=null,object-size,alignment,pointer-overflow)
  add_compile_definitions(GAME_SANITIZE)
  add_link_options(-fsanitize=address,undefined)
endif()

if(GAME_FUZZ)
  add_compile_options(-O1 -fsanitize=fuzzer-no-link,address,undefined -fno-sanitize-recover=undefined)
  add_compile_definitions(GAME_SANITIZE)
  add_link_options(-fsanitize=address,undefined)
endif()

# Tests are built far more often than they run.
set(GAME_TEST_OPTIONS -O0)

# Our own code only: libraries' headers come in as system headers.
set(GAME_WARNINGS -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual -Werror)
if(GAME_CLANG)
  # Clang 19 reports a deprecated call inside the std::stable_sort of Debian's standard library.
  list(APPEND GAME_WARNINGS -Wno-deprecated-declarations)
else()
  # GCC also means constructor parameters that are named like members, and takes a batch's sources for headers.
  list(REMOVE_ITEM GAME_WARNINGS -Wshadow)
  list(APPEND GAME_WARNINGS -Wno-subobject-linkage)
  # GCC 12 sees overflows in "text" + std::string when it optimises.
  list(APPEND GAME_WARNINGS -Wno-stringop-overflow -Wno-restrict -Wno-array-bounds)
endif()
