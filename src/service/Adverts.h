#pragma once

#include <string>

namespace rovane {

struct UserInfo;

/// Another advert of that kind was watched today: "AdsForay", "AdsSurvivor" or "AdsRuongDaily". Refused when
/// there were as many as a day may have.
std::string CountAdvert(UserInfo& user, const std::string& kind);

}  // namespace rovane
