#pragma once

#include "guild/parts.h"
#include "ui/kit/kept.h"

namespace guild {

// The chosen guild, above the grid.
class CropsGroupInfo : public Layer {
 public:
  CropsGroupInfo();
  void updateInfo(u32 guildId);

 private:
  Node* emblemBox_;
  std::vector<Label*> values_;
};

// A page of emblems: of all guilds, or of those that a search has found.
class CropsGroupList : public Layer {
 public:
  static constexpr int kPerPage = 12;

  explicit CropsGroupList(CropsGroupInfo* panel);

  void setSearchData(std::vector<u32> guildIds);
  void cleanSearchData();
  void turn(int by);
  void choose(u32 guildId) { choice_.set(guildId); }  // when the emblems are shown next
  void followChosen();                                // to the page on which its emblem stands now
  Pager pager();
  std::vector<u32> pageIds();

  void updateInfos();
  void updateInfo() { panel_->updateInfo(selected_); }
  void menuCallback(Object* emblem);
  u32 selected() const { return selected_; }  // 0 for none

 private:
  int& page();

  CropsGroupInfo* panel_;
  Choice choice_;
  Menu* emblems_;
  std::optional<std::vector<u32>> found_;
  int searchPage_ = 1;
  u32 selected_ = 0;
  Weak<Node> mark_;
};

std::vector<u32> guildsNamed(std::string_view part = {});

}  // namespace guild
