#include "minigames/red_envelopes/envelopes.h"
#include "platform/clock.h"
#include "protocol/red_envelopes.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace minigames {

namespace {

constexpr int kCloseTag = 1, kFirstWaveTag = 520, kGrabZ = 52;
constexpr float kRowHeight = 75, kTextY = 29;

std::string timeOfDay(i64 time) {
  const std::tm local = clocks::local(time);
  return strf("%02d:%02d", local.tm_hour, local.tm_min);
}

class CCRedEnvelopeView : public CCDialogViewUiExt {
 public:
  explicit CCRedEnvelopeView(DialogCore* dialog) : dialog_(dialog) {}

  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode, 8);
    int index = 0;
    for (const auto& [start, numbers] : GlobelValue::s_redPacketsConfigInfo) addRow(menu, index++, start);
    extent = kRowHeight * index;
  }

  void OnClick(int tag) override {
    const int index = tag - kFirstWaveTag;
    if (const auto wave = waveAt(index); wave && wave->startsIn > 0) return toast("redEnvelopeList:text14");
    openWindow("RedEnvelopeLayer"_door, {.z = kGrabZ, .p = jsonOf({{"id", index}})});
    dialog_->Close();
  }

 private:
  void addRow(Menu* menu, int index, i64 start) {
    const Wave wave = *waveAt(index);
    const i64 left = i64{wave.envelopes} - CCDataTools::getRedEnvelopeInfoNumByIndex(index);
    const int share = CCDataTools::getRedEnvelopeRewardInfoByIndex(index);
    Sprite* row = picture(m_pContentNode, "UI/a/a764.png", {40, -80 - kRowHeight * index}, kBottomLeft);
    auto column = [row](float x, std::string text, Colour colour) {
      label(row, std::move(text), {x, kTextY}, 18, colour, kBottomLeft);
    };
    label(row, timeOfDay(start), {40, kTextY}, 18, kEnvelopeTime, kBottom);
    column(200, wave.rewardName, kEnvelopeInk);
    column(300, wave.amountOf(wave.amount), kEnvelopeAmount);
    column(460, gameText("redEnvelopeList:text10", left, wave.envelopes), left > 0 ? Colour{8, 242, 5} : kEnvelopeInk);
    if (share > 0) column(580, std::to_string(share), kEnvelopeAmount);

    MenuItem* grab = button(
        menu, {.looks = "d983.png", .at = {175, -45 - kRowHeight * index}, .tag = kFirstWaveTag + index}, getHandler());
    const bool gone = left <= 0 && size_t(index) < GlobelValue::s_redPacketsInfo.packets.size();
    if (share <= 0 && !gone) return;
    picture(grab, share > 0 ? "d985.png" : "d984.png", grab->contentSize().centre(), kCentre, 1);
    grab->setEnabled(false);
  }

  DialogCore* dialog_;
};

// All waves of red envelopes: when each falls, what is left of it and what the player got.
class CCRedEnvelopeListDialog : public CCDialogUiExt<CCRedEnvelopeListDialog> {
 public:
  void OnInit() override {
    Node* ground = addEnvelopeGround(this, "UI/a/a766.png");
    int column = 0;
    for (float x : {65, 160, 240, 350, 500, 620}) {
      label(ground, gameText(strf("redEnvelopeList:text%02d", ++column)), {x, 384}, 18, kEnvelopeInk);
    }
    button(addMenuTo(this, 50), {.looks = "c52_1.png", .at = ground->contentSize().corner(), .tag = kCloseTag},
           getHandler());
    AddCmdIdObserver(Protocol::Packet_S2C_RedPacketsRewardInfo::kId, kEnvelopesTaken);
    closeRedEnvelope(this);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back(
        {.bRestoreOffset = true, .pos = {60, 35}, .size = {685, 350}, .pView = make<CCRedEnvelopeView>(this)});
  }

  void OnClick(int) override { Close(); }

  bool OnCmdIdObserver(int) override {
    Refresh();
    return true;
  }
};

const Door kDoor = door<CCRedEnvelopeListDialog>("CCRedEnvelopeListDialog");

}  // namespace

}  // namespace minigames
