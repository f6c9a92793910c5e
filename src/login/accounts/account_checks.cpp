#include "login/accounts/account_checks.h"

#include "net/sdk_calls.h"
#include "net/web/results.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

constexpr int kRegistBindFailed = 2007;

bool isUsablePassword(const std::string& password) {
  return password.size() >= kShortestEntry && JavaTools::isPassWordRight(password);
}

}  // namespace

bool passes(std::initializer_list<Check> checks, int z) {
  for (const Check& check : checks) {
    if (check.met) continue;
    notice(check.complaint, z, check.receiver);
    return false;
  }
  return true;
}

bool acceptsAccountName(const std::string& name, size_t shortest, int z) {
  return passes({{!name.empty(), "newlogin.zadexittext"}}, z) &&
         passes({{name.size() >= shortest && JavaTools::isUserNameRight(name), "newlogin.login.text1"}}, z);
}

bool acceptsNewPassword(const std::string& password, const std::string& repetition, OnComfirm* form,
                        const char* badRepetition, int z) {
  return passes({{isUsablePassword(password), kBadPasswordText},
                 {isUsablePassword(repetition), badRepetition},
                 {password == repetition, "newlogin.notthesameps", form}},
                z);
}

std::string serviceMessageOr(const std::string& message, const char* key) {
  return message.empty() ? gameText(key) : message;
}

const char* registrationRefusalKey(int code) {
  if (code == kRegistBindFailed) return "newlogin.registerbinderror";
  return code == WebResults::kNameTaken ? "newlogin.registersameacc" : "newlogin.registerfaith";
}

const char* phoneRegistrationRefusalKey(int code) {
  constexpr const char* kPhoneKeys[] = {"newlogin.error.text10", "newlogin.error.text11", "newlogin.error.text12",
                                        "newlogin.error.text13"};
  const size_t index = code - WebResults::kPhoneRefusal1;
  return index < std::size(kPhoneKeys) ? kPhoneKeys[index] : registrationRefusalKey(code);
}

void openUserTerms() { SdkCalls::toPay(settings::text("login.terms_host") + "/notice/terms/user.html"); }

void toggleAgreement(Object* tickBox) {
  DeviceStore::s_isSelectAgreeLaw = !DeviceStore::s_isSelectAgreeLaw;
  if (auto* box = dynamic_cast<TickBox*>(tickBox)) box->setTicked(DeviceStore::s_isSelectAgreeLaw);
}

}  // namespace login
