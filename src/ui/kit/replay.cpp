#include "ui/kit/replay.h"

#include "net/my_thread.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/kit/navigation.h"

namespace {

constexpr const char* kDoors[] = {"CCPersonerBattleScene", "CCGroupBattleSence", "CCGroupBattleSenceNew",
                                  "CChallengeBattleSence"};
constexpr int kChallengeZ = 60;

// Makes a host the report host for as long as this lives.
class BorrowedHost : public Object {
 public:
  explicit BorrowedHost(std::string host) : former_(std::exchange(MyThread::REPORT_SEA_IP, std::move(host))) {
    host_ = MyThread::reportAddress();
    loans().push_back(this);
  }
  ~BorrowedHost() override {
    auto next = loans().erase(std::find(loans().begin(), loans().end(), this));
    // A replay that outlives this one has to put back what this one would have.
    std::string& current = next == loans().end() ? MyThread::REPORT_SEA_IP : (*next)->former_;
    if (current == host_) current = former_;
  }

 private:
  static std::vector<BorrowedHost*>& loans() {
    static auto& oldestFirst = *new std::vector<BorrowedHost*>;
    return oldestFirst;
  }

  std::string former_, host_;
};

}  // namespace

Replay Replay::announced(Kind kind) { return {GlobelValue::reportId, MyThread::REPORT_SEA_IP, kind}; }

std::string reportId(i64 battle) { return CCDataUitls::convertReportIdToStr(battle); }

Node* playReport(Replay replay) {
  GlobelValue::reportId = replay.id;
  auto host = Ref<BorrowedHost>::adopt(new BorrowedHost(replay.host));
  Boxed<Callback<int>> onResult(replay.onResult);
  Open open{.z = kChallengeZ, .p = replay.p.isObject() ? replay.p : Json::Value(), .with = &onResult};
  open.p["downloaded"] = replay.downloaded;
  open.p["lookup"] = replay.lookup;
  open.p["lookupId"] = replay.lookupId;

  const bool ownScene = replay.kind != Replay::Challenge;
  Node* screen = ownScene ? makeWindow(kDoors[replay.kind], open) : openWindow(kDoors[replay.kind], open);
  if (!screen) return nullptr;
  screen->setUserObject(host);
  if (ownScene) push(screen, replay.fade);
  return screen;
}

BattleHelper* BattleHelper::getInstance() {
  static BattleHelper instance;
  return &instance;
}

void BattleHelper::startPersonalBattle(i64 battleId, std::string host) {
  playReport({reportId(battleId), std::move(host)});
}
