# The build for the web page: libraries made by tools/web-deps.sh, with a C++ library as new as the compiler.
set(deps "$ENV{WEB_DEPS}")
if(NOT deps)
  set(deps "$ENV{HOME}/.cache/game-web-deps")
endif()
set(runtime /usr/share/emscripten/cache/sysroot/lib/wasm32-emscripten)

# Everything is compiled with the same exceptions and the same C++ library.
add_compile_options(-fwasm-exceptions -nostdinc++ -isystem${deps}/include/c++/v1)
add_link_options(-fwasm-exceptions -nostdlib++ -sALLOW_MEMORY_GROWTH)
target_include_directories(libraries SYSTEM INTERFACE ${deps}/include ${deps}/include/SDL2)
foreach(library SDL2 vorbis ogg png jpeg pugixml z c++19)
  target_link_libraries(libraries INTERFACE ${deps}/lib/lib${library}.a)
endforeach()
target_link_libraries(libraries INTERFACE ${runtime}/libc++abi-except.a ${runtime}/libunwind-except.a)

# Makes a program that the page loads. What it needs from the first moment comes with it; the rest it asks the
# server for.
function(web_page target assets)
  file(GLOB embedded CONFIGURE_DEPENDS ${assets}/embed/*)
  set_property(TARGET ${target} PROPERTY LINK_DEPENDS ${embedded})
  target_link_options(${target} PRIVATE -sENVIRONMENT=web -sMIN_WEBGL_VERSION=2 -sMAX_WEBGL_VERSION=2
    --preload-file=${assets}/embed@/assets/embed --exclude-file=*/splash.png --exclude-file=*/heart.png
    --exclude-file=*/mobileData.json --exclude-file=*/font.*
    -sDEFAULT_LIBRARY_FUNCS_TO_INCLUDE=@${CMAKE_SOURCE_DIR}/cmake/web-functions.txt)
endfunction()
