#pragma once

#include "platform/types.h"

// Whether the play-time rules for minors apply, as the login request says it.
enum class AuthFlag : u8 { Restricted = 'a', Free = 'b' };

// The 32 digits by which the server knows a genuine client. `account` is the name as the request carries it.
std::string loginSignature(std::string_view account, u8 authFlag);
