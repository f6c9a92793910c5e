#include "state/military_office.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/scroll_views.h"

namespace army {
namespace {

using Materials = std::vector<Protocol::DispatchRewardItem>;

// What the reset of an elite force has given back.
class MilitaryResetReturnDialog : public PBDialogBase {
 public:
  explicit MilitaryResetReturnDialog(Materials items) : items_(std::move(items)) {
    withFiles(this, {{"UI/a/a1329.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    addBlackBg();
    addBackGround("UI/a/a1329.png", true, true);
    Label* title = addTitle(gameText("MilitarySkill.reset.return"), 20);
    title->setY(title->position().y - 10);
    auto* view = m_pBackground->add(PBScrollView::create({530, 330}), {25, 35});
    view->setDirection(ScrollView::kVertical);
    for (const auto& item : items_) {
      Node* cell = make<Node>();
      const std::string icon = CMilitaryMgr::getMaterialPath(item.itemId);
      cell->add(resources().spriteWithFile(icon, CCReourceManager::kStandByPicture), {})->stretchTo({72, 72});
      label(cell, std::to_string(item.count), {36, -36}, 18, kWhite, kBottomRight);
      view->addRBContent(cell, 106, 100);
    }
    view->scrollToStart();
  }

 private:
  Materials items_;
};

const Door kDoor = door(
    "MilitaryResetReturnDialog",
    [](const Open& o) -> Node* {
      const Materials* items = o.carried<Materials>();
      return make<MilitaryResetReturnDialog>(items ? *items : Materials());
    },
    [](Open& o) {
      o.with = make<Boxed<Materials>>(Materials{{.itemId = 73, .count = 12}, {.itemId = 74, .count = 8}});
    });

}  // namespace
}  // namespace army
