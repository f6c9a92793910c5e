# For the processor of the phones: 32-bit ARM. ./arm unpacks the libraries; tools/emulate runs what is built with them.
# Clang 14 loses the `this` of a closure that holds nothing else but an empty closure there, so a newer one compiles it,
# as for the phones.
set(CMAKE_SYSTEM_NAME Linux)
set(CMAKE_SYSTEM_PROCESSOR armv7l)
set(CMAKE_CXX_COMPILER_TARGET armv7a-linux-gnueabihf)
set(CMAKE_LIBRARY_ARCHITECTURE arm-linux-gnueabihf)
file(REAL_PATH ${CMAKE_CURRENT_LIST_DIR}/../build/arm_libraries CMAKE_SYSROOT)
set(CMAKE_EXE_LINKER_FLAGS_INIT -fuse-ld=lld)

set(CMAKE_FIND_ROOT_PATH_MODE_PROGRAM NEVER)
set(CMAKE_FIND_ROOT_PATH_MODE_LIBRARY ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_INCLUDE ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_PACKAGE ONLY)
set(ENV{PKG_CONFIG_SYSROOT_DIR} ${CMAKE_SYSROOT})
set(ENV{PKG_CONFIG_LIBDIR} ${CMAKE_SYSROOT}/usr/lib/${CMAKE_LIBRARY_ARCHITECTURE}/pkgconfig:${CMAKE_SYSROOT}/usr/share/pkgconfig)

# What is linked becomes NAME.arm. NAME itself starts it in the emulator, so that programs also find and start each other.
file(REAL_PATH ${CMAKE_CURRENT_LIST_DIR}/../tools/emulate EMULATE)
set(CMAKE_CXX_LINK_EXECUTABLE
  "<CMAKE_CXX_COMPILER> <FLAGS> <CMAKE_CXX_LINK_FLAGS> <LINK_FLAGS> <OBJECTS> -o <TARGET>.arm <LINK_LIBRARIES>"
  "cp ${EMULATE} <TARGET>")
