#include "protocol/account.h"
#include "protocol/tournament.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/dialog_template.h"
#include "ui/flows/countries.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace citywar::tournament {
namespace {

using G = GlobelValue;

enum Tag { kClose = 520, kPrevious, kNext };
constexpr int kRowsPerPage = 5;

constexpr struct {
  const char *badge, *number;
  Colour colour;
} kLeaders[] = {{"d937_1.png", "d873_01.png", {255, 153, 0}},
                {"d937_2.png", "d873_02.png", {185, 0, 255}},
                {"d937_1.png", "d873_03.png", {222, 64, 64}}};

// The middles of the first two, and where the others begin.
struct RankColumns {
  float rank, country, name, level, power, value;
};
constexpr RankColumns kListColumns{65, 120, 190, 415, 480, 600}, kOwnColumns{100, 170, 220, 380, 490, 620};

bool leads(int rank) { return rank >= 1 && rank <= std::ssize(kLeaders); }

void addLine(Node* row, const RankColumns& x, float y, const Protocol::TournamentPlayer& entry, Colour colour) {
  if (leads(entry.rank)) {
    picture(picture(row, kLeaders[entry.rank - 1].badge, {x.rank, y}), kLeaders[entry.rank - 1].number, {13, 25});
  } else if (entry.rank != 0) {
    label(row, std::to_string(entry.rank), {x.rank - 5, y}, 16, colour);
  }
  if (const CountryLook* country = countryLook(entry.country))
    label(picture(row, country->flag, {x.country, y}), country->name, {14, 20}, 18, {255, 255, 176});
  const bool foreign = entry.server != G::localServerId.serverName;
  const std::string server = foreign ? gameText("new.city.battle.rank.text02", entry.server) : "";
  label(row, server + std::string(entry.name), {x.name, y}, 18, colour, kLeft);
  label(row, gameText("new.city.battle.rank.text03", entry.level), {x.level, y}, 18, colour, kLeft);
  label(row, gameText("new.city.battle.rank.text04", entry.power), {x.power, y}, 18, colour, kLeft);
  label(row, std::to_string(entry.rankValue) + gameText("new.city.battle.rank.text05"), {x.value, y}, 18,
        {255, 241, 186}, kLeft);
}

Protocol::TournamentPlayer ownEntry() {
  const u32 power = G::s_tournamentLoadRankEnd.power;
  return {.rank = G::s_tournamentLoad.rank,
          .rankValue = G::s_tournamentLoad.rankValue,
          .server = G::localServerId.serverName,
          .name = player::name(),
          .level = u16(player::cityLevel()),
          .country = u16(player::country()),
          .power = power != 0 ? power : u32(player::power())};
}

// The tournament's ranking, five to a page, over the player's own line.
class NewCityBattleRank : public CCDialogUiExt<NewCityBattleRank> {
 public:
  void OnInit() override {
    Sprite* background = picture(this, "UI/a/a664.png", kScreenCentre);
    const auto [width, height] = background->contentSize();
    Sprite* bar = picture(background, "UI/a/a626.png", {width / 2, height - 20});
    label(bar, "new.city.battle.rank.text01", bar->contentSize().centre() + Vec{0, 5}, 20, kGold);
    Menu* menu = add(make<MyMenu>(), background->boundingBox().origin(), 1);
    button(menu, {"c52", {}, {width - 50, height - 20}, kClose}, getHandler());
    addArrow(menu, "d724.png", {40, height / 2}, kPrevious);
    addArrow(menu, "d725.png", {width - 40, height / 2}, kNext);

    picture(this, "UI/a/a571.png", {400, 90});
    addLine(this, kOwnColumns, 90, ownEntry(), {255, 255, 0});
    rankLayer_ = add(make<Node>(), {});
    refreshRankLayer();
  }

  void OnClick(int tag) override {
    if (tag == kClose) return Close();
    pager_.setCount(G::s_tournamentLoadRank.players.size());
    if (pager_.turn(tag == kNext ? 1 : -1)) refreshRankLayer();
  }

 private:
  void addArrow(Menu* menu, const char* arrow, Vec at, Tag tag) {
    MenuItem* item = button(menu, {"c209", {}, at, tag}, getHandler());
    picture(item, arrow, item->contentSize().centre());
  }

  void refreshRankLayer() {
    const auto& players = G::s_tournamentLoadRank.players;
    pager_.setCount(players.size());
    rankLayer_->removeAllChildren();
    for (int i = pager_.first(); i < pager_.end(); ++i) {
      Sprite* row = picture(rankLayer_, "UI/a/a662.png", {400, 370 - 50 * (i - pager_.first())});
      const int rank = players[i].rank;
      addLine(row, kListColumns, row->height() / 2, players[i], leads(rank) ? kLeaders[rank - 1].colour : kWhite);
    }
    label(rankLayer_, strf("%d / %d", pager_.page + 1, players.empty() ? 0 : pager_.pages()), {370, 135}, 18, kWhite,
          kLeft);
  }

  Pager pager_{.per = kRowsPerPage};
  Node* rankLayer_ = nullptr;
};

const Door kDoor = door<NewCityBattleRank>("NewCityBattleRank");

}  // namespace
}  // namespace citywar::tournament
