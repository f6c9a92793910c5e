#include "citywar/defence/battle_rules.h"
#include "protocol/account.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/item_cells.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/stretched.h"

namespace citywar::defence {
namespace {

using Entry = Protocol::CityDefenseSituationEntry;

constexpr int kFirstCaption = 19, kColumnWidth = 150;
constexpr Size kView{600, 440};
constexpr float kNameY = 405, kItemsY = 310;
constexpr float kRowY[] = {kNameY, kItemsY, 212, 170, 128, 86, 44};
constexpr Colour kFigureColours[] = {{255, 255, 0}, {130, 255, 0}, {0, 255, 0}, {0, 255, 130}, {0, 255, 255}};

void addPlate(Node* parent, const char* file, Vec at, Vec anchor, std::string text, float size, Colour colour) {
  Sprite* plate = picture(parent, file, at, anchor);
  keepWithin(label(plate, std::move(text), plate->contentSize().centre(), size, colour), plate->width());
}

// One player's column.
class CCityBattlePlayerInfoPanel : public Node {
 public:
  CCityBattlePlayerInfoPanel(const Entry& entry, const std::string& name) {
    const bool foreign = entry.serverName != GlobelValue::localServerId.serverName;
    addCell(kNameY, foreign ? "[" + std::string(entry.serverName) + "]" + name : name, 13, kBrightYellow);
    picture(this, "UI/a/a503.png", {0, kItemsY}, kLeft);
    for (int i = 0; i < std::ssize(entry.items); ++i) {
      if (!CCDataTools::getCityBattleItem(entry.items[i])) continue;
      add(iconOf(equipmentPicture(entry.items[i])), {i % 2 * 62 + 43, 341 - i / 2 * 62})->setScale(0.6f);
    }
    const i64 figures[] = {entry.totals[0], entry.totals[1], entry.counts[0], entry.counts[1], entry.smallCount};
    for (int i = 0; i < std::ssize(figures); ++i)
      addCell(kRowY[2 + i], std::to_string(figures[i]), 18, kFigureColours[i]);
  }

 private:
  void addCell(float y, std::string text, float size, Colour colour) {
    addPlate(this, "UI/a/a504_2.png", {0, y}, kLeft, std::move(text), size, colour);
  }
};

// How the players of one side are doing.
class SideStatusPage : public CCDialogBase1 {
 protected:
  void addTable(bool firstSide) {
    picture(this, "UI/a/a502.png", {400, 220});
    for (int row = 0; row < std::ssize(kRowY); ++row)
      addPlate(this, "UI/a/a505.png", {93, kRowY[row]}, kCentre, numberedText(kFirstCaption + row), 18, kPaleYellow);

    std::vector<Node*> columns;
    for (const auto& fighter : GlobelValue::s_cityBattleFormation.players) {
      const Entry* entry = findIf(GlobelValue::s_cityBattleSituationInfo.players, [&](const Entry& each) {
        return each.playerId == fighter.playerId && each.serverName == fighter.serverName;
      });
      if (entry && (fighter.side == 1) == firstSide)
        columns.push_back(make<CCityBattlePlayerInfoPanel>(*entry, fighter.playerName));
    }
    list(this, {.pos = {170, 0},
                .view = kView,
                .dir = ScrollView::kHorizontal,
                .grid = {.dx = kColumnWidth, .y0 = kView.height},
                .count = int(columns.size()),
                .cell = [columns](int i) { return columns[i]; }});
  }
};

class CCityBattleStatusLeft : public SideStatusPage {
 public:
  CCityBattleStatusLeft() {
    withFiles(this, {{"UI/a/a503.png", "UI/a/a504_2.png", "UI/a/a505.png", "UI/a/a502.png"}},
              &CCityBattleStatusLeft::resCheck);
  }

  void resCheck(bool ok, int) {
    if (ok) addTable(true);
  }
};

class CCityBattleStatusRight : public SideStatusPage {
 public:
  CCityBattleStatusRight() { addTable(false); }
};

const Door kDoors[] = {door<CCityBattleStatusLeft>("CCityBattleStatusLeft"),
                       door<CCityBattleStatusRight>("CCityBattleStatusRight")};

}  // namespace
}  // namespace citywar::defence
