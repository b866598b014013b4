/*
 * Leads from the first frame to the scene "Main": tables and texts, the packs that came with the
 * program, the remote packs, then the scene. DownloadConfigBundles goes on to AskForDownload, and
 * that to DownloadResourceBundles, directly or once the player accepts the size. Download and the
 * steps after it leave their outcome in hasFailed, and a failed stage ends its routine with a
 * question whose answer runs it anew. RecheckConfig repeats the config stage alone. Report maps
 * the progress of each stage to its share of the whole way.
 */
#include "app/content/ContentDownload.h"

#include "app/BaseManager.h"
#include "app/RemoteKeys.h"
#include "app/ScreenSound.h"
#include "app/StartScreen.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/content/Localization.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/resources/TextAsset.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Analytics.h"
#include "engine/services/Device.h"
#include "ui/ScreenManager.h"
#include "ui/popups/ComeBackLoadingPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/show/LoadingRoad.h"
#include "ui/tools/ColumnStage.h"

namespace rovane {

static constexpr const char* Tables = "bundle_configs"_text;
static constexpr float AllPacks = 0.95f;  // of the way to the home base

// One list, built at the first call. LoadLocalBundles follows its order, and Report works out the
// share from a pack's place in it, so both have to be given the same list.
const List<std::string>& ContentDownload::LocalBundles() {
    static const List<std::string> names{"bundle_sound"_text,        "bundle_env_tex"_text,
                                         "bundle_vehi_tex"_text,     "bundle_soldier_tex"_text,
                                         "bundle_zom_tex"_text,      "bundle_weapon_tex"_text,
                                         "bundle_res_textures"_text, "bundle_shaders"_text};
    return names;
}

const List<std::string>& ContentDownload::RemoteBundles() {
    static const List<std::string> names{
        "bundle_dynamics"_text,  "bundle_zombie"_text, "bundle_soldiers"_text, "bundle_vehicles"_text,
        "bundle_weapon"_text,    "bundle_env"_text,    "bundle_base"_text,     "bundle_particles"_text,
        "bundle_resources"_text, "scenes/main",        "scenes/c1l0",          "scenes/env_country"};
    return names;
}

void ContentDownload::OnCreate() {
    // None is added when it is missing: the BundleLoader has to be on the same object already.
    loader = GetObject().Get<BundleLoader>();
}

/// A question with one answer: to try again.
static void OfferRetry(const char* message, const Action& retry, bool onTop = false) {
    OKPopup::Create(L(message), retry, "GUI_TryAgain"_text, onTop);
}

/// The same packs at another address.
static BundleLoader::Server At(const std::string& address, const BundleLoader::Server& server) {
    // The manifest name stays the same, which is what CheckManifest compares.
    return New<ServerSetting>(server->ManifestFileName, address);
}

/// What the first server fails to give comes from its mirror.
Routine ContentDownload::Download(List<std::string> bundles, BundleLoader::Server server, std::string mirror,
                                  BundleLoader::Progress onProgress) {
    co_await loader->DownloadBundles(bundles, server, onProgress);
    // An empty mirror means that there is none, and the first failure stands.
    if (loader->HasError() && !mirror.empty()) {
        Log::Info("Download from 2nd mirror " + mirror);
        const BundleLoader::Server second = At(mirror, server);
        co_await loader->DownloadBundles(bundles, second, onProgress);
    }
    // Tells of the last attempt only, so a success at the mirror wipes out the failure before it.
    hasFailed = loader->HasError();
}

// --- tables and texts

static void LoadConfigTables(const Pack& pack) {
    Dict<std::string> texts;
    // A table that the pack lacks is left out of texts, and LoadAll has to cope with what remains.
    for (const std::string& name : GameConfig::GetTableNames())
        if (const Asset<TextAsset> table = pack.Load<TextAsset>(name)) texts.Set(name, table->text);
    Single<GameConfig>().LoadAll(texts);
}

Routine ContentDownload::FetchConfig() {
    // Not undone in this routine. RecheckConfig does it once it has succeeded, and a scene load
    // does it at its end.
    Device::SetSleepTimeout(Device::NeverSleep);
    // Else a pack that was mended on the server would for ever be compared with the old manifest.
    loader->GetManager()->ForgetManifest();
    const std::string mirror = RemoteKeys::GetAddress(RemoteKeys::ConfigMirror);
    const List<std::string> tables{Tables};
    const BundleLoader::Progress onTables = Report(tables, 0, 0.1f);
    co_await Download(tables, configServer, mirror, onTables);
    // The order matters: after a failed download the pack is not read at all. IsLoaded catches a
    // server that does not offer the tables, since neither Download nor ReadPack counts that as a
    // failure.
    hasFailed = hasFailed || !ReadPack(Tables, &LoadConfigTables) || !Single<GameConfig>().IsLoaded;
    const List<std::string> languages = Single<GameConfig>().OtherCfg->Languages;
    // The first language that fails ends the loop, and the retry then starts again from the
    // tables.
    for (int i = 0; i < languages.Count() && !hasFailed; ++i) {
        if (languages[i] == Localization::BuiltIn) continue;
        Localization::LoadLocalization(languages[i]);
        const List<std::string> texts{"bundle_" + languages[i]};
        const BundleLoader::Progress onTexts = Report(texts, 0.1f, 0.2f);
        co_await Download(texts, configServer, mirror, onTexts);
        // A language that the server does not offer passes as well, and keeps what
        // LoadLocalization gave it.
        hasFailed = hasFailed || !ReadPack(texts[0], &Localization::LoadFrom);
    }
}

/// Reads a pack unless what it holds has been read already, and lets go of it. False when it is broken: what
/// was in force stays, and the next attempt reads it again.
bool ContentDownload::ReadPack(const std::string& bundle, void (*read)(const Pack&)) {
    const std::string hash = loader->GetManager()->GetHash(bundle);
    const Shared<Pack> pack = loader->GetLoadedBundle(bundle);
    bool isSound = true;
    // No pack is not a failure here, and the answer stays true. An unchanged hash means that the
    // content is in force already, which spares a recheck the reading.
    if (pack && (!readHashes.Has(bundle) || readHashes.Find(bundle) != hash)) {
        try {
            read(*pack);
            readHashes.Set(bundle, hash);
        } catch (const std::exception& error) {
            Log::Error(bundle + ": " + error.what());
            isSound = false;
        }
    }
    // Reached on every path, also after an exception, so the pack does not stay in memory once its
    // content has been taken.
    loader->UnloadBundle(bundle, true);
    return isSound;
}

// --- start-up

Routine ContentDownload::DownloadConfigBundles() {
    co_await FetchConfig();
    // This routine ends here, and the answer starts a new one from the beginning.
    if (hasFailed)
        co_return OfferRetry("Mes_ReDownloadConfig"_text, {this, [this] { Run(DownloadConfigBundles()); }});
    co_await NextFrame();
    const Ref<BaseManager> app = BaseManager::Instance();
    // The language stays the same. It is set again because FetchConfig may just have replaced its
    // texts.
    app->SetLanguage(app->GetLanguage());
    const BundleLoader::Progress onProgress = Report(LocalBundles(), 0.2f, 0.3f);
    co_await loader->LoadLocalBundles(LocalBundles(), onProgress);
    ScreenSound::TakeClips();
    co_await AskForDownload();
}

Routine ContentDownload::AskForDownload() {
    if (const Ref<StartScreen> screen = ScreenManager::Find<StartScreen>()) screen->road->ShowLoading();
    List<BundleDownloadInfo> missing = List<BundleDownloadInfo>::Empty();
    co_await loader->GetDownloadSizes(RemoteBundles(), resourceServer, missing);
    if (loader->HasError()) {
        const std::string mirror = RemoteKeys::GetAddress(RemoteKeys::ResourceMirror);
        Log::Info("Check download size from second link " + mirror);
        // The first attempt may have failed half way, and its entries would be counted twice.
        missing.Clear();
        // Without a mirror the same server is asked a second time.
        const BundleLoader::Server second = mirror.empty() ? resourceServer : At(mirror, resourceServer);
        co_await loader->GetDownloadSizes(RemoteBundles(), second, missing);
    }
    // With nothing to fetch the player is not asked. The download still runs, because the stored
    // packs have to be opened.
    if (missing.IsEmpty()) co_return StartResourceDownload();
    std::int64_t size = 0;
    for (const BundleDownloadInfo& bundle : missing) size += bundle.Size;
    OKPopup::Create(L("ApplicationWillDownload"_text, FormatByteSize(size)),
                    {this, [this] { OnDownloadAccepted(); }}, "", false);
}

void ContentDownload::OnDownloadAccepted() {
    StartResourceDownload();
    // Zero until the first acceptance is noted below, so that event is sent once for as long as
    // the saved value lasts.
    if (!Saved::GetInt("FirstDownloadBundle")) {
        Analytics::Event("FIRST_TIME_DOWNLOAD_BUNDLE");
        Saved::SetInt("FirstDownloadBundle", 1);
    }
    Analytics::Event("START_BUNDLE_DOWNLOAD");
}

void ContentDownload::StartResourceDownload() {
    Run(DownloadResourceBundles());
}

Routine ContentDownload::DownloadResourceBundles() {
    const std::string mirror = RemoteKeys::GetAddress(RemoteKeys::ResourceMirror);
    const BundleLoader::Progress onProgress = Report(RemoteBundles(), 0.3f, AllPacks);
    co_await Download(RemoteBundles(), resourceServer, mirror, onProgress);
    if (!hasFailed) {
        // Does not touch hasFailed, so the start goes on even if the stage could not be loaded.
        co_await LoadSelectionSceneSet();
        const Shared<SceneLoadRequest> scene = BaseManager::Instance()->LoadScene("Main", false);
        co_await scene;
        hasFailed = scene->HasError();
    }
    if (hasFailed) {
        // Forgetting the manifest makes CheckManifest read it anew, in case the packs on the
        // server have changed. The retry goes straight to the download, without asking about the
        // size again.
        const auto retry = [this] {
            loader->GetManager()->ForgetManifest();
            StartResourceDownload();
        };
        co_return OfferRetry("Mes_ReDownloadPostInstall"_text, {this, retry});
    }
    Completed.Fire();
}

/// The stage of the column's screen comes with the packs; without it the vehicles stand in the air.
Routine ContentDownload::LoadSelectionSceneSet() {
    const Ref<GameScreen> screen = ScreenManager::getScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    const Ref<ColumnStage> column = screen ? screen->GetObject().Get<ColumnStage>() : nullptr;
    // DownloadResourceBundles may come here again after a failed scene load, and a stage made
    // earlier must not get a double.
    if (!column || stage) co_return;
    const auto load =
        BaseManager::Instance()->LoadAssetAsync("Prefabs/Vehicles_Selection_Scene_PREFAB"_template);
    co_await load;
    // The column is tested again because its screen may have gone during the wait. After a failed
    // load the asset is empty and no stage is made.
    if (load->GetAsset() && column) stage = Instantiate(load->GetAsset(), column->Envi3DParent);
}

// --- after a pause

Routine ContentDownload::RecheckConfig() {
    co_await FetchConfig();
    // Asks on top, unlike the same question at the start.
    if (hasFailed)
        co_return OfferRetry("Mes_ReDownloadConfig"_text, {this, [this] { Run(RecheckConfig()); }}, true);
    const auto tell = [](void (ComeBackLoadingPopup::*news)()) {
        // Looked up for each message, as the popup may have closed since the last one.
        if (const Ref<ComeBackLoadingPopup> popup = ComeBackLoadingPopup::instance) ((*popup).*news)();
    };
    tell(&ComeBackLoadingPopup::OnFinishCheckConfig);
    co_await NextFrame();
    const Ref<BaseManager> app = BaseManager::Instance();
    app->SetLanguage(app->GetLanguage());
    tell(&ComeBackLoadingPopup::OnFinishCheckResources);
    // FetchConfig has kept the screen on, and no scene load follows here to undo that. After a
    // failure it stays on until a retry succeeds.
    Device::SetSleepTimeout(BundleLoader::UsualSleepTimeout);
}

// --- what the player reads meanwhile

/// `share`: of all that stands between the first frame and the home base.
static void ShowMessage(const std::string& text, float share) {
    // The start screen gets the text only while it is the current one, the popup whenever it
    // exists. With neither, the message is dropped.
    if (ScreenManager::instance().CurrentScreen() == GAME_SCREEN::StartScreen)
        if (const Ref<StartScreen> screen = ScreenManager::Find<StartScreen>())
            screen->road->ShowMessage(text, share);
    if (const Ref<ComeBackLoadingPopup>& popup = ComeBackLoadingPopup::instance)
        popup->road->ShowMessage(text, share);
}

static int ToPercent(float progress) {
    // Rounded down and held at 99, so 0.426 gives 42, and both 0.995 and 1 give 99.
    return std::min(Floor(double(progress) * 100), 99);
}

/// What a pack is called in the player's language.
static std::string GetName(const std::string& bundle) {
    return Texts::Has(bundle) ? L(bundle) : bundle;
}

static std::string DescribeProgress(const std::string& bundle, float progress,
                                    const AssetBundleManager::State& state) {
    const std::string name = GetName(bundle);
    // The ends have texts of their own: at 0 nothing has arrived yet, and at 1 the pack is only
    // being prepared.
    if (progress <= 0) return L("StartingLoadBundle"_text, name);
    if (progress >= 1) return L("PreparingBundle"_text, name);
    // A total of 0 means that the size is not known, so the text leaves out the byte counts.
    if (state.total == 0) return L("LoadBundle2"_text, name, ToPercent(progress));
    return L("LoadBundle"_text, name, ToPercent(progress), FormatByteSize(state.downloaded),
             FormatByteSize(state.total));
}

/// Tells of packs that take the start from one share to another.
BundleLoader::Progress ContentDownload::Report(const List<std::string>& bundles, float from, float to) const {
    // The list and the shares are captured by value because the function outlives this call. The
    // component itself is held by a plain pointer and must outlive the download.
    return [this, bundles, from, to](const std::string& bundle, float progress) {
        // Each pack has an equal part, whatever its size. With the 8 local packs from 0.2 to 0.3,
        // "bundle_vehi_tex" at index 2 and half done gives 2.5 / 8 = 0.3125, and so a share of
        // 0.23125.
        const float done = (float(bundles.IndexOf(bundle)) + progress) / float(bundles.Count());
        ShowMessage(DescribeProgress(bundle, progress, loader->GetManager()->GetBundleProgress(bundle)),
                    from + (to - from) * done);
    };
}

void ContentDownload::OnSceneLoadProgress(const std::string& scene, float progress) {
    // The percentage in the text moves, while the share stays where the packs left it.
    ShowMessage(L("LoadScene"_text, GetName(BaseManager::GetSceneBundleName(scene)), ToPercent(progress)),
                AllPacks);
}

std::string FormatByteSize(std::int64_t bytes) {
    // Units are decimal, and a value must exceed 1 to use its unit: 1000 bytes stay "1000 bytes",
    // and exactly 1,000,000 are still given in KB.
    const float megabytes = float(bytes) / 1'000'000, kilobytes = float(bytes) / 1000;
    if (megabytes > 1) return Format("{0:F} MB", megabytes);
    if (kilobytes > 1) return Format("{0:F} KB", kilobytes);
    return Format("{0} bytes", bytes);
}

std::string ContentDownload::DescribeContent() const {
    const AssetBundleManager& bundles = *loader->GetManager();
    // Tables count as all or none, depending on IsLoaded.
    return Format("scene {0}, language {1}, {2} tables, {3} packs, {4} loaded", Scenes::GetActive(),
                  Texts::GetLanguage(),
                  Single<GameConfig>().IsLoaded ? GameConfig::GetTableNames().Count() : 0,
                  bundles.GetLoadedCount(), FormatByteSize(bundles.GetReceivedBytes()));
}

void ContentDownload::Describe(Class<ContentDownload>& c) {
    METHOD(DescribeContent);
}
COMPONENT(ContentDownload);

}  // namespace rovane
