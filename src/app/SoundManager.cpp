/*
 * Plays battle sounds through one shared instance, and lets a play through only after TakeShot has
 * found room for it. TakeShot looks up the sound's group, has CountActiveShots count the plays
 * whose time still runs, and records the new one. OnFrame runs the records' time down, and the
 * next count drops those that are over.
 */
#include "app/SoundManager.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "core/ContentCheck.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/resources/ContentFiles.h"

namespace rovane {

float SoundManager::SFXVolume = 1;

/// Without a group it stays silent.
static const ContentCheck::Rule soundsHaveGroups([](ContentCheck& check) {
    const Json::Document other(check.ReadFile("tables/Other.json"));
    const Json::Node groups = other.Root()["SoundFXGrp"];
    const Shared<ContentFiles> files = ContentFiles::OfFolder(check.Folder());
    for (const std::string& name : files->GetNames()) {
        constexpr std::string_view folder = "sounds/SFX/";
        // In "sounds/SFX/Bell.ogg" the folder takes 11 characters and the last dot is at 15, so
        // the 4 characters "Bell" are looked up.
        if (name.starts_with(folder) && !groups[name.substr(folder.size(), name.rfind('.') - folder.size())])
            check.Fault(name, "no battle plays it: give it a \"group\", then run make_tables");
    }
});

void SoundManager::OnCreate() {
    // A second component changes neither the instance nor the volume.
    if (instance) {
        Log::Warning("Sound Manager already exists");
        return;
    }
    instance = this;
    SFXVolume = BaseManager::Instance()->GetSoundVolume();
}

void SoundManager::PlayLimited(const std::string& name, const Ref<AudioSource>& source) {
    if (!TakeShot(name, source)) return;
    if (source) source->PlayOneShot(GetClip(name), SFXVolume);
}

void SoundManager::PlayAtPoint(const std::string& name, Vec3 point) {
    if (TakeShot(name, nullptr)) Audio::PlayAt(GetClip(name), point);
}

/// Counts one more play of the sound's group, if it has room for it.
bool SoundManager::TakeShot(const std::string& name, const Ref<AudioSource>& source) {
    const OtherConfig& config = *Single<GameConfig>().OtherCfg;
    // A sound without an entry in SoundFXGrp is a group of its own, under its own name.
    const std::string group = config.SoundFXGrp.Has(name) ? config.SoundFXGrp.Find(name) : name;
    if (!config.SoundFXConfig.Has(group)) return false;
    const SFXConfig limits = config.SoundFXConfig.Find(group);
    // The new play is not yet among those counted: with a limit of 3, three running records refuse
    // the fourth.
    if (CountActiveShots(group) >= limits.MaxShotInTime) {
        Single<AudioMixer>().NoteRefusal(name);
        return false;
    }
    shots.push_back({source, group, limits.CountingTime});
    return true;
}

int SoundManager::CountActiveShots(const std::string& group) {
    // Expired records of every group go here, not just those of the group asked for.
    std::erase_if(shots, [](const ShotRecord& shot) { return shot.Time <= 0; });
    return int(std::ranges::count(shots, group, &ShotRecord::SFXGrp));
}

void SoundManager::ReleaseLoopShots(const std::string& name, const Ref<AudioSource>& source) {
    if (!Single<GameConfig>().OtherCfg->SoundFXConfig.Find(name).IsLoop) return;
    std::erase_if(shots, [&](const ShotRecord& shot) { return shot.AudioSrc == source; });
}

Asset<AudioClip> SoundManager::GetClip(const std::string& name) {
    if (!clipCache.Has(name)) clipCache.Set(name, BaseManager::Instance()->LoadSound("Sound/SFX/" + name));
    return clipCache.Find(name);
}

void SoundManager::OnFrame() {
    for (ShotRecord& shot : shots) shot.Time -= Time::Delta();
}

void SoundManager::FadeOut() {
    Single<AudioMixer>().isWorldHeard = false;
}

// A duplicate turned away in OnCreate must not clear the instance or touch the mixer. The mixer's
// flag outlives the battle, so the registered one sets it back after a FadeOut.
void SoundManager::OnDestroy() {
    if (instance != Ref<SoundManager>(this)) return;
    instance = nullptr;
    Single<AudioMixer>().isWorldHeard = true;
}

void SoundManager::Describe(Class<SoundManager>&) {}
COMPONENT(SoundManager);

}  // namespace rovane
