/*
 * Packs the models into rows on the ground, then places a perspective camera so that the whole
 * block fits the picture. Run reads the arguments, measures each model, derives a row width from
 * the total area and fills rows from the back towards the camera. Labels are collected while
 * placing and drawn when the layer is shown, just before saving.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>

#include "SheetLabels.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"

// Draws models side by side with their names, to look at while making them:
//
//     model_sheet PICTURE.png [WIDTH HEIGHT] [--turn DEGREES] [NAME...]     without names: all of them

using namespace rovane;

namespace {

// Names are file names without extension, sorted because directory order is unspecified. A missing
// folder throws, which main reports.
std::vector<std::string> AllModels() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator("content/models"))
        names.push_back(file.path().stem());
    std::sort(names.begin(), names.end());
    return names;
}

int Run(const std::vector<std::string>& arguments) {
    std::vector<std::string> names;
    Vec2 size{1920, 1080};
    float turn = 180;
    for (std::size_t i = 1; i < arguments.size(); ++i) {
        if (arguments[i] == "--turn" && i + 1 < arguments.size()) {
            // strtof gives 0 for text that is no number.
            turn = std::strtof(arguments[++i].c_str(), nullptr);
        } else if (i + 1 < arguments.size() && std::atoi(arguments[i].c_str()) > 0) {
            // A positive number with an argument after it starts a size; both are consumed here.
            size = {std::atoi(arguments[i].c_str()), std::atoi(arguments[i + 1].c_str())};
            ++i;
        } else {
            names.push_back(arguments[i]);
        }
    }
    if (names.empty()) names = AllModels();

    Engine engine;
    Resources::SetFolder("content");
    Screen::SetSize(int(size.x), int(size.y));
    SheetLabels labels;
    const Ref<Camera> camera = labels.camera;

    // Rows of about the same width; turned by 180 degrees, all show their front.
    struct Item {
        std::string name;
        Asset<ModelLook> look;
        // Room along the row including the gap, at least 3.4, and the larger ground extent, which
        // serves as depth because the model gets turned.
        float width, depth;
    };
    std::vector<Item> items;
    float whole = 0;
    for (const std::string& name : names) {
        const Asset<ModelLook> look = Resources::Load<ModelLook>(name);
        if (!look) continue;
        const Vec3 extent = look->high - look->low;
        const float reach = std::max(extent.x, extent.z) * (look->isFigure ? 1.2f : 1);
        items.push_back({name, look, std::max(reach, 2.f) + 1.4f, reach});
        whole += items.back().width * (items.back().depth + 3.5f);
    }
    // Twelve models with a reach of 2 take 3.4 x 5.5 each, 224.4 in all; at 1920 x 1080 row is
    // about 17.3, which holds five of them.
    const float row = std::sqrt(whole * size.x / size.y * 0.75f);
    float x = 0, z = 0, deepest = 0, widest = 0;
    std::size_t first = 0;
    // The extra pass at i == items.size() places the last row. The test i == first accepts a model
    // wider than row on its own, so every row gets at least one.
    for (std::size_t i = 0; i <= items.size(); ++i) {
        if (i < items.size() && (x + items[i].width <= row || i == first)) {
            x += items[i].width;
            deepest = std::max(deepest, items[i].depth);
            continue;
        }
        float left = -x * 0.5f;
        // z moves half the depth to the row's centre line, and after placing the other half plus a
        // gap of 2.5.
        z -= deepest * 0.5f;
        for (; first < i; ++first) {
            const Item& item = items[first];
            const Ref<Object> object = NewObject(item.name);
            const Vec3 at(left + item.width * 0.5f, 0, z);
            object->SetPosition(at);
            // Buildings look south, all else looks ahead.
            const bool isBuilding = item.look->seats.empty() && !item.look->isFigure;
            // With the default turn of 180, buildings get 0 degrees, figures 160 and the rest 135.
            object->SetRotation(Euler(0,
                                      isBuilding            ? turn - 180
                                      : item.look->isFigure ? turn - 20
                                                            : turn - 45,
                                      0));
            object->Add<Model>()->look = item.look;
            labels.texts.push_back({item.name, at - Vec3(0, 0, item.depth * 0.5f + 0.3f)});
            left += item.width;
        }
        widest = std::max(widest, x);
        z -= deepest * 0.5f + 2.5f;
        x = deepest = 0;
        // Item i didn't fit, so the loop must meet it again as the first of the next row.
        if (i < items.size()) --i;
    }
    const float height = std::max(-z * 0.8f + 1, widest * size.y / size.x);
    const Quat view = Euler(48, 0, 0);
    camera->fieldOfView = 20;
    // 0.1745 is half of the 20 degree field of view in radians, so change both together. A height
    // of 10 gives a distance of about 30.6, including 8% margin.
    const float distance = height * 0.5f / std::tan(0.1745f) * 1.08f;
    camera->farPlane = distance * 2;
    camera->nearPlane = distance * 0.3f;
    camera->GetObject().SetRotation(view);
    camera->GetObject().SetPosition(Vec3(0, 0, z * 0.5f + 1) - view * Vec3(0, 0, distance));

    labels.ShowLayer();
    return Screen::SavePicture(arguments[0]) ? 0 : 1;
}

}  // namespace

// Returns 2 for wrong usage and 1 for an exception or a picture that couldn't be saved.
int main(int count, char** values) try {
    if (count < 2) {
        std::fputs("model_sheet PICTURE.png [WIDTH HEIGHT] [--turn DEGREES] [NAME...]\n", stderr);
        return 2;
    }
    Host host;
    HostScope scope(host);
    return Run({values + 1, values + count});
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
