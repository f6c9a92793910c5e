#include "ui/generals/general_list.h"

#include "config/lookups/beauty_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/beauties.h"
#include "protocol/character.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr int kChosenTag = 321, kInFormationTag = 520, kEquipmentTag = 521, kStarTag = 5678;
constexpr int kQualityZ = 55, kMarkZ = 56, kBoxZ = 255;
constexpr float kRowX = 12;

// A view on the panel, and the room above its first row.
struct Shape {
  Rect view;
  float topMargin, extraHeight;
};
constexpr Shape kPlain{{{17, 7}, {100, 398}}, 6, 0};
constexpr Shape kWithCount{{{17, 27}, {100, 378}}, 26, 20};
constexpr Shape kBeauties{{{17, 115}, {100, 288}}, 4, 0};

constexpr i64 kPrestigeToSeeOffer = 640000, kPrestigeToBuy = 1000000;

struct Offer {
  int limit;  // that he has bought so far
  const char* text;
  int gold;
};
constexpr Offer kOffers[] = {
    {0, "general.generallist.text1", 1000},
    {20, "general.generallist.text5", 1000},
    {30, "general.generallist.text6", 3000},
    {40, "general.generallist.text7", 5000},
};

int boughtLimit() { return GlobelValue::charInfo.extraGeneralSlots; }

const Offer* nextOffer() {
  for (const Offer& offer : kOffers) {
    if (offer.limit == boughtLimit()) return &offer;
  }
  return nullptr;
}

bool offersPlaces() {
  return nextOffer() && player::prestige() >= (boughtLimit() == 0 ? kPrestigeToSeeOffer : kPrestigeToBuy);
}

void showMark(Node* row, int tag, bool shown) {
  if (Node* mark = row ? row->childByTag(tag) : nullptr) mark->setVisible(shown);
}

void markEquipment(Node* row) {
  row->removeChildByTag(kEquipmentTag);
  const int worn = StateLookups::getEquipmenNumByGeneralId(row->tag());
  if (worn < 1) return;
  const int grade = worn <= 2 ? 1 : worn <= 5 ? 2 : 3;
  row->add(spriteOf(strf("d1061_%d.png", grade)), {18, 15}, kMarkZ, kEquipmentTag)->setScale(1.2f);
}

}  // namespace

GeneralList::GeneralList(CCGeneralsPanel* panel) : CCScrollViewFix(kPlain.view.size()), panel(panel) {
  setDirection(kVertical);
  menu = listMenu(container());
}

void GeneralList::beginRows(Content content, Rect view, float height) {
  content_ = content;
  rows_.clear();
  menu->removeAllChildren();
  setPosition(view.origin());
  setViewSize(view.size());
  setContentSize({view.width, height});
  scrollToStart();
}

void GeneralList::placeRow(MenuItem* item, int row, float topMargin) {
  item->setAnchor(kTopLeft);
  menu->add(item, {kRowX, contentSize().height - topMargin - kRowHeight * row}, row);
}

void GeneralList::showGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, int startRow, bool withCountLine) {
  addGenerals(generals, withCountLine);
  choose(std::min<size_t>(unsigned(startRow), rows_.size() - 1));
}

void GeneralList::renewGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, bool withCountLine) {
  const std::vector<u64> former = ids();
  const float place = scrolled(*this);
  std::vector<unsigned> marked;
  for (const MenuItem* row : rows_) {
    if (row->childByTag(kInFormationTag)->visible()) marked.push_back(row->tag());
  }
  addGenerals(generals, withCountLine);
  for (const unsigned id : marked) setGeneralStatus(id, true);
  scrollTo(*this, followed(*this, place, former, ids(), [](int row) { return kRowHeight * (row + 0.5f); }));
  const int row = panel->choice.among(ids());
  row == Choice::kNone ? chooseNone() : choose(row);
}

std::vector<u64> GeneralList::ids() const {
  std::vector<u64> ids;
  for (const MenuItem* row : rows_) ids.push_back(row->tag());
  return ids;
}

void GeneralList::addGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, bool withCountLine) {
  const Shape& shape = withCountLine ? kWithCount : kPlain;
  const size_t rows = generals.size() + (offersPlaces() || boughtLimit() == 20);
  logDebug("generalListData.size()=%d", int(generals.size()));
  beginRows(Content::Generals, shape.view, std::max(kRowHeight * rows, shape.view.height) + shape.extraHeight);
  for (const auto* general : generals) {
    if (!general || !StoreLookups::getGeneralInfo(general->generalId)) continue;
    rows_.push_back(createGeneralItem(general->generalId));
    placeRow(rows_.back(), rows_.size() - 1, shape.topMargin);
  }
  if (offersPlaces()) {
    addItem = button(nullptr, {"c210"}, {this, &GeneralList::addGeneralPos});
    picture(addItem, "d446.png", addItem->contentSize().centre(), kCentre, 1);
    placeRow(addItem, rows_.size(), shape.topMargin);
  }
}

void GeneralList::showBeauties(const Protocol::Packet_S2C_BosomFriendInfo& info) {
  beginRows(Content::Beauties, kBeauties.view, std::max(kRowHeight * info.friends.size(), kBeauties.view.height));
  for (const auto& beauty : info.friends) {
    const XmlRecord record = BeautyLookups::getGirlProperty(std::to_string(beauty.npcId));
    if (!record) continue;
    MenuItem* item = headItem(beauty.npcId, "Image/" + record.text("icon"), record.text("name"), kWhite);
    label(item, strf("Lv%d", beauty.favour), {item->width() - 23, item->height() - 10}, 16, kPaleYellow);
    label(item, BeautyLookups::getEffectById(record.text("attrType"), true), {15, 10}, 16, {31, 237, 74});
    placeRow(item, rows_.size(), kBeauties.topMargin);
    rows_.push_back(item);
  }
  choose(0);
}

MenuItem* GeneralList::headItem(int id, const std::string& file, const std::string& name, Colour colour) {
  auto look = [&] { return resources().spriteWithFile(file, CCReourceManager::kStandByPicture); };
  auto* item = make<SpriteItem>(look(), look(), nullptr, TapCallback{this, &GeneralList::menuCallBack});
  item->setScale(0.75f);
  item->setTag(id);
  Sprite* inFormation = item->add(spriteOf("d470.png"), {85, 5}, kMarkZ, kInFormationTag);
  inFormation->setScale(1.2f);
  inFormation->setVisible(false);
  label(item, name, {item->width() / 2, -8}, 15, colour, kCentre, 0)->setScale(1.4f);
  return item;
}

MenuItem* GeneralList::createGeneralItem(int generalId) {
  const int quality = StoreLookups::getGeneralInfo(generalId).integer("qualityType");
  MenuItem* item = headItem(generalId, GeneralTools::getGeneralHeadIconPath(generalId),
                            GeneralTools::getGeneralName(generalId), qualityColour(quality));
  markEquipment(item);
  item->add(spriteOf("d1134_2.png"), {0, item->height()}, kMarkZ, kStarTag)->setVisible(false);
  addGeneralTag(item, quality);
  const auto* own = roster::findGeneral(generalId);
  if (own && own->appointmentMark) picture(item, "d1320.png", {15, item->height() - 15}, kCentre, kMarkZ);
  return item;
}

void GeneralList::addGeneralTag(Node* item, int quality) {
  if (Sprite* mark = setQualityMark(item, quality, 6, kQualityZ)) mark->setScale(0.9f);
}

void GeneralList::menuCallBack(Object* sender) {
  if (isInRect()) choose(std::find(rows_.begin(), rows_.end(), sender) - rows_.begin());
}

void GeneralList::choose(size_t row) {
  if (rows_.empty()) panel->selectGeneralId = 0;  // the last one chosen is gone
  if (row >= rows_.size()) return;
  if (selectItem) selectItem->removeChildByTag(kChosenTag);
  selectItem = rows_[row];
  selectItem->add(spriteOf("d385.png"), selectItem->contentSize().centre(), 1, kChosenTag)->setScale(1.4f);
  panel->selectIndex = row;
  // The generals come back as they were after a look at the beauties.
  if (panel->rememberOffset && content_ == Content::Generals) CCGeneralsPanel::index_shared = row;
  panel->selectGeneralId = selectItem->tag();
  if (content_ == Content::Generals) panel->choice.set(panel->selectGeneralId);
  panel->showChosen();
}

void GeneralList::chooseNone() {
  panel->selectGeneralId = 0;
  panel->showChosen();
}

MenuItem* GeneralList::rowOf(unsigned id) const {
  auto found = std::find_if(rows_.begin(), rows_.end(), [id](MenuItem* row) { return unsigned(row->tag()) == id; });
  return found == rows_.end() ? nullptr : *found;
}

u32 GeneralList::getSelectMenuGeneralId() const {
  for (const MenuItem* row : rows_) {
    if (row->isSelected()) return row->tag();
  }
  return 0;
}

void GeneralList::setGeneralStatus(unsigned id, bool shown) { showMark(rowOf(id), kInFormationTag, shown); }
void GeneralList::setGeneralStar(unsigned id, bool shown) { showMark(rowOf(id), kStarTag, shown); }

void GeneralList::setGeneralEqNumIconStatus(unsigned id) {
  if (MenuItem* row = rowOf(id)) markEquipment(row);
}

void GeneralList::cleanInFormationGenerals() {
  for (MenuItem* row : rows_) showMark(row, kInFormationTag, false);
}

void GeneralList::SetInFormationGenerals() {
  cleanInFormationGenerals();
  const auto* formation = roster::defaultFormation();
  if (!formation) return;
  for (const auto& member : formation->members) setGeneralStatus(member.generalId, true);
}

void GeneralList::addGeneralPos(Object*) {
  if (player::prestige() < kPrestigeToBuy && boughtLimit() == 0) {
    notice("general.generallist.text4", kBoxZ);
  } else if (nextOffer()) {
    const auto tell = [](CCOKDialog& box) {
      if (const Offer* offer = nextOffer()) box.buyNotice(offer->text, offer->gold);
    };
    question(this, {.z = kBoxZ, .yes = [this](bool ticked) { onOk(ticked); }, .fill = tell});
  }
}

void GeneralList::onOk(bool) {
  const Offer* offer = nextOffer();
  if (!offer) return;
  if (player::gold() < offer->gold) {
    notice("general.generallist.text2");
    return;
  }
  ask(this, Protocol::Packet_C2S_AddGeneralNums{}, &GeneralList::waitRes);
}

void GeneralList::waitRes(float) {
  if (!take<Protocol::Packet_S2C_AddGeneralNums>(this)) return;
  notice("general.generallist.text3");
  panel->updateGeneralNums();
  if (addItem && boughtLimit() != 0) addItem->removeFromParent();
}
