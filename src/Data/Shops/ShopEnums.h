#pragma once

/// Buying and selling: tools on the computer, loot on the online market and in the pawn shop, and special offers.
namespace nightlatch {

/// Where an item was sold.
enum class ShopType { RuzuvOda, PawnShop, None };

enum class ShopItemSource { RuzuvOda, Tools4Roviks, PawnShop, EndOfUsablesPopup };

enum class ShopItemState { Missing, OnPlayer, Sold, Bought };

// Requests of the online market.
enum class RuzuvOdaOfferType { Normal, Special };
enum class OfferStatus {
    Unknown, // the player holds no such item
    Known,
    Sold,
};

// Special offers.
enum class ShopOfferSource { All, PersonalOffer, Phone, Events, Desktop };
enum class ShopOfferType { Loot, XP, Cash, Diamonds, SkillTokens, Tools, Usables, Premium, Zudiver, Event };
enum class ShopOfferState { None, Locked, Bought };
enum class OfferCategory { Standard, SpecialForYou, SpecialOffer, Premium };
enum class OfferBadge { Normal, New, BestDeal, BestValue };

} // namespace nightlatch
