/*
 * Finds a scene by name and turns its text into objects. The asset holds just the text, its path
 * and its pack; ReadScene parses that text anew at each call.
 */
#include "engine/resources/SceneFile.h"

#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/OpenContent.h"

namespace rovane {

Shared<SceneFile> SceneFile::ReadAsset(const AssetFile& file) {
    const Shared<SceneFile> scene = New<SceneFile>();
    scene->path = file.path;
    scene->text = file.bytes;
    scene->pack = file.pack;
    return scene;
}

bool ReadScene(const std::string& name, std::vector<Ref<Object>>& roots) {
    const OpenContent& content = Single<OpenContent>();
    Shared<SceneFile> scene = content.builtIn ? content.builtIn->Load<SceneFile>(name) : nullptr;
    // The built-in scene goes before one of the same name in a pack, and an earlier pack before a
    // later one.
    for (std::size_t i = 0; !scene && i < content.packs.size(); ++i)
        scene = content.packs[i]->Load<SceneFile>(name);
    if (!scene) {
        Log::Error(content.Missing(AssetKindOf<SceneFile>(), name));
        return false;
    }
    try {
        // Assigned only once everything is read, so a broken scene leaves the caller's list
        // unchanged.
        roots = ReadObjects({scene->path, scene->text, scene->pack});
        return true;
    } catch (const std::exception& error) {
        content.Report(scene->path, error.what());
        return false;
    }
}

}  // namespace rovane
