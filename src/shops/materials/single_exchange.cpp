#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "protocol/training.h"
#include "shops/materials/stocks.h"
#include "shops/parts.h"
#include "state/answers.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"

using namespace Protocol;

namespace shops {
namespace {

enum Tag { kExchange = 1, kCancel = 2 };
constexpr int kOnHandle = 666, kBesideHandle = -1;
constexpr int kMaterialsAnswer = Packet_S2C_LoadRewardGeneralResourceInfo::kId,
              kNewItemAnswer = Packet_S2C_AddNewEquipment::kId;
constexpr int kMaterialScale = 2;  // whatever the record says
constexpr Vec kHandleStart{150, 170};

// A slider for how much of one stock is turned into another.
template <class Self, bool Materials>
class SingleExchange : public CCDialogUiExt<Self> {
 public:
  void OnInit() override {
    this->AddCmdIdObserver(Materials ? kMaterialsAnswer : kNewItemAnswer);
    Sprite* back = picture(this, "UI/a/a224.png", kScreenCentre);
    const float middle = back->width() / 2;
    label(back, "material.exchange.text2", {middle, back->height() - 10}, 16, kHeading);
    const XmlRecord record = CCDataTools::getSingleMaterialExchangeInfo(jsonInt(this->m_json, "clickIndex"), Materials);
    if (!record) return this->Close();

    ident_ = record.ident();
    scale_ = Materials ? kMaterialScale : record.integer("scale");
    given_ = Stock::given(record, Materials);
    received_ = Stock::received(record, Materials);
    given_.addTo(back, {middle - 150, 155}, std::to_string(given_.amount));
    received_.addTo(back, {middle + 150, 155}, std::to_string(received_.amount));
    if (given_.known && received_.known && !(given_.name + received_.name).empty()) {
      Sprite* plate = picture(back, "UI/a/a813.png", {middle, 135});
      line_ = label(plate, {}, plate->contentSize().centre(), 15, kBrightGreen);
    }

    Sprite* track = picture(back, "b51_1.png", {middle, kHandleStart.y});
    fill_ = picture(track, "b51_2.png", {9, track->height() / 2}, kLeft);
    handle_ = picture(back, "d1027.png", kHandleStart);
    Menu* menu = addMenuTo(back, 50);
    button(menu,
           {{"c207_1.png", "c207_2.png", "c47_3.png"},
            "material.exchange.text2",
            {middle - 80, 40},
            kExchange,
            20,
            kStraw},
           this->getHandler())
        ->enableWhile({this, [this] { return count_ > 0; }});
    button(menu, {"c207", "material.exchange.text6", {middle + 80, 40}, kCancel, 20, kStraw}, this->getHandler());
    Materials ? updatePress(kHandleStart) : setMaxNum();
  }

  int OnDragBegin(Vec point) override {
    return handle_ && handle_->containsWorldPoint(point) ? kOnHandle : kBesideHandle;
  }

  void OnDraging(int dragId, Vec point) override {
    if (dragId == kOnHandle) updatePress(handle_->parent()->fromWorld(point));
  }

  void OnClick(int tag) override {
    if (tag == kExchange) send();
    this->Close();
  }

  bool OnCmdIdObserver(int) override {
    this->Close();
    return true;
  }

 private:
  void updatePress(Vec point) {
    const double ratio = std::clamp<double>((point.x - kHandleStart.x) / std::max(fill_->width(), 1.f), 0, 1);
    showRatio(ratio);
    updateExchangeNum(i64(given_.amount * ratio));
  }

  void setMaxNum() {
    updateExchangeNum(given_.amount);
    showRatio(given_.amount > 0 ? double(count_ * scale_) / given_.amount : 0);
  }

  void showRatio(float ratio) {
    handle_->setX(kHandleStart.x + fill_->width() * ratio);
    fill_->setScaleX(ratio);
  }

  void updateExchangeNum(i64 amount) {
    if (!line_) return;
    count_ = scale_ > 0 ? amount / scale_ : 0;
    line_->setText(gameText("material.exchange.text5", count_ * scale_, given_.name, count_, received_.name));
  }

  void send() {
    const i64 count = std::exchange(count_, 0);  // the window stays for one more frame
    if (Materials) {
      Packet_C2S_EpiphanyMaterialExchange::of(ident_, count).send();
    } else {
      Answers::clear(Packet_S2C_Materials_DeityStones_Exchange::kId);
      Packet_C2S_Exchanges_DeityStones::of(ident_, count).send();
    }
  }

  Stock given_, received_;
  Sprite *handle_ = nullptr, *fill_ = nullptr;
  Label* line_ = nullptr;
  int ident_ = 0;
  i64 scale_ = 0, count_ = 0;
};

class CCMaterialSingleExchangeDialog : public SingleExchange<CCMaterialSingleExchangeDialog, true> {};
class CCYunTieSingleExchangeDialog : public SingleExchange<CCYunTieSingleExchangeDialog, false> {};

const Door kMaterials = door<CCMaterialSingleExchangeDialog>("CCMaterialSingleExchangeDialog", R"({"clickIndex": 1})");
const Door kIron = door<CCYunTieSingleExchangeDialog>("CCYunTieSingleExchangeDialog", R"({"clickIndex": 1})");

}  // namespace
}  // namespace shops
