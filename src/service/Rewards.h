#pragma once

#include <cstdint>
#include <string>

#include "core/List.h"

namespace rovane {

class Account;
struct PhanThuong;
struct PhanThuongHopData;
struct UserInfo;

using RewardList = List<Shared<PhanThuong>>;

/// Room for food and people is what the buildings give.
void UpdateCapacities(UserInfo& user);

/// For lists out of requests: no entry is missing, and there are as many of each as somebody could have.
bool AreSensible(const RewardList& items);

/// Credits rewards of every kind; chests among them come as boxes, and food that finds no room by mail.
void Pay(Account& account, const RewardList& rewards);
void PayFood(Account& account, std::int64_t food);

/// What a chest gives this time, a card for each reward. None for a chest that the tables do not know.
Shared<PhanThuongHopData> DrawChest(const std::string& chest);

/// Rewards that the player unpacks are his only when he has seen them (`OpenBoxes`). `source` says where they
/// came from, for analytics. Returns the new boxes: one for each chest. All other rewards lie in the last of
/// them, or in one of their own.
List<Shared<PhanThuongHopData>> PutInBoxes(Account& account, const RewardList& rewards,
                                           const std::string& source);

/// By mail. `sender` and `words` are keys: the player reads them in his own language.
void SendPresent(Account& account, const std::string& sender, const std::string& words,
                 const RewardList& rewards);

/// Credits those of the rewards that lie in a box, each once, and returns them. Of cards that lie together
/// the player gets the one he names.
RewardList OpenBoxes(Account& account, const RewardList& seen);

}  // namespace rovane
