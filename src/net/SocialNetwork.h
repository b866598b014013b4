#pragma once

#include "engine/services/Analytics.h"

/// Where the makers advertise the game. It hears of some events, to learn which advertisement was worth its
/// price.
namespace rovane::SocialNetwork {

inline void Event(const std::string& name, int value,
                  const std::vector<Analytics::Parameter>& parameters = {}) {
    std::vector<Analytics::Parameter> all = {{"Value", value}};
    all.insert(all.end(), parameters.begin(), parameters.end());
    Analytics::Event("social " + name, all);
}

}  // namespace rovane::SocialNetwork
