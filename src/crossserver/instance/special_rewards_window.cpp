#include "crossserver/instance/instance_team.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/dialog/dialog_view.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

// Two rewards a row, the first row lowest.
class CCAncientBattleRewardListView : public CCDialogViewUiExt {
 public:
  void OnInit(float& extent, bool&) override {
    constexpr float kRowHeight = 67, kTopRow = 22;
    const XmlRecords records = CCDataTools::getAncientBattleSpecialRewardInfo();
    const int rows = (records.count() + 1) / 2;
    for (int i = 0; i < records.count(); ++i) {
      const auto info =
          CCDataTools::getRewardIconPathAndNameAndCount(records[i].integer("costType"), records[i].integer("value"));
      if (info.size() < 3 || info[0].empty()) continue;
      const Vec at{270 + 150 * (i % 2), kTopRow - kRowHeight * (rows - 1 - i / 2)};
      fittedIcon(m_pContentNode, info[0], 60, at);
      label(m_pContentNode, info[1] + "*" + info[2], at + Vec{40, 0}, 15, kGreen, kLeft);
    }
    extent += kRowHeight * rows;
  }
};

// The special rewards that a stage of the instance may bring.
class CCAncientBattleRewardDialog : public CCDialogUiExt<CCAncientBattleRewardDialog> {
 public:
  void OnInit() override {
    Sprite* back = picture(this, "UI/a/a750.png", kScreenCentre);
    button(addMenuTo(back, 1000), {"c272", {}, back->contentSize().corner() - Vec{20, 20}, kCloseTag}, getHandler());
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {200, 100}, .size = {400, 300}, .pView = make<CCAncientBattleRewardListView>()});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }
};

const Door kDoor = door<CCAncientBattleRewardDialog>("CCAncientBattleRewardDialog");

}  // namespace
}  // namespace crossserver::instance
