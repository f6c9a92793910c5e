#include "generals/handbook/formation_list.h"

#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "generals/handbook/handbook_window.h"
#include "state/player.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace generals {
namespace {

constexpr Size kRowSize{730, 120};
constexpr int kBestFrame = 4;

void openFor(const char* window, const char* parameter, Object* sender) {
  openWindow(window, {.z = kHandbookPageZ, .p = jsonOf({{parameter, static_cast<Node*>(sender)->tag()}})});
}

}  // namespace

void addFormationHeads(Node* row, XmlRecord formation, float y, Menu* menu, TapCallback tap) {
  Vec at{60, y};
  for (const std::string& id : TextTools::mySplit(formation.text("generalList"), ',')) {
    const XmlRecord general = StoreLookups::getGeneralInfo(config::toInt(id));
    if (!general) continue;
    const std::string look = strf("d1028_%d.png", std::clamp(general.integer("qualityType"), 1, kBestFrame));
    Node* frame = menu ? button(menu, {.looks = look, .at = at, .tag = general.ident()}, tap)
                       : static_cast<Node*>(picture(row, look, at));
    Node* head = frame->add(generalHead(general, {.mark = 0, .name = false}), frame->contentSize().centre(), 1);
    label(head, general.text("name"), {48, -15}, 20);
    at.x += 80;
  }
}

void addFormationLevel(Node* row, XmlRecord formation, Vec captionAt) {
  label(row, "newhandbook.formation1", captionAt, 18);
  label(row, formation.text("levelLimit"), captionAt + Vec{80, 0}, 18, kHandbookGreen);
}

XmlRecord CCNewHandBookFormationLayer::GetFormations() { return config::table(XML_NAME::ManualFormation); }

void CCNewHandBookFormationLayer::m_init() {
  const XmlRecords formations = GetFormations().children("Formation").where("camp", player::country());
  list_ = list(this,
               {.pos = {40, 50},
                .view = {kRowSize.width, 300},
                .grid = {.dy = kRowSize.height, .y0 = kRowSize.height / 2},
                .count = formations.count(),
                .cell = [this, formations](int i) { return CreateFormationItem(formations[i]); }},
               10);
}

void CCNewHandBookFormationLayer::setShown(bool shown) {
  setVisible(shown);
  list_->setVisible(shown);  // else it would scroll along with the other page
}

Node* CCNewHandBookFormationLayer::CreateFormationItem(XmlRecord formation) {
  using Self = CCNewHandBookFormationLayer;
  Node* row = make<Node>();
  row->setContentSize(kRowSize);
  row->setAnchor(kLeft);
  picture(row, "UI/a/a954.png", {}, kBottomLeft);
  Menu* menu = listMenu(row);
  addFormationHeads(row, formation, 60, menu, {this, &Self::GeneralCallBack});
  addFormationLevel(row, formation, {550, 80});
  button(menu, {"c47", "newhandbook.formation4", {500, 40}, formation.ident()}, {this, &Self::IntroduceCallBack});
  button(menu, {"c47", "newhandbook.formation3", {640, 40}, formation.ident()}, {this, &Self::EvaluateCallBack});
  return row;
}

void CCNewHandBookFormationLayer::GeneralCallBack(Object* sender) {
  openFor("CCNewHandBookGeneralLayer", "generalId", sender);
}

void CCNewHandBookFormationLayer::IntroduceCallBack(Object* sender) {
  openFor("CCNewHandBookFormationIntroduceLayer", "formationId", sender);
}

void CCNewHandBookFormationLayer::EvaluateCallBack(Object* sender) {
  openFor("CCNewHandBookFormationEvaluateLayer", "formationId", sender);
}

}  // namespace generals
