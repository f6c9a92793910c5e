#include "army/office/force_page.h"

namespace army {
namespace {

// Some elite forces and the page of the chosen one, over another window.
class ForceChoice : public ModalLayer {
 protected:
  ForceChoice(const char* name, CMilitaryMgr::Positions entries, CMSType mode, int generalId = 0)
      : ModalLayer({.dim = 150, .closeAt = {750, 435}}), name_(name, this) {
    auto* forces = add(make<CMilitarySoldier>(), {5, 15});
    auto* page = add(make<CMilitarySkill>(), {220, 15});
    auto soldierSelectCallback = [=] {
      page->setData(forces->getCurElite(), mode, generalId);
      page->refresh();
    };
    forces->setCallBack({this, soldierSelectCallback});
    forces->setData(std::move(entries), mode);
    soldierSelectCallback();
  }

 private:
  ScreenName name_;
};

// Gives a general the command of a force, or takes it from him.
class CMilitaryAssume : public ForceChoice {
 public:
  explicit CMilitaryAssume(int generalId)
      : ForceChoice("CMilitaryAssume", military().getCanAssumeElites(generalId), CMSType::Command, generalId) {}
};

// The forces of other camps that can be unlocked.
class CMilitaryUnLock : public ForceChoice {
 public:
  CMilitaryUnLock() : ForceChoice("CMilitaryUnLock", military().getLockElite(), CMSType::Unlock) {
    notifications::observe(events::kEliteUnlocked, {this, [this] { removeFromParent(); }});
  }
};

const Door kAssume = door(
    "CMilitaryAssume", [](const Open& o) -> Node* { return make<CMilitaryAssume>(jsonInt(o.p, "generalId")); },
    R"({"generalId": 1})");
const Door kUnlock = door<CMilitaryUnLock>("CMilitaryUnLock");

}  // namespace
}  // namespace army
