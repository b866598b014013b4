#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class Slider;
struct CropScavengeConfig;

// What the panel of a tapped building shows for the two huts whose people work on the world map.

/// The scouting hut: how many runs for food its scouts can lead, and when the next one will be ready.
class GUIForeyContainer final : public Component {
public:
    void Show();
    void UpdateTime() {}
    void btnInfoOnClick();      // to the hut's screen
    void btnLocationOnClick();  // to the world map

    void OnFrame() override;
    static void Describe(Class<GUIForeyContainer>& c);

private:
    Ref<Label> lbScout;
    Ref<Label> lbTime;
    Ref<Slider> progressBar;
    bool isUpdateTime = true;
    Ticker curTime{.passed = 1};
};

/// The scavenger hut: how many of its teams are out.
class GUIScavengerLocation final : public Component {
public:
    void Show();
    void UpdateTime() {}
    void OnSelectedLocation(const Shared<CropScavengeConfig>&, const Ref<Object>&) {}
    void btnSelectLocationClick() {}
    void btnInfoOnClick();
    void btnLocationOnClick();

    static void Describe(Class<GUIScavengerLocation>& c);

private:
    Ref<Label> lbScavenge;
};

}  // namespace rovane
