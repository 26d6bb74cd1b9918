# One folder, one target: a CMakeLists.txt names the target and what it links, the sources are those of the folder.

include(${CMAKE_CURRENT_LIST_DIR}/Compiler.cmake)

get_target_property(moc Qt6::moc LOCATION)
configure_file(${CMAKE_CURRENT_LIST_DIR}/moc.sh.in ${CMAKE_BINARY_DIR}/moc.sh @ONLY)

# sentrel_sources(<variable> [folders ...]): the sources and forms of this folder and of the named ones beneath it.
function(sentrel_sources out)
    set(found)
    foreach(folder IN ITEMS . LISTS ARGN)
        file(GLOB here CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h ${folder}/*.ui)
        list(APPEND found ${here})
    endforeach()
    set(${out} ${found} PARENT_SCOPE)
endfunction()

# Adds every folder beneath this one that has a CMakeLists.txt.
function(sentrel_add_folders)
    file(GLOB lists RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS */CMakeLists.txt)
    foreach(list IN LISTS lists)
        get_filename_component(folder ${list} DIRECTORY)
        add_subdirectory(${folder})
    endforeach()
endfunction()

# Ninja runs moc and uic again when a file that they know has changed. A new file is not among them.
function(sentrel_notice_new_files target)
    get_target_property(sources ${target} SOURCES)
    set(known ${CMAKE_CURRENT_BINARY_DIR}/${target}.sources)
    set(before)
    if(EXISTS ${known})
        file(READ ${known} before)
    endif()
    if(NOT before STREQUAL "${sources}")
        file(WRITE ${known} "${sources}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
    endif()
endfunction()

# The sources of all targets compile side by side: nobody waits for the libraries beneath.
# sentrel_prepare(<target> [TEST])
function(sentrel_prepare target)
    target_link_libraries(${target} PRIVATE sentrel_compiler)
    set_target_properties(${target} PROPERTIES AUTOMOC ON AUTOUIC ON AUTORCC ON
        AUTOGEN_ORIGIN_DEPENDS OFF AUTOMOC_EXECUTABLE ${CMAKE_BINARY_DIR}/moc.sh)
    sentrel_notice_new_files(${target})
    if("TEST" IN_LIST ARGN)
        target_link_libraries(${target} PRIVATE sentrel_test_compiler)
        target_precompile_headers(${target} REUSE_FROM sentrel_test_precompiled)
    else()
        target_precompile_headers(${target} REUSE_FROM sentrel_precompiled)
    endif()
endfunction()

# sentrel_library(<name> [FOLDERS beneath ...] [LINKS what others see too ...] [USES what only its sources need ...])
function(sentrel_library name)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LINKS;USES" ${ARGN})
    sentrel_sources(sources ${ARG_FOLDERS})
    if(NOT sources)
        add_library(${name} INTERFACE)
        return()
    endif()
    add_library(${name} SHARED ${sources})
    target_link_libraries(${name} PUBLIC ${ARG_LINKS} PRIVATE ${ARG_USES})
    sentrel_prepare(${name})
endfunction()

# sentrel_program(<name> [FOLDERS ...] [LINKS ...])
function(sentrel_program name)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LINKS" ${ARGN})
    sentrel_sources(sources ${ARG_FOLDERS})
    add_executable(${name} ${sources})
    target_link_libraries(${name} PRIVATE ${ARG_LINKS})
    sentrel_prepare(${name})
endfunction()

# sentrel_module(<name> [FOLDERS ...] [LINKS ...]): lies beside the libraries, and is loaded when it is first needed
function(sentrel_module name)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LINKS" ${ARGN})
    sentrel_sources(sources ${ARG_FOLDERS})
    add_library(${name} MODULE ${sources})
    target_link_libraries(${name} PRIVATE ${ARG_LINKS})
    sentrel_prepare(${name})
endfunction()

# sentrel_plugin(<name> [FOLDERS ...] [LINKS ...]): loaded at run time from bin/plugins
function(sentrel_plugin name)
    sentrel_module(${name} ${ARGN})
    set_target_properties(${name} PROPERTIES
        PREFIX "" LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin/plugins BUILD_RPATH "$ORIGIN/..")
endfunction()

# A test that starts the client (tests/fixtures/client) stands where the program does, beside the plug-ins and the
# shipped files. A link to it lies among the other tests.
function(sentrel_client_test name)
    target_link_libraries(${name} PRIVATE client_fixtures)
    add_dependencies(${name} client)
    file(CREATE_LINK ../bin/${name} ${CMAKE_BINARY_DIR}/tests/${name} SYMBOLIC)
endfunction()

# sentrel_tests([LINKS ...]): every *Test.cpp of the folder is a test program of its own, every *Bench.cpp a benchmark.
# A test finds the offscreen platform, a large screen and an empty folder of its own (tests/fixtures/TestMain.h).
function(sentrel_tests)
    cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
    file(GLOB tests CONFIGURE_DEPENDS *Test.cpp)
    file(GLOB benches CONFIGURE_DEPENDS *Bench.cpp)
    foreach(source IN LISTS tests benches)
        get_filename_component(name ${source} NAME_WE)
        add_executable(${name} ${source})
        target_link_libraries(${name} PRIVATE fixtures ${ARG_LINKS})
        file(STRINGS ${source} starts_client REGEX "^SENTREL_CLIENT_TEST_MAIN")
        if(starts_client)
            sentrel_client_test(${name})
        else()
            set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
        endif()
        if(source IN_LIST tests)
            sentrel_prepare(${name} TEST)
            add_test(NAME ${name} COMMAND ${name})
            set_tests_properties(${name} PROPERTIES TIMEOUT 600)
        else()
            sentrel_prepare(${name})
            add_test(NAME ${name} COMMAND ${name} CONFIGURATIONS bench)
            set_tests_properties(${name} PROPERTIES LABELS bench)
        endif()
        # GCC 12's sanitizers guess the size of a plug-in's thread-local storage from the bytes before it, and now and
        # then die of that: intercept_tls_get_addr=0.
        if(SENTREL_SANITIZE MATCHES "address")
            # log4cxx frees parts of its file appender with a wrong size.
            set_property(TEST ${name} APPEND PROPERTY ENVIRONMENT
                ASAN_OPTIONS=new_delete_type_mismatch=0:intercept_tls_get_addr=0)
        elseif(SENTREL_SANITIZE MATCHES "thread")
            # Some tests fork while they have threads.
            set_property(TEST ${name} APPEND PROPERTY ENVIRONMENT
                TSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/cmake/tsan.supp:die_after_fork=0:intercept_tls_get_addr=0)
        endif()
    endforeach()
endfunction()
