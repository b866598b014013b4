/*
 * One cell of the crop list: it keeps its crop and passes itself to the owner's callback when
 * clicked.
 */
#pragma once

#include <functional>

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class ItemAvatar;
class Toggle;
struct CropScavengeConfig;

/// One crop to choose from.
class GUIFarmItem final : public Component {
public:
    using Callback = std::function<void(const Ref<GUIFarmItem>&)>;
    void Set(const Shared<CropScavengeConfig>& data, const Callback& onItemClick);
    void OnItemClick();

    // Public because the owner reads the chosen crop from the cell it is handed.
    Shared<CropScavengeConfig> Data;

    static void Describe(Class<GUIFarmItem>& c);

private:
    Ref<ItemAvatar> IAvatar;
    Ref<Toggle> Togg;
    Callback mOnItemClick;
};

}  // namespace rovane
