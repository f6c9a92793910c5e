/*
 * Builds a page with a heading, an introductory line and a scrolling list of rules, closed by a
 * confirm button. The door opens it through create(), which runs initUI() after construction.
 */
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace login {

// The page that explains the rules for minors.
class AntiIndulgeNoticeDialog : public PBDialogBase {
 public:
  static AntiIndulgeNoticeDialog* create() {
    auto* dialog = make<AntiIndulgeNoticeDialog>();
    dialog->initUI();
    return dialog;
  }

  void initUI() override;
};

void AntiIndulgeNoticeDialog::initUI() {
  constexpr Colour kMint{184, 255, 227};
  constexpr int kFirstRule = 2, kLastRule = 7;
  // Comes first, as what follows is placed on m_pBackground and measured from m_bgSize.
  addBackGround("UI/a/a1272.png", false, true);
  label(m_pBackground, "auth.tip.title", {m_bgSize.width / 2, m_bgSize.height - 20}, 20, kMint);
  label(m_pBackground, "auth.tip1", {5, m_bgSize.height - 50}, 16, kMint, kLeft);

  PBScrollView* rules = m_pBackground->add(PBScrollView::create({530, 260}), {5, 50}, 1);
  rules->setDirection(ScrollView::kVertical);
  for (int number = kFirstRule; number <= kLastRule; ++number) {
    // The width is fixed and the height left at 0, so the text wraps and its resulting height sets
    // the row's, plus a gap of 5.
    Label* rule = labelOf(gameText(strf("auth.tip%d", number)), 14, {217, 223, 222}, {500, 0, Align::Left});
    rules->addBottomContent(rule, rule->height() + 5);
    // Comes after addBottomContent(), since it shifts the x the rule has in the list.
    rule->setX(rule->position().x + 10);
  }
  rules->scrollToStart();

  button(m_pMenu, {.looks = "c47", .text = "comfirm", .at = {m_bgSize.width / 2, 40}, .size = 16, .z = 1},
         {this, &AntiIndulgeNoticeDialog::ItemCloseCallBack});
}

static const Door kDoor =
    door("AntiIndulgeNoticeDialog", [](const Open&) -> Node* { return AntiIndulgeNoticeDialog::create(); });

}  // namespace login
