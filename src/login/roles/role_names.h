#pragma once

#include "login/form_rows.h"

namespace login {

// Naming a role: what the client refuses by itself, and the server's suggestions.

inline constexpr char kCreationSheet[] = "Image/createCharacter.plist";
inline constexpr int kRoleNameLimit = 8;  // characters that can be typed
inline constexpr Vec kNameToastAt{400, 220};
inline constexpr int kNameBoxZ = 160;

// The server's word on a name.
enum NameResult { kNameAccepted = 1, kNameRefused = 2 };

// Both tell the player what is wrong, and empty the field after a forbidden sign.
bool acceptsNewRoleName(InputField* field);
bool acceptsChangedRoleName(InputField* field);

void sayNameIsTaken();
// From then on `poll` can take every suggestion that comes.
void askForRandomName(Node* screen, TimerId poll);

}  // namespace login
