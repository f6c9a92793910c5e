#include "pvp/competition/screens.h"

#include "state/general_data.h"
#include "ui/data_tools.h"

namespace pvp {

constexpr int kInsideZ = 20000;  // above the menu of the outer window

std::string stageName(int stage) { return stage >= kFinal && stage <= kSignUp ? competitionText(27 - stage) : ""; }
std::string numberWord(int number) { return gameText(strf("number.num%d", number)); }
std::string withServer(const std::string& server, const std::string& name) { return "[" + server + "]" + name; }
Run inOwnColour(const std::string& key) { return {gameText(key), colourOf(TextTools::getGameStringColor(key))}; }

bool cheeredNow(u32 roundBits) { return roundBits >> (competition().round - 1) & 1; }

const CompetitionGoods::Pages& goodsOf(int shopKind) {
  return shopKind == CompetitionMsg::kIntegralShop ? CompetitionGoods::integralGoods : CompetitionGoods::pointGoods;
}

XmlRecord recordOf(const JsonType::Goods& good) {
  if (good.rewardType == kSpecialGeneralReward) return CCDataTools::getGeneralSuperIdent(good.rewardId);
  if (good.rewardType == kSkinReward) return GeneralData::getGeneralSkinInfo(good.rewardId);
  return CCDataTools::getRewardInfo(good.rewardType);
}

Node* openInside(Node* window, const char* name, const Open& open) {
  Node* inner = makeWindow(name, open);
  if (!inner) return nullptr;
  inner->setScale(1);  // the outer window is fitted to the screen already
  return window->add(inner, {}, kInsideZ);
}

void addToolButton(Node* window, Menu* menu) {
  MenuItem* item =
      button(menu, {.looks = "f49", .at = {800, 0}}, {window, [window](Object* sender) {
                                                        static_cast<Node*>(sender)->setVisible(false);
                                                        openInside(window, "CCompetitionToolLayer", {.opener = sender});
                                                      }});
  item->setAnchor(kBottomRight);
  picture(item, "f71.png", middleOf(item), kCentre, 1);
}

}  // namespace pvp
