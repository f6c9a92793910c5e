#include "army/line_ups/line_up_detail.h"
#include "net/web/game_http.h"
#include "platform/settings.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"
#include "ui/sys_tools.h"

namespace army {
namespace {

using LineUp = GameUserData::Record;

constexpr Colour kInk{251, 255, 149};
constexpr int kCloseTag = 1, kMenuZ = 50, kDetailZ = 1000;
constexpr size_t kLongestReportId = 29;
constexpr float kRowHeight = 100, kReplayX = 485, kThreadX = 590, kDetailX = 695;
constexpr const char *kTabLook = "UI/a/share_menu1.png", *kChosenTabLook = "UI/a/share_menu2.png";

// By country.
struct Tab {
  const char *caption, *logged;
  float x;
  int tag;
};
constexpr Tab kTabs[] = {
    {"report.biaoti.shu", "shu", 400, 3},
    {"report.biaoti.wu", "wu", 550, 4},
    {"report.biaoti.wei", "wei", 250, 2},
};

int numberIn(LineUp& lineUp, const char* key) { return config::toInt(lineUp[key]); }

// The line-ups of one country, a row each.
class CReportView : public CCDialogViewUiExt {
 public:
  static inline ForPlayer<std::string> id;  // of the line-up last tapped

  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool&) override {
    logDebug("CReportView::OnInit");
    lineUps_ = GameUserData::s_report_data;
    generals_ = GameUserData::s_report_gen;
    if (lineUps_.empty()) label(m_pContentNode, "report.nodata", {380, -115}, 25, kInk);
    for (LineUp& lineUp : lineUps_) {
      m_pContentNode->add(createItem(lineUp), {380, -extent - 60});
      extent += kRowHeight;
    }
  }

  Node* createItem(LineUp& lineUp) {
    static constexpr std::pair<const char*, Vec> kFigures[] = {
        {"serverName", {195, 52}}, {"sword", {195, 29}}, {"level", {330, 52}}, {"score", {363, 29}}};
    static constexpr std::pair<const char*, float> kButtons[] = {
        {"report.menu.report", kReplayX}, {"report.menu.tucao", kThreadX}, {"report.menu.xiangqing", kDetailX}};
    Sprite* row = spriteOf("UI/a/share_bar.png");
    if (const XmlRecord head =
            CCDataTools::getMasterHead(numberIn(lineUp, "headImgType"), numberIn(lineUp, "headImgId")))
      row->add(iconOf("Image/" + head.text("icon")), {36, 44})->stretchTo({44, 44});
    label(row, lineUp["username"], {38, 15}, 14, kInk);
    if (const int formation = numberIn(lineUp, "formation"); CCDataTools::getGameFormation(formation))
      picture(row, strf("UI/a/a211_%d.png", formation), {105, 38});
    for (const auto& [key, at] : kFigures) label(row, lineUp[key], at, 16, kInk, kRight);
    Menu* menu = addMenuTo<MyMenu>(row, kMenuZ);
    for (const auto& [caption, x] : kButtons)
      button(menu, {"c208", caption, {x, 40}, numberIn(lineUp, "id"), 20, kInk}, getHandler());
    return row;
  }

  void menuBtnCallback(Object* sender) override {
    const auto* item = static_cast<Node*>(sender);
    logDebug("CReportView::menuBtnCallback");
    logDebug("CReportView::menuBtnCallback%d", item->tag());
    const auto chosen = std::find_if(lineUps_.begin(), lineUps_.end(),
                                     [&](LineUp& lineUp) { return numberIn(lineUp, "id") == item->tag(); });
    if (!isInRect() || chosen == lineUps_.end()) return;
    id = std::to_string(item->tag());
    if (item->position().x < kThreadX) {
      replay(*chosen);
    } else if (item->position().x == kThreadX) {
      openThread((*chosen)["tid"]);
    } else {
      logDebug("xiangqing");
      parent()->addChild(make<FormationLayer>(numberIn(*chosen, "formation"), generals_[item->tag()]), kDetailZ);
    }
  }

 private:
  static void replay(LineUp& lineUp) {
    constexpr std::string_view kBeforeHost = "://";
    logDebug("zhanbao");
    const std::string& address = lineUp["reporturl"];
    const size_t scheme = address.find(kBeforeHost);
    if (scheme == address.npos) return;
    playReport({.id = lineUp["warid"].substr(0, kLongestReportId),
                .host = address.substr(scheme + kBeforeHost.size()),
                .lookup = true,
                .lookupId = id});
  }

  static void openThread(const std::string& thread) {
    logDebug("tucao");
    if (thread.empty() || thread.find_first_not_of("0123456789") != thread.npos) return;
    CCGameSysTools::toPay(settings::text("web.forumHost") + "/thread-" + thread + "-1-1.html");
  }

  std::vector<LineUp> lineUps_;
  std::map<int, std::vector<FormationLayer::General>> generals_;
};

// The line-ups with which other players have beaten the army that is open, by country.
class CReportDialog : public CCDialogUiExt<CReportDialog> {
 public:
  void OnInit() override {
    const Sprite* back = picture(this, "UI/a/share_glBg.png", kScreenCentre);
    const Rect area = back->boundingBox();
    Menu* menu = addMenuTo(this, kMenuZ);
    button(menu, {.looks = "c52", .at = {area.right() - 11, area.top() - 18}, .tag = kCloseTag}, getHandler());
    tabs_.clear();
    for (const Tab& tab : kTabs)
      tabs_.push_back(button(menu, {kTabLook, tab.caption, {tab.x, 400}, tab.tag, 20, kInk}, getHandler()));
    GameUserData::s_report_data.clear();  // they may be another army's
    getReportData(std::to_string(player::country()));
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {0, 20}, .size = {800, 360}, .pView = make<CReportView>()});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) return Close();
    for (int i = 0; i < std::ssize(kTabs); ++i) {
      if (kTabs[i].tag != tag) continue;
      logDebug("%s", kTabs[i].logged);
      getReportData(std::to_string(i + 1));
    }
  }

  void getReportData(std::string country) {
    for (int i = 0; i < std::ssize(tabs_); ++i)
      tabs_[i]->setNormalImage(spriteOf(i + 1 == config::toInt(country) ? kChosenTabLook : kTabLook));
    country_ = std::move(country);
    asked_ = false;
    schedule(&CReportDialog::getReportDataBack);
    getReportDataBack(0);
  }

  // The web client takes one request at a time, so this one may have to wait its turn.
  void getReportDataBack(float) {
    if (!asked_) {
      const std::string armyId = std::to_string(XmlRecord(GlobelValue::army).ident());
      asked_ = CCGameHttp::sharedGameHttp()->getReportData(armyId, country_);
    } else if (CCGameHttp::getReportDataEnd) {
      unschedule(&CReportDialog::getReportDataBack);
      RefreshView(0);
    }
  }

 private:
  std::vector<SpriteItem*> tabs_;
  std::string country_;
  bool asked_ = false;
};

const Door kDoor = door<CReportDialog>("CReportDialog");

}  // namespace
}  // namespace army
