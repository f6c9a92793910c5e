#include "config/lookups/city_lookups.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace lord {
namespace {

bool isListed(XmlRecord setting) {
  const int campaign = setting.integer("campaignID");
  const auto& open = GlobelValue::charInfo.openInstanceIds;
  return setting.integer("level") <= player::cityLevel() &&
         (campaign <= 1 || std::count(open.begin(), open.end(), campaign));
}

// A box for each question about a price; a ticked one is no longer asked.
class CCDefaultSettingLayer : public Layer {
 public:
  explicit CCDefaultSettingLayer(TickBox* all) : all_(all) {
    const XmlRecords settings = CityLookups::getDefaultSettings().whereIf(isListed);
    list(this, {.pos = {0, 20},
                .view = {800, 320},
                .grid = {2, 345, 50, 100, 28},
                .count = settings.count(),
                .cell = [this, settings](int index) { return makeRow(settings[index]); }});
    all_->setTicked(getIsAllItemOn());
  }

  void menuCallback(Object* sender) {
    const auto* box = static_cast<TickBox*>(sender);
    setDontAskAgain(box->tag(), box->ticked());
    all_->setTicked(getIsAllItemOn());
  }

  bool getIsAllItemOn() const { return std::all_of(boxes_.begin(), boxes_.end(), std::mem_fn(&TickBox::ticked)); }

  void allMenuItemOn() { setAllItems(true); }
  void allMenuItemOff() { setAllItems(false); }

 private:
  void setAllItems(bool on) {
    for (TickBox* box : boxes_) {
      box->setTicked(on);
      setDontAskAgain(box->tag(), on);
    }
  }

  TickBox* makeRow(XmlRecord setting) {
    auto* box = make<TickBox>(dontAskAgain(setting.ident()), TapCallback(this, &CCDefaultSettingLayer::menuCallback));
    box->setTag(setting.ident());
    label(box, setting.text("name"), box->contentSize().centre() + Vec{30, 0}, 18, kCream, kLeft);
    return boxes_.emplace_back(box);
  }

  TickBox* all_;
  std::vector<TickBox*> boxes_;
};

// Where the player switches the questions about gold prices on and off.
class CCDefaltSettingsDialog : public ModalLayer {
 public:
  CCDefaltSettingsDialog()
      : ModalLayer({.back = "UI/a/a416_2.png", .title = "sysset.notice.text1", .titleAt = Vec{400, 424}}) {
    CCProgress::openProgress();
    schedule(&CCDefaltSettingsDialog::preload, 0.5f);
  }

  void preload(float) {
    static constexpr Piece kHeader[] = {
        picture("UI/a/a414.png", {400, 370}),
        label("sysset.notice.text2", {130, 370}, 18),
        label("sysset.notice.text3", {580, 370}, 18),
    };
    unschedule(&CCDefaltSettingsDialog::preload);
    addPieces(this, kHeader);
    all_ = menu->add(make<TickBox>(false, TapCallback(this, &CCDefaltSettingsDialog::allCallback)), {60, 370});
    list_ = add(make<CCDefaultSettingLayer>(all_), {});
    CCProgress::closeProgress();
  }

  void allCallback() { all_->ticked() ? list_->allMenuItemOn() : list_->allMenuItemOff(); }

 private:
  TickBox* all_ = nullptr;
  CCDefaultSettingLayer* list_ = nullptr;
};

const Door kDoor = door<CCDefaltSettingsDialog>("CCDefaltSettingsDialog");

}  // namespace
}  // namespace lord
