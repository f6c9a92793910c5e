// The item shops.

#include "protocol/shop.h"
#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(3597, shop_item_info, s_shopItemInfo)
KEEP(3598, shop_item_buy, s_shopItemBuy)
KEEP(3599, shop_item_intergate_info, s_shopItemIntegateInfo)
KEEP(3600, shop_item_intergate_buy, s_shopItemIntegateBuy)
KEEP(3601, epiphany_material_exchange, s_epiphanyMaterialExchange)
KEEP(3602, discount_shop_info, s_discountshopinfo)
KEEP(3603, discount_shop_gift_buy, s_discountshopgiftbuy)
KEEP(3604, discount_shop_gift_buy_num, s_discountshopgiftbuynum)
KEEP(3605, discount_shop_gift_buy_total_num, s_discountshopgiftbuytotalnum)
KEEP(3606, materials_deitystones_exchanges, s_Materials_DeityStones_Exchange)
KEEP(3607, use_stone_chest, s_useStoneChest)
KEEP(3608, use_genearl_skin_chest, s_useGeneralSkinChest)

}  // namespace Handlers
