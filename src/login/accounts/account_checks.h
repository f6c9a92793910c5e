#pragma once

#include "ui/dialog/receivers.h"

namespace login {

// What the account forms demand of their entries, and what they say to the account service's refusals.

inline constexpr size_t kShortestEntry = 6;  // bytes of a password
inline constexpr int kNameLimit = 20, kPasswordLimit = 16;
inline constexpr char kBadPasswordText[] = "newlogin.login.text2", kBadRepetitionText[] = "newlogin.login.text3";

// One demand, and the key of what the player reads when it is not met.
struct Check {
  bool met;
  const char* complaint;
  OnComfirm* receiver = nullptr;  // of that message
};
// Shows the first complaint, if there is one.
bool passes(std::initializer_list<Check> checks, int z = 60);

bool acceptsAccountName(const std::string& name, size_t shortest = 1, int z = 60);
// `form` is told when the player has read that the two differ.
bool acceptsNewPassword(const std::string& password, const std::string& repetition, OnComfirm* form,
                        const char* badRepetition = kBadRepetitionText, int z = 60);

// The account service's own words, or the text of the key where it gave none.
std::string serviceMessageOr(const std::string& message, const char* key);

// Keys by result code.
const char* registrationRefusalKey(int code);
const char* phoneRegistrationRefusalKey(int code);

// ---- The terms of use, for editions whose forms have an agreement line.

void openUserTerms();
void toggleAgreement(Object* tickBox);

}  // namespace login
