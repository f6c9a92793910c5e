#include "protocol/official.h"
#include "protocol/requests/world.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/entries/area_maps.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"
#include "world/areas.h"

namespace world {
namespace {

using namespace Protocol;

constexpr u32 kPostAnswer = Packet_S2C_LoadOfficialPosition::kId, kVassalsAnswer = Packet_S2C_LoadFollowerInfoById::kId,
              kLordAnswer = Packet_S2C_MajestyInfo::kId, kTributeAnswer = Packet_S2C_SubCityRewardDraw::kId,
              kLordRewardAnswer = Packet_S2C_MajestyRewardDraw::kId, kReleaseAnswer = Packet_S2C_GiveUpFollower::kId;
constexpr int kFirstRewardTag = 556, kTributeTag = 558;
constexpr int kReleaseTag = 556, kGoTag = 557, kTagsPerSlot = 4096;
constexpr int kQuestionTag = 744355998, kQuestionZ = 51;
constexpr Colour kNameColour{240, 242, 194}, kValueColour{244, 244, 233};
constexpr Looks kDrawLooks{"c235_1.png", "c235_2.png", "c235_3.png"};

struct SlotRule {
  int level;
  const char* freeKey;
};
constexpr SlotRule kSlots[] = {{120, "underlings.text10"}, {180, "underlings.text11"}, {240, "underlings.text12"}};

// The two rewards of a vassal, by the kind that the request names.
struct LordReward {
  const char *progressKey, *drawnKey;
  u32 goal;
  u32 Packet_S2C_MajestyInfo::*progress, Packet_S2C_MajestyInfo::*draws;
  float labelY, buttonY;
};
constexpr LordReward kRewards[] = {
    {"underlings.text07", "underlings.text20", 60, &Packet_S2C_MajestyInfo::progress0, &Packet_S2C_MajestyInfo::draws0,
     175, 140},
    {"underlings.text08", "underlings.text21", 100, &Packet_S2C_MajestyInfo::progress1, &Packet_S2C_MajestyInfo::draws1,
     97, 60},
};

// The page of the player's own lord and of his vassals.
class UnderlingsDialog : public CCDialogBase1, public OnOk {
 public:
  UnderlingsDialog();

  void loadRes(bool ok, int code);
  void initUI();
  void loadInfos(float);
  void preLoadVoice(float);
  void updateInfo1();
  void updateInfo2();
  void menuCallback(Object* sender);
  void ItemmenuCallback(Object* sender);
  void onOk1(bool);
  void onOk(bool) override;

 private:
  enum LordRow { kName, kLevel, kTitle, kPlace, kRate, kLordRows };
  struct VassalSlot {
    Label *plate, *level, *place;
    u64 vassalId = 0;  // whom it shows
  };

  void addLordPanel(Menu* buttons);
  VassalSlot addSlot(int index);
  void sendAndWait(const Packet& request, u32 answer) { askThen(this, request, {answer}, {}, {.layer = true}); }

  Label* lordRows_[kLordRows] = {};
  Label* progress_[std::size(kRewards)] = {};
  std::vector<VassalSlot> slots_;
  std::optional<u64> toRelease_;
  ScreenSound coins_{"Sound/5-Collect.mp3"};
};

const Door kDoor = door<UnderlingsDialog>("UnderlingsDialog");

UnderlingsDialog::UnderlingsDialog() {
  withFiles(
      this,
      {{"UI/a/a833.png", "UI/a/a841_1.png", "UI/a/a841.png", "UI/a/a832.png", "UI/a/a193_1.png", "UI/a/a847.png"}},
      &UnderlingsDialog::loadRes);
}

void UnderlingsDialog::loadRes(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) initUI();
}

void UnderlingsDialog::initUI() {
  picture(this, "UI/a/a833.png", {400, 220});
  auto* buttons = addMenuTo<MyMenu>(this, 1);
  addLordPanel(buttons);
  picture(this, "UI/a/a847.png", {550, 400});
  label(this, "underlings.text09", {550, 400}, 16, kValueColour);
  for (size_t i = 0; i < std::size(kSlots); ++i) slots_.push_back(addSlot(i));
  const auto hasTribute = [] {
    const auto& told = GlobelValue::s_followerInfo;
    return told.subCityReward > 0 && !told.followers.empty();
  };
  button(buttons, {kDrawLooks, "underlings.text17", {550, 40}, kTributeTag, 16},
         {this, &UnderlingsDialog::menuCallback})
      ->enableWhile({this, hasTribute});

  // The lord's flag stays: nobody asks for that answer, and it may have come at login.
  for (u32 id : {kVassalsAnswer, kTributeAnswer, kLordRewardAnswer, kReleaseAnswer}) Answers::clear(id);
  watchAnswers(this, {kPostAnswer, kVassalsAnswer, kLordAnswer, kTributeAnswer, kLordRewardAnswer, kReleaseAnswer},
               &UnderlingsDialog::loadInfos);
  if (GlobelValue::s_majestyInfo.id > 0) updateInfo1();  // his record may come at the login only
  Packet_C2S_LoadFollowerInfoById().send();
  schedule(&UnderlingsDialog::preLoadVoice, 0.05f);
}

void UnderlingsDialog::addLordPanel(Menu* buttons) {
  Sprite* panel = picture(this, "UI/a/a832.png", {175, 215});
  label(panel, "underlings.text01", {panel->width() / 2, panel->height() - 32}, 16, kValueColour);
  for (int i = 0; i < kLordRows; ++i) {
    Sprite* row = picture(panel, "UI/a/a193_1.png", {panel->width() / 2, 350 - 37 * i});
    label(row, gameText(strf("underlings.text%02d", i + 2)), {50, row->height() / 2}, 16, kNameColour);
    lordRows_[i] = label(row, {}, {170, row->height() / 2}, 16, kNameColour);
  }
  for (int kind = 0; kind < int(std::size(kRewards)); ++kind) {
    progress_[kind] = label(this, {}, {180, kRewards[kind].labelY}, 18, {255, 197, 59});
    button(buttons, {kDrawLooks, "underlings.text18", {180, kRewards[kind].buttonY}, kFirstRewardTag + kind, 16},
           {this, &UnderlingsDialog::menuCallback})
        ->enableWhile({this, [&reward = kRewards[kind]] {
                         const auto& lord = GlobelValue::s_majestyInfo;
                         return lord.id > 0 && lord.*reward.draws > 0 && lord.*reward.progress >= reward.goal;
                       }});
  }
}

UnderlingsDialog::VassalSlot UnderlingsDialog::addSlot(int index) {
  Sprite* back = picture(this, "UI/a/a841.png", {565, 320 - 100 * index});
  Sprite* plate = picture(back, "UI/a/a841_1.png", {back->width() / 2, back->height() - 18});
  auto row = [&](const char* key, float y) {
    label(back, key, {100, y}, 16, kNameColour);
    return label(back, std::string("88888"), {210, y}, 16, kValueColour);
  };
  auto* buttons = addMenuTo<MyMenu>(back);
  auto action = [&](const char* looks, const char* key, int tag) {
    const Vec at{360, back->height() / 2 - 10};
    return button(buttons,
                  {.looks = looks, .text = key, .at = at, .tag = index * kTagsPerSlot + tag, .size = 16, .z = 5},
                  {this, &UnderlingsDialog::ItemmenuCallback});
  };
  const auto isHeld = [this, index] { return slots_[index].vassalId != 0; };
  const auto isFree = [=] { return !isHeld() && player::cityLevel() >= kSlots[index].level; };
  action("c48", "underlings.text15", kGoTag)->showWhile({this, isFree});
  action("c47", "underlings.text16", kReleaseTag)->showWhile({this, isHeld});
  return {label(plate, "underlings.text10", plate->contentSize().centre(), 16), row("underlings.text03", 45),
          row("underlings.text05", 20)};
}

void UnderlingsDialog::preLoadVoice(float) {
  unschedule(&UnderlingsDialog::preLoadVoice);
  coins_.preload();
}

void UnderlingsDialog::loadInfos(float) {
  auto came = [this](u32 id) {
    if (!take(this, {id})) return false;
    CCProgress::closeProgress();
    return true;
  };
  take(this, {kPostAnswer});
  if (came(kVassalsAnswer)) updateInfo2();
  if (came(kLordAnswer)) updateInfo1();
  if (came(kTributeAnswer)) {
    updateInfo2();
    if (const u32 amount = GlobelValue::s_subcityRwardDraw.amount) toast(gameText("underlings.text19", amount));
  }
  if (came(kLordRewardAnswer)) {
    updateInfo1();
    const auto& drawn = GlobelValue::s_majestyRewardDraw;
    toast(gameText(kRewards[drawn.kind != 0].drawnKey, drawn.amount));
  }
  if (came(kReleaseAnswer)) {
    if (GlobelValue::giveUpFollowerRet == 0) toast("dialog.official.text4");
    Packet_C2S_LoadFollowerInfoById().send();
  }
}

void UnderlingsDialog::updateInfo1() {
  const auto& lord = GlobelValue::s_majestyInfo;
  const bool hasLord = lord.id > 0;
  for (size_t kind = 0; kind < std::size(kRewards); ++kind) {
    const LordReward& reward = kRewards[kind];
    progress_[kind]->setText(gameText(reward.progressKey, hasLord ? lord.*reward.progress : 0, reward.goal));
  }
  if (!hasLord) return;
  lordRows_[kName]->setText(lord.name);
  lordRows_[kLevel]->setText(std::to_string(lord.level));
  if (const XmlRecord post = CCDataTools::getPrestigeInfo(lord.prestige)) lordRows_[kTitle]->setText(post.text("name"));
  lordRows_[kPlace]->setText(placeText(lord.worldArea, lord.page, "vassalage7"));
  lordRows_[kRate]->setText(std::to_string(i64(lord.rate * 0.05 * 100)) + "%");
}

void UnderlingsDialog::updateInfo2() {
  const auto& vassals = GlobelValue::s_followerInfo.followers;
  for (size_t i = 0; i < slots_.size(); ++i) {
    VassalSlot& slot = slots_[i];
    const FollowerInfo* vassal = i < vassals.size() ? &vassals[i] : nullptr;
    const bool open = player::cityLevel() >= kSlots[i].level;
    slot.vassalId = vassal ? vassal->followerId : 0;
    slot.plate->setText(vassal ? std::string(vassal->name)
                        : open ? gameText(kSlots[i].freeKey)
                               : gameText("underlings.text13", kSlots[i].level, i + 1));
    slot.plate->setColour(vassal ? Colour{245, 245, 147} : open ? kValueColour : Colour{245, 81, 81});
    slot.level->setText(vassal ? std::to_string(vassal->level) : "");
    slot.place->setText(vassal ? placeText(vassal->worldArea, vassal->page, "vassalage7") : "");
  }
}

void UnderlingsDialog::menuCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  tag == kTributeTag ? sendAndWait(Packet_C2S_SubCityRewardDraw(), kTributeAnswer)
                     : sendAndWait(Packet_C2S_MajestyRewardDraw::of(tag - kFirstRewardTag), kLordRewardAnswer);
}

void UnderlingsDialog::ItemmenuCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag % kTagsPerSlot == kGoTag) return openAreaMap(player::ownArea(), player::areaPage());
  toRelease_ = slots_[tag / kTagsPerSlot].vassalId;
  onOk1(true);
}

void UnderlingsDialog::onOk1(bool) {
  if (!toRelease_) return;
  auto* box = make<CCOKDialog>(this, "", gameText("comfirm"), gameText("cancel"));
  box->setStr(gameText("underlings.text22"));
  box->setTag(kQuestionTag);
  box->closeWith(this);
  showOnScene(box, std::max(kQuestionZ, z()));
}

void UnderlingsDialog::onOk(bool) {
  const std::optional<u64> id = std::exchange(toRelease_, std::nullopt);
  if (!id || !findBy(GlobelValue::s_followerInfo.followers, &FollowerInfo::followerId, *id)) return;
  GlobelValue::giveUpFollowerId = *id;
  sendAndWait(Packet_C2S_GiveUpFollower::of(*id), kReleaseAnswer);
}

}  // namespace
}  // namespace world
