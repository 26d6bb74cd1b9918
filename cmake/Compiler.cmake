# Compiler settings that every target shares, and the precompiled headers with Qt in them.

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(SENTREL_SANITIZE "" CACHE STRING "Sanitizers, as in -fsanitize=")

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
            CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()

add_library(sentrel_compiler INTERFACE)
target_compile_options(sentrel_compiler INTERFACE
    -fPIC -Wall -Wextra -Wnon-virtual-dtor -Woverloaded-virtual -Wvla
    -Wno-missing-field-initializers) # members have their defaults
# A library finds every symbol in what it says that it links.
target_link_options(sentrel_compiler INTERFACE LINKER:--no-undefined)
target_compile_definitions(sentrel_compiler INTERFACE QT_DEPRECATED_WARNINGS)
target_include_directories(sentrel_compiler INTERFACE ${CMAKE_SOURCE_DIR}/src)
if(SENTREL_SANITIZE)
    target_compile_options(sentrel_compiler INTERFACE
        -fsanitize=${SENTREL_SANITIZE} -fno-sanitize-recover=all -fno-omit-frame-pointer -O1 -g1)
    target_link_options(sentrel_compiler INTERFACE -fsanitize=${SENTREL_SANITIZE})
endif()

# A test's own code need not be fast; unoptimised, it compiles in half the time. Qt tells each test other folders and
# modules, and these would keep the compiler from taking the tests' precompiled header.
add_library(sentrel_test_compiler INTERFACE)
target_link_libraries(sentrel_test_compiler INTERFACE Qt6::Test)
target_compile_options(sentrel_test_compiler INTERFACE
    -O0 -UQT_TESTCASE_BUILDDIR -UQT_TESTCASE_SOURCEDIR -UQT_NETWORK_LIB)

# They may name only what every target links, or the compiler does not take them.
set(precompiled_headers
    <QApplication> <QDialog> <QLabel> <QLineEdit> <QPushButton> <QLayout> <QPainter> <QStandardItemModel> <QTreeView>
    <QSortFilterProxyModel> <QTimer>
    <algorithm> <functional> <map> <memory> <mutex> <string> <vector>)
add_library(sentrel_precompiled STATIC ${CMAKE_CURRENT_LIST_DIR}/Precompiled.cpp)
target_link_libraries(sentrel_precompiled PRIVATE sentrel_compiler Qt6::Widgets)
target_precompile_headers(sentrel_precompiled PRIVATE ${precompiled_headers})

add_library(sentrel_test_precompiled STATIC ${CMAKE_CURRENT_LIST_DIR}/Precompiled.cpp)
target_link_libraries(sentrel_test_precompiled PRIVATE sentrel_compiler sentrel_test_compiler Qt6::Widgets)
target_precompile_headers(sentrel_test_precompiled PRIVATE ${precompiled_headers}
    <QComboBox> <QSignalSpy> <QTest> <future> <thread>)
