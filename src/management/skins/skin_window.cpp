#include "protocol/activity_schedule.h"
#include "protocol/area.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace management {
namespace {

constexpr int kForSale = 4, kOfActivity = 7;  // kinds of skin
constexpr int kZ = 200;
constexpr Colour kYellow{255, 255, 0};

// The terms of a skin that is sold for a time.
struct CCCityShapeInfo {
  int costGold = 0;
  i64 endTime = 0;
  std::string rewardText;  // lines that end in ";"
};

// The looks of the player's city on the area map: to wear, take off and buy.
class CCCityShapeChange : public ModalLayer {
 public:
  CCCityShapeChange()
      : ModalLayer({.back = "UI/a/a114.png", .title = "city.shape.text1", .titleAt = Vec{400, 443}, .titleSize = 24}) {
    static constexpr Piece kLayout[] = {
        label("city.shape.text2", {270, 403}, 16, kCream),
        label("city.shape.text3", {640, 403}, 16, kCream),
        label("city.shape.text4", {535, 145}, 16, kCream, kLeft),
    };
    add(resources().spriteWithFile("UI/a/a514.png"), {270, 220});
    add(resources().spriteWithFile("UI/a/a515.png"), {640, 220});
    add(resources().spriteWithFile("UI/a/a516.png"), {640, 243});
    addPieces(this, kLayout);
    status_ = label(this, {}, {640, 365}, 18, {102, 255, 255});
    description_ = textBlock(this, {}, {535, 340}, 18, kYellow, {210, 0, Align::Left}, kTopLeft);
    value_ = label(this, {}, {535, 125}, 16, kCream, kLeft);
    end_ = add(make<Node>(), {}, kLabelZ);
    use_ = addAction("city.shape.text7", 1, [this] { wear(selected_); });
    revert_ = addAction("city.shape.text8", 2, [this] { wear(0); });
    buy_ = addAction("city.shape.text9", 3, [this] { offer(); });
    if (GlobelValue::s_cityShapeActivityState) readOffers(parseJson(GlobelValue::s_cityShapeActivityInfo.content));
    askThen(this, Packet_C2S_CitySkinInfo(), [this] { waitInfo(); }, {.layer = true});
  }

 private:
  MenuItem* addAction(const char* caption, int tag, std::function<void()> tap) {
    MenuItem* item = button(menu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, caption, {640, 60}, tag, 18, kCream},
                            {this, [tap] { tap(); }});
    item->setVisible(false);
    return item;
  }

  void readOffers(const Json::Value& offers) {
    if (!offers.isObject()) return;
    for (const std::string& id : offers.getMemberNames()) {
      const Json::Value& terms = offers[id];
      if (!terms.isObject()) continue;
      CCCityShapeInfo info{jsonInt(terms, "cost_gold"), jsonInt(terms, "keep_time"), ""};
      for (const std::string& type : terms.getMemberNames()) {
        if (type == "cost_gold" || type == "keep_time") continue;
        const int amount = jsonInt(terms, type);
        info.rewardText += gameText(
            "city.shape.text12", CCDataTools::getRewardIconPathAndNameAndCount(config::toInt(type), amount)[1], amount);
      }
      infos_.emplace(config::toInt(id), info);
    }
  }

  void waitInfo() {
    for (const std::string& entry : CCDataTools::mySplit(GlobelValue::s_citySkinInfo.owned, ',')) {
      const auto parts = CCDataTools::mySplit(entry, ';');
      owned_.insert(config::toInt(entry));
      if (parts.size() == 2) infos_[config::toInt(entry)].endTime = config::toInt(parts[1]);
    }
    inUse_ = GlobelValue::s_citySkinInfo.skinId;
    const XmlRecords skins = CCDataTools::getCityShapes().whereIf([this](XmlRecord skin) {
      const int kind = skin.integer("type");
      return (kind != kForSale && kind != kOfActivity) || GlobelValue::s_cityShapeActivityState ||
             owned_.contains(skin.ident());
    });
    ListView* view = list(this, {.pos = {40, 43},
                                 .view = {470, 335},
                                 .grid = {3, 160, 180, 70, 88},
                                 .count = skins.count(),
                                 .mark = nullptr,
                                 .disableChosen = true,
                                 .pickFirst = false,
                                 .cell = [skins](int i) { return cellOf(skins[i]); },
                                 .picked = [this, skins](int i) { updateInfo(skins[i].ident()); }});
    for (int i = 0; i < skins.count(); ++i) {
      if (skins[i].ident() == inUse_) view->pick(i);
    }
  }

  static Node* cellOf(XmlRecord skin) {
    MenuItem* cell = button(nullptr, {.looks = {"c271_1.png", "c271_2.png", "c271_2.png"}}, {});
    const float middle = cell->width() / 2;
    cell->add(resources().spriteWithFile("Image/AreaMap2/" + skin.text("file") + "_1.png"),
              {middle, cell->height() / 2 + 20}, 1)
        ->setScale(0.7f);
    label(cell, skin.text("name"), {middle, 18}, 18, {255, 255, 152});
    return cell;
  }

  void updateInfo(int id) {
    selected_ = id;
    const XmlRecord skin = CCDataTools::getCityShapes().byIdent(id);
    const bool owned = owned_.contains(id), forSale = skin.integer("type") == kForSale;
    std::string gains = "\n" + infos_[id].rewardText;
    CCDataTools::replaceStr(gains, ";", "\n");
    status_->setText(gameText(owned ? "city.shape.text6" : "city.shape.text5"));
    description_->setText(forSale ? gameText("city.shape.text10", gains) : skin.text("explain"));
    description_->setColour(forSale ? kCream : kYellow);
    value_->setText(forSale ? gameText("city.shape.text13", infos_[id].costGold)
                            : gameText("city.shape.text.id" + std::to_string(id)));
    revert_->setVisible(owned && id == inUse_);
    buy_->setVisible(!owned && forSale);
    use_->setVisible(!revert_->visible() && !buy_->visible());
    use_->setEnabled(owned);
    end_->removeAllChildren();
    if (owned && forSale) showEnd(infos_[id].endTime);
  }

  // A skin that has already ended by this clock stays at 0: a new list would bring the same again.
  void showEnd(i64 endTime) {
    label(end_, "city.shape.text11", {535, 183}, 16, kCream, kLeft);
    const auto left = [endTime] { return std::max<i64>(0, endTime - now()); };
    countdown(label(end_, {}, {535, 163}, 16, kCream, kLeft), left, clockText, [this, runs = left() > 0] {
      if (!runs) return;
      runningScene()->addChild(make<CCCityShapeChange>(), kZ);
      removeFromParent();
    });
  }

  void wear(int id) {
    const auto worn = [this, id] {
      inUse_ = id;
      updateInfo(selected_);
      Answers::shared().raise(Packet_S2C_AreaPartInfo::kId);  // the map draws its cities anew
    };
    askThen(this, Packet_C2S_CitySkinSelect::of(id), worn, {.layer = true});
  }

  void offer() {
    const int price = infos_[selected_].costGold;
    if (player::gold() < price) return toast("dialog.ancientCity.text67");
    const auto buy = [this, id = selected_](bool) {
      askThen(this, Packet_C2S_CitySkinCost::of(id), [this] { waitCitySkinAdd(); }, {.layer = true});
    };
    question(this, {.text = gameText("city.shape.text14", price), .form = Question::Line, .z = 1024, .yes = buy});
  }

  void waitCitySkinAdd() {
    const int id = GlobelValue::s_citySkinAdd.skinId;
    infos_[id].endTime = GlobelValue::s_citySkinAdd.endTime;
    owned_.insert(id);
    toast("city.shape.text15", kToastGreen);
    for (const std::string& gain : CCDataTools::mySplit(infos_[id].rewardText, ';')) {
      toast(gameText("city.shape.text16", gain), kToastGreen);
    }
    updateInfo(selected_);
  }

  std::map<int, CCCityShapeInfo> infos_;
  std::set<int> owned_;
  int inUse_ = 0, selected_ = 0;  // 0 is the plain city
  Label *status_, *description_, *value_;
  Node* end_;
  MenuItem *use_, *revert_, *buy_;
};

const Door kDoor = door<CCCityShapeChange>("CCCityShapeChange");

}  // namespace
}  // namespace management
