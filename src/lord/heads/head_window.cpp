#include "config/lookups/master_lookups.h"
#include "config/lookups/store_lookups.h"
#include "lord/colours.h"
#include "lord/heads/head_sheet.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/master.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "ui/kit/with_files.h"

namespace lord {
namespace {

using namespace Protocol;

constexpr u32 kUnlockedAnswer = Packet_S2C_LoadMasterHeadPortrait::kId,
              kBoughtAnswer = Packet_S2C_MasterImgBuyList::kId, kChestAnswer = Packet_S2C_MasterHeadpicChestList::kId,
              kSkinsAnswer = Packet_S2C_MasterExtraGeneralSkinList::kId;
constexpr int kShopZ = 52, kLeastQuality = 3, kRowHeight = 105, kNoteHeight = 15;
constexpr Colour kNoteGreen{51, 204, 0};

enum Section { kBought = 0, kOwn = 1, kGenerals = 2, kUnlocked = 3, kFromChests = 6, kSkins = 7 };

struct Portrait {
  Section section;
  int id;
};

int headTypeOf(Portrait portrait) {
  if (portrait.section == kBought) return kSoldHeadType;
  return portrait.section == kUnlocked ? MasterLookups::getMasterHeadById(portrait.id).integer("type")
                                       : portrait.section;
}

const char* titleOf(Section section) {
  switch (section) {
    case kBought: return "master.system.text14";
    case kOwn: return "master.system.text6";
    case kGenerals: return "master.system.text7";
    case kUnlocked: return "master.system.text11";
    case kFromChests: return "master.system.text30";
    case kSkins: return "master.system.text31";
  }
  return "";
}

std::map<Section, std::vector<u32>> usablePortraits() {
  std::map<Section, std::vector<u32>> sections{{kBought, GlobelValue::s_maseterheadportraitbought.headIds},
                                               {kOwn, {GlobelValue::charInfo.headPortraitId}},
                                               {kGenerals, GlobelValue::recruitGeneralList}};
  for (const SGeneralInfo* general : GlobelValue::generalList) sections[kGenerals].push_back(general->generalId);
  std::erase_if(sections[kGenerals],
                [](u32 id) { return StoreLookups::getGeneralInfo(id).integer("qualityType") < kLeastQuality; });
  for (int type : GlobelValue::s_loadMasterHeadPortrait.headIds) {
    const XmlRecord head = MasterLookups::getMasterHeadByType(type);
    if (head && (type == 3 || type == 4)) sections[kUnlocked].push_back(head.ident());
  }
  for (u32 id : GlobelValue::s_masterHeadpicChestList.headIds) sections[kFromChests].push_back(id);
  for (u32 id : GlobelValue::s_masterExtraGeneralSkinList.skinIds) sections[kSkins].push_back(id);
  return sections;
}

// Every portrait that the player may wear, by where it comes from.
class CCMasterHeadList : public HeadSheet {
 public:
  CCMasterHeadList() { InitUi(); }

  void InitUi() {
    for (const auto& [section, ids] : sections_) {
      createTittleSprite(titleOf(section));
      addNotes(section);
      for (int i = 0; i < std::ssize(ids); ++i) {
        const std::string icon = MasterLookups::getMasterHead(section, ids[i]).text("icon");
        sectionOf_[createHeadButton(icon, ids[i], i, kRowHeight, 40)] = section;
      }
      filled += section == kBought && ids.empty() ? kNoteHeight : kRowHeight * std::max(rowsOf(ids.size()), 1);
    }
    finish();
  }

  void menuBtnCallback(Object* sender) override { mark(static_cast<Node*>(sender)); }

  std::optional<Portrait> getSelectItemInfo() const {
    return marked() ? std::optional(Portrait{sectionOf_.at(marked()), marked()->tag()}) : std::nullopt;
  }

 private:
  void createTittleSprite(const Text& title) {
    Sprite* bar = addTitleBar();
    label(bar, title, bar->contentSize().centre(), 15, kStraw);
  }

  void addNotes(Section section) {
    const auto note = [this](const char* key, float x, Colour colour) {
      textBlock(sheet, key, {x, -filled}, 15, colour, {400, 40});
    };
    if (section == kBought) {
      note("master.system.text16", 210, kNoteGreen);
      note("master.system.text17", 260, {255, 216, 0});
      note("master.system.text18", 400, kNoteGreen);
    } else if (section == kGenerals) {
      note("master.system.text15", 350, kNoteGreen);
    } else {
      return;
    }
    filled += kNoteHeight;
  }

  const std::map<Section, std::vector<u32>> sections_ = usablePortraits();
  std::map<const Node*, Section> sectionOf_;  // by button: a head, a general and a look may have the same id
};

// Where the player picks the portrait that he wears.
class CCMasterHeadDialog : public ModalLayer {
  using Self = CCMasterHeadDialog;

 public:
  CCMasterHeadDialog() { withFiles(this, {{kHeadTitleBar, kHeadWindowBack}}, &Self::loadRes); }

  void loadRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame(kHeadWindowFrame);
    Menu* buttons = addMenuTo(background, 10);
    const float third = background->width() / 3;
    button(buttons, {"c69", "playerinfo.sure", {third, 30}, kNoTag, 15, kParchment}, {this, &Self::menuSureCallBack});
    button(buttons, {"c68", "master.system.text14", {2 * third, 30}, kNoTag, 15, kStraw},
           {this, &Self::menuVIPcallback});
    ask(this, Packet_C2S_MasterLoadHeadPortrait(), {kUnlockedAnswer, kBoughtAnswer, kChestAnswer, kSkinsAnswer},
        &Self::loadMasterHeadInfo);
  }

  void loadMasterHeadInfo(float) {
    if (!take(this, {kUnlockedAnswer, kBoughtAnswer, kChestAnswer, kSkinsAnswer})) return;
    list_ = make<CCMasterHeadList>();
    background->addChild(list_, 6);
  }

  void menuSureCallBack() {
    const std::optional<Portrait> chosen = list_ ? list_->getSelectItemInfo() : std::nullopt;
    if (!chosen) return toast("master.system.text8");
    const auto& worn = GlobelValue::s_sendMasterImg;
    const int type = headTypeOf(*chosen);
    if (type == worn.headType && chosen->id == worn.headId) return toast("master.system.text9");
    ask(this, Packet_C2S_SetMasterHeadPortrait::of(type, chosen->id), &Self::changeMasterHeadResult, {.layer = true});
  }

  void changeMasterHeadResult(float) {
    if (take<Packet_S2C_SendMasterImg>(this)) removeFromParent();
  }

  void menuVIPcallback() {
    openWindow("CCVipHeadDialog", {.z = kShopZ});
    removeFromParent();
  }

 private:
  CCMasterHeadList* list_ = nullptr;
};

const Door kDoor = door<CCMasterHeadDialog>("CCMasterHeadDialog");

}  // namespace
}  // namespace lord
