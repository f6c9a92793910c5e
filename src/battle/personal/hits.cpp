// What the records do to the troops: losses, buffs and morale.

#include "battle/personal/battle_layer.h"
#include "battle/personal/effect_tables.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

using Field = CCPersonerBattleLayer;

constexpr int kReinforcingSkill = 368;
constexpr int kStartingMorale = 75;
constexpr Colour kHealGreen{10, 255, 10}, kLossRed{255, 10, 10};

// The soldiers that a skill adds on top of a troop's strength.
i64 extraSoldiers(i64 maxSoldiers, double share) {
  constexpr double kMost = 70000;
  return share > 0 ? std::min(maxSoldiers * share, kMost) : 0;
}

std::string soldierFileOf(const Node* troop) {
  return CCDataTools::getSoldierInfo(troop->tag() - Field::soldierTagBase).text("file");
}

}  // namespace

// ---- Hits.

void CCPersonerBattleLayer::attck_effectIcon(XmlRecord skill, Round round) {
  effectNum = onEffectNum = 0;
  for (int i = 0; i < round->targets(); ++i) {
    const auto hit = target(round, i);
    if (!hit) continue;
    const int loss = round->loss[i];
    hit->soldiers -= loss;
    updateSoldierNums(hit->left, hit->position);
    if (loss > 0 && isOpenTX) {
      hittedAction(hit->sprite);
    } else {
      ++effectNum;
      lunge(*hit, loss > 0 ? -5 : 0, 0.125f, &Field::callback_effectLanch);
    }
    if (skill && isOpenTX) lanchSkillTX(kHitEffect, skill, round, i);
    showLoss(skill.ident(), *hit, loss);
  }
  updateInfoText();
  if (effectNum == 0) advance("callback_effectLanch");
}

void CCPersonerBattleLayer::showLoss(int skillId, const Troop& target, int loss) {
  Vec from = target.home + Vec(target.left ? 70 : 80, 0);
  if (loss > 0) return showNumber(strf("-%d", loss), kLossRed, from, 0.3f);

  const Sprite* shield = target.buffSprite(kDemonShield);
  if (raisesDemonShield(skillId) && demonShieldReady && !(shield && shield->visible())) {
    const i64 bonus = extraSoldiers(target.maxSoldiers, 0.2);
    target.soldiers += bonus;
    updateSoldierNums(target.left, target.position);
    from.y -= 10;
    showNumber("+" + std::to_string(bonus), kWhite, from, 0.5f);
  }
  showNumber("+" + std::to_string(-i64{loss}), kHealGreen, from, 0.3f);
}

void CCPersonerBattleLayer::showNumber(const std::string& text, Colour colour, Vec from, float riseSeconds) {
  showRisingNumber(this,
                   {.text = text,
                    .colour = colour,
                    .from = from,
                    .to = from + Vec(0, 40),
                    .shrinkSeconds = 0.2f * timeCoff,
                    .riseSeconds = riseSeconds * timeCoff,
                    .whenOver = {this, &Field::callback_label}},
                   kTextZ);
}

void CCPersonerBattleLayer::lunge(const Troop& troop, float forwards, float secondsEachWay, Ended ended) {
  const float seconds = secondsEachWay * timeCoff;
  troop.sprite->runAction(act::sequence({act::moveTo(seconds, troop.home + troop.forwards(forwards)),
                                         act::moveTo(seconds, troop.home), thenCall(ended)}));
}

// Gives the number of figures, each of which calls `ended`.
int CCPersonerBattleLayer::animateFigures(Node* general, const char* animationEnding, float seconds, Ended ended) {
  auto animation = soldierAnimations.find(soldierFileOf(general) + animationEnding);
  const Action standAgain = act::call(Callback<Node*>::unowned(
      [](Node* figure) { static_cast<Sprite*>(figure)->setFrame(static_cast<SpriteFrame*>(figure->userObject())); }));
  const Action action =
      act::sequence({playOver(seconds, animation == soldierAnimations.end() ? nullptr : animation->second.get()),
                     standAgain, thenCall(ended)});
  int figures = 0;
  for (Node* figure : general->children()) {
    if (figure->tag() == flagTag) continue;
    figure->runAction(action);
    ++figures;
  }
  return figures;
}

void CCPersonerBattleLayer::hittedAction(Node* general) {
  effectNum += animateFigures(general, "_HITTED", 0.4f * timeCoff, &Field::callback_effectLanch);
}

void CCPersonerBattleLayer::attackAction(Node* general) {
  attackDuration = secondsFor(CCDataTools::getGameBattleSoldier(soldierFileOf(general)).integer("BZ2"));
  launchNum += animateFigures(general, "_ATTACKTED", attackDuration, &Field::callback_attackLanch);
}

// ---- Buffs.

void CCPersonerBattleLayer::onBuff() {
  const Round round = currentRound();
  if (!round || !round->isAction()) return;
  for (int i = 0; i < round->targets(); ++i) {
    auto& buffs = (round->isLeft() ? leftBuffs : rightBuffs)[round->targetPos[i]];
    buffs[round->buffId] = round->buff();
    if (!round->isAdd) buffs.erase(round->buffId);
  }
}

void CCPersonerBattleLayer::add_buff(XmlRecord skill, Round round) {
  showBuff(round, skill);
  advance("add_buff");
}

void CCPersonerBattleLayer::showBuff(Round round, XmlRecord skill) {
  constexpr int kNeverShown[] = {kMoraleAura, 39, 43, 47, 48};
  const int type = round->buffId;
  if (std::count(std::begin(kNeverShown), std::end(kNeverShown), type)) return;

  for (int i = 0; i < round->targets(); ++i) {
    const auto general = target(round, i);
    Sprite* sprite = general ? general->buffSprite(type) : nullptr;
    if (!sprite) {
      logDebug("error generalBuff%s[effectPos-1][buffType] == NULL  effectPos=%d", round->isLeft() ? "Left" : "Right",
               round->targetPos[i]);
      continue;
    }
    if (round->isAdd && skill.ident() == kReinforcingSkill) {
      const double share = skill.children("Buff").find("buffType", kExtraSoldiers).number("effectValue");
      general->soldiers =
          std::min(general->soldiers, general->maxSoldiers) + extraSoldiers(general->maxSoldiers, share);
      updateSoldierNums(general->left, general->position);
    }
    if (!round->isAdd && type == kExtraSoldiers && general->soldiers > general->maxSoldiers) {
      general->soldiers = general->maxSoldiers;
      updateSoldierNums(general->left, general->position);
    }
    sprite->setZ(round->isAdd ? 1 : 0);
    setBuffShown(sprite, round->isAdd && general->soldiers > 0);
  }
  updateInfoText();
}

Action CCPersonerBattleLayer::createBufferAction(const std::string& name, int buffType) {
  constexpr int kFirstLongBuff = 25;
  if (buffType == kMoraleAura) return preLoadBuffTX(name, 0.5f, 7);
  if (XmlRecord effect = CCDataTools::getGameBattleSkill(name))
    return preLoadBuffTX(name, 0.6f, effect.integer("framenum1"));
  return buffType < kFirstLongBuff ? preLoadBuffTX(name, 0.5f, 8) : preLoadBuffTX(name, 0.6f, 12);
}

// ---- Morale.

void CCPersonerBattleLayer::shiqi_effect(XmlRecord skill, Round round) {
  const bool hasEffect = isOpenTX && !skill.text("moraleIcon").empty();
  effectNum = onEffectNum = 0;
  for (int i = 0; i < round->targets(); ++i) {
    const auto general = target(round, i);
    if (!general) continue;
    general->morale = std::max<i64>(general->morale + round->morale[i], 0);
    if (Sprite* aura = general->buffSprite(kMoraleAura)) {
      setBuffShown(aura, general->morale >= kFullMorale && general->soldiers > 0);
    }
    if (round->morale[i] > 0 && hasEffect) {
      lanchSkillTX(kMoraleEffect, skill, round, i);
      playSkillSound(lastSkill, "moraleSound");
    }
  }
  updateInfoText();
  if (effectNum == 0) advance("shiqi_effect");
}

void CCPersonerBattleLayer::initShiQiInfo(Round round) {
  if (!round || std::count(round->morale.begin(), round->morale.end(), kStartingMorale) != round->targets()) return;
  leftMorale.fill(kStartingMorale);
  rightMorale.fill(kStartingMorale);
}

}  // namespace battle
