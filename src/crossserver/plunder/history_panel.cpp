#include "crossserver/plunder/panels.h"
#include "ui/kit/replay.h"

namespace crossserver {
namespace {

class CCCrossPlunderHistoryView : public CCDialogViewUiExt {
 public:
  explicit CCCrossPlunderHistoryView(Json::Value history) : history_(std::move(history)) {}

  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode, plunder::kMenuZ);
    int tag = 0;
    for (const Json::Value& fight : history_) {
      const float y = 333 - extent;
      textBlock(m_pContentNode, gameText("crossplunder.history1", jsonText(fight, "winner"), jsonText(fight, "loser")),
                {570, y}, 16, kWhite, {215, 0, Align::Left}, kTopLeft);
      addLabelBtn(menu, gameText("crossplunder.history2"), {750, y - 24}, plunder::kPureYellow, ++tag, 16);
      extent += 40;
    }
  }

  // No answer of this war names a report host, so the one that is set stays.
  void OnClick(int tag) override {
    Replay replay = Replay::announced();
    replay.id = reportId(std::strtoull(jsonText(history_[tag - 1], "battle_id").c_str(), nullptr, 10));
    playReport(std::move(replay));
  }

 private:
  const Json::Value history_;
};

}  // namespace

void CCCrossPlunderHistoryDialog::OnInit() {
  m_pMaskLayer->setVisible(false);
  m_panel = picture(this, "UI/a/a715.png", {692, 426});
}

void CCCrossPlunderHistoryDialog::OnInitScrollView(std::vector<InitViewStu>& views) {
  views.push_back({.bRestoreOffset = true,
                   .pos = {586, 375},
                   .size = {215, 105},
                   .pView = make<CCCrossPlunderHistoryView>(jsonList(m_json, "history"))});
}

}  // namespace crossserver
