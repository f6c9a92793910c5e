#include "config/xml_config.h"
#include "generals/tavern/tavern_page.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"
#include "ui/widgets/text_input.h"

namespace generals {
namespace {

constexpr int kLookTag = 20000, kDrinkTag = 20001, kGeneralsTag = 10000, kAllNpcsTag = 10001, kSpecialTag = 30001;
constexpr int kNoticeZ = 160, kQuestionZ = 2048;
constexpr int kMostTurns = 999, kAttributeNpcs = 5;

Protocol::AutoTavernConfig& settings() { return GlobelValue::s_autoTavernConfigInfo; }

// The form within the settings: whom to talk to, who gets the points, and for how many turns.
class CCAutoTavernContentDialog : public CCScrollViewFix {
 public:
  // `done` gets the turns to run, 0 for none.
  explicit CCAutoTavernContentDialog(Callback<int> done) : CCScrollViewFix({390, 320}), done_(std::move(done)) {
    using Self = CCAutoTavernContentDialog;
    static constexpr Piece kLayout[] = {
        label("dialog.tavern.text21", {200, 295}, 16, {255, 0, 0}).boxed(350, 80, Align::Left),
        picture("UI/a/a628.png", {195, 238}),
        label("dialog.tavern.text19", {195, 238}, 16, kTavernCaption),
        label("dialog.tavern.text20", {200, 208}, 16).boxed(350, 20),
        picture("UI/a/a618.png", {195, 172}),
        label("dialog.tavern.text22_1", {200, 65}, 16).boxed(350, 80, Align::Left),
        button("c47", "wifeandson.onekeysendgift.text4", {-60, 60}, calls<&Self::onStart>).font(18, kTavernCaption),
        button("c48", "wifeandson.onekeysendgift.text5", {60, 60}, calls<&Self::onCancel>).font(18, kTavernCaption),
        button("c47", "dialog.tavern.text23", {80, 300}, calls<&Self::onGenerals>).font(18, kTavernCaption),
    };
    setDirection(kVertical);
    setContentSize({390, 620});
    menu_ = listMenu(container());
    menu_->setPosition({195, 60});
    addPieces(container(), kLayout, {.owner = this, .menu = menu_});
    addChoices();

    turns_ = add(make<TextFieldTTFDefaultTest>(20, ""), {}, 2);
    turns_->setIsOnlyNum(true);
    turns_->setTextCount(10);
    turns_->field()->setColour({198, 195, 117});
    turns_->place({195, 172}, kCentre, {120, 157, 150, 30});

    names_ = add(make<Node>(), {});
    setSelectTag();
    createGeneralNameList();
    scrollToStart();
  }

  void resetConfigInfo() const {
    settings().isDrink = drink_->ticked() || !look_->ticked();
    settings().isGeneral = generals_->ticked();
    settings().isNpc = allNpcs_->ticked();
    settings().isSpecialGeneral = special_->ticked();
    for (const TickBox* npc : npcs_) {  // the assistant knows others, too
      std::erase(settings().npcList, npc->tag());
      if (npc->ticked()) settings().npcList.push_back(npc->tag());
    }
  }

  void createGeneralNameList() {
    constexpr Vec kPlaces[] = {{260, 530}, {360, 530}, {260, 490}, {360, 490}, {260, 450}};
    names_->removeAllChildren();
    const std::vector<i32>& ids = settings().generalList;
    for (size_t i = 0; i < std::min(ids.size(), std::size(kPlaces)); ++i) {
      if (!roster::findListed(ids[i])) continue;
      textBlock(names_, strf("%d.", int(i) + 1) + GeneralTools::getGeneralName(ids[i]), kPlaces[i], 16, kWhite,
                {150, 20, Align::Left});
    }
  }

 private:
  void addChoices() {
    look_ = createSelectItem(kLookTag, 535, "dialog.tavern.text39");
    drink_ = createSelectItem(kDrinkTag, 505, "dialog.tavern.text40");
    generals_ = createSelectItem(kGeneralsTag, 475, "dialog.tavern.text17");
    allNpcs_ = createSelectItem(kAllNpcsTag, 445, "dialog.tavern.text18");
    for (XmlRecord npc : config::table(XML_NAME::NPCDialog150).children("Dialog").where("npcType", kAttributeNpc))
      npcs_.push_back(createSelectItem(npc.ident(), 415 - 30 * int(npcs_.size()), npc.text("name")));
    special_ = createSelectItem(kSpecialTag, 265, "dialog.tavern.text18_1");
  }

  TickBox* createSelectItem(int tag, float y, const Text& caption) {
    auto* box = make<TickBox>(false, TapCallback(this, &CCAutoTavernContentDialog::itemCallBack));
    menu_->add(box, {-170, y}, 0, tag)->setScale(0.7f);
    textBlock(box, caption, {150, box->height() / 2}, 23, kTavernCaption, {200, 23, Align::Left});
    return box;
  }

  void setSelectTag() {
    look_->setTicked(!settings().isDrink);
    drink_->setTicked(settings().isDrink);
    generals_->setTicked(settings().isGeneral);
    allNpcs_->setTicked(settings().isNpc);
    special_->setTicked(settings().isSpecialGeneral);
    for (TickBox* npc : npcs_) npc->setTicked(holds(settings().npcList, npc->tag()));
  }

  void itemCallBack(Object* sender) {
    if (sender == allNpcs_) {
      for (TickBox* npc : npcs_) npc->setTicked(allNpcs_->ticked());
    } else if (sender == look_ || sender == drink_) {
      (sender == look_ ? drink_ : look_)->setTicked(false);
    } else if (sender != special_) {
      const auto leading = std::find_if_not(npcs_.begin(), npcs_.end(), std::mem_fn(&TickBox::ticked)) - npcs_.begin();
      if (leading <= kAttributeNpcs) allNpcs_->setTicked(leading == kAttributeNpcs);
    }
  }

  // A run that talks to nobody would bring in new visitors until the gold is gone.
  bool wantsAnybody() const {
    return generals_->ticked() || special_->ticked() ||
           std::any_of(npcs_.begin(), npcs_.end(), std::mem_fn(&TickBox::ticked));
  }

  void onStart() {
    const int turns = turns_->number();
    if (turns_->text().empty()) return void(notice("dialog.tavern.text27", kNoticeZ));
    if (turns < 1 || turns > kMostTurns) return void(notice("wifeandson.timewarring", kNoticeZ));
    if (settings().generalList.empty()) return toast("dialog.tavern.text31");
    if (!wantsAnybody()) return toast("dialog.tavern.text32");
    m_tavernNum = turns;
    question(this, {.text = GlobelValue::g_tavernActivityState ? "dialog.tavern.text36" : "dialog.tavern.text28",
                    .z = kQuestionZ,
                    .yes = [this](bool) { done_(m_tavernNum); }});
  }

  void onCancel() { done_(0); }

  void onGenerals() {
    Boxed<Callback<>> saved({this, &CCAutoTavernContentDialog::createGeneralNameList});
    openWindow("CCAutoTavernGrantDialog", {.z = CCTarvernDialog::kDialogZ, .with = &saved});
  }

  Callback<int> done_;
  Menu* menu_;
  TickBox *look_, *drink_, *generals_, *allNpcs_, *special_;
  std::vector<TickBox*> npcs_;
  TextFieldTTFDefaultTest* turns_;
  Node* names_;
  int m_tavernNum = 0;
};

// The settings of the automatic run. Every way out saves them.
class CCAutoTavernDialog : public ModalLayer {
 public:
  explicit CCAutoTavernDialog(CCTarvernDialog* owner)
      : ModalLayer({.back = "UI/a/a617.png", .close = "c272", .closeInset = 0}), owner_(owner) {
    label(background, "dialog.tavern.text16", {background->width() / 2, background->height() - 10}, 18, kTavernCaption);
    content_ =
        add(make<CCAutoTavernContentDialog>(Callback<int>(this, &CCAutoTavernDialog::closeCallBack)), {210, 72}, 2);
  }

  void menuCloseCallback(Object*) override { closeCallBack(0); }

  void closeCallBack(int turns) {
    settings().count = turns;
    content_->resetConfigInfo();
    GlobelValue::sendGameConfig();
    if (turns > 0 && owner_) owner_->autoTalkWithNPCExt();
    removeFromParent();
  }

 private:
  Weak<CCTarvernDialog> owner_;
  CCAutoTavernContentDialog* content_;
};

const Door kDoor =
    door("CCAutoTavernDialog", [](const Open& o) -> Node* { return make<CCAutoTavernDialog>(tavernOf(o)); });

}  // namespace
}  // namespace generals
