# Precompiles a header for a target. CMake's own way puts the build folder's path into the result, so checkouts side
# by side would share nothing in ccache; here ccache goes by a checksum of what the result is made from.
function(precompile name header)
  set(result ${CMAKE_BINARY_DIR}/${name}.pch)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
  list(APPEND flags -std=c++20 -pthread ${KINGDOMS_FLAGS} ${ARGN})
  if(CMAKE_CROSSCOMPILING)
    list(APPEND flags --target=${CMAKE_CXX_COMPILER_TARGET} --sysroot=${CMAKE_SYSROOT})
  endif()
  file(READ ${CMAKE_SOURCE_DIR}/src/prelude.h prelude)
  file(READ ${header} text)
  string(SHA1 sum "${prelude}${text}${flags}${CMAKE_CXX_COMPILER_VERSION}")
  file(CONFIGURE OUTPUT ${result}.sum CONTENT ${sum})
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${header})
  add_custom_command(OUTPUT ${result} DEPENDS ${result}.sum DEPFILE ${result}.d
    COMMAND ${CMAKE_CXX_COMPILER} ${flags} -I${CMAKE_SOURCE_DIR}/src -Xclang -fno-pch-timestamp
            -MD -MF ${result}.d -fpch-instantiate-templates -x c++-header ${header} -o ${result})
  add_custom_target(${name} DEPENDS ${result})
endfunction()

function(use_precompiled target name)
  add_dependencies(${target} ${name})
  target_compile_options(${target} PRIVATE "SHELL:-include-pch ${CMAKE_BINARY_DIR}/${name}.pch")
  get_target_property(sources ${target} SOURCES)
  set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${name}.pch)
endfunction()
