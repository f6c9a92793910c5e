#include "items/bag/bag_grid.h"
#include "items/bag/chests/choice_strip.h"
#include "items/bag/item_uses.h"
#include "protocol/city.h"
#include "protocol/master.h"
#include "protocol/requests/city.h"
#include "protocol/requests/player.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kSaleEntry = -1;

struct Outcome {
  bool done;
  int entry;
  std::string success;
};

// What the two chests differ in.
struct Portraits {
  using ListRequest = Packet_C2S_AskChestMasterHeadList;
  using ChoiceRequest = Packet_C2S_MasterHeadChest;
  static constexpr u32 kListAnswer = Packet_S2C_MasterHeadpicChestList::kId,
                       kChoiceAnswer = Packet_S2C_MasterHeadpicChestUse::kId;
  static constexpr const char *kCaption = "dialog.storage.avatar.select", *kSold = "dialog.storage.avatar.sell";
  static constexpr Strip kStrip{.pos = {40, 20}, .view = {480, 150}, .first = {60, 75}, .step = 120};

  static std::string title(XmlRecord) { return gameText("dialog.storage.avatar.chest"); }
  static std::string pictureOf(int id) { return itemPicture(CCDataTools::getMasterHeadById(id)); }
  static bool owns(int id) { return holds(GlobelValue::s_masterHeadpicChestList.headIds, u32(id)); }
  static Outcome outcome() {
    const auto& answer = GlobelValue::s_masterHeadpicChestUse;
    const XmlRecord head = CCDataTools::getMasterHeadById(answer.headId);
    return {answer.result != 0, answer.entry,
            gameText("dialog.storage.avatar.get") + (head ? ":" + head.text("name") : "")};
  }
};

struct CitySkins {
  using ListRequest = Packet_C2S_CitySkinInfo;
  using ChoiceRequest = Packet_C2S_GetSkinGift;
  static constexpr u32 kListAnswer = Packet_S2C_CitySkinInfo::kId, kChoiceAnswer = Packet_S2C_CityGetSkinGift::kId;
  static constexpr const char *kCaption = "dialog.storage.city.select", *kSold = "dialog.storage.nine.gift.sell";
  static constexpr Strip kStrip{.pos = {100, 20}, .view = {360, 150}, .first = {60, 75}, .step = 120};

  static std::string title(XmlRecord kind) { return kind.text("name"); }
  static std::string pictureOf(int id) {
    const XmlRecord skin = CCDataTools::getCityShapes().byIdent(id);
    return skin ? "Image/AreaMap2/" + skin.text("file") + "_1.png" : "";
  }
  static bool owns(int id) {
    const auto entries = CCDataTools::mySplit(GlobelValue::s_citySkinInfo.owned, ',');
    return std::any_of(entries.begin(), entries.end(), [id](const auto& entry) { return config::toInt(entry) == id; });
  }
  static Outcome outcome() {
    const auto& answer = GlobelValue::s_cityGetSkinGift;
    return {answer.result != 0, answer.entry, gameText("dialog.storage.nine.gift.get")};
  }
};

// A chest of looks: the player picks one that he lacks, or takes the chest's price instead.
template <class Offer>
class CosmeticChest : public ModalLayer {
 public:
  explicit CosmeticChest(u32 uid) : uid(uid), kind_(kindOfItem(uid)) {
    withFiles(this, {{"UI/a/a669.png", "UI/a/a1154.png", "UI/a/a1155.png"}}, &CosmeticChest::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a1154.png", .at = {400, 270}, .dim = 120, .closeInset = 10});
    const auto [w, h] = background->contentSize();
    label(background, Offer::title(kind_), {w / 2, h - 5}, 16, kChestTitleColour, kTop);
    listHolder = picture(background, "UI/a/a1155.png", {w / 2, h / 2 + 30});
    picture(background, "UI/a/a669.png", {w / 2, h - 60});
    label(background, Offer::kCaption, {w / 2, h - 60}, 18, kChestTitleColour);
    button(menu, {kSureLooks, "button.sure", {400, 320 - h / 2}, 1}, {this, &CosmeticChest::confirm})
        ->enableWhile({this, [this] { return hasChosen(strip_); }});
    askThen(this, typename Offer::ListRequest(), {Offer::kListAnswer}, [this] { showList(); });
  }

 private:
  void showList() {
    std::vector<Choice> choices;
    for (int id : kind_.children("Reward").integers("value"))
      choices.push_back({Offer::pictureOf(id), {}, Offer::owns(id) ? Choice::Owned : Choice::Open});
    choices.push_back({"Image/meiri06.png"});
    strip_ = choiceStrip(listHolder, Offer::kStrip, choices);
    label(strip_->cell(strip_->count() - 1), kind_.text("sell"), {80, 8}, 16, kWhite, {1, 0.5f});
  }

  void confirm() {
    const int entry = strip_->chosen() == strip_->count() - 1 ? kSaleEntry : strip_->chosen();
    askThen(this, Offer::ChoiceRequest::of(uid, u32(entry)), {Offer::kChoiceAnswer}, [this] { onOpened(); });
  }

  void onOpened() {
    const Outcome outcome = Offer::outcome();
    if (!outcome.done) return;
    toast(outcome.entry == kSaleEntry ? gameText(Offer::kSold) + kind_.text("sell") : outcome.success, kToastGreen);
    refreshBagGrid();
    removeFromParent();
  }

  u32 uid;
  XmlRecord kind_;
  Sprite* listHolder = nullptr;
  ListView* strip_ = nullptr;
};

using AvatarChestLayer = CosmeticChest<Portraits>;
using NineYearGiftLayer = CosmeticChest<CitySkins>;

const Door kAvatarDoor = itemDoor<AvatarChestLayer, Use::AvatarChest>("AvatarChestLayer");
const Door kCitySkinDoor = itemDoor<NineYearGiftLayer, Use::CitySkinGift>("NineYearGiftLayer");

}  // namespace
}  // namespace items
