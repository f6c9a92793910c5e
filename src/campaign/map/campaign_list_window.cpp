#include "campaign/map/campaign_scene.h"
#include "config/lookups/store_lookups.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/widgets/paged_layer.h"

namespace campaign {
namespace {

using Map = CampaignSceneKind;

constexpr int kSlots = 15, kColumns = 5;
constexpr Rect kPageArea{85, 60, 630, 340};
constexpr char kNormalType[] = "0", kSeaType[] = "2", kHardType[] = "4";

const CCGameCampainSence* runningMap() { return dynamic_cast<CCGameCampainSence*>(runningScene()); }

std::string typeOf(int campaignId) { return StoreLookups::getCampaginCfg(campaignId).text("type"); }

// The open campaigns of the family that the player is in.
std::vector<int> listedCampaigns() {
  const bool atSea = (runningMap() && runningMap()->campaignKind == Map::kSea) || runningSceneIs("CCSeaCityScene"_door);
  const std::string wanted = atSea ? kSeaType : typeOf(player::lastStage()) == kHardType ? kHardType : kNormalType;
  std::vector<int> ids;
  for (int id : GlobelValue::charInfo.openInstanceIds) {
    const XmlRecord record = StoreLookups::getCampaginCfg(id);
    const bool ofFamily = typeOf(id).empty() || typeOf(id) == wanted;
    if (record && ofFamily && record.integer("bindObjectId") == 0) ids.push_back(id);
  }
  return ids;
}

// One page of the list.
class CampaginItemLayer : public Layer {
 public:
  explicit CampaginItemLayer(std::span<const int> ids) {
    Menu* menu = addMenuTo<MyMenu>(this);
    for (int i = 0; i < kSlots; ++i) {
      const Vec at{155 + 120 * (i % kColumns), 350 - 120 * (i / kColumns)};
      if (i < std::ssize(ids)) {
        campaignButton(menu, ids[i], at, {this, &CampaginItemLayer::menuCamEnterCallback});
      } else {
        button(menu, {.looks = "c55_1.png", .at = at}, {})->setEnabled(false);
      }
    }
  }

  std::optional<Rect> clipRect() const override {
    return Transform{.a = screenScale().x, .d = screenScale().y}(kPageArea);
  }

  void menuCamEnterCallback(Object* sender) {
    const int id = static_cast<Node*>(sender)->tag();
    const CCGameCampainSence* map = runningMap();
    if (map && map->campaignId == id && map->campaignKind != Map::kSuper) return;  // elite maps count on their own
    goToCampaign(id, typeOf(id) == kSeaType ? Map::kSea : typeOf(id) == kHardType ? Map::kHard : Map::kNormal);
  }
};

// The campaigns that the player has opened, page by page. A tap takes him to one.
class CampaginDialog : public ModalLayer {
 public:
  CampaginDialog() {
    Files files{{"UI/a/a1233.png"}};
    if (GlobelValue::s_isShare) {
      for (const char* name : {"share_11.png", "share_111.jpg", "share_a845.png", "share_bar.png", "share_bg.png",
                               "share_glBg.png", "share_gonglue.png", "share_menu{1..2}.png", "share{0..1}.png"}) {
        files.list.push_back(std::string("UI/a/") + name);
      }
    }
    withFiles(this, files, &CampaginDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void initUI() {
    addFrame({.back = "UI/a/a114.png", .menuZ = 100});
    const Rect back = background->frame() ? background->boundingBox() : Rect{{}, kDesignSize};
    closeButton->setPosition({back.right() - 20, back.top() - 15});
    closeButton->setEnabled(false);
    label(this, "campagin.dialog.title", {400, back.top() - 25}, 20, kCream);
    addArrow("d358_1.png", {60, 247}, {this, &CampaginDialog::menuPrePageCallback});
    addArrow("d359_1.png", {740, 247}, {this, &CampaginDialog::menuNextPageCallback});
    schedule(&CampaginDialog::loadingStep, 0.5f);
  }

  void loadingStep(float) {
    unschedule(&CampaginDialog::loadingStep);
    closeButton->setEnabled(true);
    const std::vector<int> ids = listedCampaigns();
    if (ids.empty()) return;

    std::vector<Node*> pages;
    for (size_t first = 0; first < ids.size(); first += kSlots) {
      pages.push_back(make<CampaginItemLayer>(std::span(ids).subspan(first)));
    }
    pages_ = add(CCScrollLayer::layerWithLayers(pages), {}, 10);
    pages_->setLayerRect(kPageArea);
    addDots();
    const auto current =
        std::find(ids.begin(), ids.end(), runningMap() ? runningMap()->campaignId : player::lastStage());
    pages_->moveToPage(current == ids.end() ? 1 : (current - ids.begin()) / kSlots + 1, false);
  }

  void menuPrePageCallback() {
    if (pages_ && pages_->currentPage() > 1) pages_->moveToPreviousPage();
  }

  void menuNextPageCallback() {
    if (pages_ && pages_->currentPage() < pages_->pageCount()) pages_->moveToNextPage();
  }

 private:
  void addArrow(const char* sign, Vec at, TapCallback tap) {
    MenuItem* item = button(menu, {.looks = "c51", .at = at}, std::move(tap));
    picture(item, sign, item->contentSize().centre(), kCentre, 1);
  }

  void addDots() {
    for (int page = 0; page < pages_->pageCount(); ++page) {
      Sprite* dot = picture(this, "d368.png", {}, kCentre, 3);
      const int step = int(dot->width()) + 1;
      dot->setPosition({400 - (pages_->pageCount() * step - 1) / 2 + page * step, 40});
      pages_->pageIndicators.push_back(picture(dot, "d369.png", dot->contentSize().centre()));
    }
  }

  CCScrollLayer* pages_ = nullptr;
};

const Door kDoor = door<CampaginDialog>("CampaginDialog");

}  // namespace
}  // namespace campaign
