#include "guild/hall/emblem_grid.h"

#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "guild/standing.h"
#include "platform/log.h"
#include "ui/flows/one_line.h"

namespace guild {

namespace {

constexpr int kMarkTag = 778, kColumns = 6;
constexpr Vec kValuePlaces[] = {{237, 66}, {460, 66}, {680, 65}, {237, 38}, {460, 38}, {680, 38}, {450, 13.5f}};
constexpr float kCaptionY[] = {66, 39, 14};

}  // namespace

std::vector<u32> guildsNamed(std::string_view part) {
  std::vector<u32> ids;
  for (const CropsIdName* guild : GuildStore::cropsIdNamesVector) {
    if (guild->name.find(part) != std::string::npos) ids.push_back(guild->cropsId);
  }
  return ids;
}

CropsGroupInfo::CropsGroupInfo() {
  picture(this, "UI/a/a180.png", {}, kBottomLeft);
  emblemBox_ = picture(this, "UI/a/a178.png", {50, 50});
  for (int i = 0; i < std::ssize(kValuePlaces); ++i) {
    label(this, gameText(strf("dialog.cg.info%d", i)), {128 + 220 * (i % 3), kCaptionY[i / 3]}, 14, kCream);
    values_.push_back(label(this, {}, kValuePlaces[i], 14));
  }
  values_.back()->setVisible(showsFreeTexts());
}

void CropsGroupInfo::updateInfo(u32 guildId) {
  emblemBox_->removeAllChildren();
  for (Label* value : values_) value->setText({});
  const CropsInfo* guild = recordOf(guildId);
  if (!guild) return;
  emblemBox_->add(emblemOf(*guild), emblemBox_->contentSize().centre())->setScale(0.8f);
  const std::string values[] = {nameOf(guildId),
                                guild->cropOwnerName,
                                std::to_string(guild->level),
                                TypeLookups::getCountryTypeXml(guild->country).text("name"),
                                strf("%d/%d", guild->memberCount, guild->memberLimit),
                                std::to_string(guild->listFigure),
                                guild->declaration};
  for (size_t i = 0; i < values_.size(); ++i) values_[i]->setText(inOneLine(values[i]));
}

CropsGroupList::CropsGroupList(CropsGroupInfo* panel) : panel_(panel) {
  addTitledBack(this, "UI/a/a172.png", "dialog.cg.list");
  emblems_ = addMenuTo(this, 1);
}

void CropsGroupList::setSearchData(std::vector<u32> guildIds) {
  found_ = std::move(guildIds);
  searchPage_ = 1;
  choice_.restart();
}

void CropsGroupList::cleanSearchData() {
  found_.reset();
  choice_.restart();
}

void CropsGroupList::turn(int by) {
  page() += by;
  choice_.restart();
}

int& CropsGroupList::page() { return found_ ? searchPage_ : GuildStore::cropsWorldPage; }

void CropsGroupList::followChosen() {
  page() = choice_.pageAmong(found_ ? *found_ : guildsNamed(), kPerPage, page() - 1) + 1;
}

Pager CropsGroupList::pager() {
  if (found_) std::erase_if(*found_, [](u32 id) { return !GuildStore::cropsIdNamesMap.contains(id); });
  return pagesOf(found_ ? found_->size() : GuildStore::cropsIdNamesVector.size(), kPerPage, page());
}

std::vector<u32> CropsGroupList::pageIds() {
  const Pager shown = pager();
  const std::vector<u32> ids = found_ ? *found_ : guildsNamed();
  return {ids.begin() + shown.first(), ids.begin() + shown.end()};
}

void CropsGroupList::updateInfos() {
  emblems_->removeAllChildren();
  int slot = 0;
  for (u32 id : pageIds()) {
    const CropsInfo* guild = recordOf(id);
    if (!guild) continue;
    auto* emblem = SpriteItem::create(emblemOf(*guild), nullptr, nullptr, {this, &CropsGroupList::menuCallback});
    emblems_->add(emblem, {82 + 121 * (slot % kColumns), 186 - 116 * (slot / kColumns)}, 0, id);
    ++slot;
  }
  const std::vector<Node*> shown(emblems_->children().begin(), emblems_->children().end());
  const int chosen = choice_.among(shown, &Node::tag);
  menuCallback(chosen == Choice::kNone ? nullptr : shown[chosen]);
}

void CropsGroupList::menuCallback(Object* sender) {
  if (mark_) mark_->removeFromParent();
  auto* emblem = dynamic_cast<Node*>(sender);
  selected_ = emblem ? emblem->tag() : 0;
  if (emblem) choice_.set(selected_);
  if (emblem) mark_ = emblem->add(spriteOf("d473.png"), emblem->contentSize().centre(), 1, kMarkTag);
  updateInfo();
}

}  // namespace guild
