// Two players give the same order. One waits for the answer; the other has closed the window before it comes. When they
// open the window again, both must be shown the same, there and in every other window that reads what has changed. And
// what the window that stayed open shows must be what it shows when it is opened anew.
//
// Each order that a button gives, at once or behind another tap, is played several times in copies of the program, the
// waiting part twice, to learn what changes by itself. A test for each folder of src/.
#include <filesystem>

#include "config/fight_power.h"
#include "engine/files.h"
#include "engine/label.h"
#include "host/player/sight.h"
#include "platform/clock.h"
#include "protocol/ranking.h"
#include "searches/chosen.h"
#include "state/globel_value.h"
#include "support/declared_requests.h"
#include "support/in_a_copy.h"
#include "support/paths.h"
#include "support/store_state.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/ways_out.h"

using namespace tour;

namespace {

using Texts = std::vector<std::string>;

constexpr double kStep = 0.1, kMoment = 0.3, kSeen = 4, kWhole = 15, kOutOfStep = 0.35;
constexpr size_t kMostButtons = 30, kMostReaders = 24;
constexpr int kTaps = 2, kMostBoxes = 3, kMostWindows = 4, kMostOrdersAWindow = 16, kTriesAnOrder = 2;

struct Harmless {
  std::string_view name, reason;
};
// What may differ, and why.
constexpr Harmless kHarmless[] = {
    {"PatorlOK", "a run ends with its window"},
    {"EtchedHouseCaravanDispatch", "a run"},
    {"EtchedHouseCaravanRefresh", "a run"},
    {"RequestBattleHard_PVE", "a run of sweeps"},
    {"VitalityGetReward", "a run through all rewards"},
    {"DrawEquipment", "a run through all places"},
    {"AncientCityBuyTimes", "the way into this window asks anew"},
    {"GetFirstPassReward", "the same"},
    {"WorldBossAchieveReward", "the window below has asked"},
    {"CrossInstanceMatching", "the match is on, so its entrance stays closed"},
    {"Draft", "the number that he has typed last"},
    {"BuyEquipment", "the mall asks for its limits every second"},
    {"AncientCityChallenge", "what the other one says is drawn by lot"},
    {"CreateNpcMutiBattle", "whoever leaves the hall leaves his team"},
    {"MailReward", "the open window deletes the letter that it has emptied"},
    {"BuyBussinessMan", "turns to another tab, whose list is scrolled otherwise"},
    {"DismissGeneral", "whom he has sent away stands last until the list is asked for anew"},
    {"activity_rotary_draw_info", "who leaves before the answer gets his prize, but isn't told of it"},
};

// What a window may show otherwise once it is opened anew, and why.
constexpr Harmless kMayBeStale[] = {
    {"RefuseApply", "then the first of the list is chosen"},
    {"ConfirmApply", "the same"},
    {"FireMember", "the same"},
    {"EtchedHouseDecompose", "the same"},
    {"AncientCityGoldMerchantBuyAll", "and as many as he can pay are proposed"},
    {"BorrowArrows_Sail", "his boat is still under way"},
    {"RedChildCityPolicy", "the city below brings it up to date, and isn't there"},
    {"RedChildCityGuide", "the same"},
    {"BosomFriendTalk", "the yard before the room has asked how close she is to him, and isn't there"},
};

// Windows that don't tell what he would see there, and why.
constexpr Harmless kNoReaders[] = {
    {"CCPublicChatLayer", "shows the chat's latest line for some seconds"},
    {"ScrollViewMid", "whoever opens it has just asked for what it shows"},
    {"CPatchSellDlg", "the same"},
    {"CCRebuildEqNormal", "the same"},
};

enum Way { Stays, StaysAgain, Leaves };

constexpr char kOpen[] = "open ", kStore[] = "store ";

// What is known and shown, by its name.
using Sight = std::multimap<std::string, std::string>;

bool isAmong(const auto& rows, const std::string& name) {
  return std::ranges::any_of(rows, [&name](const auto& row) { return row.name == name; });
}

std::string printable(std::string_view value) {
  std::string text;
  for (u8 each : value.substr(0, 400))
    text += each < ' ' || each == 0x7f ? strf("\\%x", each) : std::string(1, char(each));
  return text;
}

std::string textOf(const Sight& sight) {
  Texts all;
  for (const auto& [name, value] : sight) all.insert(all.end(), {name, value});
  return packed(all);
}

Sight sightOf(const std::string& text) {
  const Texts all = unpacked(text);
  Sight sight;
  for (size_t i = 0; i + 1 < all.size(); i += 2) sight.emplace(all[i], all[i + 1]);
  return sight;
}

std::string valuesOf(const Sight& sight, const std::string& name) {
  std::set<std::string> values;
  for (auto [each, end] = sight.equal_range(name); each != end; ++each) values.insert(each->second);
  std::string all;
  for (const std::string& value : values) all += (all.empty() ? "" : " + ") + value;
  return all;
}

// The names of what he sees otherwise; without what changes by itself.
Texts differences(const Sight& expected, const Sight& again, const Sight& seen) {
  std::set<std::string> names;
  for (const Sight* sight : {&expected, &seen}) {
    for (const auto& [name, value] : *sight) names.insert(name);
  }
  Texts found;
  for (const std::string& name : names) {
    const std::string value = valuesOf(expected, name);
    if (value != valuesOf(seen, name) && value == valuesOf(again, name)) found.push_back(name);
  }
  return found;
}

// The texts and buttons of the window, as it was before he closed it or as it is now.
Sight partOf(const Sight& all, const std::string& when) {
  static const std::regex kCountDown("[0-9](:[0-9]|天|时|分|秒)");
  Sight part;
  for (const auto& [name, value] : all) {
    const bool isText = name.starts_with(when + "text") && !std::regex_search(value, kCountDown);
    if (isText || name.starts_with(when + "button")) part.emplace(name.substr(when.size()), value);
  }
  return part;
}

// Figures and live buttons that the open window has otherwise than the same one opened anew. Where the words differ,
// too, something else is chosen.
std::string staleFigures(const Sight& waited, const Sight& again) {
  const Sight open = partOf(waited, kOpen), anew = partOf(waited, ""), openAgain = partOf(again, kOpen);
  std::string found;
  for (const std::string& name : differences(anew, partOf(again, ""), open)) {
    const std::string shown = valuesOf(open, name), due = valuesOf(anew, name);
    if (!open.contains(name) || !anew.contains(name) || shown != valuesOf(openAgain, name)) continue;
    if (shown == "off") continue;  // nothing is chosen any more
    static const std::regex kFigures("[0-9.,+-]");
    const auto words = [](const std::string& text) { return std::regex_replace(text, kFigures, ""); };
    if (name.starts_with("text") && words(shown) != words(due)) return "";
    found += "    stays open: " + name + ": " + shown + "   OPENED ANEW: " + due + "\n";
  }
  return found;
}

// The windows whose folder names a member of the store.
std::vector<const Door*> readersOf(const Texts& members) {
  static std::map<std::string, std::string> textOf;  // by folder
  std::vector<const Door*> readers;
  for (const Door* door : catalogue::doors()) {
    const std::string file = door->file;
    const size_t begin = file.find("src/");
    if (begin == file.npos || isOutsideTheGame(*door) || door->scene) continue;
    if (isAmong(kNoReaders, door->name)) continue;
    const std::string folder = paths::source() + file.substr(begin, file.rfind('/') - begin);
    std::string& text = textOf[folder];
    if (text.empty()) {
      for (const auto& source : std::filesystem::directory_iterator(folder)) {
        if (source.is_regular_file()) text += *files::read(source.path().string());
      }
    }
    const bool reads =
        std::ranges::any_of(members, [&](auto& member) { return text.find("::" + member) != text.npos; });
    if (reads && readers.size() < kMostReaders) readers.push_back(door);
  }
  return readers;
}

// One player, in a copy.
class Player {
 public:
  Player(Robot& r, const Door& door) : r_(r), door_(door) {}

  bool open() {
    window_ = openAt({door_.name, kDesignSize, {}}, r_);
    r_.frame();
    serve(kMoment * 2);
    return !hasLeft(window_);
  }

  // The orders that can be given from here: each with the taps that lead to it.
  Texts ordersFrom(int depth, const Texts& path = {}, std::set<std::string> known = {}) {
    Texts buttons;
    for (MenuItem* item : buttonsInReach(window_)) {
      const std::string signature = signatureOf(item);
      if (buttons.size() < kMostButtons && known.insert(signature).second && !isWayOut(*item))
        buttons.push_back(signature);
    }
    Texts found;
    inCopies(
        r_, buttons.size(), [&](size_t from) { return tryOne(buttons, from, depth, path, known); },
        [&](size_t, const auto& said) {
          for (const std::string& order : unpacked(said.value_or(""))) found.push_back(order);
        });
    return found;
  }

  // Gives the order, and tells what is known and shown afterwards; nothing if he can't leave. `others` are windows that
  // he opens then, too.
  Sight play(const Texts& path, Way way, const std::vector<const Door*>& others = {}) {
    const double begin = clocks::steady();
    Sight told;
    walk(path);
    r_.forgetSent();
    tapAndConfirm(path.back());
    Texts out = r_.sentBytes();
    r_.forgetSent();
    if (way == Leaves) {
      if (!leave()) return {};
      out.insert(out.end(), r_.sentBytes().begin(), r_.sentBytes().end());
      r_.forgetSent();
    }
    answerAll(r_, out);
    serve(way == StaysAgain ? kSeen * 0.8 : kSeen);
    if (director().ended()) return {{"ends", ""}};
    if (way != Leaves) look(kOpen, told), leave();
    serve(begin + kWhole + (way == StaysAgain ? kOutOfStep : 0) - clocks::steady());
    lookAround("", told);
    clearStage(r_);
    r_.forgetSent();
    for (const Door* other : others) {
      const Sight there = sightOf(inACopy(r_, [&] {
                                    Player player(r_, *other);
                                    Sight sight;
                                    if (player.open()) player.look(std::string("in ") + other->name + " ", sight);
                                    return textOf(sight);
                                  }).value_or(""));
      told.insert(there.begin(), there.end());
    }
    if (!open()) return told.emplace("opens", "no"), told;
    walk(path);
    lookAround("later ", told);
    look("", told);
    r_.forgetSent();
    if (!hasLeft(window_) && findButton(window_, path.back())) {
      std::string next = tapAndConfirm(path.back());
      for (const std::string& request : r_.sentBytes()) next += " " + namesOf({request}) + " " + fieldsOf(request);
      told.emplace("next", next + costOf(r_, r_.sentBytes()));
    } else {
      told.emplace("next", "no such button");
    }
    return told;
  }

 private:
  Steps tryOne(const Texts& buttons, size_t from, int depth, const Texts& path, const std::set<std::string>& known) {
    for (size_t i = from; i < buttons.size(); ++i) {
      const std::string before = lookOf(window_);
      if (!findButton(window_, buttons[i]) && i > from) return {i, ""};
      r_.forgetSent();
      Texts taps = path;
      taps.push_back(buttons[i]);
      tapAndConfirm(buttons[i]);
      if (const Texts orders = ordersAmong(r_.sentBytes()); !orders.empty() && !director().ended()) {
        taps.insert(taps.begin(), namesOf(orders));
        return {i + 1, packed({packed(taps)})};
      }
      if (r_.sentBytes().empty() && lookOf(window_) == before) continue;
      serve(kMoment);
      if (depth <= 1 || hasLeft(window_) || lookOf(window_) == before) return {i + 1, ""};
      return {i + 1, packed(ordersFrom(depth - 1, taps, known))};
    }
    return {buttons.size(), ""};
  }

  // ---- Hands

  void walk(const Texts& path) {
    for (size_t i = 0; i + 1 < path.size(); ++i) tapAndConfirm(path[i]), serve(kMoment);
  }

  std::string tapAndConfirm(const std::string& signature) {
    MenuItem* item = hasLeft(window_) ? nullptr : findButton(window_, signature);
    if (!item) return "gone";
    tapButton(r_, item);
    std::string said;
    for (int boxes = 0; boxes < kMostBoxes && boxOver(r_, window_); ++boxes) {
      said = printable(wordsOf(r_, boxOver(r_, window_)));
      confirmBox(r_, window_);
      if (!director().ended()) r_.frame();
    }
    return said;
  }

  // By the crosses, the topmost window first. False if nothing closes.
  bool leave() {
    bool closed = hasLeft(window_);
    for (int windows = 0; windows < kMostWindows && !hasLeft(window_); ++windows) {
      const auto items = buttonsInReach(window_);
      const auto found = std::ranges::find_if(items, [](const MenuItem* item) { return isWayOut(*item); });
      if (found == items.end()) break;
      const Weak<MenuItem> cross = *found;
      r_.tap(*found);
      if (!director().ended()) r_.frame();
      if (cross && cross->onStage() && cross->visibleWithAncestors()) break;
      closed = true;
    }
    return closed;
  }

  // Time passes, and whatever is asked meanwhile is answered.
  void serve(double seconds) {
    for (const double end = clocks::steady() + seconds; clocks::steady() < end && !director().ended();) {
      const Texts requests = r_.sentBytes();
      r_.forgetSent();
      answerAll(r_, requests);
      if (!director().ended()) r_.run(kStep, kStep);
    }
  }

  // ---- Eyes

  static void lookAround(const std::string& when, Sight& told) {
    told.emplace(when + "power", std::to_string(GlobelValue::rankPowerAtriInfo.power));
    for (const auto& [name, value] : storeState()) {
      if (name != "s2c_msg") told.emplace(when + kStore + name, value);  // that tells which answers have come
    }
  }

  void look(const std::string& where, Sight& told) const {
    static const std::regex kFrameOfAnAnimation("_[0-9]{2,4}[.]png$");
    if (hasLeft(window_)) return;
    for (const Node* node : r_.nodes()) {
      if (!isWithin(node, window_)) continue;
      const Vec centre = node->worldBox().centre();
      const std::string at = strf(" at %.0f,%.0f", centre.x, centre.y);
      const std::string picture = sight::pictureOf(node);
      if (auto* text = dynamic_cast<const TextNode*>(node)) {
        if (!text->text().empty()) told.emplace(where + "text" + at, printable(text->text()));
      } else if (auto* item = dynamic_cast<const MenuItem*>(node)) {
        // One without a caption may be a row, which is off while it is chosen.
        told.emplace(where + (captionOf(item) ? "button" : "row") + at, item->enabled() ? "on" : "off");
      } else if (!picture.empty() && !std::regex_search(picture, kFrameOfAnAnimation)) {
        told.emplace(where + "picture" + at, picture);
      }
    }
  }

  Robot& r_;
  const Door& door_;
  Weak<Node> window_;
};

std::string folderOf(const Door& door) {
  const std::string file = door.file;
  const size_t begin = file.find("src/") + 4;
  return file.substr(begin, file.find('/', begin) - begin);
}

std::vector<std::string> folders() {
  std::set<std::string> names;
  for (const Door* door : chosenDoors()) names.insert(folderOf(*door));
  return {names.begin(), names.end()};
}

class Orders : public testing::TestWithParam<std::string> {
 protected:
  Orders() {
    r.hush();
    r.logIn();
    clearStage(r);
    declarationOf("0000");  // reads them once for all copies
  }

  ~Orders() {
    std::printf("%d orders, %d of them with the window closed in time\n", orders, closedInTime);
    if (!findings.empty()) ADD_FAILURE() << findings;  // now, since a copy of a test that has failed fails, too
    r.takeErrors();
  }

  std::optional<std::string> inWindow(const Door& door, const std::function<std::string(Player&)>& work) {
    return inACopy(r, [&]() -> std::string {
      r.serveByHand();
      Player player(r, door);
      const std::string said = player.open() ? work(player) : "";
      r.takeErrors();
      return said;
    });
  }

  void search(const Door& door) {
    const auto all = inWindow(door, [](Player& player) { return packed(player.ordersFrom(kTaps)); });
    int ofWindow = 0;
    for (const std::string& each : unpacked(all.value_or(""))) {
      Texts path = unpacked(each);
      const std::string order = path.front();
      path.erase(path.begin());
      if (isAmong(kHarmless, order)) continue;
      if (tried[order] >= kTriesAnOrder || ofWindow >= kMostOrdersAWindow) continue;
      ++tried[order], ++ofWindow, ++orders;
      const std::string found = compare(door, order, path);
      if (found.empty()) continue;
      findings += std::string(door.name) + ": " + order + " by ";
      for (const std::string& tap : path) findings += (&tap == &path.front() ? "" : ", then ") + tap;
      findings += "\n" + found;
    }
  }

  std::string compare(const Door& door, const std::string& order, const Texts& path) {
    std::vector<const Door*> readers;
    Sight waited, again, left;
    const auto play = [&] {
      for (const auto& [way, told] : std::map<Way, Sight*>{{Stays, &waited}, {StaysAgain, &again}, {Leaves, &left}}) {
        const auto said =
            inWindow(door, [&, way = way](Player& player) { return textOf(player.play(path, way, readers)); });
        *told = said ? sightOf(*said) : Sight{{"crashes or hangs", ""}};
      }
    };
    play();
    // What its caller tells a window is the same each time here, and the taps that led to the order would change more.
    const bool isToldAll = door.example.json || door.example.fill;
    const bool isComparable = !isToldAll && path.size() == 1 && !isAmong(kMayBeStale, order);
    std::string found = isComparable ? staleFigures(waited, again) : "";
    if (left.empty()) return found;
    ++closedInTime;
    Texts members;
    for (const std::string& name : differences(waited, again, left)) {
      // All read his character, and the server sends it whole.
      if (name.starts_with(kStore) && name != kStore + std::string("charInfo"))
        members.push_back(name.substr(std::strlen(kStore)));
    }
    if (!members.empty()) readers = readersOf(members);
    if (!readers.empty()) play();
    for (const std::string& name : differences(waited, again, left)) {
      if (name.find(kStore) != name.npos || name.starts_with(kOpen)) continue;
      found += "    closed early: " + name + ": " + valuesOf(left, name) +
               "   HAD HE WAITED: " + valuesOf(waited, name) + "\n";
    }
    return found;
  }

  Robot r{{.window = kDesignSize}};
  std::map<std::string, int> tried;
  std::string findings;
  int orders = 0, closedInTime = 0;
};

TEST_P(Orders, TeachAsMuchWhoeverWaits) {
  for (const Door* door : chosenDoors()) {
    if (folderOf(*door) == GetParam()) search(*door);
  }
}

INSTANTIATE_TEST_SUITE_P(All, Orders, testing::ValuesIn(folders()), [](const auto& info) { return info.param; });

}  // namespace
