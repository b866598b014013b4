/*
 * Leads the application from its first frame into the game and passes calls about scenes, assets,
 * pictures and settings on to the parts that do the work. Startup is a chain: OnCreate adds the
 * components, InitOnce applies the settings and shows the start screen, FetchRemoteConfig settles
 * the service's address, ApplyStartGameResponse starts the download of the configs, and the
 * Completed signal leads through CompleteStartup to the login. OnUserInfoLoaded then opens the
 * first mission or the base map. The chosen battle lies in mapBattleData, which DriveTo replaces
 * as a whole.
 */
#include "app/BaseManager.h"

#include "app/MapBattleData.h"
#include "app/RemoteKeys.h"
#include "app/ServiceLink.h"
#include "app/StartScreen.h"
#include "app/WebTextureCallback.h"
#include "app/bundles/BundleLoader.h"
#include "app/content/ContentDownload.h"
#include "app/content/Localization.h"
#include "app/platform/NotificationScheduler.h"
#include "app/platform/TextureDownloader.h"
#include "app/settings/GameSettings.h"
#include "app/settings/MusicPlayer.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Saved.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/ShopInfo.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Analytics.h"
#include "engine/services/Device.h"
#include "engine/services/Files.h"
#include "engine/services/RemoteConfig.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/AccountMessages.h"
#include "profile/messages/BattleMessages.h"
#include "ui/ScreenManager.h"
#include "ui/popups/ComeBackLoadingPopup.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/TOSPopup.h"
#include "ui/show/LoadingRoad.h"
#include "ui/show/ZabriSafeArea.h"
#include "ui/tools/ColumnStage.h"

namespace rovane {

// GetPack takes this pack for an empty name, and StartAssetLoad knows no other.
constexpr const char* CommonBundle = "bundle_resources"_text;

BaseManager::BaseManager()
    : mapBattleData(New<MapBattleData>()), settings(std::make_unique<GameSettings>()) {}
BaseManager::~BaseManager() = default;

Ref<BaseManager> BaseManager::Instance() {
    if (const Ref<BaseManager> found = Scenes::Find<BaseManager>()) return found;
    // Only the first scene starts the game. Whoever shows something alone has one with nothing to do.
    const Ref<Object> object = NewTemplate("BaseManager");
    const Ref<BaseManager> made = object->Add<BaseManager>();
    // Both flags have to stand before the object awakens, since OnCreate reads skipStartup to
    // decide on InitOnce.
    made->skipStartup = made->startupComplete = true;
    Awaken({object});
    return made;
}

void BaseManager::OnCreate() {
    Object& own = GetObject();
    // The count includes this one, so a second means that a kept manager is already here. The
    // newcomer leaves before it adds a component or touches the remote config, and the older one
    // goes on with its state.
    if (Scenes::FindAll<BaseManager>(true).Count() > 1) {  // its scene has been loaded again
        own.SetActive(false);
        return Destroy(Ref<Object>(&own));
    }
    Scenes::Keep(&own);
    bundleLoader = own.Add<BundleLoader>();
    music = own.Add<MusicPlayer>();
    content = own.Add<ContentDownload>();
    notifications = own.Add<NotificationScheduler>();
    // Added before InitOnce, so that no signal can come without a listener.
    content->Completed.Add(this, [this] { CompleteStartup(); });
    Dict<std::string> defaults;
    // An empty value stands for "not set": ApplyRemoteConfig then keeps the address and the safe
    // area as they are.
    for (const char* key : RemoteKeys::All) defaults.Set(key, "");
    RemoteConfig::SetDefaults(defaults);
    if (!skipStartup) InitOnce();
}

// --- from the first frame to the login

void BaseManager::InitOnce() {
    // Comes before the fetch, because ApplyRemoteConfig must already find hostFromFile set to
    // leave the address alone.
    ReadHostFile();
    ServiceLink::ReportLife(GetObject());
    settings->LoadSettings();
    music->SetTarget(settings->data.MusicVolume);
    SetSoundVolume(settings->data.SoundVolume);
    ApplyGraphicsLevel(settings->data.GraphicLevel, true);
    // The player's own language, too: the start screen speaks before its pack is here.
    Localization::LoadLocalization(Localization::BuiltIn);
    // An empty choice or the built-in language needs no second load.
    if (!settings->data.Language.empty() && settings->data.Language != Localization::BuiltIn) {
        Localization::LoadLocalization(settings->data.Language);
        Texts::SetLanguage(settings->data.Language);
    }
    ScreenManager::instance().Init();
    currentSceneName = Scenes::GetActive();
    ScreenManager::setScreen(GAME_SCREEN::StartScreen, true);
    // A camera that is already set stays; only without one is the scene searched.
    if (const Ref<Object> camera = Cam2D ? nullptr : Scenes::Find("Camera")) Cam2D = camera->Get<Camera>();
    Run(FetchRemoteConfig());
}

/// A file with another address of the web service, for whoever tests one.
void BaseManager::ReadHostFile() {
    const std::string file = Files::GetDataFolder() + "/host.url";
    if (!Files::Exists(file)) return;
    const std::optional<std::string> text = Files::ReadText(file);
    if (!text) return Log::Warning("Cant read host from file. Exception: " + file + " is no readable text");
    // Only the first line counts, without the blanks around it. In a text with no line break find
    // gives npos, and substr then takes all of it. A blank first line leaves the address as it
    // was.
    const std::string address(Trim(text->substr(0, text->find('\n'))));
    if (address.empty()) return;
    ServiceLink::SetAddress(address);
    hostFromFile = true;
}

// Goes on to ApplyRemoteConfig whatever became of the fetch. A failed or throttled one must not
// hold up the start; the values from before, or the empty defaults, then serve.
Routine BaseManager::FetchRemoteConfig() {
    constexpr float halfAnHour = 1800;
    const Shared<RemoteConfig::Fetching> fetching = RemoteConfig::Fetch(halfAnHour);
    co_await fetching;
    using RemoteConfig::Outcome, RemoteConfig::Status;
    Log::Info(fetching->outcome == Outcome::Canceled ? "Fetch canceled"
              : fetching->outcome == Outcome::Failed ? "Fetch encountered an error"
                                                     : "Fetch completed successfully!");
    switch (fetching->status) {
        case Status::Success:
            // Has to come before ApplyRemoteConfig, which would otherwise still read the values
            // from before this fetch.
            RemoteConfig::Activate();
            Log::Info(Format("Remote data loaded and ready (last fetch time {0}).", fetching->time.ToText()));
            break;
        case Status::Throttled:
            Log::Info("Fetch throttled until " + fetching->throttledUntil.ToText());
            break;
        case Status::Error: Log::Info("Fetch failed for unknown reason"); break;
        case Status::Unexplained: break;
        case Status::Pending: Log::Info("Latest Fetch call still pending."); break;
    }
    ApplyRemoteConfig();
}

// The host file comes first, then the remote config, then what ServiceLink already has. When none
// of them gives an address, StartGame is not called, and the popup's answer quits the program.
void BaseManager::ApplyRemoteConfig() {
    const std::string host = RemoteKeys::GetAddress(RemoteKeys::Host);
    if (!host.empty() && !hostFromFile) {
        ServiceLink::SetAddress(host);
        Log::Info("Override HOST by remote config");
    }
    if (ServiceLink::GetAddress().empty())  // that of somebody else on this machine would begin a new depot
        return OKPopup::Create(L("Mes_NoService"_text), [] { Device::Quit(); });
    ServiceLink::StartGame();
    const std::string notches = RemoteConfig::GetText(RemoteKeys::Notches);
    if (notches.empty()) return;
    try {
        // The text maps a device's model to its numbers: with {"ModelA": [0, 80, 0, 0]} a ModelA
        // gets these four. A shorter list changes nothing, and numbers after the fourth are
        // ignored.
        const List<float> area = Json::Read<Dict<List<float>>>(notches).Find(Device::GetModel());
        if (area.Count() > 3) ZabriSafeArea::SetSafeArea({area[0], area[1], area[2], area[3]});
    } catch (const Json::Error& error) {
        // A text that cannot be read costs only the safe area, since StartGame has already been
        // called.
        Log::Warning(std::string(RemoteKeys::Notches) + ": " + error.what());
    }
}

// An address from the remote config wins over the one in the reply. Both servers get theirs before
// the download starts.
void BaseManager::ApplyStartGameResponse(const HTTPStartGameResponse& reply) {
    const auto choose = [](const std::string& address, const char* key) {
        const std::string other = RemoteKeys::GetAddress(key);
        if (!other.empty()) Log::Info("remote override link " + other);
        return other.empty() ? address : other;
    };
    content->resourceServer->ServerURL = choose(reply.ResourceURL, RemoteKeys::ResourceServer);
    content->configServer->ServerURL = choose(reply.ConfigURL, RemoteKeys::ConfigServer);
    content->Run(content->DownloadConfigBundles());
}

// With a saved "ReadTOS" other than 0 the login follows at once. Otherwise it waits for the
// callback of the popup. The start screen may be gone by now, so its parts are touched only if it
// is found.
void BaseManager::CompleteStartup() {
    startupComplete = true;
    const Ref<StartScreen> screen = ScreenManager::Find<StartScreen>();
    if (screen) screen->road->ShowMessage(L("Mes_LoggingIn"_text), 1);
    if (Saved::GetInt("ReadTOS")) return ContinueToLogin();
    if (screen) screen->sign->SetActive(false);  // it would look out from behind
    TOSPopup::Create(false, {this, [this] { ContinueToLogin(); }});
}

void BaseManager::ContinueToLogin() {
    // Whoever makes this file wants to choose how to sign in.
    if (Files::Exists(Files::GetDataFolder() + "/choose.login"))
        ScreenManager::setScreen(GAME_SCREEN::LoginScreen, true);
    else
        ServiceLink::SignIn();
}

void BaseManager::OnUserInfoLoaded() {
    notifications->StartNotificationScheduler();
    entering.Stop();  // of two logins at once, both would show their screens and load their battle
    // The handle is kept so that the next login can stop this routine.
    entering = Run(EnterGameAfterLogin());
}

// Asks the garage's column once a frame until it is ready. Without the screen or its column there
// is nothing to wait for, and the routine goes straight on.
Routine BaseManager::EnterGameAfterLogin() {
    const Ref<LoadScenePopup> cover = LoadScenePopup::CreateEmpty(false, true);  // while the garage is set up
    ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    const Ref<GameScreen> screen = ScreenManager::getScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    const Ref<ColumnStage> column = screen ? screen->GetObject().Get<ColumnStage>() : nullptr;
    while (column && !column->FirstLoaindScreen()) co_await NextFrame();
    const Shared<GamerData>& gamer = User().Gamer;
    if (gamer && gamer->CurTut == TutorialSteps::First) {
        // An empty battle clears what the last one left. It has no map, so roads stays as it is.
        DriveTo({});
        if (cover) cover->Load("C1L0");
        Analytics::Event("START_MAINQUEST_C1L0");
    } else {
        // Here the cover has nothing to load and must go, or it would lie over the base map. On
        // the other path it stays, since it loads the mission.
        if (cover) cover->Close();
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
    }
}

/// After a long pause the service may have moved on: everything is looked at again.
void BaseManager::OnPause(bool isPaused) {
    // A pause of exactly 40 seconds is still a short one; after 41 the config is checked again. A
    // ComeBackLoadingPopup that is still up also stops this, so that no second one opens over it.
    constexpr double longPause = 40;  // seconds
    if (isPaused) {
        pausedAt = ServerNow();
        return;
    }
    const GAME_SCREEN screen = ScreenManager::instance().CurrentScreen();
    // Whoever tries a scene alone has signed in nowhere.
    if (skipStartup || !startupComplete || screen == GAME_SCREEN::StartScreen ||
        screen == GAME_SCREEN::LoginScreen || ComeBackLoadingPopup::instance ||
        (ServerNow() - pausedAt).TotalSeconds() <= longPause)
        return;
    ComeBackLoadingPopup::Create();
    content->Run(content->RecheckConfig());
}

// --- the battle

void BaseManager::DriveTo(const MapBattleData& battle) {
    // A new object, not a change in place: whoever still holds the last battle from GetBattle
    // keeps it as it was.
    mapBattleData = New<MapBattleData>(battle);
    if (!battle.mapData) return;
    // Removing the ID first keeps it from standing there twice and moves it to the end: after A, B
    // and A again the list is B, A. WasLastRoad relies on this order.
    roads.Remove(battle.mapData->ID);
    roads.Add(battle.mapData->ID);
}

void BaseManager::SetBattleMap(const std::string& chapter, const Shared<MapData>& map) {
    // Works on a copy, so that the chapter written into it does not change the shared map. The
    // copy is asked for the config and the play mode, while the battle keeps the original. The map
    // must not be null.
    MapData its = *map;
    its.Chapter = chapter;
    // Only a main map takes its difficulty from the player's progress. For other maps, or a
    // chapter that is not found, it is 0, and a map without a MapCfg gets a default BattleCfg.
    const Shared<ChapterData> progress = map->IsMain ? User().FindChapter(chapter) : nullptr;
    const Shared<MapCfg> found = its.GetMapCfg();
    DriveTo({.currChapter = chapter,
             .mapData = map,
             .listPhanThuong = map->IsFarm2 ? map->Reward : nullptr,
             .playMode = its.GetPlayMode(),
             .curBattleCfg = found ? found->GetBattleCfg(progress ? progress->Diff : 0) : BattleCfg()});
}

// The match names its map only by text, so a fresh MapData carries that as its CodeName. A player
// without a current chapter gets an empty chapter name.
void BaseManager::SetPvPMatch(const Shared<HTTPFindMatchPvPResponse>& match) {
    const Shared<MapData> map = New<MapData>();
    map->CodeName = match->MapName;
    const Shared<ChapterData> chapter = User().GetCurrentChapter();
    DriveTo({.currChapter = chapter ? chapter->Name : "",
             .mapData = map,
             .playMode = EPlayMode::NewPvP,
             .pvpMatch = match});
}

bool BaseManager::HasDrivenTo(const Shared<MapData>& map) const {
    return map && roads.Contains(map->ID);
}

// The check for an empty list has to stand before Last, which needs an entry.
bool BaseManager::WasLastRoad(const Shared<MapData>& map) const {
    return map && !roads.IsEmpty() && roads.Last() == map->ID;
}

// The constructor makes a battle and DriveTo puts a new one in its place, so this and the methods
// below need no check for null.
EPlayMode BaseManager::GetPlayMode() const {
    return mapBattleData->playMode;
}
// Changes the current battle in place, so whoever holds it from GetBattle sees the new mode.
void BaseManager::SetPlayMode(EPlayMode mode) {
    mapBattleData->playMode = mode;
}
const std::string& BaseManager::GetBattleCode() const {
    return mapBattleData->battleCode;
}
// To be called after DriveTo, which would replace the code with that of its own argument.
void BaseManager::SetBattleCode(const std::string& code) {
    mapBattleData->battleCode = code;
}
const Shared<HTTPFindMatchPvPResponse>& BaseManager::GetPvPMatch() const {
    return mapBattleData->pvpMatch;
}

// --- scenes and assets

Shared<SceneLoadRequest> BaseManager::LoadScene(const std::string& sceneName, bool additive) {
    // GetSceneLoadPercent and IsSceneLoadDone take no name and tell of this scene, so a second
    // request hides the progress of the first.
    lastSceneRequest = sceneName;
    return bundleLoader->LoadScene(sceneName, additive, GetSceneBundleName(sceneName),
                                   content->resourceServer, &ContentDownload::OnSceneLoadProgress);
}

// "C1L0" becomes "scenes/c1l0". An empty name and "loading" give an empty pack name.
std::string BaseManager::GetSceneBundleName(const std::string& sceneName) {
    return sceneName.empty() || sceneName == "loading" ? "" : ToLower("scenes/" + sceneName);
}

int BaseManager::GetSceneLoadPercent() const {
    // Cuts instead of rounding: 0.999 gives 99, so 100 does not show too early.
    return int(bundleLoader->GetSceneProgress(lastSceneRequest) * 100);
}

bool BaseManager::IsSceneLoadDone() const {
    return bundleLoader->IsSceneLoaded(lastSceneRequest);
}

void BaseManager::UnloadSceneBundle(const std::string& sceneName) {
    bundleLoader->UnloadBundle(GetSceneBundleName(sceneName), true);
}

bool BaseManager::IsBattleScene() const {
    // Any other name counts as a battle, "TestScene" too.
    return currentSceneName != "Start" && currentSceneName != "Main" && currentSceneName != "loading";
}

// Looks only among packs that are loaded. LoadAsset answers a missing one with an empty asset and
// does not wait for it.
Shared<Pack> BaseManager::GetPack(const std::string& bundleName) const {
    return bundleLoader->GetLoadedBundle(bundleName.empty() ? CommonBundle : bundleName);
}

void BaseManager::StartAssetLoad(const AssetKind& kind, const std::string& path,
                                 const Shared<AnyAssetRequest>& request) {
    bundleLoader->LoadAsset(kind, path, CommonBundle, content->resourceServer, request);
}

Asset<AudioClip> BaseManager::LoadSound(const std::string& path) const {
    return LoadAsset<AudioClip>(path, "bundle_sound"_text);
}

Ref<Object> BaseManager::LoadTemplate(const std::string& path) const {
    return LoadAsset<Object>(path);
}

// --- pictures from the web

void BaseManager::LoadWebTexture(const std::string& address, const WebTextureCallback& callback) {
    // The callback is copied into a shared object, because the download can outlast the caller's
    // own.
    Run(LoadWebTextureRoutine(address, New<WebTextureCallback>(callback)));
}

/// The service's own pictures are named without the machine that they lie on: "/pictures/...".
static std::string CompleteAddress(const std::string& address) {
    if (!address.starts_with('/')) return address;
    const std::string service = ServiceLink::GetAddress();
    // The search begins behind "://", whose slashes would otherwise end the cut too early. A
    // service path such as "/api" falls away, and "/pictures/a.png" takes its place. With no path
    // find gives npos, and the whole address is kept.
    return service.substr(0, service.find('/', service.find("://") + 3)) + address;
}

// The address comes by value: the routine still needs it after the wait, when a reference could
// point to nothing.
Routine BaseManager::LoadWebTextureRoutine(std::string address, Shared<WebTextureCallback> callback) {
    // The key is the address as it was asked for, not the completed one, so ReleaseWebTexture
    // needs the same text.
    if (address.empty() || DicWebTextures.Has(address)) co_return callback->Run(DicWebTextures.Find(address));
    const Shared<TextureDownloader> download = New<TextureDownloader>();
    co_await TextureDownloader::Download(CompleteAddress(address), download);
    // Whoever shows an older one of this address keeps it. After a failure the next one asks again.
    if (download->downloadedTex) DicWebTextures.Set(address, download->downloadedTex);
    // Runs after a failure as well, with an empty texture, so that the caller hears of the end
    // either way.
    callback->Run(download->downloadedTex);
}

// Gives up only the dictionary's share. The next request for this address downloads it anew.
void BaseManager::ReleaseWebTexture(const std::string& address) {
    DicWebTextures.Remove(address);
}

void BaseManager::PreloadBannerTextures() {
    Run(PreloadBannerRoutine());
}

Routine BaseManager::PreloadBannerRoutine() {
    const Shared<ShopInfo> shop = User().ShopData;
    if (!shop) co_return;
    // A copy, since the shop's list may change while the routine waits for a picture.
    const auto offers = shop->ListBannerOffer.Copy();
    for (int i = 0; i < offers.Count(); ++i) {
        const std::string address = offers[i]->GetURL(*shop);
        if (address.empty() || DicWebTextures.Has(address)) continue;
        // One picture after the other, each awaited before the next begins. The callback is empty
        // because only the entry in DicWebTextures is wanted.
        co_await LoadWebTextureRoutine(address, New<WebTextureCallback>());
    }
}

// --- settings

const SettingsData& BaseManager::GetSettings() const {
    return settings->data;
}

// Replaces all settings at once, so a caller who changes one should start from a copy of
// GetSettings. Only the music hears of it here; sound and graphics are applied by SetSoundVolume
// and ApplyGraphicsLevel.
void BaseManager::SaveSettings(const SettingsData& changed) {
    settings->data = changed;
    music->SetTarget(changed.MusicVolume);
    settings->WriteSettings();
}

void BaseManager::SetMusicVolume(float volume) {
    settings->data.MusicVolume = volume;
    music->SetVolume(volume);
}

void BaseManager::SetSoundVolume(float volume) {
    settings->data.SoundVolume = volume;
    Single<AudioMixer>().effectsVolume = volume;
}

float BaseManager::GetSoundVolume() const {
    return settings->data.SoundVolume;
}

void BaseManager::ApplyGraphicsLevel(int level, bool applyQuality) {
    settings->ApplyGraphicsLevel(level, applyQuality);
}

void BaseManager::LimitShaderLod(int lod) {
    settings->LimitShaderLod(lod);
}

void BaseManager::SetHalfResolution() {
    settings->SetHalfResolution();
}

void BaseManager::SetFullResolution() {
    settings->SetFullResolution();
}

void BaseManager::PlayMainThemeMusic() {
    music->PlayMainThemeMusic();
}

void BaseManager::PlayBattleMusic() {
    music->PlayBattleMusic();
}

void BaseManager::StopMusic() {
    music->StopMusic();
}

void BaseManager::SetLanguage(const std::string& language) {
    const List<std::string>& configured = Single<GameConfig>().OtherCfg->Languages;
    if (!Texts::SetLanguage(language) && !configured.IsEmpty()) Texts::SetLanguage(configured[0]);
    // Stores the language that Texts ended up with, not the one asked for: if "fr" has no texts
    // and "en" is configured first and has some, the settings get "en".
    settings->data.Language = Texts::GetLanguage();
}

const std::string& BaseManager::GetLanguage() const {
    return settings->data.Language;
}

void BaseManager::CancelLocalNotification(NotificationId id) {
    notifications->Cancel(id);
}

bool BaseManager::IsOffline() const {
    return !Device::IsOnline();
}

void BaseManager::QuitApplication() {
    Device::Quit();
}

void MapBattleData::Describe(Class<MapBattleData>& c) {
    FIELD(currChapter);
    FIELD(mapData);
    FIELD(listPhanThuong);
    FIELD(playMode);
    FIELD(curBattleCfg);
}

void BaseManager::Describe(Class<BaseManager>& c) {
    c.Base<SceneLoader>();
    FIELD(skipStartup);
    FIELD(startupComplete);
    FIELD(currentSceneName);
    FIELD(unlockChapter);
    FIELD(lastLoseType);
    FIELD(lastCasualties);
    // Read-only here, in keeping with the rule that a new battle comes through DriveTo.
    FIELD(mapBattleData).ReadOnly();
    FIELD(Cam2D);
    METHOD(GetLanguage);
}
COMPONENT(BaseManager);

}  // namespace rovane
