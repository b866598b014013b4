/*
 * Checks the limits on battle sounds, their fading and return, and the cross-over of music,
 * together with the content check that wants a group for each battle sound. The fixture writes its
 * own groups into the shared configuration, and shots are then counted by group while scene time
 * moves. Whether something can really be heard is read from the mixer's tape and not from the
 * state of a source.
 */
#include "app/SoundManager.h"

#include <algorithm>

#include "TestFolder.h"
#include "app/StartedApp.h"
#include "app/settings/MusicPlayer.h"
#include "core/ContentCheck.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"

namespace rovane {
namespace {

struct Sounds : testing::Test {
    // Pistol and Rifle share the group Guns, which allows 2 shots at once, each counted for half a
    // second, without looping. Fire loops and has no group entry, so it is counted under its own
    // name.
    Sounds() {
        OtherConfig& config = *Single<GameConfig>().OtherCfg;
        config.SoundFXGrp.Set("Pistol", "Guns");
        config.SoundFXGrp.Set("Rifle", "Guns");
        config.SoundFXConfig.Set("Guns", {0.5f, 2, false});
        config.SoundFXConfig.Set("Fire", {10, 5, true});
    }
    StartedApp scene;
    Ref<SoundManager> sounds = scene.Add<SoundManager>();
    Ref<AudioSource> source = scene.Add<AudioSource>();
    Ref<AudioSource> other = scene.Add<AudioSource>();
};

TEST_F(Sounds, of_one_group_share_its_limit) {
    for (int i = 0; i < 3; ++i) sounds->PlayLimited("Pistol", source);
    // The fourth attempt in the group: three pistols and a rifle still make only 2 active shots.
    sounds->PlayAtPoint("Rifle", {1, 0, 0});
    EXPECT_EQ(sounds->CountActiveShots("Guns"), 2);
    EXPECT_TRUE(source->IsPlaying());
    sounds->PlayLimited("Nobody knows this", source);
    EXPECT_EQ(sounds->CountActiveShots("Nobody knows this"), 0);

    Time::SetScale(0);
    // Two seconds at scale 0 would have outlasted the half second four times over. Once the game
    // runs, 0.6 seconds are enough.
    scene.Advance(2);
    EXPECT_EQ(sounds->CountActiveShots("Guns"), 2) << "the battle stands still";
    Time::SetScale(1);
    scene.Advance(0.6f);
    EXPECT_EQ(sounds->CountActiveShots("Guns"), 0);
}

TEST_F(Sounds, without_a_group_are_a_fault_of_the_content) {
    const TestFolder folder;
    // Bark has a group and Caw has none, so only Caw's file is reported.
    folder.Write("tables/Other.json", R"({"SoundFXGrp": {"Bark": "Danger"}})");
    folder.Write("sounds/SFX/Bark.json", "{}");
    folder.Write("sounds/SFX/Caw.json", "{}");
    scene.AllowErrors();  // other rooms demand files that this folder lacks
    scene.ExpectError("sounds/SFX/Caw.json: no battle plays it");
    ContentCheck(folder.path).Run();
}

TEST_F(Sounds, that_loop_free_all_that_their_source_holds) {
    sounds->PlayLimited("Fire", source);
    sounds->PlayLimited("Pistol", source);
    sounds->PlayLimited("Pistol", other);
    // Changes nothing, because the group of Pistol does not loop.
    sounds->ReleaseLoopShots("Pistol", source);
    EXPECT_EQ(sounds->CountActiveShots("Guns"), 2) << "a pistol does not loop";
    // Lets go of the pistol on `source` as well as the fire. Only the shot on `other` remains.
    sounds->ReleaseLoopShots("Fire", source);
    EXPECT_EQ(sounds->CountActiveShots("Fire"), 0);
    EXPECT_EQ(sounds->CountActiveShots("Guns"), 1);
}

TEST_F(Sounds, have_one_manager) {
    const Ref<SoundManager> second = scene.Add<SoundManager>();
    EXPECT_EQ(SoundManager::instance, sounds);
    // The end of a surplus manager must not clear `instance`, which still belongs to the first.
    Destroy(Ref<Component>(second));
    scene.Frame();
    EXPECT_EQ(SoundManager::instance, sounds);
}

TEST_F(Sounds, of_a_battle_fade_behind_its_result_and_are_back_after_it) {
    const AudioMixer& mixer = Single<AudioMixer>();
    Single<AudioMixer>().Record();
    source->spatialBlend = 0.9f;
    source->loop = true;
    source->clip = scene.app->LoadSound("Rain");
    source->Play();
    // The first second lets a running fade finish. Then only the samples added during the next 0.2
    // seconds are examined, from `before` on, so earlier sound on the tape cannot count.
    const auto isHeard = [&] {
        scene.Advance(1);
        const std::size_t before = mixer.GetTape()->GetSum().size();
        scene.Advance(0.2f);
        const std::vector<float>& sum = mixer.GetTape()->GetSum();
        return std::any_of(sum.begin() + std::ptrdiff_t(before), sum.end(),
                           [](float each) { return each != 0; });
    };
    EXPECT_TRUE(isHeard());
    sounds->FadeOut();
    EXPECT_FALSE(isHeard());
    // The fade is not lifted before: the end of the manager alone has to bring the rain back.
    Destroy(Ref<Component>(sounds));
    EXPECT_TRUE(isHeard());
}

TEST_F(Sounds, of_music_end_at_the_volume_that_the_player_wants) {
    const Ref<MusicPlayer> music = scene.app->GetObject().Get<MusicPlayer>();
    const Ref<AudioSource> player = scene.app->GetObject().Get<AudioSource>();
    music->mainThemeClip = scene.app->LoadSound("Maintheme");
    music->battleMusicClip = scene.app->LoadSound("Battle");
    ASSERT_TRUE(music->battleMusicClip);
    scene.app->SetMusicVolume(0.6f);
    scene.app->PlayMainThemeMusic();
    scene.Advance(0.3f);
    // Two fades overlap here. The later one must win, with the battle's clip at the player's 0.6,
    // and neither may go on changing the volume in the second after that.
    scene.app->PlayBattleMusic();  // before the first fade has ended
    Time::SetScale(0);             // a paused battle fades, too
    scene.Advance(3);
    EXPECT_EQ(player->clip, music->battleMusicClip);
    EXPECT_FLOAT_EQ(player->volume, 0.6f);
    scene.Advance(1);
    EXPECT_FLOAT_EQ(player->volume, 0.6f);
}

}  // namespace
}  // namespace rovane
