# What comes from Debian, each as a target that a module names under USES. scripts/packages.txt lists the packages.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

# Only their folders: a definition more, and the common headers would not fit.
foreach(library
    "SDL2=sdl2" "GLES=glesv2" "Bullet=bullet" "OpenAL=openal" "FreeType=freetype2" "LZ4=liblz4" "ZLIB=zlib" "Zip=libzip"
    "Curl=libcurl" "SndFile=sndfile" "Crypto=libcrypto" "SQLite=sqlite3")
  string(REPLACE "=" ";" library ${library})
  list(GET library 0 name)
  list(GET library 1 package)
  pkg_check_modules(${name} REQUIRED ${package})
  add_library(${name} INTERFACE)
  target_include_directories(${name} SYSTEM INTERFACE ${${name}_INCLUDE_DIRS})
  target_link_libraries(${name} INTERFACE ${${name}_LINK_LIBRARIES})
endforeach()

add_library(RecastDetour INTERFACE)
target_include_directories(RecastDetour SYSTEM INTERFACE /usr/include/recastnavigation)
target_link_libraries(RecastDetour INTERFACE DetourTileCache DetourCrowd Detour Recast)
