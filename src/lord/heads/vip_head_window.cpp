#include "config/lookups/master_lookups.h"
#include "config/xml_config.h"
#include "lord/colours.h"
#include "lord/heads/head_sheet.h"
#include "protocol/master.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/with_files.h"

namespace lord {
namespace {

constexpr int kQuestionZ = 60;

// The portraits for sale, by the VIP level that they need.
class CCVipHeadList : public HeadSheet {
 public:
  CCVipHeadList() { InitUi(); }

  void InitUi() {
    std::map<int, std::vector<XmlRecord>> byLevel;
    for (XmlRecord head : forSale()) byLevel[head.integer("level")].push_back(head);
    for (const auto& [level, heads] : byLevel) {
      createTittleSprite(level);
      for (int i = 0; i < std::ssize(heads); ++i) {
        if (MenuItem* item = createHeadButton(heads[i].text("icon"), heads[i].ident(), i, 110, 20))
          addPrice(item, heads[i]);
      }
      filled += 115 * rowsOf(heads.size());
    }
    finish();
  }

  static bool GetIsHeadOwned(u32 ident) {
    const auto& bought = GlobelValue::s_maseterheadportraitbought.headIds;
    return std::count(bought.begin(), bought.end(), ident);
  }

  void menuBtnCallback(Object* sender) override { mark(static_cast<Node*>(sender), {-10, -10}); }

  // Also while none is marked: the tap then says what is missing.
  bool mayBuy() const {
    const XmlRecord head = getSelectItemInfo();
    return !GetIsHeadOwned(head.ident()) && player::vip() >= head.integer("level");
  }

  XmlRecord getSelectItemInfo() const { return marked() ? forSale().byIdent(marked()->tag()) : XmlRecord(); }

 private:
  static XmlRecords forSale() {
    return config::table(XML_NAME::MajestyHead).children("Head").where("type", kSoldHeadType);
  }

  void createTittleSprite(int level) {
    Sprite* bar = addTitleBar();
    const Vec middle = bar->contentSize().centre();
    label(bar, gameText("master.system.text20", level), middle - Vec{90, 0}, 16, {255, 216, 0});
    label(bar, "master.system.text21", middle + Vec{20, 0}, 16, kStraw);
  }

  static void addPrice(MenuItem* item, XmlRecord head) {
    if (GetIsHeadOwned(head.ident())) return void(label(item, "master.system.text23", {40, -15}, 15));
    picture(item, "d1037.png", {40, -15}, kCentre, 1);
    picture(item, "d906.png", {15, -16}, kCentre, 1)->setScale(0.9f);
    Node* price = item->add(make<BitmapLabel>(head.text("cost"), "fonts/Arial_Yellow.fnt"), {45, -16}, 1);
    price->setScale(0.3f);
    price->setColour(kYellow);
  }
};

// The shop of portraits.
class CCVipHeadDialog : public ModalLayer {
  using Self = CCVipHeadDialog;

 public:
  CCVipHeadDialog() { withFiles(this, {{kHeadTitleBar, kHeadWindowBack}}, &Self::loadRes); }

  void loadRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame(kHeadWindowFrame);
    background->addChild(list_ = make<CCVipHeadList>(), 6);  // it has its own place
    button(addMenuTo(background, 10),
           {{"c232_1.png", "c232_2.png", "c232_3.png"},
            "master.system.text19",
            {background->width() / 2, 30},
            kNoTag,
            15,
            kParchment},
           {this, &Self::menuBuyCallBack})
        ->enableWhile({list_, &CCVipHeadList::mayBuy});
  }

  void menuBuyCallBack() {
    const XmlRecord head = list_->getSelectItemInfo();
    if (!head) return toast("master.system.text8");
    spend(this, {.price = [head] { return head.integer("cost"); },
                 .pay =
                     [this, head] {
                       // He may have come here before the game knew which ones he owns.
                       if (CCVipHeadList::GetIsHeadOwned(head.ident())) return;
                       ask(this, Protocol::Packet_C2S_MasterBuyHeadPortrait::of(head.ident()), &Self::BuyHeadPortrait);
                     },
                 .box = {.text = gameText("master.system.text22", head.text("cost")), .z = kQuestionZ},
                 .lackText = "rich.label.goldNotEnough"});
  }

  void BuyHeadPortrait(float) {
    if (!take<Protocol::Packet_S2C_MasterImgBuy>(this)) return;
    openWindow("CCMasterHeadDialog", {.z = kHeadWindowZ});
    removeFromParent();
  }

 private:
  CCVipHeadList* list_ = nullptr;
};

const Door kDoor = door<CCVipHeadDialog>("CCVipHeadDialog");

}  // namespace
}  // namespace lord
