// The Java side may end the process while detached workers read tables, log or encrypt. So nothing that they could use
// is torn down at the exit: the system takes it all back anyway.

#include <openssl/crypto.h>

// The linker sends the library's registrations of static destructors here, in place of the C library.
extern "C" [[gnu::visibility("hidden")]] int __wrap___cxa_atexit(void (*)(void*), void*, void*) { return 0; }

[[maybe_unused]] static const int kCiphersStay = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);
