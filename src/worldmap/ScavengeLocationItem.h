#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class ItemAvatar;
class Label;
struct CropScavengeConfig;

/// One place in the list of those where scavengers can be sent.
class ScavengeLocationItem final : public Component {
public:
    void setData(const Shared<CropScavengeConfig>& cfg);
    bool IsSelected() const { return isSelected; }
    void SetSelected(bool selected);
    void OnClick();

    Shared<CropScavengeConfig> SConfig;

    static void Describe(Class<ScavengeLocationItem>& c);

private:
    Ref<Label> lbLocationName;
    Ref<ItemAvatar> ava;
    Ref<Object> grpFocus;
    bool isSelected = false;
};

}  // namespace rovane
