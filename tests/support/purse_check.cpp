#include "support/purse_check.h"

#include <regex>

#include "config/cost_types.h"
#include "config/xml_config.h"
#include "host/server/lord.h"
#include "support/tour_tools.h"
#include "ui/dialog/box.h"
#include "ui/items/rewards.h"
#include "ui/kit/kit.h"

namespace {

constexpr i64 kWan = 10'000;

// They bring more than they tell.
constexpr const char* kTerseWindows[] = {
    "CCDailyActiveLayer",  // one key claims the tasks too, without a word
};

// After this the box that he has confirmed doesn't count: his fleet is still at sea.
constexpr const char* kRefusal = "船队尚未归来";

// Its request also lists the stones in the smithy, which costs nothing; the server can't tell the two apart.
constexpr const char* kUnchargedWindow = "CCAppointDialog";

// A tour opens it without the map that it buys for, so the server has nothing to give.
constexpr const char* kWithoutItsMap = "CCMaxDailog";

// Its request is also that of the login days, and the server gives their gifts.
constexpr const char* kWithOthersGifts = "CCSevenLoginDialog";

// What a box names after one of these is what the player gets.
constexpr const char* kOffers[] = {"可得", "可领取"};

const std::map<std::string, int>& kinds() {
  static const auto& byName = *[] {
    auto* names = new std::map<std::string, int>;
    for (XmlRecord kind : config::uncheckedTypes("Cost")) names->emplace(kind.text("name"), kind.ident());
    return names;
  }();
  return byName;
}

struct Amount {
  int kind;
  i64 number;
  i64 leftOut;  // by the text, at most
};

// "100黄金", "银币*5000", "军功 12W".
std::vector<Amount> amountsIn(const std::string& text) {
  static const auto& pattern = *[] {
    std::string names;
    for (const auto& [name, kind] : kinds()) names += (names.empty() ? "" : "|") + name;
    return new std::regex("(\\d+)(W|万)?(" + names + ")|(" + names + ")(?:[*+: ]|x|：|×)*(\\d+)(W|万)?");
  }();
  std::vector<Amount> found;
  for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match) {
    const bool numberFirst = (*match)[1].matched;
    const i64 unit = (*match)[numberFirst ? 2 : 6].matched ? kWan : 1;
    found.push_back(
        {kinds().at((*match)[numberFirst ? 3 : 4]), std::stoll((*match)[numberFirst ? 1 : 5]) * unit, unit - 1});
  }
  return found;
}

std::string nameOfPiece(std::pair<int, int> piece) { return rewardRow({piece.first, piece.second, 1}).name; }

const std::set<std::string>& itemNames() {
  static const auto& names = *[] {
    auto* all = new std::set<std::string>;
    for (XmlRecord item : config::table(XML_NAME::Items).children()) all->insert(item.text("name"));
    return all;
  }();
  return names;
}

// "获得精铁*2": the longest of the names that stand before a count.
std::map<std::string, i64> piecesIn(const std::string& line, const std::set<std::string>& names) {
  static const std::regex kCount("\\*(\\d+)");
  std::map<std::string, i64> found;
  for (std::sregex_iterator match(line.begin(), line.end(), kCount), end; match != end; ++match) {
    const std::string_view before(line.data(), match->position());
    std::string longest;
    for (const std::string& name : names) {
      if (name.size() > longest.size() && before.ends_with(name)) longest = name;
    }
    if (!longest.empty()) found[longest] += std::stoll((*match)[1]);
  }
  return found;
}

}  // namespace

PurseCheck::PurseCheck(Robot& robot, const std::string& window)
    : r_(robot),
      tellsAll_(std::count(std::begin(kTerseWindows), std::end(kTerseWindows), window) == 0),
      isCharged_(window != kUnchargedWindow),
      knowsItsMap_(window != kWithoutItsMap),
      getsItsPieces_(window != kWithOthersGifts) {}

PurseCheck::Amounts PurseCheck::owned() const {
  Amounts amounts;
  for (const auto& [name, kind] : kinds()) amounts[kind] = r_.lord().owns(kind);
  return amounts;
}

PurseCheck::Pieces PurseCheck::pieces() const {
  Pieces all;
  for (const practice::Item& item : r_.lord().bag) all[{cost_type::kItem, item.itemId}] += item.count;
  for (const auto& [place, count] : r_.lord().stocks) {
    if (place.second != 0) all[place] += count;
  }
  return all;
}

void PurseCheck::judgePieces(const std::vector<std::string>& news) const {
  if (std::ranges::none_of(news, [](const std::string& line) { return line.find('*') != line.npos; })) return;
  std::map<std::string, i64> gained, told;
  for (const auto& [piece, count] : pieces()) gained[nameOfPiece(piece)] += count;
  for (const auto& [piece, count] : piecesBefore_) gained[nameOfPiece(piece)] -= count;
  std::set<std::string> names = itemNames();
  for (const auto& [name, count] : gained) names.insert(name);
  for (const std::string& line : news) {
    for (const auto& [name, count] : piecesIn(line, names)) told[name] += count;
  }
  for (const auto& [name, count] : told)
    EXPECT_EQ(gained[name], count) << name << "\ntoasts: " << testing::PrintToString(news);
}

void PurseCheck::beforeTap() {
  if (!r_.loggedIn()) return;
  before_ = owned();
  piecesBefore_ = pieces();
  toastsBefore_ = r_.toasts();
  sentBefore_ = r_.sentBytes().size();
  price_.clear();
  offer_.clear();
  box_.clear();
}

void PurseCheck::readBox(const Node* window) {
  const auto* box = r_.find<FramedBox>();
  if (!r_.loggedIn() || !box || box == window) return;
  for (const Node* node : r_.nodes()) {
    const auto* text = dynamic_cast<const TextNode*>(node);
    if (text && tour::isWithin(text, box)) box_ += text->text() + " ";
  }
  size_t offer = box_.size();
  for (const char* word : kOffers) offer = std::min(offer, box_.find(word));
  for (const Amount& amount : amountsIn(box_.substr(0, offer))) price_[amount.kind] += isCharged_ ? amount.number : 0;
  for (const Amount& amount : amountsIn(box_.substr(offer))) offer_[amount.kind] += amount.number;
}

void PurseCheck::judge() {
  // Without a request, a toast only tells what something is.
  if (!r_.loggedIn() || !knowsItsMap_ || r_.sentBytes().size() <= sentBefore_) return;
  std::vector<std::string> news = r_.toasts();
  if (std::count(news.begin(), news.end(), kRefusal) > 0) return;
  for (const std::string& old : toastsBefore_) {
    if (const auto same = std::find(news.begin(), news.end(), old); same != news.end()) news.erase(same);
  }
  if (getsItsPieces_) judgePieces(news);
  std::map<int, Amount> told;
  std::string words;
  for (const std::string& line : news) {
    words += line + "\n";
    for (const Amount& amount : amountsIn(line)) {
      Amount& sum = told.try_emplace(amount.kind, Amount{amount.kind, 0, 0}).first->second;
      sum.number += amount.number;
      sum.leftOut += amount.leftOut;
    }
  }
  // Most toasts repeat what the box has offered.
  for (const auto& [kind, amount] : offer_) told.try_emplace(kind, Amount{kind, amount, 0});
  for (const auto& [kind, amount] : price_) told.try_emplace(kind, Amount{kind, 0, 0}).first->second.number -= amount;
  const Amounts now = owned();
  for (const auto& [kind, amount] : told) {
    const i64 change = now.at(kind) - before_.at(kind);
    const i64 untold = change - amount.number;
    if (std::abs(untold) <= amount.leftOut || (untold > 0 && !tellsAll_)) continue;
    ADD_FAILURE() << "the game tells a change of " << amount.number << ", the server made " << change << ", of kind "
                  << kind << "\nbox: " << box_ << "\ntoasts: " << words;
  }
}
