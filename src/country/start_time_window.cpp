/*
 * Lets the player choose between two starting times for a war on target_ and declares it after a
 * warning. Tick boxes and buttons share menuCallback, which tells them apart by tag. Confirming
 * only opens the question; the request leaves from onOk, which reads the tick boxes at that
 * moment.
 */
#include "country/start_time_window.h"

#include "country/politics_page.h"
#include "protocol/requests/country.h"
#include "state/globel_value.h"

namespace country {
namespace {

enum Action { kSoon = 31415, kLater, kConfirm, kCancel };

std::string longName(int country) {
  constexpr std::array kKeys{"politics.country.shuguo", "politics.country.wuguo", "politics.country.weiguo"};
  // Countries count from 1. For 0 the subtraction gives -1, which as size_t is huge and fails the
  // check, so the name is empty.
  return size_t(country - 1) < kKeys.size() ? gameText(kKeys[country - 1]) : "";
}

}  // namespace

CCChoiceStartTime::CCChoiceStartTime(int target)
    : ModalLayer({.back = "UI/a/a205.png", .close = nullptr}), target_(target) {
  label(background, gameText("politics.war.title", longName(target)), {25, 209}, 18, kWhite, kLeft);
  Menu* buttons = addMenuTo(background);
  const TapCallback tap{this, &CCChoiceStartTime::menuCallback};
  const Size tick = spriteOf("d603.png")->contentSize();
  for (int i : {0, 1}) {
    const float y = 166 - i * (tick.height + 20);
    // The tags rely on kLater following kSoon directly. The first box starts ticked, so there is a
    // choice from the outset.
    choices_[i] = buttons->add(make<TickBox>(i == 0, tap), {100, y}, 0, kSoon + i);
    label(background, gameText("politics.war.choice", i == 0 ? 10 : 60), {tick.width + 100, y}, 18, kWhite, kLeft);
  }
  const MenuItem* confirm = button(buttons, {"c47", "seatrade.sure", {110, 50}, kConfirm}, tap);
  button(buttons, {"c47", "seatrade.nosure", {confirm->width() + 160, 50}, kCancel}, tap);
}

void CCChoiceStartTime::menuCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag == kCancel) return removeFromParent();
  if (tag == kConfirm) return void(question(this, {.text = warning(), .z = kBoxZ, .yes = [this](bool b) { onOk(b); }}));
  // Ticks the tapped box and clears the other, so exactly one stays ticked.
  for (TickBox* choice : choices_) choice->setTicked(choice == sender);
}

Text CCChoiceStartTime::warning() const {
  for (const auto& [country, status] : {std::pair{GlobelValue::militaryCountry1, GlobelValue::militaryCountry1Status},
                                        {GlobelValue::militaryCountry, GlobelValue::militaryCountryStatus}}) {
    if (country == target_) return status != 0 ? "politics.halfofbenifit" : "politics.startwar";
  }
  return {};
}

void CCChoiceStartTime::onOk(bool) {
  // 0 stands for the choice labelled with 10, 1 for the one labelled with 60.
  Protocol::Packet_C2S_StartPlunderWar::of(target_, choices_[0]->ticked() ? 0 : 1).send();
  removeFromParent();
}

}  // namespace country
