# A module is a folder of sources that makes one static library. Its new files are found without a line here.
#
#   module(engine.physics USES engine.scene Bullet)
function(module name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "USES")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR} ${PROJECT_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${arg_USES})
  use_common_headers(${name})
endfunction()

# A program: program(nightlatch USES game).
function(program name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "USES")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${arg_USES})
  use_common_headers(${name})
endfunction()

# One test program for each folder of tests; `ctest -R` picks single tests by their name.
function(tests name)
  program(${name} USES ${ARGN} GTest::gtest GTest::gmock GTest::gtest_main)
  gtest_discover_tests(${name} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} DISCOVERY_TIMEOUT 60
    PROPERTIES TIMEOUT 120 ENVIRONMENT SDL_PREFERRED_LOCALES=en)
endfunction()

# The standard headers that nearly every file needs are compiled once.
add_library(common_headers STATIC ${PROJECT_SOURCE_DIR}/cmake/common.cpp)
target_precompile_headers(common_headers PRIVATE
  <algorithm> <cstdint> <functional> <map> <memory> <optional> <string> <string_view> <unordered_map> <vector>)
function(use_common_headers name)
  target_precompile_headers(${name} REUSE_FROM common_headers)
endfunction()
