/*
 * Workers fetch battle reports and post them to the main thread, which puts them into the globals
 * before the end flag rises. `start()` takes a ticket, clears the flags, frees the last report and
 * gives the job its own copy of the order. The job compares its ticket with the newest one during
 * the transfer and again before it publishes. A newer download of the kind, or the end of the
 * `ReportDownload`, therefore makes an old result vanish. Downloads also take turns on one mutex.
 */
#include "battle/report/downloads.h"

#include "battle/report/curl_tools.h"
#include "net/my_thread.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/for_player.h"
#include "state/globel_value.h"

namespace battle {
namespace {

template <class T>
using Owned = std::unique_ptr<T>;

// The number of the newest download behind each end flag; both kinds of group report share theirs.
std::atomic<int>& newestTicket(ReportKind kind) {
  // These start at zero and the first order gets 1, so a `ticket_` of 0 can stand for "not
  // started".
  static std::atomic<int> personal, group, challenge;
  return kind == ReportKind::Personal ? personal : kind == ReportKind::Challenge ? challenge : group;
}

std::atomic<bool>& endFlag(ReportKind kind) {
  if (kind == ReportKind::Personal) return MyThread::Downloading;
  return kind == ReportKind::Challenge ? MyThread::ChallengeDownLoading : MyThread::GroupBattleDownLoding;
}

// What a job fetches. It has its own copies, since the globals change when another replay is opened.
struct Order {
  ReportKind kind;
  std::string host, id;
  // Building an order is what outdates the earlier ones: with the counter at 4 it gets 5, and
  // order 4 is no longer wanted. A copy keeps its number, because this initializer doesn't run for
  // copies.
  int ticket = ++newestTicket(kind);

  bool wanted() const { return ticket == newestTicket(kind); }
  std::function<bool()> whileWanted() const {
    // The function refers to this order, so the order must outlive each use of it.
    return [this] { return wanted(); };
  }
  // Runs `publish` with the result on the main thread, unless a newer download has begun by then.
  template <class Result, class Publish>
  void handOver(Result result, Publish publish) const {
    // The order is copied because the worker's own may be gone when this runs. The shared_ptr
    // keeps the closure copyable even if the result is a unique_ptr; an unwanted result is freed
    // with the closure.
    threads::onMain([order = *this, held = std::make_shared<Result>(std::move(result)), publish] {
      if (order.wanted()) publish(*held);
    });
  }
};

// A job's argument is its order, which it takes over; without one it reads the globals.
Order takeOrder(ReportKind kind, void* argument) {
  // The temporary owner deletes the order once it has been copied out, so the argument must come
  // from `new` and can't be used again by the caller.
  if (argument) return *Owned<Order>(static_cast<Order*>(argument));
  endFlag(kind) = false;
  return {kind, MyThread::reportAddress(), GlobelValue::reportId};
}

template <class Report>
void store(Report*& global, Owned<Report> report) {
  // The global gets its new value before the old report is deleted, so it doesn't point to freed
  // memory in between. An empty `report` leaves null.
  delete std::exchange(global, report.release());
}

void freeDuels(std::vector<PersonalBattleData*>& duels) {
  // Entries may be null for duels that weren't had; deleting null does nothing.
  for (PersonalBattleData* duel : std::exchange(duels, {})) delete duel;
}

void freeLastReport(ReportKind kind) {
  switch (kind) {
    case ReportKind::Personal: return store(GlobelValue::data, {});
    case ReportKind::Challenge: return store(GlobelValue::challengeBattle, {});
    case ReportKind::Group: freeDuels(GlobelValue::groupData); return store(GlobelValue::groupBattleData, {});
    case ReportKind::GroupNew: freeDuels(GlobelValue::groupDataNew); return store(GlobelValue::groupBattleDataNew, {});
  }
}

// The constant exists so that the callback is registered during static initialization.
[[maybe_unused]] const bool kForgets = atPlayerChange([] {
  using enum ReportKind;
  for (ReportKind kind : {Personal, Group, GroupNew, Challenge}) freeLastReport(kind);
});

template <class Report, class Getter>
void downloadSingle(const Order& order, Getter get, Report*& global) {
  std::lock_guard oneAtATime(MyThread::s_mutexBattle);
  // The transfer runs here on the worker, while the argument is evaluated; the closure alone goes
  // to the main thread. A null report is published too and raises the flag, so a failure also ends
  // the wait.
  order.handOver(Owned<Report>(get(order.host, order.id, order.whileWanted())),
                 [&global, kind = order.kind](Owned<Report>& report) {
                   store(global, std::move(report));
                   endFlag(kind) = true;
                 });
}

// Null for a duel that can't be had, and for all that are left when the player has waited long enough.
std::vector<Owned<PersonalBattleData>> downloadDuels(const Order& order, const std::vector<std::string>& ids) {
  // One deadline covers all duels together. With 30 seconds and duels of 10 seconds each, the
  // fourth finds the time used up and becomes null.
  const double deadline = clocks::steady() + settings::number("battle.group_seconds");
  const std::function<bool()> wanted = [&] { return order.wanted() && clocks::steady() < deadline; };
  std::vector<Owned<PersonalBattleData>> duels;
  for (const std::string& id : ids) {
    // A null keeps the place of a missing duel, so that index i here still belongs to
    // `reports[i]`.
    duels.emplace_back(wanted() ? CCMyCurlTools::getPersonalBattleData(order.host, id, wanted) : nullptr);
  }
  return duels;
}

template <class Report, class Getter>
void downloadGroup(const Order& order, Getter get, Report*& global, std::vector<PersonalBattleData*>& globalDuels) {
  std::lock_guard oneAtATime(MyThread::s_mutexBattle);
  Owned<Report> group(get(order.host, order.id, order.whileWanted()));
  std::vector<std::string> duelIds;
  if (group) {
    logDebug("attackTeam name=%s", group->attackTeamName.c_str());
    logDebug("defenseTeam name=%s", group->defenseTeamName.c_str());
    // The ids are copied now, since the group is given away before the duels are fetched.
    for (const BattleReport& duel : group->reports) duelIds.push_back(duel.reportIdStr);
  }
  // The group goes ahead of its duels, so a screen can use it while they load. If it is null,
  // there are no ids, and the second hand-over publishes an empty list and still raises the end
  // flag.
  order.handOver(std::move(group), [&global](Owned<Report>& report) {
    MyThread::GroupBattleDownSuc = report != nullptr;
    store(global, std::move(report));
  });
  order.handOver(downloadDuels(order, duelIds), [&globalDuels](std::vector<Owned<PersonalBattleData>>& duels) {
    freeDuels(globalDuels);
    for (auto& duel : duels) globalDuels.push_back(duel.release());
    MyThread::GroupBattleDownLoding = true;
  });
}

}  // namespace

// Host and id are kept from this moment, so a restart fetches the same replay after the globals
// have changed.
ReportDownload::ReportDownload(ReportKind kind)
    : kind_(kind), host_(MyThread::reportAddress()), id_(GlobelValue::reportId) {}

ReportDownload::~ReportDownload() {
  // The counter moves only if this download is still the newest; otherwise it would silence
  // somebody else's. With both at 7 it goes to 8, which no order holds, and result 7 is dropped.
  if (ticket_ && ticket_ == newestTicket(kind_)) ++newestTicket(kind_);
}

void ReportDownload::start() {
  // Indexed by `ReportKind`, so the order must match the enum.
  constexpr MyThread::Body kJobs[] = {MyThread::DownLoadThread, MyThread::DownLoadGroupBattle,
                                      MyThread::DownLoadGroupBattleNew, MyThread::DownLoadChallengeBattle};
  const Order order{kind_, host_, id_};
  ticket_ = order.ticket;
  // The ticket is already new here, so an earlier result that arrives later can't raise the
  // cleared flag again.
  endFlag(kind_) = false;
  if (kind_ == ReportKind::Group || kind_ == ReportKind::GroupNew) MyThread::GroupBattleDownSuc = false;
  freeLastReport(kind_);
  // The heap copy is made inside the job, so nothing leaks if the job can't be started.
  if (MyThread::startJob([order, job = kJobs[int(kind_)]] { job(new Order(order)); })) return;
  logDebug("create thread error");
  endFlag(kind_) = true;
}

bool ReportDownload::ended() {
  if (ticket_ && ticket_ != newestTicket(kind_)) start();
  return endFlag(kind_);
}

// `ended()` must come first: a restart in it clears the second flag, which may belong to another
// replay.
bool ReportDownload::groupFileArrived() { return ended() || MyThread::GroupBattleDownSuc; }

}  // namespace battle

using namespace battle;

void* MyThread::DownLoadThread(void* order) {
  logDebug("下载战报数据");
  // The temporary order lives until the call returns, which `whileWanted()` depends on.
  downloadSingle(takeOrder(ReportKind::Personal, order), CCMyCurlTools::getPersonalBattleData, GlobelValue::data);
  logDebug("战报数据下载结束");
  return nullptr;
}

void* MyThread::DownLoadGroupBattle(void* order) {
  downloadGroup(takeOrder(ReportKind::Group, order), CCMyCurlTools::getGroupBattle, GlobelValue::groupBattleData,
                GlobelValue::groupData);
  return nullptr;
}

void* MyThread::DownLoadGroupBattleNew(void* order) {
  downloadGroup(takeOrder(ReportKind::GroupNew, order), CCMyCurlTools::getGroupBattleNew,
                GlobelValue::groupBattleDataNew, GlobelValue::groupDataNew);
  return nullptr;
}

void* MyThread::DownLoadChallengeBattle(void* order) {
  logDebug("下载单挑战报数据");
  downloadSingle(takeOrder(ReportKind::Challenge, order), CCMyCurlTools::getChallengeBattle,
                 GlobelValue::challengeBattle);
  logDebug("战报单挑数据下载结束");
  return nullptr;
}
