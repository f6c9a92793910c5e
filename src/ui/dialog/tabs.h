#pragma once

// Menu ids: the windows that stand behind the tabs, and the rows that they form.

extern const int defautMenuIds[8][10];  // rows that replace whatever the opener passed; 0 is padding

const char* windowOfMenuId(int menuId);        // its catalogue name, or null
int menuIdOfWindow(std::string_view name);     // or 0
std::vector<int> defaultTabRowOf(int menuId);  // with its padding; empty if none holds the id
std::vector<int> tabRowOf(int menuId);         // the row that it usually opens with

// May add ids to a row of tabs or take some away.
class TagRule {
 public:
  virtual ~TagRule() = default;
  virtual void match(std::vector<std::string>& ids) = 0;
};

// Adds the battle flags' tab beside the store room's, for players who can have flags.
class BattleFlagTagRule : public TagRule {
 public:
  void match(std::vector<std::string>& ids) override;
};

// All rules, in the order in which they were added.
class RuleControlMgr {
 public:
  static RuleControlMgr* getInstance();

  void addRule(std::unique_ptr<TagRule> rule);
  void match(std::vector<std::string>& ids);

 private:
  RuleControlMgr();

  std::vector<std::unique_ptr<TagRule>> rules_;
};
