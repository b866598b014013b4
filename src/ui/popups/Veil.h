#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Widget;

/// Darkens what lies behind a popup, with the Sprite on its object. Of several open ones only the front one
/// is seen: together they would turn the screen black.
class Veil final : public Component {
public:
    /// After the depths of panels have changed.
    static void ShowFrontOne();

    void OnCreate() override;
    void OnEnable() override { ShowFrontOne(); }
    void OnDisable() override { ShowFrontOne(); }
    static void Describe(Class<Veil>&) {}

private:
    int GetDepth() const;

    Ref<Widget> sprite;
    float alpha = 1;  // the template's
};

}  // namespace rovane
