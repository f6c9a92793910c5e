// Paying toll at inns, buying them, and taking black inns by force.

#include "minigames/travel/board.h"
#include "minigames/travel/hero.h"
#include "platform/utf8.h"
#include "protocol/battle.h"
#include "protocol/requests/mini_games.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/replay.h"

namespace minigames {

using namespace Protocol;
using G = GlobelValue;
using Board = CTravelLayer;

namespace {

constexpr u32 kBattle = Packet_S2C_BattleRes::kId, kBattleRefused = Packet_S2C_BattleFaield::kId;
constexpr int kOfferZ = 400, kFlagTag = 999, kOwnedSeconds = 86400, kDoubleTollBuff = 4, kInSilver = 2;

}  // namespace

void Board::toastToll(const char* key) {
  const TravelHotelInfo* hotel = hotelAt(currentStep()->cellId);
  if (!hotel || G::s_payTaxes.innLevel <= 0) return;
  const i64 toll = std::abs(i64{G::s_payTaxes.tax}) * (hero_->buffType() == kDoubleTollBuff ? 2 : 1);
  toast(gameText(key, hotel->ownerName, toll), kToastGreen);
}

void Board::addButton(int cellId) {
  const XmlRecord cell = cellRecord(cellId);
  const XmlRecord building = cell.has("bid") ? cellRecord(cell.integer("bid")) : XmlRecord();
  const std::optional<Vec> pixel = pixelOf(building);
  if (!pixel) return;
  removeRandomButton();
  randomButton_ = addMenuTo(map_, kOfferZ);
  const bool forSale = building.integer("btype") == kInn;
  button(randomButton_.get(),
         {.looks = "c47",
          .text = forSale ? "rich.label.buy" : "rich.label.occpy",
          .at = *pixel + kCellOffset,
          .colour = kTravelYellow},
         {this, forSale ? &Board::buyInn : &Board::ClickBattleScrupulous});
}

void Board::removeRandomButton() {
  if (randomButton_) randomButton_->removeFromParent();
}

void Board::buyInn() {
  const auto price = [this] {
    const TravelHotelInfo* hotel = hotelAt(currentStep()->cellId);
    const i64 marked = hotel ? innPrice(hotel->level) : 0;
    const bool toldHere = int(G::s_payTaxes.innCellId) == currentStep()->cellId;
    return marked != 0 ? marked : innPrice(toldHere ? G::s_payTaxes.innLevel : 0);
  };
  if (player::silver() <= price()) return toast("error.train.error2");
  auto buyInn_1 = [this](bool) {
    removeRandomButton();
    ask(this, Packet_C2S_BuyHotel(), &Board::buyInnCallback);
  };
  question(this, {.yes = buyInn_1,
                  .fill = [price](CCOKDialog& box) { box.costNotice1("rich.alert.buy", price(), kInSilver); }});
}

void Board::buyInnCallback(float) {
  if (take<Packet_S2C_BuyHotel>(this) && G::s_buyHotel.result != 1) toast("rich.label.priceover");
}

void Board::ClickBattleScrupulous() {
  if (!ownsBlackInn()) return battleScrupulous();
  question(this, {.text = "rich.label.attackblackinn", .form = Question::CentredBlock, .yes = [this](bool) {
                    battleScrupulous();
                  }});
}

void Board::battleScrupulous() {
  removeRandomButton();
  ask(this, Packet_C2S_TravelBattle::of(kBlackInn), {kBattle, kBattleRefused}, &Board::battleScrupulousCallback);
}

void Board::battleScrupulousCallback(float) {
  if (take(this, {kBattle, kBattleRefused}, {.any = true}) == kBattle) playReport(Replay::announced());
}

// Also while a battle is shown: several inns may change hands meanwhile.
void Board::changeHotelOwner(Object* message) {
  const auto change = read<Packet_S2C_TravelChangeOwner>(*static_cast<Dedude::Buffer*>(message));
  const XmlRecord cell = cellRecord(change.hotelId);
  if (!cell) return;
  TravelHotelInfo* before = hotelAt(change.hotelId);
  if (!change.ownerName.empty()) {
    upsert(journey().hotels, &TravelHotelInfo::hotelId,
           {change.hotelId, u32(change.changedAt + kOwnedSeconds), 0, u16(before ? before->level + 1 : 1),
            change.ownerName});
  } else if (before) {
    *before = {change.hotelId};
  }
  createBuildFlag(cell.integer("bid"));
}

void Board::createBuildFlag(int buildingId) {
  Node* building = cellMenu_->childByTag(buildingId);
  if (!building) return;
  building->removeChildByTag(kFlagTag);
  const TravelHotelInfo* hotel = hotelOfBuilding(buildingId);
  if (!hotel || hotel->ownerName.empty()) return;
  Sprite* flag = building->add(spriteOf("d384.png"), {30, 52}, 1, kFlagTag);
  label(flag, std::string(utf8::substr(hotel->ownerName, 0, 1)), flag->contentSize().centre() + Vec{0, 10}, 20,
        kTravelYellow);
}

}  // namespace minigames
