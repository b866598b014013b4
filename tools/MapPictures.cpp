#include <cstdio>
#include <cstdlib>

#include "battle/control/GameManager.h"
#include "core/Host.h"
#include "core/Log.h"
#include "engine/Engine.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SceneFile.h"
#include "engine/scene/Object.h"

// Takes the pictures of missions and of the shop's offers, which the game asks for by address:
//
//     map_pictures FOLDER NAME...      writes FOLDER/MiniMap/SCENE.jpg and FOLDER/TacticalMap/SCENE.jpg for a
//                                      scene, FOLDER/Banner/OFFER.jpg for a template "Banner/OFFER"
//
// A battle is shown in the scenery that it is played in.

using namespace rovane;

static std::string GetEnvironment(const std::vector<Ref<Object>>& roots) {
    for (const Ref<Object>& root : roots)
        if (const Ref<GameManager> battle = root->GetInChildren<GameManager>(true))
            return battle->GetEnvironmentScene();
    return "";
}

/// As the template's own camera sees it.
static bool SaveBanner(const std::string& name, const std::string& folder) {
    const Ref<Object> scenery = Resources::Load<Object>(name);
    if (!scenery) return false;
    Screen::SetSize(2080, 156);
    const Ref<Object> shown = Instantiate(scenery);
    const bool isFine = Screen::SavePicture(folder + "/" + name + ".jpg");
    shown->SetActive(false);
    Destroy(shown);
    Screen::SetSize(960, 540);
    return isFine;
}

int main(int count, char** values) {
    if (count < 3) {
        std::fputs("map_pictures FOLDER NAME...\n", stderr);
        return 2;
    }
    Host host;
    HostScope scope(host);
    Engine engine;
    Resources::OpenSources("content");
    Screen::SetSize(960, 540);
    bool isFine = true;
    for (int i = 2; i < count; ++i) {
        const std::string name = values[i], folder = values[1];
        if (name.starts_with("Banner/")) {
            isFine = SaveBanner(name, folder) && isFine;
            continue;
        }
        std::vector<Ref<Object>> roots;
        isFine = ReadScene(name, roots) && isFine;
        const std::string environment = GetEnvironment(roots);
        if (!environment.empty()) {
            std::vector<Ref<Object>> scenery;
            isFine = ReadScene(environment, scenery) && isFine;
            roots.insert(roots.end(), scenery.begin(), scenery.end());
        }
        isFine = Screen::SavePictureOf(roots, Vec3(0), 60, folder + "/MiniMap/" + name + ".jpg") && isFine;
        isFine = Screen::SavePictureOf(roots, Vec3(0, 0, 2), 100, folder + "/TacticalMap/" + name + ".jpg") &&
                 isFine;
        for (const Ref<Object>& root : roots) Destroy(root);
    }
    return isFine ? EXIT_SUCCESS : EXIT_FAILURE;
}
