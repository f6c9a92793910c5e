#include "ui/generals/general_card.h"

#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "protocol/pay_activities.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/heads.h"
#include "ui/generals/show_area.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace {

constexpr int kEpiphanyLevel = 21, kThirdStageQuality = 3;
constexpr int kDecomposeZ = 60, kEpiphanyZ = 100;

template <class Ids>
bool holds(const Ids& ids, u32 id) {
  return std::find(ids.begin(), ids.end(), typename Ids::value_type(id)) != ids.end();
}

}  // namespace

GeneralCard::GeneralCard(CCDialogBase1* host) : hostDialog(host) {}

void GeneralCard::closeDialog() {
  if (hostDialog) hostDialog->menuCloseCallback(nullptr);
}

void GeneralCard::turnTo(u32 id) {
  if (std::exchange(generalId, id) != id) showArea->setVisible(false);
}

MenuItem* GeneralCard::addHead(Menu* menu, Vec at) {
  MenuItem* frame = button(menu, {.looks = "UI/a/a113.png", .at = at}, {});
  frame->setScale(1.1f);
  headPicture = picture(frame, CCReourceManager::kStandByPicture, frame->contentSize().centre(), kCentre, 1);
  headPicture->setScale(0.8f);
  headPicture->setVisible(false);
  return frame;
}

void GeneralCard::showHead(const std::string& file, int quality, int highestMark) {
  resources().spriteChangeFile(headPicture, file, CCReourceManager::kStandByPicture);
  headPicture->setVisible(true);
  setQualityMark(headPicture, quality, highestMark);
}

void GeneralCard::showCallback() {
  if (GlobelValue::g_reinforcedMenu) showArea->toggle(generalId);
}

bool GeneralCard::offersDecomposing() const {
  return hostDialog && GlobelValue::s_demoteStateExt && isListed() && holds(GlobelValue::s_totalGenerals, generalId) &&
         !holds(GlobelValue::s_rebuildGeneralInfo.generalIds, generalId);
}

void GeneralCard::decompositionCallback() {
  openWindow("CCDecomposeGeneralDialog"_door, {.z = kDecomposeZ,
                                               .p = jsonOf({{"generalId", generalId}, {"plain", true}, {"itemId", 0}}),
                                               .opener = hostDialog});
}

bool GeneralCard::isListed() const { return roster::findListed(generalId); }

bool GeneralCard::offersEpiphany() const {
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  const int type = general.integer("type");
  return type != 6 && type != 7 && general.integer("nextId") > 0;
}

bool GeneralCard::mayAskForEpiphany() const {
  if (!GlobelValue::g_reinforcedMenu) return false;
  const auto* own = roster::findGeneral(generalId);
  if (player::cityLevel() < kEpiphanyLevel) {
    notice("dialog.epiphqny.text10");
  } else if (own && own->appointmentMark) {
    toast("generalAppoint.error.dunwu", kToastGreen);
  } else {
    return generalId != 0;
  }
  return false;
}

void GeneralCard::openEpiphany(Object* self) {
  const int quality = StoreLookups::getGeneralInfo(generalId).integer("qualityType");
  GlobelValue::curEpiphqnyQualityType = quality;
  openWindow(quality == kThirdStageQuality ? "CCThirdEpiphqnyDialog"_door : "CCSecondEpiphqnyDialog"_door,
             {.z = kEpiphanyZ,
              .p = jsonOf({{"generalId", generalId}, {"owned", editable}, {"quality", quality}}),
              .opener = self});
}

GrowthTip::GrowthTip(Colour captions, Colour values) : Sprite(spriteOf("d680.png")->frame()) {
  setAnchor(kLeft);
  setVisible(false);
  for (int i = 0; i < 3; ++i) {
    const float y = 65 - 21 * i;
    label(this, gameText(strf("general.info.label%d", i + 2)) + ":", {37, y}, 16, captions);
    values_[i] = figureLabel(this, "", {72, y});
    values_[i]->setColour(values);
  }
}

void GrowthTip::setValue(int attribute, std::string text) { values_[attribute]->setText(std::move(text)); }

u32 tavernPoints(const Protocol::SGeneralInfo& general, int attribute) {
  constexpr int kPlaceOf[] = {2, 3, 1};
  return general.tavernAttrPoints[kPlaceOf[attribute]];
}

std::string nameWithLevel(const std::string& name, int level) {
  return name + std::to_string(level) + gameText("eq.lvl");
}

Sprite* addCardBack(Node* card, const char* file) {
  Sprite* back = picture(card, file, {}, kBottomLeft);
  label(card, "general.info", {back->width() / 2, back->height() - 10}, 15,
        colourOf(TextTools::getGameStringColor("eq.iteminfo"), kWhite), kCentre, 0);
  return back;
}
