/*
 * Sends 800 random requests to random endpoints and checks after each reply that no gems, food,
 * survivors or items have gone negative.
 */
#include <algorithm>
#include <map>

#include "service/AnyRequest.h"
#include "service/Endpoint.h"

namespace rovane {

TEST(ServiceStorm, whatever_is_asked_nothing_breaks_or_falls_below_zero) {
    TestGame game(LateProfile());
    std::map<std::string_view, int> done;
    for (int i = 0; i < 800; ++i) {
        if (i % 20 == 0) game.Wait(Random::Int(1, 4000));
        const auto endpoints = AllEndpoints().subspan(2);  // those of a player
        const std::string_view endpoint = endpoints[std::size_t(Random::Int(0, int(endpoints.size())))].name;
        // Made anew each round, as its pools copy the player's IDs.
        const std::string request = AnyRequest(*game.user).Make();
        const auto reply = Json::Read<HTTPResponseBase>(game.service.Answer(endpoint, request).text);
        // Answer() is called directly, so the reply must be merged by hand.
        game.user->MergeFromServer(reply.uInfo, false);
        done[endpoint] += reply.ErrorCode == HTTP_ERROR_CODE::OK;
        const GamerData& gamer = *game.user->Gamer;
        ASSERT_GE(std::min<std::int64_t>({gamer.Gem, gamer.Food, gamer.Survivor}), 0) << endpoint << request;
        for (const Shared<VPTTData>& item : game.user->ListVPTT) ASSERT_GE(item->Quantity, 0) << endpoint;
    }
    // If nearly everything were refused, the checks above would prove little; more than 25
    // endpoints must have succeeded at least once.
    EXPECT_GT(std::count_if(done.begin(), done.end(), [](const auto& each) { return each.second > 0; }), 25);
    EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
}

}  // namespace rovane
