/*
 * Pins the JSON form of a login request and the defaults a reply gets for fields its JSON leaves
 * out.
 */
#include <gmock/gmock.h>

#include "core/Json.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/MailData.h"
#include "profile/UserInfo.h"
#include "profile/messages/AccountMessages.h"
#include "profile/messages/RewardMessages.h"

using namespace rovane;

// GID and AccessToken are written as null when unset, unlike the empty texts after them.
TEST(Messages, a_login_without_details_sends_empty_texts) {
    EXPECT_EQ(
        Json::Write(HTTPLoginRequest()),
        R"({"GID":null,"AccessToken":null,"LoginType":0,"DeviceID":"","GoogleID":"","AppleID":"","Email":""})");
}

TEST(Messages, a_reply_carries_only_the_sections_that_changed) {
    const auto reply = Json::Read<HTTPPhanThuongResponse>(
        R"({"ErrorCode": 3, "uInfo": {"ServerTimeTick": 638717634050000000, "Gamer": {"Gem": 7}, "ListVehicle": []}})");
    EXPECT_EQ(reply.ErrorCode, HTTP_ERROR_CODE::INVALID_TOKEN);
    EXPECT_TRUE(reply.PhanThuongList && reply.PhanThuongList.IsEmpty());
    EXPECT_EQ(reply.uInfo->ServerTimeTick, 638717634050000000);
    EXPECT_EQ(reply.uInfo->Gamer->Gem, 7);
    // ListBuilding is absent from the JSON yet not null, whereas the absent ListWeapon stays null,
    // so null alone cannot mark every unsent section.
    EXPECT_TRUE(reply.uInfo->ListVehicle && reply.uInfo->ListBuilding);
    EXPECT_FALSE(reply.uInfo->ListWeapon);
}
