#pragma once

#include <memory>

#include "app/bundles/AssetLoadRequest.h"
#include "data/Enums.h"
#include "engine/resources/Pack.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

class AudioClip;
class BundleLoader;
class Camera;
class ContentDownload;
class GameSettings;
class MusicPlayer;
class NotificationScheduler;
class Texture;
class WebTextureCallback;
enum class NotificationId;
struct HTTPFindMatchPvPResponse;
struct HTTPStartGameResponse;
struct MapBattleData;
struct MapData;
struct PhanThuong;
struct SettingsData;

/// The application object. It lives from the first scene to the end, leads the game from the first frame to
/// the login, hands scenes and assets out of the packs, and keeps what one scene leaves for the next.
class BaseManager final : public SceneLoader {
public:
    static Ref<BaseManager> Instance();  // always there

    // --- The coming or running battle. Each way into one says all of it: nothing is left of the one before.
    void DriveTo(const MapBattleData& battle);
    void SetBattleMap(const std::string& chapter, const Shared<MapData>& map);  // to a mission or foray
    void SetPvPMatch(const Shared<HTTPFindMatchPvPResponse>& match);            // to these opponents
    Shared<const MapBattleData> GetBattle() const { return mapBattleData; }     // never none
    /// He has chosen a column for it since the game started.
    bool HasDrivenTo(const Shared<MapData>& map) const;
    /// And for no other one since. The alarm at the fence is none.
    bool WasLastRoad(const Shared<MapData>& map) const;
    EPlayMode GetPlayMode() const;
    void SetPlayMode(EPlayMode mode);  // for its scene, which may be tried alone
    const std::string& GetBattleCode() const;
    void SetBattleCode(const std::string& code);  // the service lets him go
    const Shared<HTTPFindMatchPvPResponse>& GetPvPMatch() const;

    // --- What the last one leaves for the screens after it.
    List<Shared<PhanThuong>> ListPTEndBattle = List<Shared<PhanThuong>>::Empty();  // won
    bool unlockChapter = false;
    LoseType GetLastLoseType() const { return lastLoseType; }
    void SetLastLoseType(LoseType type) { lastLoseType = type; }
    void SetLastNumWave(int waves) { lastNumWave = waves; }
    void SetLastCasualties(int count) { lastCasualties = count; }

    // --- Scenes. LoadTemplate, for code that knows only the SceneLoader, is LoadAsset<Object>.
    Shared<SceneLoadRequest> LoadScene(const std::string& sceneName, bool additive) override;
    int GetSceneLoadPercent() const override;
    bool IsSceneLoadDone() const;
    void UnloadSceneBundle(const std::string& sceneName) override;
    static std::string GetSceneBundleName(const std::string& sceneName);
    /// The scene that the game was started in, or "TestScene".
    const std::string& GetCurrentSceneName() const { return currentSceneName; }
    void SetCurrentSceneName(const std::string& name) { currentSceneName = name; }
    /// The game was started right in a battle, to try it; not: a battle is shown (`BattleState::IsBattleOn`).
    bool IsBattleScene() const;

    // --- Assets out of packs that are here: LoadAsset<Object>("Prefabs/BaseMap/B_Farm").
    template <class T>
    Asset<T> LoadAsset(const std::string& path, const std::string& bundleName = "") const {
        const Shared<Pack> pack = GetPack(bundleName);
        return pack ? pack->Load<T>(path) : Asset<T>();
    }
    template <class T = Object>
    Shared<AssetLoadRequest<T>> LoadAssetAsync(const std::string& path) {
        const Shared<AssetLoadRequest<T>> request = New<AssetLoadRequest<T>>();
        StartAssetLoad(AssetKindOf<T>(), path, request);
        return request;
    }
    Asset<AudioClip> LoadSound(const std::string& path) const;
    Ref<Object> LoadTemplate(const std::string& path) const override;

    // --- Pictures from the web, kept by their address.
    Dict<Shared<Texture>> DicWebTextures = Dict<Shared<Texture>>::Empty();
    void LoadWebTexture(const std::string& address, const WebTextureCallback& callback);
    void ReleaseWebTexture(const std::string& address);
    void PreloadBannerTextures();  // those of the shop's offers that are not here yet

    // --- Settings, graphics, music, language.
    const SettingsData& GetSettings() const;
    void SaveSettings(const SettingsData& changed);
    void SetMusicVolume(float volume);  // heard at once, not yet saved
    void SetSoundVolume(float volume);  // likewise
    float GetSoundVolume() const;
    void ApplyGraphicsLevel(int level, bool applyQuality);
    void LimitShaderLod(int lod);
    void SetHalfResolution();
    void SetFullResolution();
    void PlayMainThemeMusic();
    void PlayBattleMusic();
    void StopMusic();  // fades it out, until the next piece
    /// The first configured one when no texts of this language are here. Not yet saved.
    void SetLanguage(const std::string& language);
    const std::string& GetLanguage() const;

    // --- From the start of the program into the game.
    bool IsStartupComplete() const { return startupComplete; }  // all content is here, "Main" stands
    bool GetSkipStartup() const { return skipStartup; }
    bool IsOffline() const;  // called by nothing
    void ApplyStartGameResponse(const HTTPStartGameResponse& reply);
    void ContinueToLogin();   // the terms have been accepted
    void OnUserInfoLoaded();  // signed in: into the game
    void QuitApplication();
    void CancelLocalNotification(NotificationId id);  // what it tells of has happened early

    Ref<Camera> Cam2D;  // of screens and popups

    void OnCreate() override;
    void OnPause(bool isPaused) override;
    static void Describe(Class<BaseManager>& c);

    BaseManager();
    ~BaseManager() override;

private:
    void InitOnce();
    void ReadHostFile();
    Routine FetchRemoteConfig();
    void ApplyRemoteConfig();
    void CompleteStartup();
    Routine EnterGameAfterLogin();

    Shared<Pack> GetPack(const std::string& bundleName) const;  // empty: that of all common assets
    void StartAssetLoad(const AssetKind& kind, const std::string& path,
                        const Shared<AnyAssetRequest>& request);
    Routine LoadWebTextureRoutine(std::string address, Shared<WebTextureCallback> callback);
    Routine PreloadBannerRoutine();

    bool skipStartup = false;
    bool hostFromFile = false;
    DateTime pausedAt;
    bool startupComplete = false;
    RoutineRef entering;  // the game, after a login
    Shared<MapBattleData> mapBattleData;
    List<std::string> roads = List<std::string>::Empty();  // ids, the last one last
    int lastNumWave = 0;
    int lastCasualties = 0;
    LoseType lastLoseType = LoseType::LOSE;
    std::string currentSceneName;
    std::string lastSceneRequest;

    const std::unique_ptr<GameSettings> settings;
    Ref<MusicPlayer> music;
    Ref<BundleLoader> bundleLoader;
    Ref<ContentDownload> content;
    Ref<NotificationScheduler> notifications;
};

}  // namespace rovane
