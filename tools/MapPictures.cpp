#include <cstdio>
#include <cstdlib>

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
// SCENE+ENVIRONMENT puts the objects of both into the picture.

using namespace rovane;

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
        std::string scenes = values[i];
        const std::string name = scenes.substr(0, scenes.find('+')), folder = values[1];
        std::vector<Ref<Object>> roots;
        while (!scenes.empty()) {
            const std::string scene = scenes.substr(0, scenes.find('+'));
            scenes.erase(0, scene.size() + 1);
            std::vector<Ref<Object>> more;
            isFine = ReadScene(scene, more) && isFine;
            roots.insert(roots.end(), more.begin(), more.end());
        }
        isFine = Screen::SavePictureOf(roots, Vec3(0), 42, folder + "/MiniMap/" + name + ".jpg") && isFine;
        isFine = Screen::SavePictureOf(roots, Vec3(0, 0, 2), 100, folder + "/TacticalMap/" + name + ".jpg") &&
                 isFine;
        for (const Ref<Object>& root : roots) Destroy(root);
    }
    return isFine ? EXIT_SUCCESS : EXIT_FAILURE;
}
