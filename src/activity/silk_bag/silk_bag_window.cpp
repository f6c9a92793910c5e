#include "activity/silk_bag/silk_bag_links.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"
#include "ui/sys_tools.h"

namespace activity {
namespace {

// The server names the pictures of an older, smaller window.
std::string bannerOf(std::string img) {
  if (const size_t at = img.find("974"); at != std::string::npos) img.replace(at, 3, "1157");
  return "UI/a/" + img;
}

// The activities on the web, in a window of their own: a list, the chosen one's details, and a button that opens it.
class ActivityJinNangLayer : public PBDialogBaseEX<ActivityJinNangLayer> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a1157.png", "UI/a/a1157_{1..3}.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    addBackGround("UI/a/a1157.png", true, true);
    if (m_pCloseItem) m_pCloseItem->setX(m_pCloseItem->position().x - 20);
    panel_ = m_pBackground->add(make<Node>(), {});
    list(m_pBackground, {.pos = {60, 10},
                         .view = {140, 300},
                         .grid = {1, 0, 55, 70, 45},
                         .count = int(ActivityJinNangData::infos.size()),
                         .mark = nullptr,
                         .disableChosen = true,
                         .cell = entryOf,
                         .picked = [this](int index) { ShowActivityInfo(index); }});
    button(m_pMenu, {.looks = "c48", .text = "button.goto", .at = {400, 40}, .size = 16, .z = 1},
           {this, &ActivityJinNangLayer::ItemGotoCallback});
  }

  void ShowActivityInfo(int index) {
    panel_->removeAllChildren();
    const ActivityJinNangInfo* link = ActivityJinNangData::at(index);
    if (!link) return;
    shown_ = *link;
    panel_->add(resources().spriteWithFile(bannerOf(link->img)), {396, 260});
    addLinkDetails(panel_, *link, 250, 280);
  }

  void ItemGotoCallback() {
    if (!shown_.url.empty()) CCGameSysTools::toPay(shown_.url);
  }

 private:
  static Node* entryOf(int index) {
    const ActivityJinNangInfo& link = ActivityJinNangData::infos[index];
    MenuItem* entry = button(nullptr, {{"c451_1.png", "c451_2.png", "c451_2.png"}, link.name, {}, index, 16}, {});
    addNotStartedBadge(entry, link, {0, entry->height() - 5}, kLeft);
    return entry;
  }

  Node* panel_ = nullptr;
  ActivityJinNangInfo shown_;  // the list may be told anew meanwhile
};

const Door kDoor = door<ActivityJinNangLayer>("ActivityJinNangLayer");

}  // namespace
}  // namespace activity
