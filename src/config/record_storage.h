#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// The memory behind configuration records. Nothing in it is ever freed; any thread may ask.
namespace config::storage {

// Room aligned for pointers.
void* allocate(std::size_t bytes);

// A lasting copy with a closing zero.
const char* keep(std::string_view text);

// The one shared copy of a tag or attribute name: equal names have equal addresses.
const std::string* name(std::string_view text);

}  // namespace config::storage
