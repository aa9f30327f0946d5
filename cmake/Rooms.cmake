# How a folder of src/ becomes a library: room(), with one shared precompiled header for each kind of room
# and a compiler cache that all work trees share.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
# Qt's modules define their own names, which nobody reads but which make a shared precompiled header unfit, and
# Qt Test defines the build folder's path, which would spoil the cache.
foreach(module Network PrintSupport Test WebEngineWidgets WebEngineCore WebChannel Quick Qml QmlModels QmlIntegration
        OpenGL OpenGLWidgets Positioning)
  if(TARGET Qt6::${module})
    set_target_properties(Qt6::${module} PROPERTIES INTERFACE_COMPILE_DEFINITIONS "")
  endif()
endforeach()

function(shared_header name)
  cmake_parse_arguments(A "" "" "USES;HEADERS" ${ARGN})
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "namespace { [[maybe_unused]] int unused; }\n")
  add_library(${name} STATIC ${CMAKE_BINARY_DIR}/${name}.cpp)
  target_link_libraries(${name} PUBLIC ${A_USES})
  target_precompile_headers(${name} PRIVATE ${A_HEADERS})
endfunction()
set(CORE <QDir> <QHash> <QImage> <QString> <QVariant> <algorithm> <functional> <map> <memory> <optional> <vector>)
set(WINDOWS ${CORE} <QLabel> <QMouseEvent> <QPainter> <QPushButton> <QWidget>)
shared_header(core_header USES Qt6::Gui HEADERS ${CORE})
shared_header(windows_header USES Qt6::Widgets HEADERS ${WINDOWS})
shared_header(test_header USES Qt6::Widgets Qt6::Test GTest::gtest HEADERS ${WINDOWS} <QTemporaryDir> <QTest> <gtest/gtest.h>
              ${CMAKE_SOURCE_DIR}/tests/support/PrintTexts.h)

# uses(target platform/text ...): links rooms by their path.
function(uses target)
  string(REPLACE "/" "_" rooms "${ARGN}")
  target_link_libraries(${target} PUBLIC ${rooms})
endfunction()

# What the tests share: fixtures, the stand-in services and the one main().
function(test_support)
  cmake_parse_arguments(A "" "" "USES;LIBRARIES" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/support/*.cpp ${CMAKE_SOURCE_DIR}/tests/support/*.h)
  add_library(test_support STATIC ${sources})
  set_target_properties(test_support PROPERTIES AUTOMOC ON)
  target_include_directories(test_support PUBLIC ${CMAKE_SOURCE_DIR}/tests)
  target_link_libraries(test_support PUBLIC Qt6::Widgets Qt6::Test GTest::gtest ${A_LIBRARIES})
  uses(test_support ${A_USES})
  target_precompile_headers(test_support REUSE_FROM test_header)
endfunction()

# room(catalogue/model USES platform/text): a library that sees the headers of the rooms it names, written from src/.
# WINDOWS: it may use widgets. Its tests lie in the same folder below tests/ and may name further rooms (TESTS_USE).
function(room path)
  cmake_parse_arguments(A "WINDOWS" "" "USES;LIBRARIES;TESTS_USE" ${ARGN})
  string(REPLACE "/" "_" name ${path})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${path}/*.cpp ${CMAKE_SOURCE_DIR}/src/${path}/*.h)
  add_library(${name} STATIC ${sources})
  set_target_properties(${name} PROPERTIES AUTOMOC ON LINKER_LANGUAGE CXX)
  get_filename_component(parent ${path} DIRECTORY)
  file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/include/${name}/${parent})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${path} ${CMAKE_BINARY_DIR}/include/${name}/${path} SYMBOLIC)
  target_include_directories(${name} PUBLIC ${CMAKE_BINARY_DIR}/include/${name})
  uses(${name} ${A_USES})
  if(A_WINDOWS)
    target_link_libraries(${name} PUBLIC Qt6::Widgets ${A_LIBRARIES})
    target_precompile_headers(${name} REUSE_FROM windows_header)
  else()
    target_link_libraries(${name} PUBLIC Qt6::Gui ${A_LIBRARIES})
    target_precompile_headers(${name} REUSE_FROM core_header)
  endif()
  set(ALL_ROOMS ${ALL_ROOMS} ${path} PARENT_SCOPE)
  file(GLOB tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${path}/*.cpp)
  if(tests)
    add_executable(${name}_test ${tests})
    target_link_libraries(${name}_test PRIVATE test_support ${name})
    uses(${name}_test ${A_TESTS_USE})
    target_precompile_headers(${name}_test REUSE_FROM test_header)
    # Tests read fixtures and write pictures by paths from the top of the tree.
    add_test(NAME ${path} COMMAND ${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  endif()
endfunction()
