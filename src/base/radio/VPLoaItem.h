#pragma once

#include <functional>

#include "engine/scene/Object.h"

namespace rovane {

class ItemAvatar;
class Label;

/// A way to call people: a megaphone, owned or bought on the spot, or a video to watch.
class VPLoaItem final : public Component {
public:
    using Callback = std::function<void(const Ref<VPLoaItem>&)>;
    void SetData(const std::string& codename, int count, const Callback& onUseItem);
    void SetAds(int surAdd, const Callback& onUseItem);
    void OnUseItemClick();

    std::string CodeName;  // empty: the video
    int Count = 0;         // owned; for the video the people it calls

    static void Describe(Class<VPLoaItem>& c);

private:
    Ref<ItemAvatar> ItemAvt;
    Ref<Object> GemBtn, UseBtn;
    Ref<Label> GemLabel, SurvivorLabel;
    Ref<Object> NormalGroup, AdsGroup;  // its two faces
    Callback OnUseItem;
};

}  // namespace rovane
