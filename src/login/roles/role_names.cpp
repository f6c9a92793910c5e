#include "login/roles/role_names.h"

#include "platform/java_tools.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "state/answers.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

constexpr char kBadNameText[] = "player.role.named.error";

bool refusesSigns(InputField* field, const char* signs) {
  if (field->text().find_first_of(signs) == std::string::npos) return false;
  noticeBlock(kBadNameText, kNameBoxZ);
  field->setText("");
  return true;
}

bool refusesIf(bool bad) {
  if (bad) notice(kBadNameText, kNameBoxZ);
  return bad;
}

}  // namespace

bool acceptsNewRoleName(InputField* field) {
  const std::string name = field->text();
  // "--" marks the names that a merge of servers gives.
  return !refusesIf(name.find("--") != name.npos) && !refusesSigns(field, "<>&'\"") &&
         !refusesIf(JavaTools::userJavaMethodEx("getWordsIsIn", name) == "true") && acceptsChangedRoleName(field);
}

bool acceptsChangedRoleName(InputField* field) {
  if (refusesSigns(field, " ,\"'")) return false;
  if (field->text().empty())
    question(nullptr, {.text = "newlogin.zadexittext", .form = Question::Line, .z = kNameBoxZ});
  return !field->text().empty();
}

void sayNameIsTaken() { toast("createAccount.notice.name", kToastRed, kNameToastAt); }

void askForRandomName(Node* screen, TimerId poll) {
  Answers::clear(Protocol::Packet_S2C_RandName::kId);
  watchAnswers<Protocol::Packet_S2C_RandName>(screen, std::move(poll));
  Protocol::Packet_C2S_RandName().send();
}

}  // namespace login
