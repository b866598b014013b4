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

// Takes the pictures that the mission popup shows, as the game asks for them by address:
//
//     map_pictures FOLDER SCENE...     writes FOLDER/MiniMap/SCENE.jpg and FOLDER/TacticalMap/SCENE.jpg
//
// A battle is shown in the scenery that it is played in.

using namespace rovane;

static std::string GetEnvironment(const std::vector<Ref<Object>>& roots) {
    for (const Ref<Object>& root : roots)
        if (const Ref<GameManager> battle = root->GetInChildren<GameManager>(true))
            return battle->GetEnvironmentScene();
    return "";
}

int main(int count, char** values) {
    if (count < 3) {
        std::fputs("map_pictures FOLDER SCENE...\n", stderr);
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
