# Each folder below src/ with a CMakeLists.txt is a library. It may include its own headers and those of the libraries it
# USES, and of the ones these use: tools/check_includes holds every library to that.

add_library(precompiled OBJECT ${CMAKE_SOURCE_DIR}/src/Precompiled.cpp)
target_precompile_headers(precompiled PRIVATE ${CMAKE_SOURCE_DIR}/src/Precompiled.h)

# library(engine/base SOURCES A.cpp B.cpp USES engine/scene LINKS PkgConfig::X); a library may have headers only.
function(library folder)
    cmake_parse_arguments(LIBRARY "" "" "SOURCES;USES;LINKS" ${ARGN})
    string(REPLACE "/" "_" target ${folder})
    string(REPLACE "/" "_" used "${LIBRARY_USES}")
    foreach(lower IN LISTS used)
        if(NOT TARGET ${lower})
            message(FATAL_ERROR "${folder} uses ${lower}, which stands later in the house: see src/CMakeLists.txt")
        endif()
    endforeach()
    if(LIBRARY_SOURCES)
        add_library(${target} ${LIBRARY_SOURCES})
        set_target_properties(${target} PROPERTIES DEFINE_SYMBOL "") # which the precompiled header would not have
        target_precompile_headers(${target} REUSE_FROM precompiled)
        set(scope PUBLIC)
    else()
        add_library(${target} INTERFACE)
        set(scope INTERFACE)
    endif()
    target_include_directories(${target} ${scope} ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${target} ${scope} ${used} ${LIBRARY_LINKS})
    list(JOIN LIBRARY_USES " " uses)
    set_property(GLOBAL APPEND PROPERTY LIBRARIES "${folder}: ${uses}")
endfunction()

# A program beside a library, of which it may use everything. Some stand beside a folder that is none.
function(library_program folder kind)
    cmake_parse_arguments(PROGRAM "" "" "SOURCES;USES;LINKS" ${ARGN})
    string(REPLACE "/" "_" library ${folder})
    string(REPLACE "/" "_" used "${PROGRAM_USES}")
    set(program ${library}_${kind})
    add_executable(${program} ${PROGRAM_SOURCES})
    target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR})
    target_precompile_headers(${program} REUSE_FROM precompiled)
    if(TARGET ${library})
        target_link_libraries(${program} PRIVATE ${library})
    endif()
    target_link_libraries(${program} PRIVATE ${used} ${PROGRAM_LINKS})
endfunction()

# library_tests(engine/base SOURCES ActionTest.cpp USES engine/scene LINKS X): one test program a library. A long one
# runs in PARTS side by side.
function(library_tests folder)
    cmake_parse_arguments(TESTS "" "PARTS" "" ${ARGN})
    library_program(${folder} tests ${TESTS_UNPARSED_ARGUMENTS})
    string(REPLACE "/" "_" program ${folder}_tests)
    target_link_libraries(${program} PRIVATE GTest::gmock GTest::gtest_main)
    if(NOT TESTS_PARTS)
        add_test(NAME ${folder} COMMAND ${program} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        return()
    endif()
    foreach(part RANGE 1 ${TESTS_PARTS})
        set(name ${folder}/part${part})
        add_test(NAME ${name} COMMAND ${program} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        math(EXPR index "${part} - 1")
        set_tests_properties(${name} PROPERTIES
            ENVIRONMENT "GTEST_TOTAL_SHARDS=${TESTS_PARTS};GTEST_SHARD_INDEX=${index}")
    endforeach()
endfunction()

# library_bench(engine/base SOURCES EventBench.cpp): one benchmark program a library.
function(library_bench folder)
    library_program(${folder} bench ${ARGN})
    string(REPLACE "/" "_" program ${folder}_bench)
    target_link_libraries(${program} PRIVATE benchmark::benchmark_main)
endfunction()

# Adds each folder below this one that has a CMakeLists.txt, however deep.
function(add_all_subfolders)
    file(GLOB_RECURSE lists RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS */CMakeLists.txt)
    foreach(list IN LISTS lists)
        get_filename_component(folder ${list} DIRECTORY)
        add_subdirectory(${folder})
    endforeach()
endfunction()

# Call once, after the last library: the build then stops at an include that points up the house.
function(check_library_includes)
    get_property(libraries GLOBAL PROPERTY LIBRARIES)
    list(JOIN libraries "\n" lines)
    file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/libraries.txt CONTENT "${lines}\n")
    set(check ${CMAKE_SOURCE_DIR}/tools/check_includes)
    set(checked ${CMAKE_BINARY_DIR}/includes_checked)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/*.h ${CMAKE_SOURCE_DIR}/src/*.cpp)
    add_custom_command(OUTPUT ${checked}
        COMMAND ${check} ${CMAKE_BINARY_DIR}/libraries.txt ${CMAKE_SOURCE_DIR}/src
        COMMAND ${CMAKE_COMMAND} -E touch ${checked}
        DEPENDS ${check} ${CMAKE_BINARY_DIR}/libraries.txt ${sources}
        COMMENT "Checking that includes point down" VERBATIM)
    add_custom_target(check_includes ALL DEPENDS ${checked})
    add_dependencies(precompiled check_includes) # which comes before everything else, whatever is built
endfunction()
