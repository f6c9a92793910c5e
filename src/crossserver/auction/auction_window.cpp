#include "crossserver/auction/offer_cell.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/shops.h"
#include "protocol/shop_auction.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/follow.h"
#include "ui/kit/with_files.h"

namespace crossserver {
namespace {

using namespace Protocol;

constexpr u32 kOwnBidAnswer = Packet_S2C_CrossServerShopAuction::kId,
              kOtherHasBid = Packet_S2C_CrossServerShopAuctionOther::kId,
              kOwnBids = Packet_S2C_CrossServerShopAuctionSelfInfo::kId,
              kHighestBids = Packet_S2C_CrossServerShopAuctionOtherInfo::kId;
constexpr int kBoxZ = 50;
constexpr float kRowHeight = 135;
constexpr Colour kCaption{255, 172, 41};

// Today's offers. Two that follow each other share a row.
class CPariteBusinessDialogList : public CCDialogViewUiExt {
 public:
  explicit CPariteBusinessDialogList(Callback<AuctionBid> bid) : bid_(std::move(bid)) {}

  void OnInit(float& extent, bool&) override {
    shown_ = offers();
    int row = 0;
    std::optional<int> opensRow;
    for (const auto& [id, offer] : GlobelValue::s_activitycrossServerShopAuctionRwardInfo) {
      if (!CCDataTools::getStateIsHaveOneDay(offer.endTime)) continue;
      const bool second = opensRow == id - 1;
      opensRow = second ? std::nullopt : std::optional(id);
      row += !second;
      m_pContentNode->add(make<CPariteBusinessDialogListItem>(id, offer, bid_),
                          {second ? 625 : 370, 93 - kRowHeight * row});
    }
    extent = kRowHeight * row;
  }

  // On the cells that stand there, since the player may be typing his own bid. False if there are other offers now.
  bool showBids() const {
    if (shown_ != offers()) return false;
    for (Node* cell : m_pContentNode->children()) static_cast<CPariteBusinessDialogListItem*>(cell)->updateTime(0);
    return true;
  }

 private:
  using OfferText = std::tuple<int, i64, i64, i64, std::string>;

  static std::vector<OfferText> offers() {
    std::vector<OfferText> all;
    for (const auto& [id, offer] : GlobelValue::s_activitycrossServerShopAuctionRwardInfo) {
      if (CCDataTools::getStateIsHaveOneDay(offer.endTime))
        all.emplace_back(id, offer.startTime, offer.endTime, offer.cost, offer.reward);
    }
    return all;
  }

  Callback<AuctionBid> bid_;
  std::vector<OfferText> shown_;
};

const Packet_S2C_ActivityInfo& auction() { return GlobelValue::s_activitycrossServerShopAuctionInfo; }

// The auction between servers.
class CPariteBusinessDialogNew : public CCDialogUiExt<CPariteBusinessDialogNew> {
  using Self = CPariteBusinessDialogNew;

 public:
  void OnInit() override {
    withFiles(this, {{"UI/a/a114.png", "UI/a/a824.png", "UI/a/a825.png", "UI/a/a824_1.png"}},
              &Self::enterPariteBusiness);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    list_ = make<CPariteBusinessDialogList>(Callback<AuctionBid>(this, &Self::offerBid));
    views.push_back({.bRestoreOffset = true, .pos = {265, 65}, .size = {500, 260}, .pView = list_.get()});
  }

  // At once, so that no bid is lost in a rebuild.
  bool OnCmdIdObserverImmediately(int cmd) override {
    if (cmd == kOwnBidAnswer || cmd == kOtherHasBid) {
      Packet_C2S_CrossServerShopAuctionInfo().send();
    } else if (!list_ || !list_->showBids()) {
      Refresh();
    }
    return true;
  }

  void enterPariteBusiness(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) setUI();
  }

  void setUI() {
    Sprite* panel = picture(this, "UI/a/a114.png", kScreenCentre);
    const Vec top{panel->width() / 2, panel->height()};
    picture(panel, "UI/a/a824.png", panel->contentSize().centre());
    label(panel, "parite.business.dialogNew.text01", top + Vec{0, -25}, 20, kCream);
    textBlock(panel, "parite.business.dialogNew.text04", {60, 240}, 16, kCaption, {170, 200}, kLeft);
    label(panel, "parite.business.dialogNew.text02", top + Vec{40, -70}, 16, kCaption);
    label(panel, "parite.business.dialogNew.text03", top + Vec{120, -110}, 16, {255, 255, 188});
    follow(label(panel, {}, top + Vec{200, -70}, 18, {0, 255, 70}),
           [] { return CCDataUitls::getTimeDayStr(std::max<i64>(auction().endTime - player::serverNow(), 0)); });
    button(addMenuTo(this), {.looks = "c52", .at = panel->contentSize().corner() - Vec{10, 10}},
           {this, [this] { removeFromParent(); }});
    schedule(&Self::updateTime, 1);
    AddCmdIdObserver(kOwnBidAnswer, kOtherHasBid, kOwnBids, kHighestBids);
  }

  void updateTime(float) {
    if (auction().getLeftTime() <= 0) removeFromParent();
  }

 private:
  // The window asks and waits, since other offers make the cells anew.
  void offerBid(AuctionBid bid) {
    question(this, {.text = gameText("parite.business.dialogNew.item.text10", bid.amount, bid.cost, bid.rewardName),
                    .z = kBoxZ,
                    .yes = [this, bid](bool) { place(bid); }});
  }

  void place(const AuctionBid& bid) {
    if (CCDataTools::getAuctionSelfInfoById(bid.offerId)) return;  // his bid has come under the question
    if (bid.amount + bid.cost > player::gold()) return toast("error.train.error3");
    askThen(this, Packet_C2S_CrossServerShopAuction::of(bid.offerId, bid.amount), {kOwnBidAnswer, kOwnBids}, nullptr);
  }

  Weak<CPariteBusinessDialogList> list_;
};

const Door kDoor = door<CPariteBusinessDialogNew>("CPariteBusinessDialogNew");

}  // namespace
}  // namespace crossserver
