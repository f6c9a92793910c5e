// What every test file needs; precompiled like the prelude of the library.
#include <gtest/gtest.h>

#include "prelude.h"
