#include "family/child_city/city_scene.h"

#include "protocol/requests/family.h"
#include "protocol/training.h"
#include "state/for_player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/tooltip.h"

namespace family {
namespace {

using City = RedChildCityScene;

constexpr u32 kExploredAnswer = Protocol::Packet_S2C_RedChildExploreReturn::kId,
              kValuesAnswer = Protocol::Packet_S2C_RedChildPolicyInfo::kId,
              kSeasonAnswer = Protocol::Packet_S2C_RedChildEnterNextSeason::kId,
              kIncidentsAnswer = Protocol::Packet_S2C_RedChildEventInfo::kId,
              kPolicyAnswer = Protocol::Packet_S2C_RedChildPolicyReturn::kId,
              kFinishedAnswer = Protocol::Packet_S2C_RedChildEventFinish::kId,
              kRewardAnswer = Protocol::Packet_S2C_RedChildTreatureReturn::kId,
              kSkillAnswer = Protocol::Packet_S2C_RedChildTreatureSkillReturn::kId;
constexpr std::initializer_list<u32> kNews{kValuesAnswer,    kPolicyAnswer,   kSeasonAnswer, kExploredAnswer,
                                           kIncidentsAnswer, kFinishedAnswer, kRewardAnswer, kSkillAnswer};
enum ButtonTag { kPolicyTag = 1, kTreasureTag, kSeasonTag, kEndTag, kTargetsTag };
constexpr int kExploreZ = 15, kTreasureZ = 127, kPageZ = 255, kCloudZ = 4096;
constexpr int kSeasonPoints = 32, kSeasonPrice = 200, kFirstResource = 7;
constexpr Vec kMarkerPlaces[] = {{200, 150}, {300, 300}, {450, 200}, {500, 300}, {550, 150}};

ForPlayer<bool> firstEntry{true};

std::string cityPicture() {
  const int quality = City::grade().quality, development = City::value(RedChildData::kDevelopment);
  const std::string look = quality == 1   ? "white"
                           : quality == 2 ? "blue"
                                          : RedChildData::capitalOf(City::city_data.ident());
  const int stage = 1 + (development > City::grade().stages[0]) + (development > City::grade().stages[1]);
  return "Image/RedChild/CityBg/" + (look.empty() ? "" : look + "/" + look) + std::to_string(stage) + ".png";
}

void refreshViewsIn(Node* node) {
  if (auto* view = dynamic_cast<ChildCityView*>(node)) view->RefreshData();
  for (Node* child : node->children()) refreshViewsIn(child);
}

// The city's name, the season and the six values. A touch on it tells what they bring.
class RedChildCityTopInfoLayer : public Node, public ChildCityView {
 public:
  RedChildCityTopInfoLayer() : background_(picture(this, "UI/a/a899.png", {})) {
    constexpr Colour kByQuality[] = {kWhite, {51, 204, 255}, {153, 0, 255}};
    claimTouches(0, false);
    label(background_, City::city_data.text("name"), {60, 42}, 20, kByQuality[City::grade().quality - 1]);
    for (int key = 1; key <= RedChildData::kPolicies; ++key) {
      const Label* caption = label(background_, valueName(key), {90 * key + 50, 40}, 16);
      values_.push_back(label(background_, {}, {caption->boundingBox().right() + 3, 40}, 16, kSchoolInk, kLeft));
    }
    season_ = label(background_, {}, {40, 4}, 16, kWhite, kBottomLeft);
  }

  void RefreshData() override {
    for (int key = 1; Label * each : values_) each->setText(std::to_string(City::value(key++)));
    season_->setText(gameText("wifeandson.city.cityinfo8") + std::to_string(City::season() / 4 + 1) +
                     gameText("wifeandson.city.cityinfo9") + "  " +
                     gameText(strf("wifeandson.city.cityinfo%d", City::season() % 4 + 10)));
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!background_->containsWorldPoint(touch.location)) return false;
    std::vector<std::string> lines;
    for (int key = 1; key <= RedChildData::kPolicies; ++key) {
      const float bonus = RedChildData::getRedChildAddGenerakAttri(City::child_pos, key, City::grade().quality);
      lines.push_back(valueName(key) + std::to_string(City::value(key)) + "   " + City::policyText("add", key) + "+" +
                      TextTools::floatTostr(bonus));
    }
    CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(lines, kScreenCentre);
    return true;
  }
  void onTouchEnded(const Touch&) override { CCDescriptionLayer::Hide(); }
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  static std::string valueName(int key) { return gameText(strf("wifeandson.city.cityinfo%d", key + 1)); }

  Sprite* background_;
  std::vector<Label*> values_;
  Label* season_;
};

const Door kDoor = door<RedChildCityScene>("RedChildCityScene");

}  // namespace

RedChildCityScene::RedChildCityScene() {
  takeCity();
  addChild(make<CCSocketErrorLayer>());
  addChild(make<RedChildCityLayer>(), 1, RedChildCityLayer::kTag);
}

void City::takeCity() {
  child_pos = GlobelValue::s_redchildInfoReturn.childKey;
  city_data = RedChildData::getRedchildCityInfo(GlobelValue::s_redchildInfoReturn.cityId);
}

const ChildCityGrade& City::grade() { return *RedChildData::gradeOf(std::clamp(city_data.integer("quality"), 1, 3)); }

std::vector<int> City::incidents(const std::string& list) {
  std::vector<int> ids;
  for (const std::string& id : TextTools::mySplit(city_data.text(list), ',')) ids.push_back(config::toInt(id));
  return ids;
}

std::string City::policyText(const char* kind, u32 policy) {
  return gameText(strf("wifeandson.city.policy.%s%u", kind, policy - 1));
}

void City::tellPrice(i64 gold, const char* deed) {
  if (gold > 0) toast(gameText("wifeandson.city.policy.tip4_1", gold) + gameText(deed), "0x1fed4a");
}

i64 City::resource(int index) { return GlobelValue::g_RewardGeneralResourceInfo.counts[kFirstResource + index]; }

ActionPointBar::ActionPointBar(std::optional<Size> stretchedTo) {
  Sprite* groove = picture(this, "d1085_1.png", {});
  if (stretchedTo) groove->stretchTo(*stretchedTo);
  const Rect box = groove->boundingBox();
  fullScale_ = groove->scaleX();
  fill_ = picture(this, "d1085_2.png", box.origin() + Vec{8 * fullScale_, 3}, kBottomLeft);
  label(this, "wifeandson.city.actionpoints", {0, box.top()}, 15);
  points_ = label(this, {}, {0, -4}, 15);
}

void ActionPointBar::RefreshData() {
  const int points = City::value(RedChildData::kActionPoints);
  fill_->setScaleX(fullScale_ * std::clamp(points, 0, kSeasonPoints) / kSeasonPoints);
  points_->setText(strf("%d/%d", points, kSeasonPoints));
}

RedChildCityLayer::RedChildCityLayer() {
  fitToScreen(this);
  sheets_.load("Image/RedChild/ChildCloud.plist");
  sheets_.load("Image/RedChild/QT201_0.plist");
  schoolIcon(this, cityPicture(), kScreenCentre, 1, 0);
  add(make<RedChildCityTopInfoLayer>(), {400, 447});
  add(make<ActionPointBar>(), {400, 412});
  label(this, "wifeandson.city.actionpoint.tip", {400, 380}, 16, {48, 255, 184});
  addButtons();
  clouds_ = picture(this, "QT193_0013.png", kScreenCentre, kCentre, kCloudZ);
  clouds_->setScale(2);
  // What an earlier visit left unread is no news.
  for (u32 answer : {kPolicyAnswer, kSeasonAnswer, kExploredAnswer, kRewardAnswer, kSkillAnswer})
    Answers::clear(answer);
  watchAnswers(this, kNews, &RedChildCityLayer::waitRedChildCityInfo);
  RefreshHideIncidents();
  refreshViewsIn(this);
}

void RedChildCityLayer::addButtons() {
  using Self = RedChildCityLayer;
  static constexpr Piece kButtons[] = {
      schoolButton("c47", "wifeandson.city.text2", {100, 40}, calls<&Self::showPolicies>).tagged(kPolicyTag),
      schoolButton("c47", "wifeandson.city.treature1", {240, 40}, calls<&Self::showTreasure>).tagged(kTreasureTag),
      schoolButton("c47", "wifeandson.city.cityinfo14", {370, 40}, calls<&Self::goHome>),
      schoolButton("c235", "wifeandson.city.text5", {500, 40}, calls<&Self::changeSeason>).tagged(kSeasonTag),
      schoolButton("c235", "wifeandson.city.text8", {500, 40}, calls<&Self::endGame>).tagged(kEndTag),
      schoolButton("c208", "wifeandson.city.text14", {620, 40}, calls<&Self::showGuide>),
      schoolButton("c235", "wifeandson.city.text1", {730, 40}, calls<&Self::leave>),
      button({"c412_1.png", "c412_2.png", "c412_3.png"}, "", {730, 110}, calls<&Self::toggleTargets>)
          .scaled(0.9f)
          .tagged(kTargetsTag),
  };
  menu_ = addPieces(this, kButtons, {.menu = addMenuTo<MyMenu>(this, 7)});
  markers_ = addMenuTo<MyMenu>(this, 7);
  Node *policies = menu_->childByTag(kPolicyTag), *treasure = menu_->childByTag(kTreasureTag);
  Node* targets = menu_->childByTag(kTargetsTag);
  picture(targets, "d1146.png", {targets->width() / 2, 0}, kCentre, 1);
  playForever(policies, {"QT201_00%02d.png", 25, 1.25f}, policies->contentSize().centre(), 2)
      ->showWhile({this, [] { return City::season() == 0; }});
  treasuresLeft_ = label(treasure, {}, {treasure->width() / 2, 67}, 18);
  freeChanges_ = label(this, {}, {500, 80}, 18);
}

void RedChildCityLayer::RefreshData() {
  treasuresLeft_->setText(gameText("wifeandson.city.masterinfo2") +
                          std::to_string(RedChildData::getRedChildTreatureNumLeft(City::child_pos)));
  freeChanges_->setText(gameText("wifeandson.city.cityinfo15") +
                        std::to_string(City::value(RedChildData::kFreeSeasonChanges)));
  menu_->childByTag(kSeasonTag)->setVisible(!City::inLastSeason());
  menu_->childByTag(kEndTag)->setVisible(City::inLastSeason());
}

void RedChildCityLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  AnimRun_CloudOff();
  if (std::exchange(firstEntry, false)) scheduleOnce("guide", 0, [this] { showGuide(); });
}

// ---- Its pages.

Node* RedChildCityLayer::addPage(const char* name, int z) {
  Node* page = add(makeWindow(name), {}, z);
  page->setScale(1);  // this layer is fitted to the screen already
  return page;
}

void RedChildCityLayer::showPolicies() { addPage("RCPolicyLayer", kPageZ); }
void RedChildCityLayer::showGuide() { addPage("RCInstructionLayer", kPageZ); }
void RedChildCityLayer::showTreasure() { openWindow("RCTreatureLayer", {.z = kTreasureZ}); }

void RedChildCityLayer::toggleTargets() {
  if (targets_) return targets_->setVisible(!targets_->visible());
  targets_ = addPage("RCTargetLayer", 0);
}

void RedChildCityLayer::goHome() {
  if (City::season() == 0) return toast("wifeandson.city.backhome2");
  openWindow("RCBackHomeChooseDialog", {.z = kPageZ});
}

void RedChildCityLayer::BackToSeraglioSence() {
  for (const char* sheet : {"ChildTrain/ax", "ChildTrain/jyt", "ChildTrain/tqsb", "ChildTrain/xlcg", "ChildTrain/xlsb",
                            "ChildTrain/zdcg", "Tech/beautyEnjoy", "Horses/xiaoma"})
    CCReourceManager::sharedReourceManager()->addSpriteFramesWithFile(strf("Image/%s.plist", sheet));
  go("SeraglioSence"_door, {.unlessThere = true, .open = forChild(City::child_pos)});
}

void RedChildCityLayer::RefreshHideIncidents() {
  markers_->removeAllChildren();
  size_t placed = 0;
  for (int id : City::incidents("search")) {
    if (RedChildData::getRedChildEventIsFinish(City::child_pos, id) != RedChildData::kOpen) continue;
    if (placed == std::size(kMarkerPlaces)) break;
    button(markers_, {.looks = "d1111.png", .at = kMarkerPlaces[placed++]},
           {this, [this, id] { HideIncidentCallBack(id); }})
        ->runAction(act::forever(act::sequence({act::moveBy(1, {0, 30}), act::moveBy(1, {0, -30})})));
  }
}

void RedChildCityLayer::HideIncidentCallBack(int incidentId) {
  openWindow("RCExploreLayer", {.z = kExploreZ, .p = jsonOf({{"incident", incidentId}})});
}

// ---- The seasons.

void RedChildCityLayer::changeSeason() { askAboutSeason("wifeandson.city.text7", "wifeandson.city.text9"); }

void RedChildCityLayer::endGame() {
  if (RedChildData::getRedChildTreatureNumLeft(City::child_pos) > 0)
    return toast("wifeandson.city.treature_remain", kToastGreen);
  askAboutSeason("wifeandson.city.text7_1", "wifeandson.city.text9_1");
}

void RedChildCityLayer::askAboutSeason(const char* free, const char* paid) {
  const auto offer = [free, paid] {
    const auto& [first, second, third] = City::grade().seasonCosts;
    return gameText(City::value(RedChildData::kFreeSeasonChanges) < 1 ? paid : free, first, second, third);
  };
  question(this, {.text = offer, .z = kPageZ, .yes = [this](bool) { checkSeasonCosts(); }});
}

void RedChildCityLayer::checkSeasonCosts() {
  constexpr const char* kLacks[] = {"wifeandson.city.text10", "wifeandson.city.text11", "wifeandson.city.text12"};
  for (int i = 0; i < std::ssize(kLacks); ++i) {
    if (City::resource(i) < City::grade().seasonCosts[i]) return toast(kLacks[i]);
  }
  if (City::value(RedChildData::kFreeSeasonChanges) < 1 && player::gold() < kSeasonPrice)
    return toast("wifeandson.city.text13");
  if (City::inLastSeason() || City::policiesCostGold()) return sendNextSeason();
  question(this, {.text = "wifeandson.city.text15", .z = kPageZ, .yes = [this, season = City::season()](bool) {
                    if (season == City::season()) sendNextSeason();
                  }});
}

void RedChildCityLayer::sendNextSeason() { Protocol::Packet_C2S_RedChildCityNextSeason::of(City::child_pos).send(); }

void RedChildCityLayer::closeClouds() {
  if (clouds_) clouds_->removeFromParent();
  const auto closed = [this] {
    if (City::season() < RedChildData::kSeasons) return void(openWindow("RCSeasonIncidentResultLayer", {.z = kPageZ}));
    AnimRun_CloudOff();
    BackToSeraglioSence();
  };
  clouds_ = playOnce(this, {"QT193_00%02d.png", 13, 0.65f}, kScreenCentre, kCloudZ, {this, closed});
  clouds_->setScale(2);
}

void RedChildCityLayer::AnimRun_CloudOff() {
  if (!clouds_) return;
  auto* opening = make<Animation>();
  for (int number = 13; number <= 27; ++number) {
    if (SpriteFrame* frame = frames::find(strf("QT193_00%02d.png", number))) opening->frames.emplace_back(frame);
  }
  clouds_->runAction(act::sequence({act::animateOver(0.75f, opening), act::remove()}));
}

void RedChildCityLayer::RefreshQuarter() {
  AnimRun_CloudOff();
  refreshViewsIn(this);
}

// ---- The server's news.

void RedChildCityLayer::waitRedChildCityInfo(float) {
  switch (take(this, kNews, {.any = true})) {
    case kIncidentsAnswer: RefreshHideIncidents(); [[fallthrough]];
    case kValuesAnswer: return refreshViewsIn(parent());
    case kPolicyAnswer: return tellPolicyResult();
    case kExploredAnswer: return tellExploration();
    case kFinishedAnswer: return RefreshHideIncidents();
    case kRewardAnswer: return tellFoundRewards();
    case kSkillAnswer: return tellFoundSkill();
    case kSeasonAnswer:
      if (GlobelValue::s_redchildEnterNextSeason.childKey == u32(City::child_pos)) closeClouds();
  }
}

void RedChildCityLayer::tellPolicyResult() {
  const auto& result = GlobelValue::s_redchildPolicyReturn;
  const std::string paid = City::isUseGold ? gameText("wifeandson.city.policy.tip4_1", City::kPolicyPrice) : "";
  toast(paid + gameText("wifeandson.city.policy.tip4", City::policyText("act", result.policyNumber), result.gain,
                        City::policyText("text", result.policyNumber)),
        "0x1fed4a", {400, 320});
}

void RedChildCityLayer::tellExploration() {
  if (GlobelValue::s_redchildExploreReturn.eventId != 0) return RefreshHideIncidents();
  for (int id : City::incidents("search")) {
    if (RedChildData::getRedChildEventIsFinish(City::child_pos, id) == RedChildData::kNotFound)
      return void(notice(City::description(RedChildData::getIncidentDataById(id).child("Incident")), kPageZ));
  }
  toast("wifeandson.advance.text22");
}

}  // namespace family
