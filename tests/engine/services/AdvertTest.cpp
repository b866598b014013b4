/*
 * Checks how showing an advert ends: watched to its end, skipped by a tap, destroyed from outside,
 * or failed by a scripted answer or a missing network. Show returns an object at once, and its
 * result is read after a later frame has finished it.
 */
#include "engine/services/AdvertCard.h"
#include "engine/widgets/TestUi.h"

namespace rovane {

class AdvertTest : public testing::Test {
protected:
    AdvertTest() { scene.platform.device.isOnline = true; }
    TestUi scene;
};

TEST_F(AdvertTest, ends_as_whoever_watches_or_the_script_decides) {
    using Adverts::Result;
    const auto watch = [&](auto whatHappens) {
        const Shared<Adverts::Showing> showing = Adverts::Show("rewardedVideo");
        scene.Frame();
        EXPECT_FALSE(showing->IsDone());
        whatHappens();
        scene.Frame();
        EXPECT_TRUE(showing->IsDone());
        EXPECT_FALSE(Scenes::Find<AdvertCard>());
        return showing->result;
    };
    Time::SetScale(0);  // a paused battle does not hold it
    EXPECT_EQ(watch([&] { scene.Advance(5.1f); }), Result::Finished);
    EXPECT_EQ(watch([&] { scene.Tap({840, 460}); }), Result::Skipped);
    EXPECT_EQ(watch([&] { Destroy(Scenes::Find("AdvertCard(Clone)")); }), Result::Failed);
    // The scripted failure counts for one showing: the next, without a new answer, finishes again.
    scene.platform.Answer("advert", "failed");
    EXPECT_EQ(watch([&] { scene.Advance(5.1f); }), Result::Failed);
    EXPECT_EQ(watch([&] { scene.Advance(5.1f); }), Result::Finished);
}

TEST_F(AdvertTest, that_is_not_ready_fails_in_the_next_frame) {
    for (const char* reason : {"advert none", "network off"}) {
        const std::string answer = reason;
        // Splits at the first space: "advert none" becomes the name "advert" and the value "none".
        scene.platform.Answer(answer.substr(0, answer.find(' ')), answer.substr(answer.find(' ') + 1));
        EXPECT_FALSE(Adverts::IsReady("rewardedVideo"));
        const Shared<Adverts::Showing> showing = Adverts::Show("rewardedVideo");
        scene.Frame();
        EXPECT_TRUE(showing->IsDone() && showing->result == Adverts::Result::Failed);
        // Takes back "none", so that the second round can fail only because of the network.
        scene.platform.Answer("advert", "finished");
    }
}

}  // namespace rovane
