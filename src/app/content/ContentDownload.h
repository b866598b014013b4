#pragma once

#include "app/bundles/BundleLoader.h"
#include "core/Dict.h"
#include "engine/scene/Event.h"

namespace rovane {

/// Fills the game with content: tables and languages, music, and all that the home base needs. What no server
/// gives is asked for again when the player says so.
class ContentDownload final : public Component {
public:
    Shared<ServerSetting> configServer = New<ServerSetting>("config", "");
    Shared<ServerSetting> resourceServer = New<ServerSetting>("rovane_pub", "");

    /// From the servers' addresses to the scene "Main".
    Routine DownloadConfigBundles();
    /// After a long pause: tables and texts that have changed meanwhile.
    Routine RecheckConfig();
    Event<> Completed;  // "Main" stands

    /// What is here, in one line, for whoever watches the start.
    std::string DescribeContent() const;

    static void OnSceneLoadProgress(const std::string& scene, float progress);

    static const List<std::string>& LocalBundles();   // come with the program
    static const List<std::string>& RemoteBundles();  // what the home base and the first battle need

    void OnCreate() override;
    static void Describe(Class<ContentDownload>& c);

private:
    Routine Download(List<std::string> bundles, BundleLoader::Server server, std::string mirror,
                     BundleLoader::Progress onProgress);
    Routine FetchConfig();
    bool ReadPack(const std::string& bundle, void (*read)(const Pack&));
    Routine AskForDownload();
    void OnDownloadAccepted();
    void StartResourceDownload();
    Routine DownloadResourceBundles();
    Routine LoadSelectionSceneSet();
    BundleLoader::Progress Report(const List<std::string>& bundles, float from, float to) const;

    Ref<BundleLoader> loader;
    Ref<Object> stage;             // of the column's screen
    bool hasFailed = false;        // the last step that a routine has waited for
    Dict<std::string> readHashes;  // of the packs whose tables and texts are in force
};

/// "15.30 MB": in thousands, not in powers of two.
std::string FormatByteSize(std::int64_t bytes);

}  // namespace rovane
