#include "protocol/general.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/item_cells.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

enum ButtonTag { kCloseTag = 1, kDemoteTag, kPreviousTag, kNextTag, kFirstGeneralTag = 1000 };
constexpr int kFailureBox = 1, kDecomposeZ = 60;
constexpr int kColumns = 4, kPerPage = 16, kFirstSpecialType = 6;
constexpr Colour kCaptionInk{255, 255, 176};

// Picks the general on whom a demotion item is to be used.
class CCGeneralDemoteDialog : public CCDialogUiExt<CCGeneralDemoteDialog> {
 public:
  CCGeneralDemoteDialog() {
    for (const Protocol::SGeneralInfo* general : GlobelValue::generalList) {
      const XmlRecord record = CCDataTools::getGeneralInfo(general->generalId);
      const XmlRecord skill = CCDataTools::getSkillInfo(general->skillId);
      if (record && skill && record.integer("type") < kFirstSpecialType)
        generals_.push_back(itemOf(*general, qualityColour(record.integer("qualityType")), skill));
    }
    pager_.setCount(generals_.size());
  }

  void OnInit() override {
    withFiles(this, {{"UI/a/a654.png", "UI/a/a660.png", "UI/a/a653.png", "UI/a/a669.png"}},
              &CCGeneralDemoteDialog::onResourceLoaded);
  }

  void onResourceLoaded(bool ok, int) {
    ok ? OnInitUi() : void(addConfirmDialogToScene(kFailureBox, gameText("download.texttext1"), true, 16));
  }

  void OnConfirmDialog(int id) override {
    if (id == kFailureBox) Close();
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
    if (tag == kDemoteTag) demote();
    if ((tag == kPreviousTag || tag == kNextTag) && pager_.turn(tag == kNextTag ? 1 : -1)) refreshPage();
    if (tag >= kFirstGeneralTag) updateGeneralPanel(tag - kFirstGeneralTag);
  }

 private:
  struct generalItem {
    int ident;
    std::string name, head;
    std::array<Run, 4> values;
  };

  static generalItem itemOf(const Protocol::SGeneralInfo& general, Colour quality, XmlRecord skill) {
    const int id = general.generalId;
    const std::string name = GeneralTools::getGeneralName(id);
    return {id,
            name,
            GeneralTools::getGeneralHeadIconPath(id),
            {{{name + " " + gameText("dialog.decompose.text3", general.level), quality},
              {strf("%u/%u", general.soldierCount, general.soldierMax)},
              {std::to_string(CCDataTools::getGeneralForce(general)), kCaptionInk},
              {skill.text("name"), quality}}}};
  }

  MenuItem* addButton(Menu* menu, const Button& look) {
    return ::button(menu, look, {this, &CCGeneralDemoteDialog::menuBtnCallback});
  }

  void OnInitUi() {
    const XmlRecord item = kindOfItem(jsonInt(m_json, "epDbId"));
    const int returnRate = item.integer("effectValue");
    Sprite* back = picture(this, "UI/a/a654.png", kScreenCentre);
    const Sprite* listFrame = picture(back, "UI/a/a653.png", {290, 210});
    label(back, item.text("name"), {back->width() / 2, back->height() - 15}, 20, kCaptionInk);
    Sprite* banner = picture(back, "UI/a/a669.png", {listFrame->width() / 2, 320});
    banner->setScale(0.8f);
    label(banner, "general.demote.text4", banner->contentSize().centre(), 20, kCaptionInk);
    label(back, gameText("general.demote.text5", returnRate), {280, 95}, 20);

    Menu* menu = addMenuTo(back, 50);
    picture(addButton(menu, {.looks = "c209", .at = {160, 42}, .tag = kPreviousTag}), "d724.png", {35, 35}, kCentre, 1);
    picture(addButton(menu, {.looks = "c209", .at = {425, 42}, .tag = kNextTag}), "d725.png", {35, 35}, kCentre, 1);
    addButton(menu, {"c47", gameText("general.demote.text6", returnRate), {650, 35}, kDemoteTag, 16, kCaptionInk});
    addButton(menu, {.looks = "c52", .at = back->contentSize().corner() - Vec{10, 10}, .tag = kCloseTag});
    picture(back, "d938.png", {295, 42});
    pageLabel_ = label(back, {}, {295, 42}, 16);
    names_ = addMenuTo(back, 50);

    card_ = picture(back, "d783.png", {655, 280});
    for (int row = 0; row < std::ssize(values_); ++row)
      values_[row] = createGeneralExtInfo({50, -25 - 40 * row}, strf("general.demote.text%d", 9 + row));
    refreshPage();
  }

  Label* createGeneralExtInfo(Vec at, const std::string& captionKey) {
    Sprite* plate = picture(card_, "UI/a/a660.png", at);
    label(plate, gameText(captionKey), {30, plate->height() / 2}, 14, {254, 254, 254});
    return label(plate, {}, {100, plate->height() / 2}, 14);
  }

  void refreshPage() {
    names_->removeAllChildren();
    selected_ = nullptr;
    pageLabel_->setText(pager_.text());
    for (int i = pager_.first(); i < pager_.end(); ++i) {
      const generalItem& general = generals_[i];
      const int place = i - pager_.first();
      const Vec at{80 + 142 * (place % kColumns), 285 - 50 * (place / kColumns)};
      addButton(names_, {"c203", general.name, at, kFirstGeneralTag + general.ident, 14, general.values[0].colour});
    }
    if (!generals_.empty()) updateGeneralPanel(generals_[pager_.first()].ident);
  }

  void updateGeneralPanel(int ident) {
    const auto found =
        std::find_if(generals_.begin(), generals_.end(), [&](auto& each) { return each.ident == ident; });
    Node* name = names_->childByTag(kFirstGeneralTag + ident);
    if (found == generals_.end() || !name || selected_ == &*found) return;
    selected_ = &*found;
    for (Node* old : {highlight_.get(), head_.get()}) {
      if (old) old->removeFromParent();
    }
    highlight_ = picture(name, "c203_2.png", name->contentSize().centre());
    highlight_->setColour({156, 136, 38});
    head_ = card_->add(iconOf(found->head), card_->contentSize().centre());
    head_->stretchTo({90, 90});
    for (size_t row = 0; row < values_.size(); ++row) {
      values_[row]->setText(found->values[row].text.str());
      values_[row]->setColour(found->values[row].colour);
    }
  }

  void demote() {
    if (!selected_) return;
    openWindow(
        "CCDecomposeGeneralDialog"_door,
        {.z = kDecomposeZ,
         .p = jsonOf({{"generalId", selected_->ident}, {"plain", false}, {"itemId", jsonInt(m_json, "epDbId")}})});
    Close();
  }

  std::vector<generalItem> generals_;
  const generalItem* selected_ = nullptr;
  Pager pager_{.per = kPerPage};
  Menu* names_ = nullptr;
  Sprite* card_ = nullptr;
  Label* pageLabel_ = nullptr;
  std::array<Label*, 4> values_{};
  Weak<Node> highlight_, head_;
};

// The veteran's demotion item has this key.
const Door kDoor = door<CCGeneralDemoteDialog>("CCGeneralDemoteDialog", R"({"epDbId": 35})");

}  // namespace
}  // namespace generals
