#include "pvp/competition/hero_story.h"

#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/widgets/stretched.h"

namespace pvp {
namespace {

constexpr u32 kLikesAllowed = 3, kFirstLordsHead = 3;
constexpr int kLastGroup = 4, kPlaces = 9;

std::string storyText(int number) { return gameText(strf("dialog.heroStory.text%d", number)); }
Vec spotOf(int place) { return {70 - 80 * ((place - 1) % 3), 80 - 80 * ((place - 1) / 3)}; }

const Door kDoor = door<CHeroStory>("CHeroStory");

}  // namespace

Node* headOf(const Hero& hero) {
  return generalHead(hero.headKind < kFirstLordsHead ? CCDataTools::getGeneralInfo(hero.headId)
                                                     : CCDataTools::getMasterHeadById(hero.headId),
                     {.scale = 0.8f, .mark = 0, .name = false});
}

bool isBeaten(const BeatenHeroes& beaten, u64 playerId, const std::string& server) {
  return std::any_of(beaten.begin(), beaten.end(),
                     [&](const auto& hero) { return hero.playerId == playerId && hero.server == server; });
}

CHeroStory::CHeroStory() : ModalLayer({.back = "UI/a/a1070.png", .closeAt = {800, 480}}) {
  static constexpr Piece kLayout[] = {
      button("c235", "dialog.heroStory.text2", {220, 30}, calls<&CHeroStory::changeOpponentCallback>).font(14, kSand),
      button("c235", "dialog.heroStory.text3", {580, 30}, calls<&CHeroStory::fightCallback>).font(14, kSand),
      picture("UI/a/a1096.png", {555, 240}),
  };
  closeButton->setAnchor(kTopRight);
  addPieces(this, kLayout, {.menu = menu});
  addToolButton(this, menu);
  Sprite* banner = picture(this, "UI/a/a1064.png", {400, 480}, kTop);
  picture(banner, "d1230.png", middleOf(banner));
  formation_ = add(make<Node>(), {555, 240});

  heroPanel_ = picture(this, "UI/a/a1095_1.png", {220, 215});
  figures_ = heroPanel_->add(make<Node>(), {});
  const float middle = heroPanel_->width() / 2;
  Menu* likes = addMenuTo(heroPanel_, 1);
  button(likes, {"c47", storyText(4), {middle - 55, 105}}, {this, [this] { like(false); }});
  button(likes, {"c48", storyText(5), {middle + 55, 105}}, {this, [this] { like(true); }});
  button(likes, {.looks = "c423", .at = {heroPanel_->width() - 52, 110}}, {this, &CHeroStory::tipsCallback})
      ->setScale(0.6f);
  hub().sendMsg_1241();
}

const Hero* CHeroStory::getHeroInfo(u64 playerId, const std::string& server) const {
  for (const auto& group : heroes) {
    for (const Hero& hero : group.second) {
      if (hero.playerId == playerId && hero.server == server) return &hero;
    }
  }
  return nullptr;
}

void CHeroStory::addFighted(u64 playerId, const Protocol::EntrantServer& server) {
  if (shows(playerId, server)) {
    opponent.beaten = true;
    refresh();
  }
  if (isBeaten(beaten, playerId, server)) return;
  beaten.emplace_back().playerId = playerId;
  beaten.back().server = server;
}

void CHeroStory::noteLike(const Protocol::Packet_S2C_CompetitionLike& like) {
  const bool withGold = like.side != 0;
  likesUsed[withGold] = like.likes;
  if (shows(like.playerId, like.server)) {
    (withGold ? opponent.goldLiked : opponent.liked) = true;
    ++opponent.bonus;
    ++opponent.likes;
  }
  refresh();
  if (!tips_) return;
  tips_->removeFromParent();
  showTips();
}

void CHeroStory::refresh() {
  const Hero* hero = getHeroInfo(opponent.playerId, opponent.server);
  if (!hero) return;
  showFigures(*hero);
  showFormation();
}

void CHeroStory::showFigures(const Hero& hero) {
  figures_->removeAllChildren();
  const float middle = heroPanel_->width() / 2;
  if (hero.group <= kLastGroup)
    picture(figures_, strf("d1227_%d.png", hero.group + 1), {middle, heroPanel_->height() - 20});
  Sprite* frame = picture(figures_, "UI/a/a113.png", {middle, 345});
  frame->add(headOf(hero), middleOf(frame));
  if (opponent.beaten) picture(frame, "d1228.png", {65, 35});

  const std::pair<Text, std::string> rows[] = {{hero.server, hero.name},
                                               {"underlings.text03", std::to_string(opponent.level)},
                                               {"general.demote.text11", std::to_string(opponent.power)},
                                               {storyText(6), std::to_string(opponent.likes)},
                                               {storyText(7), strf("%d%%", opponent.bonus * 10)}};
  for (float y = 280; const auto& [caption, value] : rows) {
    Sprite* row = picture(figures_, "UI/a/a193.png", {middle, y});
    label(row, caption, {40, row->height() / 2}, 12, kSand);
    label(row, value, {160, row->height() / 2}, 14);
    y -= 30;
  }
  for (float x = middle - 55; u32 used : likesUsed) {
    const u32 left = kLikesAllowed - std::min(used, kLikesAllowed);
    label(figures_, strf("%u/%u", left, kLikesAllowed), {x, 74}, 14, left ? kMint : Colour{220, 0, 0});
    x += 110;
  }
}

void CHeroStory::showFormation() {
  formation_->removeAllChildren();
  const XmlRecord formation = CCDataTools::getGameFormation(opponent.formationId);
  if (!formation) return;
  for (int place = 1; place <= kPlaces; ++place) picture(formation_, "UI/a/a209.png", spotOf(place));
  for (const std::string& number : TextTools::mySplit(formation.child("AtkOrder").content(), ',')) {
    const int place = config::toInt(number);
    if (place < 1 || place > kPlaces) continue;
    Sprite* marker = picture(formation_, "c202_1.png", spotOf(place));
    for (const auto& general : opponent.generals) {
      const XmlRecord record = CCDataTools::getGeneralInfo(general.generalId);
      if (general.place != place || !record) continue;
      marker->add(generalHead(record, {.scale = 0.7f, .name = false}), middleOf(marker));
      label(marker, record.text("name"), {marker->width() / 2, 24}, 12, kSand);
    }
  }
}

void CHeroStory::like(bool withGold) {
  if (!getHeroInfo(opponent.playerId, opponent.server)) return;
  if (likesUsed[withGold] >= kLikesAllowed) return say(storyText(14));
  if (withGold ? opponent.goldLiked : opponent.liked) return say(storyText(15));
  const auto send = [this, withGold, id = opponent.playerId, server = opponent.server](bool) {
    // It may have come under the question, and this would wait for an answer to nothing.
    if (shows(id, server) && (withGold ? opponent.goldLiked : opponent.liked)) return;
    awaitAnswers(this, {CompetitionMsg::kLikeAnswer}, &CHeroStory::waitLike);
    hub().sendMsg_like16Hero(id, server, withGold);
  };
  if (!withGold) return send(false);
  question(this, {.text = [this, withGold] { return storyText(11 + likesUsed[withGold]); }, .yes = send});
}

void CHeroStory::waitLike(float) { take(this, {CompetitionMsg::kLikeAnswer}); }

void CHeroStory::fightCallback() {
  if (!getHeroInfo(opponent.playerId, opponent.server)) return;
  if (opponent.beaten) return say(storyText(16));
  hub().sendMsg_fight16Hero(opponent.playerId, opponent.server);
}

void CHeroStory::changeOpponentCallback() {
  Node* picker =
      makeHeroShow(heroes, beaten, {this, [](const Hero& hero) { hub().sendMsg_1240(hero.playerId, hero.server); }});
  add(picker, {}, menu->z() + 1)->setScale(1);
}

void CHeroStory::tipsCallback() { tips_ ? tips_->removeFromParent() : showTips(); }

void CHeroStory::showTips() {
  constexpr Colour kInk{233, 231, 207};
  tips_ = add(stretched("UI/a/a1097.png", {3, 3, 215, 139}, {221, 78}),
              heroPanel_->boundingBox().origin() + Vec{heroPanel_->width() + 50, 165}, 10);
  textBlock(tips_, storyText(20), {5, 73}, 16, kInk, {210, 0, Align::Left}, kTopLeft);
  const i64 given = i64{likesUsed[0]} + likesUsed[1];
  colouredLine(tips_, {{storyText(21), kInk}, {std::to_string(given) + gameText("Dialog.draft.freedraft2"), kMint}},
               {5, 22}, 16);
}

}  // namespace pvp
