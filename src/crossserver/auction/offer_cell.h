#pragma once

#include "state/client_records.h"
#include "ui/kit/kit.h"

class TextFieldTTFDefaultTest;

namespace crossserver {

struct AuctionBid {
  int offerId;
  i64 amount, cost;
  std::string rewardName;
};

// One offer of the auction: what it is, when it opens and closes, the player's bid and who has won it.
class CPariteBusinessDialogListItem : public Node {
 public:
  using Offer = ShopStore::activitycrossServerShopAuctionBase;

  CPariteBusinessDialogListItem(int offerId, Offer offer, Callback<AuctionBid> bid);

  void updateTime(float);
  void menuCallBack();
  void TextFieldDraftNumCallback(int number);

 private:
  void addReward(Node* back);
  void addBidding(Node* back);
  bool mayBid() const;
  void showStatus(const std::string& text, Colour colour);
  void showWinner();

  int offerId_;
  Offer offer_;
  Callback<AuctionBid> bid_;
  std::string rewardName_;
  Label *status_, *priceCaption_, *price_, *notice_;
  TextFieldTTFDefaultTest* field_ = nullptr;
};

}  // namespace crossserver
