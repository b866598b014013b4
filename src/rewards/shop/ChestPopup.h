#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;

/// What a chest is and what it may hold. An open offer of the shop makes room for it.
class ChestPopup final : public SinglePopup<ChestPopup> {
public:
    static void Create(const std::string& codeName);

    void Close() override;
    void OnBackBtnClick() override { Close(); }
    void OnNewPopup(const std::string& newPopup) override;
    void OnDestroyFrontPopup() override;

    static void Describe(Class<ChestPopup>& c);

private:
    void SetGUI(const std::string& codeName);

    Ref<Label> TenHienThiLabel;
    Ref<Label> MoTaLabel;
    Ref<Object> PTItemPrefab;
    Ref<Object> PTItemRoot;
    Ref<Object> ItemRootChest;
    Ref<Object> mChestModel;
};

}  // namespace rovane
