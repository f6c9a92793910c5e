#include "campaign/group_fight/member_panel.h"

#include "campaign/group_fight/teams.h"
#include "config/lookups/type_lookups.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace campaign {
namespace {

enum Option { kLevelLimit = 0, kTeamType = 1, kSecondOption = 2 };
constexpr int kLastTeamType = 3, kNameTag = 147;
constexpr float kRowStep = 42, kDragThreshold = 8;

constexpr float rowY(int place) { return 330 - kRowStep * place; }

const std::vector<NpcMutiBattlePlayerInfo>& players() { return GlobelValue::battlePlayerInfo.players; }

std::string levelOf(const NpcMutiBattlePlayerInfo& player) { return "  Lv" + std::to_string(player.level); }

}  // namespace

ArmyGroupMember::ArmyGroupMember()
    : teamType(XmlRecord(GlobelValue::army).child("Legion").integer("teamType")),
      army_(GlobelValue::army),
      middle_(picture(this, "UI/a/a128.png", {}, kBottomLeft)->width() / 2) {
  claimTouches(0, false);
  addOptions();
  addTeam();
  updateInfos();
}

void ArmyGroupMember::addOptions() {
  options_ = add(make<Node>(), {});
  Menu* menu = addMenuTo(options_, 1);
  auto addRow = [&](Option option) {
    const float y = 285 - 98 * option;
    Sprite* row = picture(options_, "UI/a/a134.png", {123, y});
    label(row, gameText("dialog.af.mem" + std::to_string(option)), {40, row->height() / 2}, 15);
    if (option == kLevelLimit) return label(options_, "0", {160, y}, 15, kPaleYellow);
    MenuItem* item =
        button(menu, {.looks = "c60", .at = {160, y}, .tag = option}, {this, &ArmyGroupMember::menuCallback});
    picture(item, "d379.png", {item->width() - 14, item->height() / 2}, kCentre, 1);
    return label(item, {}, item->contentSize().centre() - Vec{8, 0}, 15, kPaleYellow);
  };
  addRow(kLevelLimit);
  typeLabel_ = addRow(kTeamType);
  optionLabel_ = addRow(kSecondOption);
  showOptions();
}

void ArmyGroupMember::addTeam() {
  team_ = add(make<Node>(), {});
  const Label* title = label(team_, "dialog.af.title1", {middle_ - 40, 360}, 15, {51, 204, 0});
  count_ = label(team_, {}, {title->boundingBox().right() + 10, 360}, 15, kPaleYellow, kLeft);
  Menu* menu = addMenuTo<MyMenu>(team_, 1);
  for (int place = 0; place < kPlaces; ++place) {
    MenuItem* row = rows_[place] = button(menu, {.looks = "c59", .at = {middle_, rowY(place)}, .tag = place}, {});
    label(row, {}, row->contentSize().centre(), 16, kPaleYellow)->setTag(kNameTag);
  }
  ghost_ = picture(team_, "c59_2.png", {middle_, 0}, kCentre, 2);
  ghost_->setScale(1.1f);
  ghost_->setOpacity(150);
  ghostLabel_ = label(ghost_, {}, ghost_->contentSize().centre(), 16);
}

void ArmyGroupMember::showOptions() {
  typeLabel_->setText(TypeLookups::getTeamType(teamType).text("name"));
  optionLabel_->setText(gameText(secondOption ? "dialog.af.text5" : "dialog.af.text6"));
}

void ArmyGroupMember::menuCallback(Object* option) {
  const auto* item = dynamic_cast<Node*>(option);
  const int widest = army_.child("Legion").integer("teamType");
  if (item && item->tag() == kTeamType && (widest == 1 || widest == 2))
    teamType = teamType < kLastTeamType ? teamType + 1 : widest;
  if (item && item->tag() == kSecondOption) secondOption = !secondOption;
  showOptions();
}

int ArmyGroupMember::members() const { return int(std::min<size_t>(players().size(), kPlaces)); }

void ArmyGroupMember::updateInfos() {
  options_->setVisible(players().empty());
  team_->setVisible(!players().empty());
  count_->setText(headCount(army_, players().size()));
  for (int place = 0; place < members(); ++place) {
    const NpcMutiBattlePlayerInfo& player = players()[place];
    rows_[place]->child<Label>(kNameTag)->setText(withServer(player.serverId, player.playerName) + levelOf(player));
  }
  endDrag();  // the row under the finger may be somebody else's now
}

void ArmyGroupMember::endDrag() {
  drag_.reset();
  ghost_->setVisible(false);
  for (int place = 0; place < kPlaces; ++place) {
    rows_[place]->setY(rowY(place));
    rows_[place]->setVisible(place < members());
  }
}

bool ArmyGroupMember::onTouchBegan(const Touch& touch) {
  if (!GlobelValue::isCreateTeam || drag_) return false;
  for (int place = 1; place < members(); ++place) {
    if (!rows_[place]->containsWorldPoint(touch.location)) continue;
    logDebug("touch began");
    drag_ = Drag{place, touch.location.y};
    ghostLabel_->setText(std::string(players()[place].playerName) + levelOf(players()[place]));
    return true;
  }
  return false;
}

void ArmyGroupMember::onTouchMoved(const Touch& touch) {
  if (!drag_) return;
  logDebug("touch move");
  drag_->by = (touch.location.y - drag_->startY) / screenScale().y;
  drag_->moving |= std::abs(drag_->by) > kDragThreshold;
  if (!drag_->moving) return;
  const int source = drag_->source;
  const float y = std::clamp(rowY(source) + drag_->by, rowY(kPlaces - 1), rowY(1));
  ghost_->setY(y);
  ghost_->setVisible(true);
  rows_[source]->setVisible(false);
  // The rows that he passes give way towards the place that he has left.
  for (int place = 1; place < members(); ++place) {
    const float towards = place < source ? -1 : 1;
    const float passed = std::clamp(kRowStep + towards * (rowY(place) - y), 0.f, kRowStep);
    if (place != source) rows_[place]->setY(rowY(place) + towards * passed);
  }
}

void ArmyGroupMember::onTouchEnded(const Touch&) {
  const std::optional<Drag> drag = drag_;
  endDrag();
  if (!drag || !drag->moving || drag->source >= members()) return;
  const int moved = int(drag->by / kRowStep), destination = std::clamp(drag->source - moved, 1, members() - 1);
  logDebug("srcPos=%d,dstPos=%d,moveNum=%d", drag->source, destination, moved);
  if (!std::exchange(reorderPending, true)) {
    const NpcMutiBattlePlayerInfo& player = players()[drag->source];
    logDebug("change pos man=%s,dstPos=%d", std::string(player.playerName).c_str(), destination);
    Packet_C2S_ChangeMutiNpcBattle::of(player.playerName, player.serverId, destination).send();
  }
  logDebug("touch end");
}

}  // namespace campaign
