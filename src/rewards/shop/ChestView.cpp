/*
 * Helpers for showing a chest: one picks the rewards worth showing, one sets up a model that does
 * nothing by itself, and one tells passing popups from others.
 */
#include "rewards/shop/ChestView.h"

#include "core/Host.h"
#include "core/Random.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/RuongConfig.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "ui/show/ChestAnimation.h"
#include "ui/show/ModelHolder.h"

namespace rovane {

using Entry = Shared<RuongConfig::BasePTConfig>;

List<Shared<PhanThuong>> GetChestHighlights(const RuongConfig& chest, int most) {
    // Both lists of the chest are poured into one, leaving out entries whose ShowPriority is 0 or
    // less.
    List<Entry> entries;
    for (const auto& groups : {chest.ListPTChon, chest.ListPTCoDinh})
        for (const Shared<RuongConfig::RuongItemConfig>& group : groups)
            for (const Entry& entry : group->ListBasePT)
                if (entry->ShowPriority > 0) entries.Add(entry);
    // b minus a puts the highest first: priorities 2, 9, 5 become 9, 5, 2, and with most = 2 the 9
    // and the 5 are kept.
    Sort(entries, [](const Entry& a, const Entry& b) { return b->ShowPriority - a->ShowPriority; });

    List<Shared<PhanThuong>> shown = List<Shared<PhanThuong>>::Empty();
    for (int i = 0; i < entries.Count() && i < most; ++i) shown.Add(entries[i]->PT);
    return shown;
}

template <class T>
static void SwitchOff(const Object& model) {
    if (const Ref<T> part = model.GetInChildren<T>(true)) part->SetEnabled(false);
}

Ref<Object> ShowChestModel(const Ref<Object>& root, const std::string& modelName, Vec3 angles) {
    const List<std::string>& any = Single<GameConfig>().OtherCfg->ListModelNameChest3D;
    const std::string usual = "Chest_Comfort";
    std::string name = modelName;
    // An empty name draws from the configured list, or takes the usual chest when that list is
    // empty.
    if (name.empty()) name = any.IsEmpty() ? usual : any[Random::Int(0, any.Count())];
    const Ref<Object> model = ShowModel(root, "Prefabs/Chest/", name, {.fallback = usual, .angles = angles});
    if (!model) return nullptr;
    SwitchOff<Animator>(*model);
    SwitchOff<ChestAnimation>(*model);
    SwitchOff<BoxCollider>(*model);
    return model;
}

bool IsPassing(const std::string& popup) {
    // Just the start is compared, so a longer name such as MessagePopup2 passes too.
    return popup.starts_with("MessagePopup") || popup.starts_with("NetworkLoadingPopup");
}

}  // namespace rovane
