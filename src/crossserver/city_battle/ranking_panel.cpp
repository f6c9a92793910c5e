#include "config/lookups/type_lookups.h"
#include "protocol/cross_server_battle.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace crossserver {
namespace {

constexpr u32 kLastShownRank = 99;

// The ten best by credit and by kills, and the player's own line. It hangs beside the small map.
class CSBattleKillPanel : public Layer {
 public:
  CSBattleKillPanel() {
    fitToScreen(this);
    Node* back = picture(this, "UI/a/a493.png", {360, 113}, kBottomLeft);
    rows_ = back->add(make<Node>(), {});
    Menu* menu = addMenuTo(back);
    auto tab = [&](const char* caption, float x, bool kills) {
      button(menu,
             {.looks = {"c264_1.png", "c264_2.png", "c264_2.png"},
              .text = caption,
              .at = {x, 338},
              .size = 14,
              .colour = kCream},
             {this, [=, this] { show(kills); }})
          ->enableWhile({this, [=, this] { return kills != kills_; }});
    };
    tab("cs.battle.text5", 70, false);
    tab("cs.battle.text6", 160, true);
    show(false);
    logDebug("Enter sendRankPackageByOpenKillPanel");
    // The map asks again each minute.
    watchAnswers<Protocol::Packet_S2C_CrossServerBattleRankResponse>(this, &CSBattleKillPanel::waitRanks);
    Protocol::Packet_C2S_CrossServerBattleRank().send();
  }

  void waitRanks(float) {
    if (take<Protocol::Packet_S2C_CrossServerBattleRankResponse>(this)) show(kills_);
  }

 private:
  void show(bool kills) {
    kills_ = kills;
    rows_->removeAllChildren();
    const auto& ranks = GlobelValue::s_csRankResponse;
    for (int i = 0; const Protocol::RankItem& row : kills ? ranks.beatRank : ranks.creditRank) {
      addRow(306 - 29.3f * i, std::to_string(i + 1), row.value, row.accountName, row.countryId,
             i < 3 ? kYellow : kCream);
      ++i;
    }
    const u32 own = kills ? ranks.myBeatRank : ranks.myCreditRank;
    addRow(13, own >= 1 && own <= kLastShownRank ? std::to_string(own) : "-", kills ? ranks.beatNumber : ranks.credit,
           player::name(), player::country(), kCream);
  }

  void addRow(float y, const std::string& rank, i32 value, const std::string& name, int country, Colour colour) {
    figureLabel(rows_, rank, {15, y})->setColour(colour);
    figureLabel(rows_, std::to_string(std::max(value, 0)), {68, y})->setColour(colour);
    label(rows_, name, {182, y}, 18, colour);
    label(rows_, TypeLookups::getCountryShortName(country), {272, y}, 18, colour);
  }

  Node* rows_;
  bool kills_ = false;
};

const Door kDoor = door<CSBattleKillPanel>("CSBattleKillPanel");

}  // namespace
}  // namespace crossserver
