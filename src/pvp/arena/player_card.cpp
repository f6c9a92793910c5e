#include "pvp/arena/arena.h"
#include "state/general_data.h"
#include "ui/data_tools.h"

namespace pvp {
namespace {

constexpr int kPlaces = 9, kIconSide = 80;
constexpr u32 kLastSecretRank = 50;
constexpr Vec kModalShift{-150, 40};

// The line-up faces the player, so it is mirrored.
Vec spotOf(int place) { return {415.f - 85 * ((place - 1) % 3), 227.f - 85 * ((place - 1) / 3)}; }

// One player of the arena with his line-up. A card that is not modal is removed by its opener.
class CCAthleticsTipsDialog : public ModalLayer {
 public:
  explicit CCAthleticsTipsDialog(bool modal) {
    const Vec shift = modal ? kModalShift : Vec{};
    addFrame({.back = "UI/a/a652.png",
              .at = Vec{550, 210} + shift,
              .dim = modal ? kDim : u8{0},
              .claim = modal ? Frame::All : Frame::None,
              .close = modal ? "c272" : nullptr,
              .closeAt = Vec{785, 350} + shift});
  }

  void setPlayerInfo(const arena::Card& card, bool own) {
    addFigures(card);
    for (int place = 1; place <= kPlaces; ++place) picture(background, "UI/a/a659.png", spotOf(place));
    if (!own && card.rank <= kLastSecretRank) return coverPlaces();
    std::set<int> taken;
    for (const auto& general : card.entries) {
      addGeneralIcon(general.place, general.generalId, general.skinId);
      taken.insert(general.place);
    }
    for (int place : CCDataTools::getGameFormation(card.formationId).children("Location").integers("index")) {
      if (!taken.contains(place)) addGeneralIcon(place, 0, 0);
    }
  }

  void addGeneralIcon(int place, int generalId, int skinId) {
    if (place < 1 || place > kPlaces) return;
    if (generalId == 0) {
      picture(background, "c202_1.png", spotOf(place));
    } else {
      const XmlRecord look =
          skinId > 0 ? GeneralData::getGeneralSkinInfo(skinId) : CCDataTools::getGeneralInfo(generalId);
      background->add(arena::portrait(look, kIconSide), spotOf(place));
    }
  }

 private:
  // All nine, or the covers would give the formation away.
  void coverPlaces() {
    for (int place = 1; place <= kPlaces; ++place)
      picture(background, "UI/suiji001.png", spotOf(place))->stretchTo({kIconSide, kIconSide});
  }

  void addFigures(const arena::Card& card) {
    static constexpr Piece kCaptions[] = {
        label("athletics.tips.text6", {65, 205}, 18, kSand, kRight),
        label("athletics.tips.text1", {65, 165}, 18, kSand, kRight),
        label("athletics.tips.text2", {65, 125}, 18, kSand, kRight),
        label("athletics.tips.text3", {100, 85}, 18, kSand, kRight),
        label("athletics.tips.text4", {100, 45}, 18, kSand, kRight),
    };
    addPieces(background, kCaptions);
    if (arena::isFromElsewhere(card.player))
      label(background, gameText("athletics.res.text12", card.player.serverName), {103, 265}, 18, kLime);
    label(background, card.player.playerName, {103, 245}, 18);
    const Run values[] = {
        {std::to_string(card.rank)},
        {std::to_string(card.level)},
        {std::to_string(card.power)},
        {CCDataTools::getGeneralInfo(card.generalId).textOr("name", gameText("athletics.tips.text5")), kRed},
        {card.guildName.empty() ? gameText("athletics.tips.text7") : std::string(card.guildName), kYellow},
    };
    for (float y = 205; const Run& value : values) {
      label(background, value.text, {103, y}, 18, value.colour, kLeft);
      y -= 40;
    }
  }
};

const Door kDoor = door("CCAthleticsTipsDialog", [](const Open& open) -> Node* {
  const auto* carried = open.carried<arena::Card>();
  auto* card = make<CCAthleticsTipsDialog>(jsonBool(open.p, "modal", true));
  card->setPlayerInfo(carried ? *carried : GlobelValue::s_loadAthleticsRankPlayerInfo, jsonBool(open.p, "own"));
  return card;
});

}  // namespace
}  // namespace pvp
