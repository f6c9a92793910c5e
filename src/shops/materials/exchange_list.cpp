#include "protocol/shop.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"
#include "shops/materials/stocks.h"
#include "shops/parts.h"
#include "state/answers.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/door_names.h"
#include "ui/kit/with_files.h"

namespace shops {
namespace {

enum Tag { kClose = 1, kMaterialTab = 3, kExchange = 4, kIronTab = 5, kMarker = 666 };
constexpr int kStonesExchangedAnswer = Protocol::Packet_S2C_Materials_DeityStones_Exchange::kId;
constexpr float kRowHeight = 135;

// The conversions on offer, two a row.
class ExchangeView : public CCDialogViewUiExt {
 public:
  ExchangeView(bool materials, int former, Callback<int> chosen)
      : materials_(materials), former_(former), chosen_(std::move(chosen)) {}

  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode, 50);
    const XmlRecords records = CCDataTools::getMaterialExchangeInfo(materials_);
    for (int i = 0; i < records.count(); ++i)
      addCell(menu, records[i], {193 + 370 * (i % 2), -25 - kRowHeight * (i / 2)});
    extent += kRowHeight * ((records.count() + 1) / 2);
    const bool still =
        std::any_of(markers_.begin(), markers_.end(), [this](auto& each) { return each.first == former_; });
    OnClick(still ? former_ : records.first().ident());
  }

  void OnClick(int tag) override {
    for (const auto& [ident, marker] : markers_) marker->setVisible(ident == tag);
    chosen_(tag);
  }

 private:
  void addCell(Menu* menu, XmlRecord record, Vec at) {
    Node* cell = button(menu, {.looks = "UI/a/a812.png", .at = at, .tag = record.ident()}, getHandler());
    Sprite* marker = cell->add(spriteOf("UI/a/a812_1.png"), cell->contentSize().centre(), 0, kMarker);
    marker->setScaleY(0.88f);
    markers_.emplace_back(record.ident(), marker);

    Sprite* plate = picture(cell, "UI/a/a813.png", {cell->width() / 2, 80});
    label(plate, gameText("material.exchange.text3") + record.text("scale") + ":1", plate->contentSize().centre(), 16,
          kBrightGreen);
    picture(cell, "d1025.png", {cell->width() / 2, 50});
    const Stock given = Stock::given(record, materials_), received = Stock::received(record, materials_);
    given.addTo(cell, {70, 75}, given.shortAmount);
    received.addTo(cell, {300, 75}, received.shortAmount);
  }

  bool materials_;
  int former_;  // chosen before the list was made anew
  Callback<int> chosen_;
  std::vector<std::pair<int, Node*>> markers_;
};

// Lists what can be converted into what, and opens the chosen conversion.
template <class Self, bool Materials>
class ExchangeList : public CCDialogUiExt<Self> {
 public:
  void OnInit() override { withFiles(this, {{"UI/a/a641.png"}}, &ExchangeList::onResourceLoaded); }

  void onResourceLoaded(bool ok, int) { ok ? OnInitUI() : this->Close(); }

  void OnInitUI() {
    if (Materials) {
      this->AddCmdIdObserver(Protocol::Packet_S2C_LoadRewardGeneralResourceInfo::kId);
    } else {
      this->AddCmdIdObserver(Protocol::Packet_S2C_MaterialsDeityStonesInfo::kId, kStonesExchangedAnswer);
    }
    this->m_pMaskLayer->setVisible(false);
    Sprite* back = picture(this, "UI/a/a811.png", kScreenCentre);
    const float width = back->width();
    Menu* menu = addMenuTo(back, 50);
    const Button buttons[] = {
        {"c52", {}, {width - 11, back->height() - 18}, kClose},
        {Materials ? "c201" : "c200", "superbusiness.materialExchange", {70, 423}, kMaterialTab, 20, kStraw},
        {"c281", "material.exchange.text2", {width / 2, 35}, kExchange, 20, kStraw},
        {Materials ? "c200" : "c201", "superbusiness.yuntieExchange", {175, 423}, kIronTab, 20, kStraw},
    };
    for (const Button& each : buttons) button(menu, each, this->getHandler())->setEnabled(each.tag != kOwnTab);
    picture(back, "UI/a/a811_1.png", {width / 2, 35});
    Sprite* header = picture(back, "UI/a/a641.png", {width / 2, 390});
    label(header, "material.exchange.text1", header->contentSize().centre(), 16, kHeading);
  }

  void OnInitScrollView(std::vector<DialogCore::InitViewStu>& views) override {
    const int former = jsonInt(this->m_json, "clickIndex");
    const Callback<int> chosen{this, [this](int ident) { this->m_json["clickIndex"] = ident; }};
    views.push_back({.bRestoreOffset = true,
                     .pos = {28, 83},
                     .size = {740, 300},
                     .pView = make<ExchangeView>(Materials, former, chosen)});
  }

  void OnClick(int tag) override {
    const int z = this->z();
    if (tag == kExchange) openExchange(jsonInt(this->m_json, "clickIndex"));
    if (tag == kClose || tag == kOtherTab) this->Close();
    if (tag == kOtherTab)
      openWindow(Materials ? "CCYunTieExchangeDialog"_door : "CCMaterialExchangeDialog"_door, {.z = z});
  }

  bool OnCmdIdObserver(int id) override {
    Answers::clear(id);
    if (id != kStonesExchangedAnswer) this->RefreshView(0);
    return true;
  }

 private:
  static constexpr int kOwnTab = Materials ? kMaterialTab : kIronTab;
  static constexpr int kOtherTab = Materials ? kIronTab : kMaterialTab;

  static bool isEnoughBuy(int ident) {
    const XmlRecord record = CCDataTools::getSingleMaterialExchangeInfo(ident, false);
    return record && CCDataTools::getDeityStonesNumById(record.integer("displace")) >= record.integer("scale");
  }

  void openExchange(int ident) {
    if (!Materials && !isEnoughBuy(ident)) return toast("shenshi.exchange.notenough");
    openWindow(Materials ? "CCMaterialSingleExchangeDialog"_door : "CCYunTieSingleExchangeDialog"_door,
               {.z = this->z(), .p = jsonOf({{"clickIndex", ident}})});
  }
};

class CCMaterialExchangeDialog : public ExchangeList<CCMaterialExchangeDialog, true> {};
class CCYunTieExchangeDialog : public ExchangeList<CCYunTieExchangeDialog, false> {};

const Door kMaterials = door<CCMaterialExchangeDialog>("CCMaterialExchangeDialog");
const Door kIron = door<CCYunTieExchangeDialog>("CCYunTieExchangeDialog");

}  // namespace
}  // namespace shops
