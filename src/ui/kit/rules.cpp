#include "ui/kit/rules.h"

#include "state/containers.h"

namespace {

bool countComesFirst(int type) { return type >= 29 && type <= 32; }

std::vector<std::string_view> cutAtAny(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> pieces;
  for (size_t at = 0; at < text.size(); at += pieces.back().size() + 1) {
    pieces.push_back(text.substr(at, text.find_first_of(separators, at) - at));
  }
  return pieces;
}

}  // namespace

i64 cappedSum(i64 a, i64 b) {
  i64 sum;
  return !__builtin_add_overflow(a, b, &sum) ? sum : a < 0 ? -kLargestAmount : kLargestAmount;
}

i64 cappedProduct(i64 a, i64 b) {
  i64 product;
  return !__builtin_mul_overflow(a, b, &product) ? product : (a < 0) != (b < 0) ? -kLargestAmount : kLargestAmount;
}

i64 Price::at(i64 bought) const { return std::min(cappedSum(base, cappedProduct(step, bought)), cap); }

i64 Price::sum(i64 bought, i64 count) const {
  if (count <= 0) return 0;
  i64 first = at(bought);
  if (step <= 0) return cappedProduct(first, count);
  i64 rising = std::min(count, cappedSum((cap - first) / step, 1));
  i64 steps = rising % 2 ? cappedProduct(rising, rising / 2) : cappedProduct(rising / 2, rising - 1);
  return cappedSum(cappedSum(cappedProduct(first, rising), cappedProduct(steps, step)),
                   cappedProduct(cap, count - rising));
}

i64 Price::affordable(i64 gold, i64 bought) const {
  i64 low = 0, high = kLargestAmount;
  while (low < high) {
    i64 middle = high - (high - low) / 2;
    if (sum(bought, middle) <= gold) {
      low = middle;
    } else {
      high = middle - 1;
    }
  }
  return low;
}

i64 Count::clamp(i64 count) const {
  return std::min(std::max(count, least), most ? std::max<i64>(most(), 0) : kLargestAmount);
}

i64 Count::typed(std::string_view text) const { return clamp(leadingDigits(text)); }

i64 leadingDigits(std::string_view text) {
  i64 number = 0;
  for (char digit : text.substr(0, text.find_first_not_of("0123456789"))) {
    number = cappedSum(cappedProduct(number, 10), digit - '0');
  }
  return number;
}

int Pager::pages() const { return count > 0 && per > 0 ? (count - 1) / per + 1 : 1; }

void Pager::setCount(int entries) {
  count = std::max(entries, 0);
  page = std::clamp(page, 0, pages() - 1);
}

bool Pager::turn(int by) {
  if (page + by < 0 || page + by >= pages()) return false;
  page += by;
  return true;
}

std::string Pager::text() const { return std::to_string(page + 1) + "/" + std::to_string(pages()); }

bool isThing(int type) { return among(type, {6, 24, 25, 29, 30, 31, 32, 34, 42, 50, 53}); }

std::vector<Reward> rewards(std::string_view text, std::string_view separators) {
  std::vector<Reward> found;
  for (std::string_view entry : cutAtAny(text, separators)) {
    std::vector<i64> numbers;
    for (std::string_view part : cutAtAny(entry, "x")) numbers.push_back(std::atoll(std::string(part).c_str()));
    if (numbers.size() == 2) found.push_back({int(numbers[0]), 0, numbers[1]});
    if (numbers.size() == 3) found.push_back({int(numbers[0]), numbers[1], numbers[2]});
  }
  return found;
}

Reward stepReward(std::span<const int> numbers) {
  auto number = [&](size_t at) { return at < numbers.size() ? numbers[at] : 0; };
  Reward reward{number(0), number(countComesFirst(number(0)) ? 2 : 1)};
  if (numbers.size() == 3) reward.count = number(1);
  if (numbers.size() == 4) reward.count = number(countComesFirst(reward.type) ? 1 : 2);
  return reward;
}

i64 shownCount(const Reward& reward, Show rule, int cityLevel) {
  const auto& [type, id, count, flag, num, item] = reward;
  auto scaledIf = [cityLevel](bool scaled, i64 amount) { return scaled ? cappedProduct(amount, cityLevel) : amount; };
  const bool offerCounts = type == kItemReward || type == 25 || countComesFirst(type);
  // clang-format off
  const bool exchangeResource = among(type, {1, 2, 3, 4, 10, 12, 13, 14, 15, 16, 26, 27, 28, 33, 36, 37, 38, 39, 40, 41, 47});
  const bool rankResource = among(type, {1, 2, 3, 4, 10, 11, 12, 13, 14, 15, 16, 18, 19, 20, 26, 27, 28, 33, 36, 37, 38, 51, 52});
  switch (rule) {
    case Show::Plain:      return count;
    case Show::Scaled:     return scaledIf(true, count);
    case Show::Dial:       return scaledIf(id == 1 && !item && !isThing(type), count);
    case Show::MonthCard:  return scaledIf(id == 1, count);
    case Show::Exchange:   return exchangeResource ? scaledIf(count >= 1, id) : count;
    case Show::Rank:       return scaledIf(count == 1 && rankResource, count);
    case Show::Record:     return scaledIf(flag != 0, count);
    case Show::RecordN:    return num > 0 ? num : flag == 0 || flag == 1 ? scaledIf(flag, count) : cappedProduct(count, flag);
    case Show::FlagOne:    return scaledIf(flag == 1, count);
    case Show::MultiDay:   return type == kItemReward ? 1 : scaledIf(flag == 1, count);
    case Show::City:       return scaledIf(among(type, {1, 3, 4, 10}), count);
    case Show::Levy:       return scaledIf(among(type, {1, 3, 4}), count);
    case Show::Patrol:     return scaledIf(type == 1, count);
    case Show::Event:      return scaledIf(flag >= 1, item ? num : count);
    case Show::Online:     return type == kItemReward ? 1 : item || type == 42 || countComesFirst(type) ? count : scaledIf(count, id);
    case Show::Offers:     return offerCounts ? count : scaledIf(count, id);
    case Show::OfferToast: return offerCounts || among(type, {50, 53}) ? count : scaledIf(count, id);
    case Show::Recharge:   return scaledIf(id != 0 && !item, count);
    case Show::Instance:   return type == kItemReward ? 1 : num != 0 ? num : scaledIf(flag != 0, count);
  }
  // clang-format on
  return count;
}
