// What the server offers to a player: a sale or a present for coming back, never both, and chests on the road. They
// follow the calendar (seasons.h) and what the player has paid.
#pragma once

#include <string>

#include "player/billing/BillingItem.h"

namespace game::stand_in {

/// Adds everything that the player is offered now to the answer of a login.
void addOffers(Value record);
/// Adds the sale or the present; either can begin at the end of a level, and ends once it is taken.
void addSaleOrPresent(Value response);
/// Adds the running event with its chests, or the won chests of one that has ended.
void addChestEvent(Value response);
/// To be called before a level ends: it brings no chest once the event is over. Of a level that was won without a
/// connection nobody can tell when that was, so its chest counts.
void dropMissedChests();
/// The payer type decides whether videos, or moves from friends, are offered.
void addPayerType(Value response);

/// The player has come to the game on this day, given by the time of its beginning. To be called before the record
/// takes over that day, because the player's last one is read from it.
void notePlayersReturn(int64_t day);
/// Credits the item that was paid for, and returns whether that hadn't been done before.
bool creditPayment(const player::BillingItem& item, const std::string& receipt);
/// Ends the offer of this free item.
void noteClaim(const std::string& item);
/// The offer of moves for a first payment is made until it is bought.
void noteFirstMoves();

}  // namespace game::stand_in
