#include "generals/stage/general_choice.h"

#include "config/lookups/store_lookups.h"
#include "generals/stage/stage_data.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

constexpr int kMarkTag = 123;

bool isOnStage(u32 generalId) {
  const auto& stage = GlobelValue::s_generalAppointmentStage;
  auto holdsHim = [generalId](const auto& cell) { return cell.generalId == generalId; };
  return std::any_of(stage.baseGenerals.begin(), stage.baseGenerals.end(), holdsHim) ||
         std::any_of(stage.inheritCells.begin(), stage.inheritCells.end(), holdsHim);
}

Node* headButton(int generalId) {
  Sprite* head = bandedHead(generalId);
  if (!head) return nullptr;
  auto* item = make<SpriteItem>(head);
  item->setScale(head->scaleX());
  head->setScale(1);
  return item;
}

const Door kDoor = door(
    "ChooseGeneralDialog", [](const Open& o) -> Node* { return ChooseGeneralDialog::create(jsonInt(o.p, "posType")); },
    R"({"posType": 1})");

}  // namespace

Sprite* bandedHead(int generalId) {
  Sprite* head = GeneralTools::createGeneralHeadpg(generalId, true);
  if (!head) return nullptr;
  head->setScale(0.9f);
  picture(head, "UI/a/a1261_1.png", {head->width() / 2, 15});
  return head;
}

ChooseGeneralDialog* ChooseGeneralDialog::create(int posType) {
  auto* dialog = make<ChooseGeneralDialog>(posType);
  dialog->addDownloadFiles();
  return dialog;
}

std::vector<XmlRecord> ChooseGeneralDialog::getGeneralsByType(int posType) {
  std::vector<XmlRecord> fit;
  for (const auto* general : GlobelValue::generalList) {
    const XmlRecord record = StoreLookups::getGeneralInfo(int(general->generalId));
    if (record && record.integer("pointType") == posType && !isOnStage(general->generalId)) fit.push_back(record);
  }
  return fit;
}

void ChooseGeneralDialog::addDownloadFiles() {
  withFiles(this, {{"UI/a/a1264.png", "UI/a/a1261_2.png"}}, &ChooseGeneralDialog::resCheck);
}

void ChooseGeneralDialog::initUI() {
  addBackGround("UI/a/a1264.png", false, true);
  const auto [width, height] = m_bgSize;
  button(m_pMenu, {.looks = "c272", .at = {width - 20, height - 40}}, {this, &ChooseGeneralDialog::ItemCloseCallBack});
  label(m_pBackground, "generalAppoint.chooseGeneral", {width / 2, height - 18}, 18);
  button(m_pMenu, {.looks = "c47", .text = "button.sure", .at = {width / 2, 40}, .size = 16},
         {this, &ChooseGeneralDialog::ItemMenuCallback});

  const std::vector<XmlRecord> fit = getGeneralsByType(posType_);
  list(m_pBackground, {.pos = {45, 80},
                       .view = {600, 280},
                       .grid = {6, 100, 100, 50, 50},
                       .count = int(fit.size()),
                       .mark = "d1319.png",
                       .markScale = 1.1f,
                       .markTag = kMarkTag,
                       .pickFirst = false,
                       .cell = [fit](int i) { return headButton(fit[i].ident()); },
                       .picked = [this, fit](int i) { generalId_ = fit[i].ident(); }});
}

void ChooseGeneralDialog::ItemMenuCallback() {
  if (generalId_ != 0) chosen_(generalId_);
  removeFromParent();
}

}  // namespace generals
