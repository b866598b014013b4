/*
 * Runs the panel for the farm and for its fields. Show chooses the group and, for a field, loads
 * the growing crop and builds the list of crops. Each tap in the list comes back through
 * OnItemClick, which stores the selection that Grow later sows. The growing crop drives the slider
 * and the selected one the details, so the two must be kept apart.
 */
#include "base/farm/GUIFarmBOC.h"

#include "base/BaseMapScreen.h"
#include "base/farm/GUIFarmItem.h"
#include "base/farm/HarvestQuestion.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/CropsInfo.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/ItemAvatar.h"
#include "ui/lists/Cells.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/tools/Countdown.h"

namespace rovane {

static Shared<CropScavengeConfig> FindCrop(const std::string& code) {
    return FindById(&CropScavengeConfig::Name, code, Single<GameConfig>().OtherCfg->ListCropConfig);
}

void GUIFarmBOC::Show(const std::string& bName) {
    GetObject().SetActive(true);
    // Every name other than that of the farm is treated as a field.
    const bool isFarm = bName == "B_Farm"_building;
    FarmGroup->SetActive(isFarm);
    FarmFieldGroup->SetActive(!isFarm);
    // Switched off before the early return: otherwise OnFrame could go on updating the clock of an
    // earlier showing. Only UpdateTimeCrop turns it on again.
    mCheckTimeCrop = false;
    if (isFarm) return;
    mCropData = User().CropsData;
    const bool grows = mCropData && !mCropData->VPName.empty();
    mCropCfg = grows ? FindCrop(mCropData->VPName) : nullptr;
    TimeSlider->GetObject().SetActive(bool(mCropCfg));
    // Needs both mCropData and mCropCfg, so it is called only when the config was found.
    if (mCropCfg) UpdateTimeCrop();
    CreateListCrops();
}

void GUIFarmBOC::UpdateTimeCrop() {
    const Countdown countdown(mCropData->GetHarvestTime());
    // The update that finds the time over also hides the slider and clears the flag, which ends
    // the calls from OnFrame.
    mCheckTimeCrop = !countdown.IsOver();
    TimeSlider->GetObject().SetActive(mCheckTimeCrop);
    countdown.ShowShare(TimeSlider, mCropCfg->Duration);
    countdown.ShowTime(TimeCropsLabel);
}

void GUIFarmBOC::OnFrame() {
    if (mCheckTimeCrop && beat.IsDue()) UpdateTimeCrop();
}

void GUIFarmBOC::OnDisable() {
    // The next showing starts again from the growing crop instead of an old selection.
    mCropCfgSelected = nullptr;
}

void GUIFarmBOC::CreateListCrops() {
    const Shared<ChapterCfg> cfg = User().GetCurrentChapterCfg();
    if (!cfg) return BaseMapView::HidePanel();
    List<Shared<CropScavengeConfig>> crops = List<Shared<CropScavengeConfig>>::Empty();
    // Codes without a config are left out, so the cells match the list built here and not
    // ListCropsUnlock by index.
    for (const std::string& code : cfg->ListCropsUnlock)
        if (const Shared<CropScavengeConfig> crop = FindCrop(code)) crops.Add(crop);

    const List<Ref<GUIFarmItem>> entries = ShowCells<GUIFarmItem>(ItemRoot, crops.Count());
    if (entries.IsEmpty()) return;
    // What the player has chosen stays while he looks at it.
    const Shared<CropScavengeConfig> wanted = mCropCfgSelected ? mCropCfgSelected : mCropCfg;
    // The first crop stands in when nothing is selected or growing, or when the wanted crop is not
    // among the unlocked ones.
    Ref<GUIFarmItem> chosen = entries[0];
    for (int i = 0; i < crops.Count(); ++i) {
        entries[i]->GetObject().name = Format("GUIFarmItem_{0:00}", i);
        entries[i]->Set(crops[i], [this](const Ref<GUIFarmItem>& farmItem) { OnItemClick(farmItem); });
        if (wanted && crops[i]->Name == wanted->Name) chosen = entries[i];
    }
    // Goes through the cell's own click, so that its toggle and the details change together. It
    // must follow Set, as a cell without a callback ignores the click.
    chosen->OnItemClick();
}

void GUIFarmBOC::OnItemClick(const Ref<GUIFarmItem>& farmItem) {
    mCropCfgSelected = farmItem->Data;
    IAvatar->SetVPTT(mCropCfgSelected->IconName, 0, true);
    TimeLabel->text =
        GameConfig::FormatDuration(TimeSpan::FromSeconds(mCropCfgSelected->Duration), ETimeParse::Long);
    // Food per field and number of fields stand side by side and are not multiplied: 20 food on 3
    // fields reads "20 x 3".
    CollectLabel->text = Format("{0} x {1}", mCropCfgSelected->FoodHarvest,
                                User().CountBuildings("B_FarmField"_building).owned);
}

// --- buttons

void GUIFarmBOC::OnGrowBtnClick() {
    // An empty field is sown at once. A ripe crop that the store cannot take in full leads to the
    // harvest question, whose yes sows. In the remaining cases, a ripe crop with enough room among
    // them, he is asked whether to plant anew.
    if (!mCropData || mCropData->VPName.empty()) return Grow();
    if (mCropData->IsRipe() && AskBeforeHarvest({this, [this] { Grow(); }})) return;
    YesNoPopup::Create(
        {.message = L("GUI_DoYouWantGrowNewPlant"_text), .yesAction = {this, [this] { Grow(); }}});
}

void GUIFarmBOC::Grow() {
    // A copy of the pointer, since hiding the panel can lead to OnDisable, which clears the member
    // while the crop is still needed below.
    const Shared<CropScavengeConfig> crop = mCropCfgSelected;
    // A refusal ends it here, before the service hears of the sowing.
    if (!crop || ShowRefusal(User().PlantCrops(crop->Name))) return;
    if (const Ref<BaseMapScreen> hub = ScreenManager::Find<BaseMapScreen>()) {
        hub->UpdateData(true);
        hub->HideBuildingPanel();
    }
    ServerApiClient::Instance()->PlantCrops(crop->Name);
    // Duration is in seconds and is logged in minutes: 5400 becomes 90.
    AnalyticsTracker::LogGrowFoodInFarm(crop->Duration / 60);
}

void GUIFarmBOC::OnInfoBtnClick() {
    BaseMapView::HidePanel();
    ScreenManager::setScreen(GAME_SCREEN::FarmScreen);
}

void GUIFarmBOC::OnCropBtnClick() {
    if (const Ref<BaseMapScreen> hub = ScreenManager::Find<BaseMapScreen>())
        hub->SelectBuilding("B_FarmField"_building);
}

void GUIFarmBOC::Describe(Class<GUIFarmBOC>& c) {
    FIELD(IAvatar).Needed();
    FIELD(FarmGroup).Needed();
    FIELD(FarmFieldGroup).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(CollectLabel).Needed();
    FIELD(ItemRoot).Needed();
    FIELD(TimeSlider).Needed();
    FIELD(TimeCropsLabel).Needed();
    FIELD(mCropCfgSelected).ReadOnly();
    METHOD(OnGrowBtnClick);
    METHOD(OnInfoBtnClick);
    METHOD(OnCropBtnClick);
}
COMPONENT(GUIFarmBOC);

}  // namespace rovane
