#include "generals/handbook/general_grid.h"

#include "generals/handbook/general_facts.h"
#include "generals/handbook/handbook_window.h"
#include "state/globel_value.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/text_input.h"

namespace generals {
namespace {

constexpr int kCamps = 4;
constexpr Size kViewSize{700, 300};
constexpr Grid kGrid{.cols = 5, .dx = 140, .dy = 155, .least = kViewSize.height};
constexpr float kSecondsPerItem = 0.03f;  // a large camp must not stall a frame

}  // namespace

void CCNewHandBookLayer::m_init() {
  Menu* menu = addMenuTo(this);
  view_ = add(make<CCScrollViewFix>(kViewSize), {50, 20}, 10);
  view_->setDirection(ScrollView::kVertical);
  items_ = listMenu(view_->container());

  for (int i = 0; i < kCamps; ++i) {
    MenuItem* camp = button(menu, {{"d658_1.png", "d658_2.png", "d658_2.png"}, {}, {50 + 110 * i, 340}, i},
                            {this, &CCNewHandBookLayer::MenuItemCountryCallback});
    camp->setScale(0.8f);
    label(camp, gameText(strf("newhandbook.text%d", i + 4)), camp->contentSize().centre() + Vec{15, 0}, 20, kWhite,
          kLeft);
    campButtons_.push_back(camp);
  }
  addSearchBox();
  button(menu, {"c232", "newhandbook.text8", {700, 340}}, {this, &CCNewHandBookLayer::MenuItemSearchCallback});
  MenuItemCountryCallback(campButtons_.front());
}

void CCNewHandBookLayer::addSearchBox() {
  Sprite* box = picture(this, "d1125.png", {580, 340});
  search_ = box->add(make<TextFieldTTFDefaultTest>(18, ""), {});
  search_->place(box->contentSize().centre(), kCentre, {{}, box->contentSize()});
}

void CCNewHandBookLayer::setShown(bool shown) {
  setVisible(shown);
  // These two heed only their own state, not that of the page.
  view_->setVisible(shown);
  search_->setTouchEnabled(shown);
}

void CCNewHandBookLayer::MenuItemCountryCallback(Object* sender) {
  campIndex_ = chooseOne(campButtons_, campIndex_, static_cast<Node*>(sender)->tag());
  RefreshGeneralView();
}

std::vector<XmlRecord> CCNewHandBookLayer::getGeneralInfoByGeneralType(int camp) const {
  std::vector<XmlRecord> found;
  std::set<std::string> names;
  for (XmlRecord general : facts::allGenerals().where("camp", camp)) {
    if (names.insert(general.text("name")).second && facts::matchesSearch(general, search_->text()))
      found.push_back(general);
  }
  std::sort(found.begin(), found.end(), GlobelValue::generalXMLCmp);
  return found;
}

void CCNewHandBookLayer::RefreshGeneralView() {
  items_->removeAllChildren();
  shown_ = getGeneralInfoByGeneralType(campIndex_ + 1);
  made_ = 0;
  view_->setContentSize({kViewSize.width, kGrid.height(shown_.size())});
  view_->scrollToStart();
  schedule(&CCNewHandBookLayer::waitCreateItems, kSecondsPerItem);
}

void CCNewHandBookLayer::waitCreateItems(float) {
  if (made_ == shown_.size()) return unschedule(&CCNewHandBookLayer::waitCreateItems);
  const Vec at = kGrid.at(made_) + Vec{0, view_->contentSize().height - kGrid.dy};
  items_->add(CreateGeneralItem(shown_[made_]), at, made_);
  ++made_;
}

MenuItem* CCNewHandBookLayer::CreateGeneralItem(XmlRecord general) {
  MenuItem* item = button(nullptr, {.looks = "UI/a/a948.png", .tag = general.ident()},
                          {this, &CCNewHandBookLayer::GeneralItemCallback});
  item->setAnchor(kBottomLeft);
  const float middle = item->width() / 2;
  item->add(generalHead(general, {.fit = 110, .mark = 0, .name = false}), {middle, 86}, 1);

  Sprite* plate = picture(item, "UI/a/a949.png", {middle, 42}, kCentre, 2);
  plate->setOpacity(200);
  label(plate, general.text("name"), plate->contentSize().centre(), 18, kCream);

  const HandbookUsage usage(general.text("name"));
  picture(item, "d1118.png", {12, 20}, kLeft)->setScaleX(usage.barFill());
  label(item, usage.text(), {middle, 20}, 16, kPaleYellow);
  return item;
}

void CCNewHandBookLayer::GeneralItemCallback(Object* sender) {
  openWindow("CCNewHandBookGeneralLayer",
             {.z = kHandbookPageZ, .p = jsonOf({{"generalId", static_cast<Node*>(sender)->tag()}})});
}

}  // namespace generals
