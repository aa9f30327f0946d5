# How a folder of src/ becomes a library: room(), with one shared precompiled header for each kind of room
# and a compiler cache that all work trees share.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_DEPEND=1 CCACHE_INODECACHE=1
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

# A room need not wait for the rooms below it before it looks for Q_OBJECT in its own files.
set(CMAKE_AUTOGEN_ORIGIN_DEPENDS OFF)
option(VELMORA_FILE_BY_FILE "Compile each file alone, to notice an include that only a neighbour had brought" OFF)

# folder_sources(result name folder): what is compiled of a folder. Qt's headers cost more than most files do, so its
# files are compiled as one, and their private names must differ. CMake's own unity files name absolute paths, with
# which no two work trees could share the cache.
function(folder_sources result name folder)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
  if(sources AND NOT VELMORA_FILE_BY_FILE)
    set(includes "")
    foreach(source ${sources})
      file(RELATIVE_PATH source ${CMAKE_BINARY_DIR}/whole ${source})
      string(APPEND includes "#include \"${source}\"\n")
    endforeach()
    set(sources ${CMAKE_BINARY_DIR}/whole/${name}.cpp)
    file(CONFIGURE OUTPUT ${sources} CONTENT "${includes}")
  endif()
  set(${result} ${sources} PARENT_SCOPE)
endfunction()
# GCC takes an included file for a header, where a class may not hold a type that is private to the file.
add_compile_options(-Wno-subobject-linkage)

function(shared_header name)
  cmake_parse_arguments(A "" "" "USES;HEADERS" ${ARGN})
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "namespace { [[maybe_unused]] int unused; }\n")
  add_library(${name} STATIC ${CMAKE_BINARY_DIR}/${name}.cpp)
  target_link_libraries(${name} PUBLIC ${A_USES})
  target_precompile_headers(${name} PRIVATE ${A_HEADERS})
endfunction()
set(CORE <QDir> <QHash> <QImage> <QString> <QVariant> <algorithm> <functional> <map> <memory> <optional> <set> <vector>)
set(WINDOWS ${CORE} <QApplication> <QBoxLayout> <QLabel> <QLineEdit> <QMouseEvent> <QPainter> <QPointer>
    <QPushButton> <QTimer> <QWidget>)
shared_header(core_header USES Qt6::Gui HEADERS ${CORE})
shared_header(windows_header USES Qt6::Widgets HEADERS ${WINDOWS})
shared_header(test_header USES Qt6::Widgets Qt6::Test GTest::gtest HEADERS ${WINDOWS} <QTemporaryDir> <QTest> <gtest/gtest.h>
              <support/PrintTexts.h>)
# Optimising a test takes longer than running it.
target_compile_options(test_header PUBLIC -O0)
target_include_directories(test_header PUBLIC ${CMAKE_SOURCE_DIR}/tests)

# uses(target platform/text ...): links rooms by their path.
function(uses target)
  string(REPLACE "/" "_" rooms "${ARGN}")
  target_link_libraries(${target} PUBLIC ${rooms})
endfunction()

# What the tests share: fixtures, the stand-in services and the one main().
function(test_support)
  cmake_parse_arguments(A "" "" "USES;LIBRARIES" ${ARGN})
  folder_sources(sources test_support tests/support)
  add_library(test_support STATIC ${sources})
  target_link_libraries(test_support PUBLIC test_header ${A_LIBRARIES})
  uses(test_support ${A_USES})
  target_precompile_headers(test_support REUSE_FROM test_header)
endfunction()

# room(catalogue/model USES platform/text): a library that sees the headers of the rooms it names, written from src/.
# WINDOWS: it may use widgets and Q_OBJECT.
# OUTSIDE: its folder stands beside src/, and the program does not link it.
# Its tests lie in the same folder below tests/ and may name further rooms, above it too (TESTS_USE), and TEST_LIBRARIES.
function(room path)
  cmake_parse_arguments(A "WINDOWS;OUTSIDE" "" "USES;LIBRARIES;TESTS_USE;TEST_LIBRARIES" ${ARGN})
  string(REPLACE "/" "_" name ${path})
  foreach(below ${A_USES})
    string(REPLACE "/" "_" target ${below})
    if(NOT TARGET ${target})
      message(FATAL_ERROR "${path} may not use ${below}: House.cmake lists no room of that name before it.")
    endif()
  endforeach()
  if(A_OUTSIDE)
    set(folder ${path})
  else()
    set(folder src/${path})
    set(ALL_ROOMS ${ALL_ROOMS} ${path} PARENT_SCOPE)
  endif()
  folder_sources(sources ${name} ${folder})
  file(GLOB headers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.h)
  add_library(${name} STATIC ${sources} ${headers})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  get_filename_component(parent ${path} DIRECTORY)
  file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/include/${name}/${parent})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${folder} ${CMAKE_BINARY_DIR}/include/${name}/${path} SYMBOLIC)
  target_include_directories(${name} PUBLIC ${CMAKE_BINARY_DIR}/include/${name})
  uses(${name} ${A_USES})
  if(A_WINDOWS)
    set_target_properties(${name} PROPERTIES AUTOMOC ON)
    target_link_libraries(${name} PUBLIC Qt6::Widgets ${A_LIBRARIES})
    target_precompile_headers(${name} REUSE_FROM windows_header)
  else()
    target_link_libraries(${name} PUBLIC Qt6::Gui ${A_LIBRARIES})
    target_precompile_headers(${name} REUSE_FROM core_header)
  endif()
  folder_sources(tests ${name}_test tests/${path})
  if(tests)
    add_executable(${name}_test ${tests})
    target_link_libraries(${name}_test PRIVATE test_support ${name} ${A_TEST_LIBRARIES})
    uses(${name}_test ${A_TESTS_USE})
    target_precompile_headers(${name}_test REUSE_FROM test_header)
    # Tests read fixtures and write pictures by paths from the top of the tree.
    add_test(NAME ${path} COMMAND ${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  endif()
endfunction()
