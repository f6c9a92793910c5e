/*
 * Asks the allocator to release free memory, through mallopt where Android has it and malloc_trim
 * elsewhere.
 */
#include "platform/memory.h"

#include <dlfcn.h>
#include <malloc.h>

void memory::giveBack() {
#ifdef __ANDROID__
  constexpr int kPurge = -101;
  static const auto option = reinterpret_cast<int (*)(int, int)>(dlsym(RTLD_DEFAULT, "mallopt"));  // since Android 8
  if (option) option(kPurge, 0);
#else
  malloc_trim(0);
#endif
}
