#include "config/xml_config.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace family {

class CCChildNoticeInstructionView : public CCDialogViewUiExt {
 public:
  void OnInit(float& extent, bool&) override {
    const XmlRecords pages = config::table(XML_NAME::ConfidantText).children("HyperText");
    std::string paragraph;
    int y = 0;
    for (XmlRecord piece : pages.where("ident", "confidant.explain.content").children()) {
      if (piece.tag() == "String") paragraph += piece.content();
      if (piece.tag() != "NewLine") continue;
      y += addMultiLineLabel(m_pContentNode, std::exchange(paragraph, ""), 705, {30, 10 - y}, kWhite, Align::Left, 16,
                             kTopLeft)
               ->height();
    }
    extent += y + 35;
  }
};

// How children are brought up.
class CCChildNoticeInstructionDialog : public CCDialogUiExt<CCChildNoticeInstructionDialog> {
 public:
  void OnInit() override { withFiles(this, {{"UI/a/a654.png"}}, &CCChildNoticeInstructionDialog::onResourceLoaded); }

  void onResourceLoaded(bool ok, int) {
    if (!ok) return Close();
    Sprite* panel = picture(this, "UI/a/a654.png", kScreenCentre);
    label(panel, "generalsoul.instruction2", {panel->width() / 2, panel->height() - 13}, 16, {255, 255, 176});
    button(addMenuTo(this, 50), {.looks = "c272", .at = {768, 423}}, {this, [this] { Close(); }});
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {40, 60}, .size = {725, 340}, .pView = make<CCChildNoticeInstructionView>()});
  }
};

static const Door kDoor = door<CCChildNoticeInstructionDialog>("CCChildNoticeInstructionDialog");

}  // namespace family
