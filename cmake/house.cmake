# How the house is built: compiler settings, and one function a kind of target.

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1)
  if(EMSCRIPTEN)
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER CCACHE_COMPILERTYPE=clang)  # it doesn't know this compiler's name
  endif()
  list(APPEND CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD AND NOT EMSCRIPTEN)
  add_link_options(-fuse-ld=mold)
endif()

# Every compiler knows other warnings: they end the build of .ci/run alone.
set(CMAKE_COMPILE_WARNING_AS_ERROR $ENV{WARNINGS_ARE_ERRORS})
# When it optimizes or sanitizes, g++ takes the empty members of variants for uninitialized ones.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers
  $<$<CXX_COMPILER_ID:GNU>:-Wno-maybe-uninitialized>)
if(GAME_FUZZ)
  add_compile_options(-fsanitize=fuzzer-no-link)
endif()
if(GAME_SANITIZE)
  # Three checks are left out: they double the time of compiling, and the address sanitizer meets what they find.
  add_compile_options(-fsanitize=address,undefined -fno-sanitize=null,alignment,vptr
    -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()
include_directories(${CMAKE_SOURCE_DIR}/src)

# Files that end in Native.cpp or Web.cpp belong to one build only.
function(house_sources out dir)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${dir}/*.cpp)
  if(EMSCRIPTEN)
    list(FILTER files EXCLUDE REGEX "Native\\.cpp$")
  else()
    list(FILTER files EXCLUDE REGEX "Web\\.cpp$")
  endif()
  set(${out} ${files} PARENT_SCOPE)
endfunction()

# A library of some folders of src/, which may use what `uses` names.
function(house_library name uses)
  set(sources)
  foreach(folder ${ARGN})
    house_sources(files ${CMAKE_SOURCE_DIR}/src/${folder})
    list(APPEND sources ${files})
  endforeach()
  add_library(${name} STATIC ${sources})
  target_link_libraries(${name} PUBLIC ${uses})
endfunction()
