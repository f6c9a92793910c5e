#pragma once

#include "crossserver/city_battle/battle_field.h"
#include "ui/kit/kit.h"

namespace crossserver {

class CSBattleFightLayer;

// What lies over the city battle's map: the player's state, the seven cities, his skills and all other buttons.
class CSBattleInfoAndMenuLayer : public Layer {
 public:
  explicit CSBattleInfoAndMenuLayer(CSBattleFightLayer* mapLayer);

  void updateSkillStatus();
  void updateCredit();
  void updateWarLifeNum(int mapId);
  void updateCityIcon();  // and the bonus that the cities give
  void updateDraft(float);
  void flashCSLeftTime(float);
  void flashMoveLeftTime(float);

  void menuItemCallback(Object* sender);
  void menuChatCallback();
  void onBackKey() override;

  bool mayInspire() const;
  bool showsSmallMap() const { return smallMap_->visible(); }
  bool hidesSmallMap() const { return !smallMap_->visible(); }
  bool showsRanking() const { return ranking_; }
  bool offersRanking() const { return !ranking_ && smallMap_->visible(); }

 private:
  struct SkillNodes {
    Sprite *overlay, *name;
  };

  void addStateLines();
  void addSmallMap();
  void addRankingBackdrops();
  void addSkillButtons();
  void updateBuffLevel();
  void updateInspire();
  void showKillRanking(bool open);
  void showSmallMap(bool shown);
  void draft();
  void inspire(bool withGold);
  void menuItemSkillCallback(field::Skill skill);
  void purchase(field::Skill skill);

  CSBattleFightLayer* map_;
  Menu* menu_;
  TextNode *credit_, *soldiers_, *attack_, *defence_, *buff_, *timeLeft_, *moveWait_, *moveReady_, *cityLife_;
  Node *smallMap_ = nullptr, *helpNote_;
  Weak<Node> ranking_;
  ProgressTimer* lifeBar_;
  std::vector<Sprite*> cityIcons_;
  std::vector<SkillNodes> skills_;
};

}  // namespace crossserver
