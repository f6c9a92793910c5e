#pragma once

#include "guild/parts.h"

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
  void cleanSearchData() { found_.reset(); }
  void turn(int by) { page() += by; }
  Pager pager();
  std::vector<u32> pageIds();

  void updateInfos();
  void updateInfo() { panel_->updateInfo(selected_); }
  void menuCallback(Object* emblem);
  u32 selected() const { return selected_; }  // 0 for none

 private:
  int& page();

  CropsGroupInfo* panel_;
  Menu* emblems_;
  std::optional<std::vector<u32>> found_;
  int searchPage_ = 1;
  u32 selected_ = 0;
  Weak<Node> mark_;
};

std::vector<u32> guildsNamed(std::string_view part = {});

}  // namespace guild
