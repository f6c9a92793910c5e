#include "mail/compose_panel.h"
#include "mail/list_panel.h"
#include "mail/reading_panel.h"
#include "ui/dialog/window_bases.h"

namespace mail {
namespace {

constexpr Vec kListAt{12, 10}, kLetterAt{473, 10};

// One tab of the mail box: its mails on the left, the one being read or written on the right.
template <int kListType>
class MailWindow : public CCDialogBase1 {
 public:
  explicit MailWindow(const std::string& recipient = "") {
    auto* reading = add(make<CCMailInfoPanel>(), kLetterAt);
    auto* mails = add(make<CCMailListPanel>(kListType, reading), kListAt);
    auto* compose = add(make<CCMailReplyPanel>(reading), kLetterAt);
    reading->setMailListPanle(mails);
    reading->setReplyPanel(compose);
    mails->setReplyPanel(compose);
    if (!recipient.empty()) mails->openMailTo(recipient);
  }
};

using CCMailAllDialog = MailWindow<kAllMails>;
using CCMailSysDialog = MailWindow<kSystemMail>;
using CCMailPlayerDialog = MailWindow<kPlayerMail>;
using CCMailBattleDialog = MailWindow<kBattleMail>;

const Door kDoors[] = {
    door("CCMailAllDialog", [](const Open& open) -> Node* { return make<CCMailAllDialog>(jsonText(open.p, "to")); }),
    door<CCMailSysDialog>("CCMailSysDialog"),
    door<CCMailPlayerDialog>("CCMailPlayerDialog"),
    door<CCMailBattleDialog>("CCMailBattleDialog"),
};

}  // namespace
}  // namespace mail
