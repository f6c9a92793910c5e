#include "config/lookups/store_lookups.h"
#include "guild/hall_page.h"
#include "guild/parts.h"
#include "guild/standing.h"
#include "guild/technology/donation.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace guild {

namespace {

constexpr int kGuildTechnology = 2, kGuildLevelId = 19, kMarkTag = 669, kColumns = 4;
constexpr u32 kTopLevel = 100;

enum Action { kSetDefault = 1, kGiveSilver, kGiveGold };

const CropsTechEntry* entryOf(int id) { return findBy(GuildStore::cropsTech.techs, &CropsTechEntry::techId, id); }

Sprite* iconOf(XmlRecord technology) {
  return CCReourceManager::sharedReourceManager()->spriteWithFileExt("Image/" + technology.text("icon"), "d756.png");
}

}  // namespace

// The chosen technology.
class CropTechInfo : public Layer {
 public:
  CropTechInfo() {
    const Size size = addTitledBack(this, "UI/a/a109.png", "lk.croptech.details");
    picture(this, "UI/a/a207.png", {2, 18}, kBottomLeft);
    iconFrame_ = picture(this, "UI/a/a113.png", {size.width / 2, size.height - 100});
    for (int row = 1; row <= std::ssize(values_); ++row) {
      const Vec at{size.width / 2, size.height - 140 - 27 * row};
      picture(this, "UI/a/a111.png", at);
      label(this, gameText(strf("lk.croptech.name%d", row)), at - Vec{55, 0}, 14, kCream);
      values_[row - 1] = label(this, {}, at + Vec{row == 4 ? 20 : 15, 0}, 14);
    }
    description_ = textBlock(this, {}, {85, 80}, 14, kWhite, {150, 100, Align::Left});
  }

  void updataInfo(int id) {
    const CropsTechEntry* entry = entryOf(id);
    const XmlRecord technology = StoreLookups::getGameTech(id);
    if (!entry || !technology) return;
    iconFrame_->removeAllChildren();
    iconFrame_->add(iconOf(technology), iconFrame_->contentSize().centre())->setScale(0.8f);
    const float needed = float(technology.child("Cost").integer("increase")) * float(entry->techLevel);
    values_[0]->setText(technology.text("name"));
    values_[1]->setText(std::to_string(entry->techLevel));
    values_[2]->setText(gameText("dialog.cg.text17") + std::to_string(i64(entry->techLevel) + 1) +
                        gameText("dialog.cg.text18"));
    values_[3]->setText(strf("%u/%.0f", entry->techExp, needed));
    description_->setText(technology.text("desc"));
  }

 private:
  Node* iconFrame_;
  Label *values_[4], *description_;
};

// The icons of the guild's technologies.
class CropTechList : public Layer {
 public:
  explicit CropTechList(CropTechInfo* panel) : panel_(panel) {
    addTitledBack(this, "UI/a/a200.png", "lk.croptech.list");
    icons_ = addMenuTo(this, 1);
  }

  void updateInfo() {
    icons_->removeAllChildren();
    const auto& techs = GuildStore::cropsTech.techs;
    const int chosen = selected() ? selected_ : int(GuildStore::cropsTech.defaultTech);
    for (int i = 0; i < std::ssize(techs); ++i) {
      const XmlRecord technology = StoreLookups::getGameTech(techs[i].techId);
      if (technology.integer("type") != kGuildTechnology) continue;
      auto* icon = SpriteItem::create(iconOf(technology), nullptr, nullptr, {this, &CropTechList::menuCallBack});
      icons_->add(icon, {i % kColumns * 150 + 63, 300 - i / kColumns * 120}, i, techs[i].techId);
      if (int(techs[i].techId) == chosen) menuCallBack(icon);
    }
  }

  void menuCallBack(Object* sender) {
    auto* icon = dynamic_cast<Node*>(sender);
    if (!icon) return;
    if (mark_) mark_->removeFromParent();
    mark_ = icon->add(spriteOf("d473.png"), icon->contentSize().centre(), 1, kMarkTag);
    mark_->setScale(1.2f);
    selected_ = icon->tag();
    showSelected();
  }

  void showSelected() { panel_->updataInfo(selected_); }

  const CropsTechEntry* selected() const { return selected_ >= 1 ? entryOf(selected_) : nullptr; }

 private:
  CropTechInfo* panel_;
  Menu* icons_;
  Weak<Node> mark_;
  int selected_ = -1;
};

// The guild's technologies, which grow by the members' donations.
class CCCropTechDialog : public HallPage, public OnDonateOk {
 public:
  CCCropTechDialog();

  void menuCallback(Object* sender);
  void onDonateOk(int amount) override;
  int getNeedMaxGold() const;
  void waitRes(float);
  void listener(float);

 private:
  bool mayBeDefault() const {
    return grid_->selected() && grid_->selected()->techId != GuildStore::cropsTech.defaultTech;
  }
  bool mayRise() const { return grid_->selected() && grid_->selected()->techLevel < kTopLevel; }

  CropTechList* grid_;
  bool givesGold_ = false;
};

CCCropTechDialog::CCCropTechDialog() {
  using Self = CCCropTechDialog;
  static constexpr Piece kActions[] = {
      button("c47", "lk.croptech.default", {560, 32}).tagged(kSetDefault).shownWhile(asks<&Self::mayBeDefault>),
      button("c48", "lk.croptech.develop", {690, 32}).tagged(kGiveSilver).shownWhile(asks<&Self::mayRise>),
      button("c48", "lk.croptech.goldDevelop", {430, 32}).tagged(kGiveGold).shownWhile(asks<&Self::mayRise>),
  };
  grid_ = add(make<CropTechList>(add(make<CropTechInfo>(), {632, 60})), {13, 60});
  addPieces(this, kActions, {.byTag = {this, &Self::menuCallback}});
  ask(this, Packet_C2S_LoadCropsTechnology::of(player::guildId()), &CCCropTechDialog::waitRes);
  watchAnswers(this, {kExitAnswer}, &CCCropTechDialog::listener, 1);
}

void CCCropTechDialog::waitRes(float) {
  if (take<Packet_S2C_LoadCropsTechnology>(this)) grid_->updateInfo();
}

void CCCropTechDialog::menuCallback(Object* sender) {
  if (!grid_->selected() || !player::hasGuild()) return;
  if (tagOf(sender) == kSetDefault) {
    return askThen(this, Packet_C2S_DefaultContribute::of(grid_->selected()->techId), [this] { grid_->updateInfo(); });
  }
  givesGold_ = tagOf(sender) == kGiveGold;
  if (givesGold_) {
    const auto most = [page = Weak(this)] { return page ? std::min<i64>(page->getNeedMaxGold(), player::gold()) : 0; };
    return openPopUp(make<CCGoldCropsDonationDialog>(this, most));
  }
  openPopUp(make<CCCropsDonationDialog>(this, false));
}

void CCCropTechDialog::onDonateOk(int amount) {
  if (amount <= 0) return void(notice("dialog.collection.levydevotemoney4"));
  const CropsTechEntry* entry = grid_->selected();
  if (!entry || !player::hasGuild()) return;
  const auto give = [this](const Packet& request) {
    const auto given = [this] {
      grid_->showSelected();
      notice("lk.croptech.text1");
    };
    askThen<Packet_S2C_Contribute>(this, request, given);
  };
  givesGold_ ? give(Packet_C2S_GoldContribute::of(entry->techId, amount))
             : give(Packet_C2S_Contribute::of(entry->techId, entry->techLevel, amount));
}

// No technology rises above the guild's own level.
int CCCropTechDialog::getNeedMaxGold() const {
  const CropsTechEntry *entry = grid_->selected(), *guildLevel = entryOf(kGuildLevelId);
  if (!entry || !guildLevel) return 0;
  const i64 gold =
      goldToReach(entry == guildLevel ? kTopLevel : guildLevel->techLevel, entry->techLevel, entry->techExp);
  return std::max<i64>(0, std::min(gold, dailyGoldCap() - GuildStore::perDatContribute.gold));
}

void CCCropTechDialog::listener(float) {
  if (takeExit()) unschedule(&CCCropTechDialog::listener);
}

static const Door kDoor = door<CCCropTechDialog>("CCCropTechDialog");

}  // namespace guild
