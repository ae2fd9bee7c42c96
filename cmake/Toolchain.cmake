# How everything is compiled and linked.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release)
endif()
set(CMAKE_CXX_FLAGS_RELEASE "-O2")
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")

# Fused multiplications round differently, and the same seed must give the same realm in every build.
add_compile_options(-Wall -Wextra -Werror -ffp-contract=off)
# Rows and forms are written with the fields that matter; the others keep their defaults.
add_compile_options(-Wno-missing-field-initializers)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  add_compile_options(-Wno-restrict) # GCC 12 warns of its own strings
endif()

option(KALDORA_QUICK "Leave the windows unoptimised: they take longest to compile" OFF)
option(KALDORA_SANITIZE "Check addresses and undefined behaviour while running" OFF)
if(KALDORA_SANITIZE)
  # RapidJSON adds to null pointers.
  set(sanitizers -fsanitize=address,undefined,float-cast-overflow -fno-sanitize=pointer-overflow
                 -fno-sanitize-recover=all)
  add_compile_options(${sanitizers} -O1 -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS)
  add_link_options(${sanitizers})
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # Precompiled headers are cached too, and never taken for those of headers with other comments: Clang refuses them.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_DEPEND=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
  if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
  endif()
endif()

find_program(LLD ld.lld)
if(LLD)
  add_link_options(-fuse-ld=lld)
endif()

# Programs look for their assets beside themselves; all builds of a checkout share those of build/.
file(MAKE_DIRECTORY ${CMAKE_SOURCE_DIR}/build/asset)
if(NOT EXISTS ${CMAKE_BINARY_DIR}/asset)
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/build/asset ${CMAKE_BINARY_DIR}/asset SYMBOLIC)
endif()
