/*
 * Samples each chosen clip at evenly spaced times and stands one posed copy of the model on the
 * ground for every sample, so nothing is played. Run loads the assets, sorts the remaining
 * arguments into clips and weapon, sizes the picture from the model's extent and fills the grid
 * through AddFigure. One engine frame must pass between placing the figures and saving, because
 * held weapons get their place only then.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "SheetLabels.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "engine/Engine.h"
#include "engine/animation/AnimatorAsset.h"
#include "engine/render/Camera.h"
#include "engine/render/JointFollower.h"
#include "engine/render/Model.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"

// Draws the clips of an animator, a row for each, to look at while making them:
//
//     animation_sheet PICTURE.png ANIMATOR MODEL [WEAPON] [CLIP...]     without names: all clips

using namespace rovane;

namespace {

// Columns per row; the code divides by Moments - 1, so it needs at least 2.
constexpr int Moments = 10;

// Poses are set once from the tracks at the given time. The weapon hangs below the figure's object
// and follows its model; a null weapon leaves the hands empty.
void AddFigure(const Asset<ModelLook>& look, const Asset<ModelLook>& weapon, const AnimationClip& clip,
               float time, Vec3 place) {
    const Ref<Object> object = NewObject(clip.name);
    object->SetPosition(place);
    object->SetRotation(Euler(0, 125, 0));  // strikes to the right
    const Ref<Model> model = object->Add<Model>();
    model->look = look;
    for (const AnimationClip::Track& track : clip.tracks) {
        const AnimationClip::Key key = track.At(time);
        model->SetPose(track.joint, key.angles, key.offset);
    }
    if (!weapon) return;
    const Ref<Object> held = NewObject("weapon", object);
    held->Add<Model>()->look = weapon;
    held->Add<JointFollower>()->model = model;
}

int Run(const std::vector<std::string>& arguments) {
    Engine engine;
    Resources::SetFolder("content");
    const Asset<AnimatorAsset> animator = Resources::Load<AnimatorAsset>(arguments[1]);
    const Asset<ModelLook> look = Resources::Load<ModelLook>(arguments[2]);
    if (!animator || !look) return 1;
    Asset<ModelLook> weapon;
    // Points into animator->clips, which must stay unchanged while these are in use.
    std::vector<const AnimationClip*> clips;
    // A name that FindClip doesn't know is loaded as the weapon; with several of them, the last
    // counts.
    for (std::size_t i = 3; i < arguments.size(); ++i) {
        if (const int index = animator->FindClip(arguments[i]); index >= 0)
            clips.push_back(&animator->clips[std::size_t(index)]);
        else
            weapon = Resources::Load<ModelLook>(arguments[i]);
    }
    if (clips.empty())
        for (const AnimationClip& clip : animator->clips) clips.push_back(&clip);

    // Rows stand behind each other, so far apart that on the picture they stand above each other.
    const Quat view = Euler(24, 0, 0);
    // How much a unit of ground depth and a unit of height add to the picture's height at this
    // tilt: about 0.41 and 0.91.
    const float down = -(view * Vec3(0, 0, 1)).y, up = (view * Vec3(0, 1, 0)).y;
    const Vec3 extent = look->high - look->low;
    const float step = std::max({extent.x, extent.z, 1.2f}) * 1.5f + 0.6f;
    // For a model 1 x 2 x 1 in size, step is 2.4 and rowHeight 2.74 + 0.88 = 3.62, so rows stand
    // 3.62 / 0.41, about 8.9, apart. Four clips then give a picture about 1158 pixels high.
    const float rowHeight = extent.y * 1.5f * up + step * 0.9f * down, row = rowHeight / down;
    const float pictureHeight = rowHeight * float(clips.size()) / (step * Moments) * 1920;
    Screen::SetSize(1920, int(std::clamp(pictureHeight, 200.0f, 4000.0f)));
    SheetLabels labels(20);
    const Ref<Camera> camera = labels.camera;
    for (std::size_t i = 0; i < clips.size(); ++i) {
        const AnimationClip& clip = *clips[i];
        for (int moment = 0; moment < Moments; ++moment) {
            // Dividing by Moments - 1 makes the last column show the very end of the clip.
            const float time = clip.length * float(moment) / (Moments - 1);
            const Vec3 place((float(moment) - (Moments - 1) * 0.5f) * step, 0, -float(i) * row);
            AddFigure(look, weapon, clip, time, place);
            const std::string text = moment ? Format("{0:F2}", time) : clip.name;
            labels.texts.push_back({text, place - Vec3(0, 0, step * 0.35f)});
        }
    }
    engine.Frame(0);  // weapons go into hands
    const Vec2 size = Screen::GetSize();
    // Half the height that belongs to a width of ten steps, with 2% to spare.
    camera->orthographicSize = step * Moments * 0.5f * size.y / size.x * 1.02f;
    camera->farPlane = 2000;
    camera->GetObject().SetRotation(view);
    // Aims at the middle row and steps back 1000; the projection is orthographic, so that distance
    // doesn't change the scale, but farPlane must exceed it.
    camera->GetObject().SetPosition(Vec3(0, extent.y * 0.6f, -row * float(clips.size() - 1) * 0.5f) -
                                    view * Vec3(0, 0, 1000));
    labels.ShowLayer();
    return Screen::SavePicture(arguments[0]) ? 0 : 1;
}

}  // namespace

int main(int count, char** values) {
    if (count < 4) {
        std::fputs("animation_sheet PICTURE.png ANIMATOR MODEL [WEAPON] [CLIP...]\n", stderr);
        return 2;
    }
    Host host;
    HostScope scope(host);
    return Run({values + 1, values + count});
}
