#include "generals/tavern/general_table.h"
#include "protocol/general.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

using Protocol::SGeneralInfo;

namespace generals {
namespace {

constexpr size_t kMostChosen = 5;
constexpr int kTickTag = 10240000, kHighlightTag = 10240001;

constexpr GeneralTable kTable{
    .header = "UI/a/a621_01.png",
    .oddRow = "UI/a/a621_02.png",
    .evenRow = "UI/a/a621_03.png",
    .highlight = "UI/a/a621_04.png",
    .middle = 285,
    .noticeY = 80,
    .captionX = {95, 165, 240, 320, 400, 500},
    .valueX = {80, 165, 240, 320, 415, 500},
};

// All the player's generals, with a tick on those who are chosen.
class CCAutoTavernGeneralList : public Node {
 public:
  // `choose` says whether it has taken the general.
  explicit CCAutoTavernGeneralList(std::function<bool(int)> choose) : choose_(std::move(choose)) {
    List spec = kTable.list();
    spec.count = GlobelValue::generalList.size();
    spec.cell = [this](int i) { return createListBoxItem(*GlobelValue::generalList[i], i); };
    list(this, spec);
  }

  void resetGeneralItemTag(int generalId) {
    const auto row = rows_.find(generalId);
    if (row == rows_.end()) return;
    row->second->childByTag(kTickTag)->setVisible(false);
    row->second->childByTag(kHighlightTag)->setVisible(false);
  }

 private:
  static bool checkGeneralItemState(int generalId) {
    return holds(GlobelValue::s_autoTavernConfigInfo.generalList, generalId);
  }

  MenuItem* createListBoxItem(const SGeneralInfo& general, int index) {
    MenuItem* row = kTable.row(general, index % 2 == 1, {0, 255, 0});
    row->setCallback({this, &CCAutoTavernGeneralList::clickItemCallBack});
    for (const PointKind& kind : kPointKinds)
      row->child<Label>(kind.effect)->setText("(+" + std::to_string(kind.added(general)) + ")");
    const Vec box{20, row->height() / 2};
    picture(row, "c206_1.png", box, kCentre, 1)->setScale(0.7f);
    row->add(spriteOf("d603.png"), box, 2, kTickTag)->setVisible(checkGeneralItemState(row->tag()));
    row->add(spriteOf(kTable.highlight), row->contentSize().centre(), 1, kHighlightTag)->setVisible(false);
    return rows_[row->tag()] = row;
  }

  void clickItemCallBack(Object* sender) {
    auto* touched = static_cast<Node*>(sender);
    if (!choose_(touched->tag())) return;
    for (const auto& [id, row] : rows_) row->childByTag(kHighlightTag)->setVisible(row == touched);
    touched->childByTag(kTickTag)->setVisible(true);
  }

  std::function<bool(int)> choose_;
  std::map<int, MenuItem*> rows_;
};

// Chooses the generals who get the points of the automatic run, in order of preference.
class CCAutoTavernGrantDialog : public ModalLayer {
 public:
  explicit CCAutoTavernGrantDialog(Callback<> saved) : ModalLayer(GeneralTable::frame()), saved_(std::move(saved)) {
    using Self = CCAutoTavernGrantDialog;
    static constexpr Piece kLayout[] = {
        picture("UI/a/a620.png", {400, 405}),
        label("dialog.tavern.text13", {400, 405}, 16).boxed(600, 60),
        picture("UI/a/a619.png", {675, 245}),
        button("c47", "dialog.tavern.text11", {320, 30}, calls<&Self::SaveAndClose>).font(18, kTavernCaption),
        button({"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.tavern.text12", {480, 30}, calls<&Self::removeSelected>)
            .font(18, kTavernCaption)
            .enabledWhile(asks<&Self::hasSelected>),
    };
    addPieces(this, kLayout, {.menu = menu});
    kTable.addHeadings(this);
    list_ = add(make<CCAutoTavernGeneralList>([this](int id) { return addHeroFromList(id); }), {}, 2);
    for (int id : GlobelValue::s_autoTavernConfigInfo.generalList) addHeroFromList(id);
  }

  void menuCloseCallback(Object*) override { SaveAndClose(); }

  void SaveAndClose() {
    resetSelectHero();
    GlobelValue::sendGameConfig();
    saved_();
    removeFromParent();
  }

 private:
  bool hasSelected() const { return selected_; }

  bool addHeroFromList(int generalId) {
    if (chosen_.size() >= kMostChosen) {
      toast("dialog.tavern.text15");
      return false;
    }
    if (std::any_of(chosen_.begin(), chosen_.end(), [&](Node* item) { return item->tag() == generalId; })) return false;
    chosen_.push_back(createSelectHeroItem(generalId));
    resetHeroVectorPoint();
    return true;
  }

  MenuItem* createSelectHeroItem(int generalId) {
    const std::string name = CCDataTools::getGeneralInfo(generalId).text("name");
    MenuItem* item = button(menu, {{"c225_1.png", "c225_2.png", "c225_2.png"}, name, {}, generalId, 18, kTavernCaption},
                            {this, &CCAutoTavernGrantDialog::clickRightMenuCallback});
    item->enableWhile({this, [this, item] { return item != selected_; }});
    return item;
  }

  void resetHeroVectorPoint() {
    for (int i = 0; i < std::ssize(chosen_); ++i) chosen_[i]->setPosition({690, 340 - 48 * i});
  }

  void clickRightMenuCallback(Object* sender) { selected_ = static_cast<MenuItem*>(sender); }

  void removeSelected() {
    MenuItem* item = std::exchange(selected_, nullptr);
    std::erase(chosen_, item);
    list_->resetGeneralItemTag(item->tag());
    item->removeFromParent();
    resetHeroVectorPoint();
    toast("dialog.tavern.text29", kToastGreen);
  }

  void resetSelectHero() const {
    std::vector<i32>& ids = GlobelValue::s_autoTavernConfigInfo.generalList;
    ids.clear();
    for (const MenuItem* item : chosen_) ids.push_back(item->tag());
  }

  Callback<> saved_;
  std::vector<MenuItem*> chosen_;
  MenuItem* selected_ = nullptr;
  CCAutoTavernGeneralList* list_;
};

// A Callback<> that the opening carries runs after saving.
const Door kDoor = door("CCAutoTavernGrantDialog", [](const Open& o) -> Node* {
  const auto* saved = o.carried<Callback<>>();
  return make<CCAutoTavernGrantDialog>(saved ? *saved : Callback<>());
});

}  // namespace
}  // namespace generals
