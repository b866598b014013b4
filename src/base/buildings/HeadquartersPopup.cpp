/*
 * Fills the popup for one building and starts its next level. Create opens the popup and hands the
 * record to SetGUI, which stores mInfo and mCfg first because the other methods read both. The
 * present level serves as the index into the cost and requirement lists, so entry 3 belongs to the
 * step from level 3 to level 4. A text from FindUnmetNeed blocks both buttons; otherwise they lead
 * through Upgrade to BeginWork.
 */
#include "base/buildings/HeadquartersPopup.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/lists/Cells.h"
#include "ui/show/BuildingModels.h"
#include "workshop/BuildingWork.h"

namespace rovane {

// SetGUI may close the popup again at once, so the answer is read from instance after that call
// and not taken from popup.
Ref<HeadquartersPopup> HeadquartersPopup::Create(const Shared<BuildingInfo>& info) {
    const Ref<HeadquartersPopup> popup = Open();
    if (popup) popup->SetGUI(info);
    return instance;
}

void HeadquartersPopup::SetGUI(const Shared<BuildingInfo>& info) {
    mInfo = info;
    mCfg = Single<GameConfig>().m_buildingCfg.Find(info->Name);
    if (!mCfg) return Close();
    ShowBuildingModel(Model3D, ItemRoot3D, info->Name, info->Level);
    NameLabel->text = L("BuildingTitleLabel"_text, GameConfig::GetDisplayName(info->Name), info->Level);
    MoTaLabel->text = GameConfig::GetDescription(info->Name);
    ValueLabel->text = GetValueText(*mCfg, info->Level);

    const Shared<ResourcesValue> cost = mCfg->GetUpgradeCostByLevel(info->Level);
    // With five cost entries, levels 0 to 4 still have a next step and MaxGroup appears from level
    // 5. NormalGroup depends on the cost itself, so ShowCost never runs without one.
    MaxGroup->SetActive(info->Level >= mCfg->UpgradeCostByLevel.Count());
    NormalGroup->SetActive(bool(cost));
    if (cost) ShowCost(*cost);
    ShowUnlocked();
}

void HeadquartersPopup::ShowCost(const ResourcesValue& cost) {
    ScrapLabel->GetObject().SetActive(cost.Scraps > 0);
    ScrapLabel->text = std::to_string(cost.Scraps);
    FoodLabel->GetObject().SetActive(cost.Food > 0);
    FoodLabel->text = std::to_string(cost.Food);
    // Lays the row out after both labels were switched on or off, so that a resource with no cost
    // leaves no gap.
    ResourceRoot->Reposition();
    TimeLabel->text = GameConfig::FormatDuration(TimeSpan::FromSeconds(cost.Time), ETimeParse::Long);
    GemLabel->text = std::to_string(GameConfig::GetGemCost(cost.Scraps, cost.Food, cost.Time));

    const std::string need = FindUnmetNeed();
    NotifyLabel->text = need;
    NotifyLabel->GetObject().SetActive(!need.empty());
    UpgradeBtn->isInteractable = InstantBtn->isInteractable = need.empty();
}

// An empty answer means that nothing is missing, and ShowCost enables the buttons on that alone.
// The headquarters itself depends on the player's level; other kinds depend on the headquarters. A
// headquarters level beyond the end of the list has no requirement.
std::string HeadquartersPopup::FindUnmetNeed() const {
    if (mInfo->Name != "B_Headquarters"_building) return TellMissingHeadquarters(*mCfg, mInfo->Level);
    const List<int>& needs = mCfg->ListUserLvlReq;
    if (mInfo->Level >= needs.Count() || User().Gamer->Level >= needs[mInfo->Level]) return "";
    return L("Mes_UserUpToLevelUnlock"_text, needs[mInfo->Level]);
}

// Picks the kinds whose requirement entry at this index equals the level. For level 2, a list of
// 1, 2, 2 matches, 1, 1, 1 does not, and a list of two entries is passed over.
List<std::string> HeadquartersPopup::GetListBuildingUnLockFromHQ(int level) {
    List<std::string> names = List<std::string>::Empty();
    for (const auto& [name, cfg] : Single<GameConfig>().m_buildingCfg)
        if (level < cfg->ListHeadQuatersReq.Count() && cfg->ListHeadQuatersReq[level] == level)
            names.Add(name);
    return names;
}

void HeadquartersPopup::ShowUnlocked() {
    // Reads the level from the player's own list by ID, not from mInfo. A record that is not found
    // there gives no names and hides the group.
    const Shared<BuildingInfo> own = FindById(&BuildingInfo::ID, mInfo->ID, User().ListBuilding);
    const List<std::string> names =
        own ? GetListBuildingUnLockFromHQ(own->Level) : List<std::string>::Empty();
    GroupUnLock->SetActive(!names.IsEmpty());
    const List<Ref<Sprite>> icons = ShowCells<Sprite>(GridUnLock, names.Count());
    // The building's code name doubles as the sprite name, so the atlas needs a sprite for each
    // kind that can be listed.
    for (int i = 0; i < icons.Count(); ++i) icons[i]->spriteName = names[i];
}

void HeadquartersPopup::Upgrade(bool isInstant) {
    // Stays open when the work could not begin.
    if (BeginWork(mInfo->ID, isInstant)) Close();
}

void HeadquartersPopup::Describe(Class<HeadquartersPopup>& c) {
    c.Base<PopupBase>();
    FIELD(NameLabel).Needed();
    FIELD(MoTaLabel).Needed();
    FIELD(ValueLabel).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(FoodLabel).Needed();
    FIELD(ScrapLabel).Needed();
    FIELD(GemLabel).Needed();
    FIELD(NotifyLabel).Needed();
    FIELD(UpgradeBtn).Needed();
    FIELD(InstantBtn).Needed();
    FIELD(ResourceRoot).Needed();
    FIELD(GridUnLock).Needed();
    FIELD(GroupUnLock).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(MaxGroup).Needed();
    FIELD(ItemRoot3D).Needed();
    METHOD(OnUpgradeBtnClick);
    METHOD(OnInstantBtnClick);
}
COMPONENT(HeadquartersPopup);

}  // namespace rovane
