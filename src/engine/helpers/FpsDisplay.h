#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// Writes the frame rate into the label beside it, twice a second.
class FpsDisplay final : public Component {
public:
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<FpsDisplay>& c);

private:
    int frames = 0;  // since the last text
    float nextUpdate = 0;
    Ref<Label> label;
};

}  // namespace rovane
