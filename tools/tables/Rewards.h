#pragma once

#include <string>

#include "data/PhanThuong.h"

/// Short words for rewards and costs.
namespace rovane::tables {

using Reward = Shared<PhanThuong>;
using Rewards = List<Reward>;

// The three parts that upgrades take.
inline constexpr const char* Handles = "VP_Blunt_Part";
inline constexpr const char* Springs = "VP_Gun_Part";
inline constexpr const char* Bolts = "VP_Car_Part";

Reward Food(int count);
Reward Gems(int count);
Reward Survivors(int count);
Reward Experience(int count);
Reward Item(const std::string& code, int count);
Reward Blueprint(const std::string& code, int level);
Reward Weapon(const std::string& code, int level = 1);
Reward Vehicle(const std::string& code, int level = 1);
Reward Chest(const std::string& code);

}  // namespace rovane::tables
