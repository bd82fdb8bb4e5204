# A room is a folder below src/ built as one library. It may include its own headers and those of the rooms it USES,
# and of the rooms these use: tools/check_includes holds every room to that.

add_library(precompiled OBJECT ${CMAKE_SOURCE_DIR}/src/Precompiled.cpp)
target_precompile_headers(precompiled PRIVATE ${CMAKE_SOURCE_DIR}/src/Precompiled.h)

# room(engine/base SOURCES A.cpp B.cpp USES engine/scene LINKS PkgConfig::X); a room may have headers only.
function(room folder)
    cmake_parse_arguments(ROOM "" "" "SOURCES;USES;LINKS" ${ARGN})
    string(REPLACE "/" "_" target ${folder})
    string(REPLACE "/" "_" used "${ROOM_USES}")
    foreach(lower IN LISTS used)
        if(NOT TARGET ${lower})
            message(FATAL_ERROR "${folder} uses ${lower}, which stands later in the house: see src/CMakeLists.txt")
        endif()
    endforeach()
    if(ROOM_SOURCES)
        add_library(${target} STATIC ${ROOM_SOURCES})
        target_precompile_headers(${target} REUSE_FROM precompiled)
        set(scope PUBLIC)
    else()
        add_library(${target} INTERFACE)
        set(scope INTERFACE)
    endif()
    target_include_directories(${target} ${scope} ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${target} ${scope} ${used} ${ROOM_LINKS})
    list(JOIN ROOM_USES " " uses)
    set_property(GLOBAL APPEND PROPERTY ROOMS "${folder}: ${uses}")
endfunction()

# A program beside a room, of which it may use everything. Some stand beside a folder that is no room.
function(room_program folder kind)
    cmake_parse_arguments(PROGRAM "" "" "SOURCES;USES;LINKS" ${ARGN})
    string(REPLACE "/" "_" room ${folder})
    string(REPLACE "/" "_" used "${PROGRAM_USES}")
    set(program ${room}_${kind})
    add_executable(${program} ${PROGRAM_SOURCES})
    target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR})
    target_precompile_headers(${program} REUSE_FROM precompiled)
    if(TARGET ${room})
        target_link_libraries(${program} PRIVATE ${room})
    endif()
    target_link_libraries(${program} PRIVATE ${used} ${PROGRAM_LINKS})
endfunction()

# room_tests(engine/base SOURCES ActionTest.cpp USES engine/scene LINKS X): one test program a room.
function(room_tests folder)
    room_program(${folder} tests ${ARGN})
    string(REPLACE "/" "_" program ${folder}_tests)
    target_link_libraries(${program} PRIVATE GTest::gmock GTest::gtest_main)
    add_test(NAME ${folder} COMMAND ${program} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endfunction()

# room_bench(engine/base SOURCES EventBench.cpp): one benchmark program a room.
function(room_bench folder)
    room_program(${folder} bench ${ARGN})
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

# Call once, after the last room: the build then stops at an include that points up the house.
function(check_room_includes)
    get_property(rooms GLOBAL PROPERTY ROOMS)
    list(JOIN rooms "\n" lines)
    file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/rooms.txt CONTENT "${lines}\n")
    add_custom_target(check_includes ALL
        COMMAND ${CMAKE_SOURCE_DIR}/tools/check_includes ${CMAKE_BINARY_DIR}/rooms.txt ${CMAKE_SOURCE_DIR}/src
        COMMENT "Checking that includes point down" VERBATIM)
endfunction()
