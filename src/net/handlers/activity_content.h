#pragma once

// The tables that are built from an activity's JSON content. What has the wrong shape adds nothing.
namespace Handlers {

void resetDiscounts();
void readDiscounts(std::string_view content);
void readDemoteHeroes(std::string_view content);
void readDemotePrices(std::string_view content);
void readLoginRewards(std::string_view content);
void readRedEnvelopeSchedule(std::string_view content);
void readAuctionLots(std::string_view content);
void readDiscountShop(std::string_view content);
void readBorrowArrows(std::string_view content);
void readIntegralGoods(std::string_view content);
void readPointGoods(std::string_view content);
void readAnniversaryLink(std::string_view content);

}  // namespace Handlers
