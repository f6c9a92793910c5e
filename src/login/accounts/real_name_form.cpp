#include "login/form_rows.h"
#include "net/web/game_http.h"
#include "state/store/device.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace login {
namespace {

constexpr int kLongestNumber = 18;
constexpr Colour kHeading{255, 255, 128}, kNote{220, 204, 163}, kHint{130, 162, 149};

constexpr Piece note(const char* key, float top, Colour colour) {
  return label(key, {120, top}, 14, colour, kTopLeft).boxed(550, 0, Align::Left);
}

constexpr Piece kPage[] = {
    picture("d610.png", {90, 385}),
    note("certification.name.text02", 393, kHeading),
    picture("d610.png", {90, 361}),
    note("certification.name.text03", 369, kNote),
    note("certification.name.text04", 295, kHeading),
    picture("d610.png", {90, 260}),
    note("certification.name.text05", 268, kNote),
    picture("d610.png", {90, 180}),
    note("certification.name.text06", 188, kNote),
    picture("UI/a/a322.png", {400, 130}),
    label("certification.name.text08", {100, 80}, 16, kHeading),
    label("certification.name.text09", {360, 80}, 16, kHeading),
    picture("UI/a/a320.png", {180, 80}),
    picture("UI/a/a321.png", {510, 80}),
    label("certification.name.text11", {180, 50}, 16, kHint),
    label("certification.name.text12", {510, 50}, 16, kHint),
};

// Of fifteen digits, or of eighteen, whose last is a check digit: X stands for ten.
bool isCardNumber(std::string_view card) {
  const bool endsWithTen = card.size() == kLongestNumber && card.back() == 'X';
  const bool hasLength = card.size() == 15 || card.size() == kLongestNumber;
  if (endsWithTen) card.remove_suffix(1);
  return hasLength && card.find_first_not_of("0123456789") == card.npos;
}

// The values of `s_certificationNameState`.
enum State { kRegistered = 0, kRequired = 1, kRefused = 500 };

}  // namespace

// Registers the account holder's true name and the number of his identity card.
class CCertificationName : public CCDialogUiExt<CCertificationName> {
 public:
  enum ButtonTag { kCloseTag = 520, kSubmitTag = 521 };

  void OnInit() override {
    withFiles(this, {{"UI/a/a{320..322}.png", "UI/a/a416_2.png"}}, &CCertificationName::enterCertification);
  }

  void enterCertification(bool ok, int) {
    if (!ok) return Close();
    Sprite* page = addSprite(this, "UI/a/a416_2.png", kScreenCentre);
    if (!page->frame()) page->setContentSize(kDesignSize);  // else the way out would lie off the screen
    const float width = page->width(), height = page->height();
    label(page, "certification.name.text01", {width / 2, height - 57}, 30, kHeading);
    addPieces(page, kPage);
    name_ = addEntry(page, {180, 80}, {110, 60}, TextField::kNoLimit, 508);
    card_ = addEntry(page, {510, 80}, {410, 60}, kLongestNumber, 512);

    Menu* buttons = addMenuTo<MyMenu>(this);
    addTextBtn(buttons, "c52_1.png", "c52_2.png", "", {width - 50, height - 50}, kBlack, kCloseTag, 16);
    submit_ = addTextBtn(buttons, "c47_1.png", "c47_2.png", game_str("certification.name.text10"), {width - 70, 80},
                         kHeading, kSubmitTag, 16);
    scheduleUpdate();
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
    if (tag == kSubmitTag) submit();
  }

  void update(float) override {
    if (DeviceStore::s_certificationNameState == kRefused) {
      DeviceStore::s_certificationNameState = kRequired;
      toast("certification.name.text16", kToastGreen);
    } else if (DeviceStore::s_certificationNameState == kRegistered) {
      toast("certification.name.text15", kToastGreen);
      submit_->setEnabled(false);
      unscheduleUpdate();
      clearFields({name_, card_});
    }
  }

 private:
  static InputField* addEntry(Node* page, Vec at, Vec touchAt, int limit, int z) {
    auto* entry = make<InputField>();
    entry->field()->setColour(kCream);
    return addField(page, entry, {.textAt = at, .touch = {touchAt, {250, 70}}, .limit = limit, .anchor = kCentre}, z);
  }

  void submit() {
    const std::string& name = name_->text();
    std::string card = card_->text();
    std::ranges::replace(card, 'x', 'X');
    const bool isCard = isCardNumber(card);
    if (name.empty()) toast("certification.name.text13", kToastGreen);
    if (!isCard) toast("certification.name.text14", kToastGreen);
    if (isCard && !name.empty()) CCGameHttp::sharedGameHttp()->certificationNameCardId(name, card);
  }

  InputField *name_ = nullptr, *card_ = nullptr;
  MenuItem* submit_ = nullptr;
};

static const Door kDoor = door<CCertificationName>("CCertificationName");

}  // namespace login
