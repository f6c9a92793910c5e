#include "config/xml_config.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace army {
namespace {

// The rules of the military office.
class CMilitaryRuleLayer : public PBDialogBaseEX<CMilitaryRuleLayer> {
 public:
  void addDownloadFiles() override { withFiles(this, {{"UI/a/a661.png"}}, &PBDialogBase::resCheck); }

  void initUI() override {
    addBackGround("UI/a/a661.png", true, true);
    auto* view = m_pBackground->add(PBScrollView::create({560, 340}), {10, 30});
    view->setDirection(ScrollView::kVertical);
    for (XmlRecord rule : config::table(XML_NAME::EliteForceRuleText).children("SimpleText")) {
      view->addBottomContent(labelOf(rule.content(), 18, kWhite, {560, 0, Align::Left}));
    }
    view->scrollToStart();
  }
};

const Door kDoor = door<CMilitaryRuleLayer>("CMilitaryRuleLayer");

}  // namespace
}  // namespace army
