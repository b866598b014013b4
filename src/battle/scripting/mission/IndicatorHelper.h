#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// A sign that leads the player to this object.
class IndicatorHelper final : public Component {
public:
    std::string Message;
    bool ShowIcon = true;
    std::string mAtlas;  // below GUI/Atlas; empty: the game's own
    std::string mSpriteName;
    float SpriteScale = 1;
    bool ShowDistance = false;

    void Show();
    void Hide();

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { Hide(); }
    static void Describe(Class<IndicatorHelper>& c);

private:
    Ref<Object> indicator;
};

}  // namespace rovane
