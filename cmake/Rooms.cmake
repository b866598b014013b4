# A room is a folder under src/ and the object library made from it; ON names the rooms it stands on.
# Every room's tests link that room and those below it, and nothing else: a call that points the wrong
# way does not link. Programs link whole rooms, since the linker would drop classes that only data
# names if they came from an archive.

# room(NAME [ON room...] [LIBRARIES library...])
function(room name)
  cmake_parse_arguments(ARG "" "" "ON;LIBRARIES" ${ARGN})
  set(rooms ${name})
  set(libraries ${ARG_LIBRARIES})
  foreach(below ${ARG_ON})
    get_property(more GLOBAL PROPERTY ${below}_rooms)
    list(APPEND rooms ${more})
    get_property(more GLOBAL PROPERTY ${below}_libraries)
    list(APPEND libraries ${more})
  endforeach()
  list(REMOVE_DUPLICATES rooms)
  list(REMOVE_DUPLICATES libraries)
  set_property(GLOBAL PROPERTY ${name}_rooms ${rooms})
  set_property(GLOBAL PROPERTY ${name}_libraries ${libraries})

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(sources)
    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PRIVATE ${libraries})
    # By the dozen, with their common headers read once: a quarter of the time. So helpers in two files of a room
    # have different names.
    set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 12)
    # g++ takes each routine in them for one of a header.
    target_compile_options(${name} PRIVATE $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
  endif()
endfunction()

# Gives a program the objects, libraries and headers of rooms and of all below them.
function(link_rooms program)
  set(rooms)
  set(libraries)
  foreach(room ${ARGN})
    get_property(more GLOBAL PROPERTY ${room}_rooms)
    list(APPEND rooms ${more})
    get_property(more GLOBAL PROPERTY ${room}_libraries)
    list(APPEND libraries ${more})
  endforeach()
  list(REMOVE_DUPLICATES rooms)
  list(REMOVE_DUPLICATES libraries)
  foreach(room ${rooms})
    if(TARGET ${room})
      target_sources(${program} PRIVATE $<TARGET_OBJECTS:${room}>)
    endif()
  endforeach()
  target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${program} PRIVATE ${libraries})
endfunction()

# room_test(NAME room...): tests/NAME/**/*.cpp as one program that stands on the given rooms,
# run from the project's folder, so that "content/..." is found.
function(room_test name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  if(sources)
    test_program(test_${name} ${sources})
    link_rooms(test_${name} ${ARGN})
    target_link_libraries(test_${name} PRIVATE GTest::gtest_main)
    run_test_program(${name})
  endif()
endfunction()

# Optimised ones are built when somebody asks for them, by name or with the target "tests": ./check runs those
# with sanitizers.
add_custom_target(tests)
function(test_program name)
  add_executable(${name} ${ARGN})
  add_dependencies(tests ${name})
  if(NOT ROVANE_SANITIZE)
    set_target_properties(${name} PROPERTIES EXCLUDE_FROM_ALL ON)
  endif()
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
  target_link_libraries(${name} PRIVATE GTest::gmock)
endfunction()

if(ROVANE_SANITIZE)
  set(sanitized ${CMAKE_SOURCE_DIR}/tests/sanitized.sh)
endif()

# run_test_program(ROOM [PARTS]): long ones in several parts at once. Each has files of its own, since the tests of
# several working copies may run at the same time.
function(run_test_program room)
  set(parts ${ARGN} 1)
  list(GET parts 0 parts)
  foreach(part RANGE 1 ${parts})
    set(name ${room})
    if(part GREATER 1)
      set(name ${room}_${part})
    endif()
    add_test(NAME ${name} COMMAND ${sanitized} ${CMAKE_BINARY_DIR}/test_${room} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set(files ${CMAKE_BINARY_DIR}/test-files/${name})
    file(MAKE_DIRECTORY ${files})
    math(EXPR index "${part} - 1")
    set_tests_properties(${name} PROPERTIES
                         ENVIRONMENT "TEST_TMPDIR=${files};GTEST_TOTAL_SHARDS=${parts};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()

# room_bench(NAME room...): bench/NAME/*.cpp as one program of benchmarks.
function(room_bench name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/${name}/*.cpp)
  if(sources)
    add_executable(bench_${name} ${sources})
    link_rooms(bench_${name} ${ARGN})
    target_link_libraries(bench_${name} PRIVATE benchmark::benchmark benchmark::benchmark_main)
  endif()
endfunction()
