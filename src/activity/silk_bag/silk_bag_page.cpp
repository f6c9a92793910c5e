#include "activity/silk_bag/silk_bag_links.h"
#include "platform/settings.h"
#include "recharge/payment.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"
#include "ui/sys_tools.h"

namespace activity {
namespace {

constexpr Size kBanner{600, 118};

bool standsForPayment(const std::string& url) {
  return url == settings::text("payment.silk_bag_code") || url == settings::text("payment.silk_bag_link");
}

// The activities on the web, as a page of the centre: a tab for each, and a button that opens it.
class NewActivityJinNang : public NewActivityDialogBaseEx<NewActivityJinNang> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a1208.png", "UI/a/a1209_{1..4}.png"}}, &NewActivityDialogBase::resCheck);
  }

  void initUI() override {
    Sprite* back = picture(this, "UI/a/a1208.png", {});
    panel_ = back->add(make<Node>(), {});
    list(back, {.pos = {0, back->height() - 45},
                .view = {600, 45},
                .dir = ScrollView::kHorizontal,
                .grid = {1, 117, 0, 58.5f, 23},
                .count = int(ActivityJinNangData::infos.size()),
                .mark = nullptr,
                .disableChosen = true,
                .cell = tabOf,
                .picked = [this](int index) { ShowActivityInfo(index); }});
    button(addMenuTo(back), {.looks = "c48", .text = "button.goto", .at = {300, 40}, .size = 16},
           {this, &NewActivityJinNang::ItemGotoCallback});
  }

  void ShowActivityInfo(int index) {
    panel_->removeAllChildren();
    const ActivityJinNangInfo* link = ActivityJinNangData::at(index);
    if (!link) return;
    shown_ = *link;
    const std::string file = "UI/a/a1209_" + link->img.substr(link->img.rfind('_') + 1);
    Sprite* banner = panel_->add(resources().spriteWithFile(file, "UI/a/a1209_1.png", false), {300, 280});
    banner->width() > 0 ? banner->stretchTo(kBanner) : banner->setContentSize(kBanner);
    addLinkDetails(panel_, *link, 50, 480);
  }

  void ItemGotoCallback() {
    if (shown_.url.empty()) return;
    standsForPayment(shown_.url) ? recharge::openPaymentPage("/hdid/jinnang") : CCGameSysTools::toPay(shown_.url);
  }

 private:
  static Node* tabOf(int index) {
    const ActivityJinNangInfo& link = ActivityJinNangData::infos[index];
    MenuItem* tab = button(nullptr, {{"c462_1.png", "c462_2.png", "c462_2.png"}, link.name, {}, index, 16}, {});
    addNotStartedBadge(tab, link, {tab->width(), tab->height() - 15}, kRight);
    return tab;
  }

  Node* panel_ = nullptr;
  ActivityJinNangInfo shown_;  // the list may be told anew meanwhile
};

const Door kDoor = activityPage<NewActivityJinNang>("NewActivityJinNang");

}  // namespace
}  // namespace activity
