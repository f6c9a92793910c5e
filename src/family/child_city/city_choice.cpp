#include "family/child_city/city_choice.h"

#include "protocol/requests/family.h"
#include "ui/kit/follow.h"

namespace family {
namespace {

constexpr u32 kOfferAnswer = Protocol::Packet_S2C_RedChildCityInfo::kId,
              kCityStateAnswer = Protocol::Packet_S2C_RedChildInfoReturn::kId;
enum ButtonTag { kGoTag, kRefreshTag, kEnterTag };
constexpr int kMostCities = 3, kRareQuality = 3, kRefreshPrice = 200;
constexpr int kExplanationZ = 222, kBoxZ = 255, kRareZ = 511;

struct CityLook {
  Looks looks;
  const char* icon;  // a capital has its own
};
constexpr CityLook kLooks[] = {{{"UI/a/a896_3.png", "UI/a/a896_4.png"}, "baicheng"},
                               {{"UI/a/a896_1.png", "UI/a/a896_2.png"}, "lancheng"},
                               {{"UI/a/a896_5.png", "UI/a/a896_6.png"}, nullptr}};

std::span<const u32> offeredCities() {
  const auto& ids = GlobelValue::s_redchildCityInfo.cityIds;
  return std::span(ids).first(std::min<size_t>(ids.size(), kMostCities));
}
bool isRare(u32 cityId) { return RedChildData::getRedchildCityInfo(cityId).integer("quality") == kRareQuality; }
int refreshPrice() { return GlobelValue::s_redchildCityInfo.refreshCharged ? kRefreshPrice : 0; }

const Door kDoor = door(
    "RedChildChooseCityLayer",
    [](const Open& open) -> Node* {
      return make<RedChildChooseCityLayer>(childIndexOf(open), jsonInt(open.p, "inCity"));
    },
    R"({"child": 2})");

}  // namespace

RedChildChooseCityLayer::RedChildChooseCityLayer(int childIndex, bool inCity) : childIndex_(childIndex) {
  using Self = RedChildChooseCityLayer;
  static constexpr Piece kButtons[] = {
      schoolButton({"c235_1.png", "c235_2.png", "c235_3.png"}, "wifeandson.advance.text10", {0, -140},
                   calls<&Self::showCity>)
          .tagged(kGoTag)
          .enabledWhile(asks<&Self::hasSelected>),
      schoolButton("c208", "wifeandson.advance.text11", {190, -140}, calls<&Self::offerRefresh>).tagged(kRefreshTag),
      schoolButton("c208", "wifeandson.advance.text12", {0, -140}, calls<&Self::EnterRedChildCity>).tagged(kEnterTag),
      schoolButton("c235", "wifeandson.advance.text27", {-190, -140}, calls<&Self::showExplanation>).font(16, kWhite),
  };
  setPosition(kSchoolPanelAt);
  panel_ = picture(this, "UI/a/a895.png", {});
  textBlock(panel_, "wifeandson.advance.text9", {panel_->width() / 2, panel_->height()}, 16, kSchoolInk,
            {480, 0, Align::Left}, kTop);
  picture(panel_, "UI/a/a897.png", panel_->contentSize().centre() - Vec{0, 10});
  buttons_ = addPieces(this, kButtons);
  cities_ = addMenuTo(this, 1);
  addResources();
  CreateCityItems(inCity);
}

void RedChildChooseCityLayer::addResources() {
  const auto addAmount = [this](float x, const ChildCityResource& resource, std::function<i64()> amount) {
    const Sprite* icon = picture(this, resource.icon, {x, -210});
    follow(label(this, {}, {icon->boundingBox().right() + 10, -210}, 16, resource.colour, kLeft),
           [amount] { return std::to_string(amount()); });
  };
  addAmount(-300, {"d906.png", {240, 241, 0}}, player::gold);
  for (int i = 0; i < std::ssize(kChildCityResources); ++i)
    addAmount(100 * i - 200, kChildCityResources[i], [i] { return RedChildCityScene::resource(i); });
}

void RedChildChooseCityLayer::CreateCityItems(bool inCity) {
  selected_ = nullptr;
  cities_->removeAllChildren();
  for (int tag : {kGoTag, kRefreshTag, kEnterTag}) buttons_->childByTag(tag)->setVisible(inCity == (tag == kEnterTag));
  if (inCity) return CreateCityItem(1, GlobelValue::s_redchildInfoReturn.cityId);
  for (int slot = 0; u32 id : offeredCities()) {
    CreateCityItem(slot++, id);
    if (isRare(id)) notice("wifeandson.advance.text23", kRareZ);
  }
}

void RedChildChooseCityLayer::CreateCityItem(int slot, int cityId) {
  const ChildCityGrade* grade = RedChildData::gradeOfCity(cityId);
  if (!grade) return;
  const CityLook& look = kLooks[grade->quality - 1];
  Node* item = button(cities_, {.looks = look.looks, .at = {0.3f * panel_->width() * (slot - 1), -10}, .tag = cityId},
                      {this, &RedChildChooseCityLayer::SelectCityCallBack});
  label(item, RedChildData::getRedchildCityInfo(cityId).text("name"), {item->width() / 2, item->height() - 12}, 16,
        kSchoolInk, kTop);
  const std::string icon = look.icon ? look.icon : RedChildData::capitalOf(cityId);
  if (!icon.empty()) schoolIcon(item, "Image/RedChild/CityIcon/" + icon + ".png", item->contentSize().centre());
}

void RedChildChooseCityLayer::SelectCityCallBack(Object* sender) {
  if (selected_) selected_->unselected();
  selected_ = static_cast<MenuItem*>(sender);
  selected_->selected();
}

void RedChildChooseCityLayer::showCity() {
  openWindow("ChildTravelCityInfoLayer",
             {.z = kBoxZ, .p = jsonOf({{"child", childIndex_}, {"city", selected_->tag()}}), .opener = this});
}

void RedChildChooseCityLayer::showExplanation() { openWindow("RedChildCityListLayer", {.z = kExplanationZ}); }

void RedChildChooseCityLayer::offerRefresh() {
  const auto offered = offeredCities();
  const bool rare = std::any_of(offered.begin(), offered.end(), isRare);
  if (!rare && !isShowRefresh) return refresh(false);
  question(this, {.text =
                      [rare] {
                        return gameText(rare ? "wifeandson.advance.text19" : "wifeandson.advance.text16",
                                        refreshPrice());
                      },
                  .form = Question::CentredBlock,
                  .z = kBoxZ,
                  .tick = !rare && refreshPrice() > 0,
                  .yes =
                      [this](bool ticked) {
                        if (ticked) isShowRefresh = false;
                        refresh(true);
                      }});
}

void RedChildChooseCityLayer::refresh(bool asked) {
  if (!CCDataTools::CheckGoldIsEnough(refreshPrice())) return;
  if (!asked) RedChildCityScene::tellPrice(refreshPrice(), "wifeandson.advance.text11");
  ask(this, Protocol::Packet_C2S_RedChildCityRefresh::of(childIndex_), {kOfferAnswer, kCityStateAnswer},
      &RedChildChooseCityLayer::waitRefreshCity);
}

void RedChildChooseCityLayer::waitRefreshCity(float) {
  const u32 answer = take(this, {kOfferAnswer, kCityStateAnswer}, {.any = true});
  if (!answer) return;
  CreateCityItems(answer == kCityStateAnswer);
}

void RedChildChooseCityLayer::EnterRedChildCity() {
  const auto& state = GlobelValue::s_redchildInfoReturn;
  if (state.childKey != u32(childIndex_) || !RedChildData::gradeOfCity(state.cityId)) return;
  withFiles(this,
            {{"UI/a/a136.png",
              "UI/a/a129.png",
              "UI/a/a641.png",
              "UI/a/a505.png",
              "UI/a/a505_1.png",
              "UI/a/a893.png",
              "UI/a/a893_1.png",
              "UI/a/a{898..906}.png",
              "UI/a/a907_{1..4}.png",
              "UI/a/a{908..911}.png",
              "UI/a/a913.png",
              "UI/a/a920.png",
              "UI/a/a921.png",
              "UI/a/a923.png",
              "UI/a/a924.png",
              "UI/a/a932.png",
              "UI/a/a932_1.png",
              "UI/a/a933.png",
              "UI/a/a942.png",
              "UI/a/a943.png",
              "UI/a/a983.png",
              "UI/b35_1.png",
              "Image/RedChild/ChildCloud*",
              "Image/RedChild/QT201_0*",
              "Image/RedChild/QT198_0*"}},
            &RedChildChooseCityLayer::ResCheck);
}

void RedChildChooseCityLayer::ResCheck(bool ok, int) {
  if (loaded(this, ok, Fail::Say)) go("RedChildCityScene", {.unlessThere = true});
}

}  // namespace family
