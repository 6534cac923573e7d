# What comes from outside, gathered under the one name `libraries`.
add_library(libraries INTERFACE)
if(EMSCRIPTEN)
  include(cmake/web.cmake)
  return()
endif()

find_package(PkgConfig REQUIRED)
find_package(SDL2 CONFIG REQUIRED)
find_package(pugixml CONFIG REQUIRED)
find_package(CURL REQUIRED)
find_package(JPEG REQUIRED)
find_package(PNG REQUIRED)
find_package(ZLIB REQUIRED)
pkg_check_modules(GLES REQUIRED IMPORTED_TARGET glesv2)
pkg_check_modules(VORBISFILE REQUIRED IMPORTED_TARGET vorbisfile)
pkg_check_modules(SECRET REQUIRED IMPORTED_TARGET libsecret-1)
target_link_libraries(libraries INTERFACE SDL2::SDL2 PkgConfig::GLES PkgConfig::SECRET PkgConfig::VORBISFILE
  pugixml::pugixml CURL::libcurl PNG::PNG JPEG::JPEG ZLIB::ZLIB)
