#pragma once

#include "engine/animation/AnimatorAsset.h"
#include "engine/scene/Object.h"

namespace rovane {

class Model;

/// Plays one clip of an animator file, without states. Its events go to this object, too.
class SimpleAnimation final : public Component {
public:
    Asset<AnimatorAsset> clips;
    std::string clip;  // none: the first one
    bool loops = false;
    bool playsOnEnable = true;
    float speed = 1;
    Ref<Model> model;  // none: the first one here or below

    void Play();  // from the start
    void Stop();
    bool IsPlaying() const;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<SimpleAnimation>& c);
};

}  // namespace rovane
