#include "crossserver/plunder/battlefield.h"

namespace crossserver {
namespace {

using namespace plunder;

enum Tag { kReturn = 1, kFirstOffer, kSecondOffer };
constexpr int kFirstOfferQuestion = 96;
constexpr double kTopRates[] = {2.5, 5};
constexpr Colour kAmount{250, 157, 47};

// What the battle has brought the player, and two offers to multiply it.
class CCCrossPlunderResultDialog : public HoldsOpener<CCCrossPlunderResultDialog> {
 public:
  void OnInit() override {
    holdOpener();
    AddCmdIdObserver(Protocol::Packet_S2C_CrossServerPlunderWarChangeReward::kId);
    const bool won = jsonInt(m_json, "result") == 1, firstCamp = jsonInt(m_json, "alliance") == 1;
    picture(this, won ? "d951_1.png" : "d951_2.png", {400, 413});
    picture(this, "UI/a/a498.png", kScreenCentre);
    picture(this, won ? "d950_1.png" : "d950_2.png", {400, 413});
    picture(this, "UI/a/a713.png", {400, 137});
    addLine({255, 380}, "crossplunder.result2", gameText(firstCamp ? "crossplunder.result3" : "crossplunder.result4"),
            firstCamp ? kPureGreen : Colour{255, 0, 0});
    addLine({255, 350}, "crossplunder.result5", figure("integral"), kAmount);
    addLine({435, 350}, "crossplunder.result6", figure("integral_rank"), kPureYellow);
    addLine({255, 320}, "crossplunder.result7", figure("insignia"), kAmount);
    addLine({435, 320}, "crossplunder.result8", figure("insignia_rank"), kPureYellow);
    addGain("d870.png", 220, "credit");
    addGain("d870_1.png", 450, "soul");
    addRate();

    Menu* menu = addMenuTo(this, kMenuZ);
    const bool earned = jsonInt64(m_json, "credit") != 0;
    button(menu, {.looks = {"d875.png", "d875.png", "d875_1.png"}, .at = {405, 200}, .tag = kFirstOffer}, getHandler())
        ->setEnabled(earned && mayRaise(0));
    button(menu, {.looks = {"d874.png", "d874.png", "d874_1.png"}, .at = {520, 200}, .tag = kSecondOffer}, getHandler())
        ->setEnabled(earned && mayRaise(1));
    button(menu, {"c68", "crossplunder.result1", {400, 105}, kReturn, 16, kSand}, getHandler());
  }

  void OnClick(int tag) override {
    if (tag == kReturn) {
      Protocol::Packet_C2S_CrossServerPlunderWarLoadStatus().send();
      Close();
      if (auto* field = CCCrossPlunderBattlefieldDialog::pThis) field->OnClick(CCCrossPlunderBattlefieldDialog::kLeave);
      return;
    }
    const int offer = tag - kFirstOffer;
    if (dontAskAgain(kFirstOfferQuestion + offer)) return OnOKDialog(offer + 1, true, false);
    addOkDialogToScene(offer + 1, gameText(offer == 0 ? "crossplunder.result9" : "crossplunder.result10"), true);
  }

  void OnOKDialog(int id, bool ticked, bool cancelled) override {
    const int offer = id - 1;
    if (cancelled || !mayRaise(offer)) return;  // an earlier change may have come under the question
    if (ticked) setDontAskAgain(kFirstOfferQuestion + offer);
    Protocol::Packet_C2S_CrossServerPlunderWarChangeReward::of(offer, jsonInt(m_json, "battle_id")).send();
  }

  bool OnCmdIdObserverImmediately(int) override {
    const auto& change = GlobelValue::s_crossServerPlunderWarChangeReward;
    auto& fight = GlobelValue::s_crossServerPlunderWarFightResult;
    m_json["rate"] = change.rate;
    m_json["credit"] = fight.credit += change.credit;
    m_json["soul"] = fight.soul += change.soul;
    m_json["integral"] = fight.integral += change.integral;
    Refresh();
    return true;
  }

 private:
  std::string figure(const char* key) const { return to_str(jsonInt64(m_json, key)); }

  double rate() const {
    const Json::Value& rate = jsonMember(m_json, "rate");
    return rate.isNumeric() ? rate.asDouble() : 0;
  }

  bool mayRaise(int offer) const { return rate() < kTopRates[offer]; }

  void addLine(Vec at, const char* caption, Str value, Colour colour) {
    addLabelLine(this, at, 16, kLeft, gameText(caption), kSand, value, colour);
  }

  void addGain(const char* icon, float x, const char* key) {
    picture(this, icon, {x, 270});
    addLabelAtlas(this, {x + 70, 255}, kBottomLeft, figure(key), "UI/atlas_d873.png", 22, 26);
  }

  void addRate() {
    const auto addDigit = [this](Str digit, float x) {
      if (digit.size() == 1 && digit >= "1" && digit <= "9") picture(this, "d871_0" + digit + ".png", {x, 202}, kLeft);
    };
    const auto pieces = TextTools::mySplit(to_str(rate()), '.');
    if (pieces.size() == 2) {
      addDigit(pieces.front(), 200);
      picture(this, "d871_11.png", {244, 202}, kLeft);
    }
    addDigit(pieces.back(), 261);
    picture(this, "d872.png", {305, 197}, kLeft);
  }
};

const Door kDoor = door<CCCrossPlunderResultDialog>(
    "CCCrossPlunderResultDialog",
    R"({"alliance": 1, "result": 1, "credit": 240, "integral": 86, "integral_rank": 2, "insignia": 12,
        "insignia_rank": 3, "soul": 60, "rate": 1.5})");

}  // namespace
}  // namespace crossserver
