#include "crossserver/instance/instance_team.h"
#include "ui/dialog/dialog_template.h"
#include "ui/dialog/dialog_view.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

struct TextPage {
  const char *back, *title;
  Vec closeAt;
  Rect view;
  Vec textAt;
  float textWidth;
};
constexpr TextPage kRules{
    "UI/a/a654.png", "dialog.ancientBattle.text14", {768, 423}, {40, 60, 725, 340}, {30, 10}, 705};
constexpr TextPage kRewards{
    "UI/a/a705.png", "dialog.ancientBattle.text15", {530, 423}, {280, 60, 240, 340}, {270, 30}, 240};

class InstanceTextView : public CCDialogViewUiExt {
 public:
  InstanceTextView(const TextPage& page, std::string text) : page_(page), text_(std::move(text)) {}

  void OnInit(float& extent, bool&) override {
    const TextBox box{page_.textWidth, 0, Align::Left};
    extent += textBlock(m_pContentNode, text_, page_.textAt, 16, kWhite, box, kTopLeft)->height() + 35;
  }

 private:
  const TextPage& page_;
  std::string text_;
};

// A titled page with one text that scrolls. Its opener is not rebuilt while it is open.
template <class T, const TextPage& page>
class InstanceTextDialog : public CCDialogUiExt<T> {
 public:
  ~InstanceTextDialog() override {
    if (this->m_pOpener) this->m_pOpener->ResumeRefresh();
  }

  void OnInit() override {
    if (this->m_pOpener) this->m_pOpener->PauseRefresh();
    Sprite* back = picture(this, page.back, kScreenCentre);
    button(addMenuTo(this, 50), {"c272", {}, page.closeAt, kCloseTag}, this->getHandler());
    label(back, page.title, {back->width() / 2, back->height() - 13}, 16, {255, 255, 176});
  }

  void OnInitScrollView(std::vector<DialogCore::InitViewStu>& views) override {
    views.push_back(
        {.pos = page.view.origin(), .size = page.view.size(), .pView = make<InstanceTextView>(page, text())});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) this->Close();
  }

 private:
  virtual std::string text() const = 0;
};

// The rules of the instance.
class CCAncientBattleInstructionDialog : public InstanceTextDialog<CCAncientBattleInstructionDialog, kRules> {
  std::string text() const override { return gameText("dialog.ancientBattle.text13_1"); }
};

// The reward lines that it is opened with.
class CCAncientBattleRewardListDialog : public InstanceTextDialog<CCAncientBattleRewardListDialog, kRewards> {
  std::string text() const override {
    std::string lines;
    for (const Json::Value& line : jsonList(m_json, "rewardValue")) {
      if (line.isString()) lines += "\n" + line.asString();
    }
    return lines;
  }
};

const Door kRulesDoor = door<CCAncientBattleInstructionDialog>("CCAncientBattleInstructionDialog");
const Door kRewardsDoor = door<CCAncientBattleRewardListDialog>("CCAncientBattleRewardListDialog",
                                                                R"({"rewardValue": ["银币*2000", "橙晶*5"]})");

}  // namespace
}  // namespace crossserver::instance
