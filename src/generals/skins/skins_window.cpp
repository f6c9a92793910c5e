/*
 * Lets the player look through a general's skins, three cards to a page, compare what each does to
 * his attributes and put one on. initUI builds empty cells and asks for the skins; kSkinListCame
 * then runs initData, which reads the ids from GeneralData and opens the page of the worn skin.
 * showGenerals makes the cards, and choosing one, by tap or on a page change, leads through
 * ItemSkinCallback to showSkinInfo, which fills the cells. Wearing a skin only sends a packet: the
 * cards change when the list comes again.
 */
#include "config/fight_power.h"
#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/numbers.h"
#include "config/xml_config.h"
#include "protocol/general.h"
#include "protocol/ranking.h"
#include "protocol/requests/generals.h"
#include "state/events.h"
#include "state/general_data.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/generals/general_card.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/widgets/general_tools.h"
#include "ui/widgets/scroll_views.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kPlaces = 3, kAttributes = 3, kFirstAttributeEffect = 27;
constexpr int kMarkTag = 111;
constexpr int kWithOwnSkill = 0, kOwnLook = 1;  // of "skinType"
constexpr Size kDescriptionView{560, 40};

// The order is also the layout: addPropertyCells fills columns of three from the top, so
// kSoldierKinds, 7, lands in the third column, second row, at 420, 60. The number is part of the
// caption's text key as well, so moving an entry changes its caption.
enum Cell { kTotals = 0, kGrowths = 3, kOccupation = 6, kSoldierKinds, kSkill, kCells };

// The sum of two growths may fall just short of its tenth.
i64 getPropertyValue(double increase, i64 reincarnations) {
  // Growths of 0.6 and 0.7 add up to 1.2999999999999998; the small addend lifts ten times that to
  // just over 13. Seven reincarnations then give 7 * 13 / 10, which is 9. Multiplying first keeps
  // the tenths that dividing 13 by 10 would drop.
  return reincarnations * config::wholePart(increase * 10 + 1e-6) / 10;
}

std::string getQualityColorName(int quality) { return config::types("ItemQuality").byIdent(quality).text("colorDesc"); }

void showPropertyValue(Label* label, double value, double difference) {
  label->setText(strf("%g", value));
  // The labels are reused for skin after skin, so the last mark has to go before the early return,
  // or it would stay beside a growth that the next skin doesn't change.
  label->removeChildByTag(kMarkTag);
  label->setAnchor(difference == 0 ? kCentre : kLeft);
  label->setX(difference == 0 ? 95 : 80);
  if (difference == 0) return;
  const Colour ink = difference > 0 ? Colour{0, 255, 0} : Colour{255, 0, 0};
  label->add(labelOf(strf("%+g", difference), 14, ink), {40, label->height() / 2}, 1, kMarkTag);
}

std::string soldierKindsOf(XmlRecord occupation) {
  auto kindOf = [&](const char* soldier) {
    return TypeLookups::getSoldierType(StoreLookups::getSoldierInfo(occupation.integer(soldier)).integer("type"))
        .text("name");
  };
  return kindOf("soldierId1") + "," + kindOf("soldierId2");
}

// The looks of one general, with what each would make of him; the player picks the one that he wears.
class CollectedGeneralDialog : public PBDialogBase {
 public:
  explicit CollectedGeneralDialog(int generalId) : m_generalId(generalId) { addDownloadFiles(); }

  void addDownloadFiles() final;
  void initUI() override;
  void initData();
  void showGenerals(int page);
  void showSkinInfo(int skinId);

  void ItemSkinCallback(Object* head);
  void ItemUseSkinCallback(Object* useButton);
  void ItemSkillCallback();

 private:
  void addPropertyCells();
  Node* createAvailableGeneral(int skinId, int place);
  i64 totalOf(int attribute, XmlRecord skin) const;
  void showBonuses();
  XmlRecord general() const { return StoreLookups::getGeneralInfo(m_generalId); }

  int m_generalId, m_curSkinId = 0, m_shownSkinId = 0;
  bool m_selectCurrent = true;  // the next page chooses the worn skin, not its first
  std::vector<int> m_skinIds;
  std::array<Node*, kPlaces> m_skinNodes{};
  Pager m_pager;
  // Weak, because showGenerals takes the chosen head's card away whenever the page is redrawn.
  Weak<Node> m_selectedItem;
  Label* m_nameLabel = nullptr;
  PBScrollView* m_descView = nullptr;
  std::array<Label*, kSkill> m_valueLabels{};
  LabelItem* m_skillItem = nullptr;
};

const Door kDoor = door(
    "CollectedGeneralDialog",
    [](const Open& o) -> Node* { return make<CollectedGeneralDialog>(jsonInt(o.p, "generalId")); },
    R"({"generalId": 1})");

void CollectedGeneralDialog::addDownloadFiles() {
  withFiles(this, {{"UI/a/a1264.png", "UI/a/a1362.png", "UI/a/a1363.png", "UI/a/a1364_{1..2}.png", "UI/a/a1365.png"}},
            &PBDialogBase::resCheck);
}

void CollectedGeneralDialog::initUI() {
  addBlackBg();
  addBackGround("UI/a/a1264.png", true, true);
  picture(m_pBackground, "d1425.png", {m_bgSize.width / 2, m_bgSize.height}, {0.5f, 1});
  auto arrow = [this](const char* look, float x, int by) {
    // The turn is tried on a copy, so asking whether an arrow should show leaves m_pager where it
    // is.
    button(m_pMenu, {.looks = look, .at = {x, 280}}, {this, [this, by] { showGenerals(m_pager.page + by); }})
        ->showWhile({this, [this, by] { return Pager(m_pager).turn(by); }});
  };
  arrow("d1422_1.png", 50, -1);
  arrow("d1422.png", m_bgSize.width - 50, 1);

  Sprite* namePlate = picture(m_pBackground, "UI/a/a1362.png", {30, 160}, kLeft);
  m_nameLabel = label(namePlate, {}, {10, namePlate->height() / 2}, 16, kWhite, kLeft);
  m_descView = m_pBackground->add(PBScrollView::create(kDescriptionView), {40, 105}, 1);
  m_descView->setDirection(ScrollView::kVertical);
  addPropertyCells();
  button(m_pMenu,
         {.looks = "c292", .text = "collected.general.addEffect", .at = {580, 60}, .size = 16, .colour = kWhite},
         {this, &CollectedGeneralDialog::showBonuses});

  // Observing before sending means that the answer cannot come unheard.
  notifications::observe(events::kSkinListCame, {this, &CollectedGeneralDialog::initData});
  Packet_C2S_ExtraGeneralSkinList::of(m_generalId).send();
}

void CollectedGeneralDialog::addPropertyCells() {
  for (int i = 0; i < kCells; ++i) {
    Sprite* cell = picture(m_pBackground, "UI/a/a1363.png", {120 + 150 * (i / 3), 90 - 30 * (i % 3)});
    label(cell, gameText(strf("collected.general.property%d", i)), {35, cell->height() / 2}, 14, {255, 255, 176});
    // The skill's name is an item of m_pMenu and not a plain label, since it has to take taps;
    // this is why m_valueLabels ends before kSkill.
    if (i != kSkill) {
      m_valueLabels[i] = label(cell, {}, {105, cell->height() / 2}, 14);
      continue;
    }
    m_skillItem =
        make<LabelItem>(labelOf({}, 14, {19, 135, 221}), TapCallback{this, &CollectedGeneralDialog::ItemSkillCallback});
    m_pMenu->add(m_skillItem, cell->position() + Vec{33, 0});
  }
}

void CollectedGeneralDialog::initData() {
  m_skinIds = GeneralData::getAllSkins(GeneralLookups::judegeGenerralIsHaveLinkById(m_generalId));
  m_curSkinId = GeneralData::getCurSkinId(m_generalId);
  const auto worn = std::find(m_skinIds.begin(), m_skinIds.end(), m_curSkinId);
  m_selectCurrent = true;
  // A worn skin at index 4 opens page 1; one that isn't in the list leaves the page as it was.
  showGenerals(worn == m_skinIds.end() ? m_pager.page : (worn - m_skinIds.begin()) / kPlaces);
}

void CollectedGeneralDialog::showGenerals(int page) {
  m_pager = {.count = int(m_skinIds.size()), .per = kPlaces, .page = page};
  for (int place = 0; place < kPlaces; ++place) {
    if (m_skinNodes[place]) m_skinNodes[place]->removeFromParent();
    // With four skins, page 1 starts at index 3: place 0 gets the last skin and the other two
    // places get -1, which makes an empty card.
    const int index = m_pager.first() + place;
    m_skinNodes[place] =
        m_pBackground->add(createAvailableGeneral(index < m_pager.end() ? m_skinIds[index] : -1, place),
                           {m_bgSize.width * 0.25f * (place + 1), 280});
  }
}

// The skin of type kOwnLook takes its head picture and quality colour from the general's own
// record, and just its name from the skin's. Without a record, the result is an empty frame with
// no menu to tap.
Node* CollectedGeneralDialog::createAvailableGeneral(int skinId, int place) {
  const XmlRecord skin = GeneralData::getGeneralSkinInfo(skinId);
  const bool ownLook = skin.integer("skinType") == kOwnLook, worn = skinId == m_curSkinId;
  const XmlRecord look = ownLook ? general() : skin;
  Sprite* card = spriteOf(look ? "UI/a/a1364_1.png" : "UI/a/a1364_2.png");
  const float middle = card->width() / 2;
  if (!look) {
    picture(card, "UI/a/a1365.png", {middle, 100});
    return card;
  }

  Menu* menu = addMenuTo<MyMenu>(card, 2);
  auto* head = make<SpriteItem>(GeneralTools::createGeneralHeadpg(look, false), nullptr, nullptr,
                                TapCallback{this, &CollectedGeneralDialog::ItemSkinCallback});
  menu->add(head, {middle, 100}, 0, skinId);
  if (ownLook) picture(head, "d1320.png", {head->width() / 2, head->height()}, kCentre, 2);
  label(head, skin.text("name"), {head->width() / 2, -15}, 16, qualityColour(look.integer("qualityType")));
  button(menu,
         {{"c333_1.png", "c333_2.png", "c208_1.png"},
          worn ? "button.inuse" : "button.use",
          {middle, -5},
          skinId,
          16,
          kWhite},
         {this, &CollectedGeneralDialog::ItemUseSkinCallback})
      ->setEnabled(!worn);

  // After initData the worn skin is chosen, wherever it stands on the page, and clearing the flag
  // makes later pages choose their first card. With the worn skin at place 1, place 0 is passed
  // over and place 2 fails the second test.
  if (m_selectCurrent ? worn : place == 0) {
    m_selectCurrent = false;
    ItemSkinCallback(head);
  }
  return card;
}

void CollectedGeneralDialog::ItemSkinCallback(Object* head) {
  if (m_selectedItem) m_selectedItem->removeChildByTag(kMarkTag);
  m_selectedItem = static_cast<Node*>(head);
  m_selectedItem->add(spriteOf("d1428.png"), m_selectedItem->contentSize().centre(), 1, kMarkTag)->setScale(1.1f);
  showSkinInfo(m_selectedItem->tag());
}

// The growth cells show the general's own growth, with the skin's growth as the mark beside it.
// Occupation and soldier kinds come from the general alone and stay the same for all his skins.
void CollectedGeneralDialog::showSkinInfo(int skinId) {
  m_shownSkinId = skinId;
  const XmlRecord skin = GeneralData::getGeneralSkinInfo(skinId);
  if (!skin) return;
  m_nameLabel->setText(skin.text("name"));
  m_descView->CleanContents();
  m_descView->addBottomContent(
      labelOf(skin.child("Content").content(), 16, kWhite, {kDescriptionView.width, 0, Align::Left}));
  m_descView->scrollToStart();

  for (int i = 0; i < kAttributes; ++i) {
    m_valueLabels[kTotals + i]->setText(std::to_string(totalOf(i, skin)));
    showPropertyValue(m_valueLabels[kGrowths + i], general().number(kGrowthNames[i]), skin.number(kGrowthNames[i]));
  }
  const XmlRecord occupation = TypeLookups::getOccupationInfo(general().integer("occupationType"));
  m_valueLabels[kOccupation]->setText(occupation.text("name"));
  m_valueLabels[kSoldierKinds]->setText(soldierKindsOf(occupation));
  // Only type kWithOwnSkill brings a skill; the other types fall back on the general's. The keys
  // differ in case: skillID in a skin's record, skillId in a general's.
  const int skillId =
      skin.integer("skinType") == kWithOwnSkill ? skin.integer("skillID") : general().integer("skillId");
  m_skillItem->setText(StoreLookups::getSkillInfo(skillId).text("name"));
  m_skillItem->setTag(skillId);
}

// Adds the lord's bonus, the general's base value, his link bonus and the skin bonus held for him,
// whichever skin is shown. The shown skin counts only through its growth, and that needs
// reincarnations, so for a general who isn't in the roster the total is the same for each skin.
// The attribute must be 0 to 2, as it indexes ofLord; 1 stands for effect 28.
i64 CollectedGeneralDialog::totalOf(int attribute, XmlRecord skin) const {
  const auto& lord = GlobelValue::rankPowerAtriInfo;
  const i64 ofLord[] = {lord.horseEffect27, lord.horseEffect28, lord.horseEffect29};
  const i64 total = ofLord[attribute] + general().integer(kAttributeNames[attribute]) +
                    FightPower::getGeneralLinkAddPower(m_generalId)[FightPower::kEffect27 + attribute] +
                    GeneralData::getSkinAddValue(m_generalId, kFirstAttributeEffect + attribute);
  const SGeneralInfo* own = roster::findGeneral(m_generalId);
  if (!own) return total;
  const double growth = general().number(kGrowthNames[attribute]) + skin.number(kGrowthNames[attribute]);
  return total + tavernPoints(*own, attribute) + getPropertyValue(growth, own->reincarnationTimes);
}

void CollectedGeneralDialog::ItemUseSkinCallback(Object* useButton) {
  const XmlRecord skin = GeneralData::getGeneralSkinInfo(static_cast<Node*>(useButton)->tag());
  const bool ownLook = skin.integer("skinType") == kOwnLook;
  const int quality = skin.integer("qualityType");
  // A skin may not be of higher quality than the general: one of quality 3 is refused a skin of 4
  // and allowed one of 3. His own look skips the test.
  if (!ownLook && general().integer("qualityType") < quality) {
    std::string text = gameText("collected.general.qualityNeed");
    TextTools::replaceStr(text, "{1}", getQualityColorName(quality));
    return toast(text, kToastGreen);
  }
  // The general's own look is sent as 0, not as the id of its record.
  Packet_C2S_ExtraGeneralSkinUse::of(ownLook ? 0 : skin.ident(), m_generalId).send();
}

void CollectedGeneralDialog::ItemSkillCallback() {
  const SGeneralInfo* own = roster::findGeneral(m_generalId);
  openWindow("CCSkillInfoDialog",
             {.z = kZ, .p = jsonOf({{"skillId", m_skillItem->tag()}, {"level", own ? own->skillLevel : 0}})});
}

void CollectedGeneralDialog::showBonuses() {
  // The skin passed on is the one being looked at, which needn't be the worn one.
  openWindow("GeneralSkinAddEffectDialog",
             {.z = kZ, .p = jsonOf({{"generalId", m_generalId}, {"skinId", m_shownSkinId}})});
}

}  // namespace
}  // namespace generals
