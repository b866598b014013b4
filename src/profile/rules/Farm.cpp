/*
 * Runs the cycle of planting, harvesting and planting again, whose whole state lies in CropsData:
 * the crop, the number of fields and the harvest time as text. PlantCrops starts the crop the
 * player chose and first brings in a ripe one; FinishPlantCrops harvests and goes on with
 * NextVPName where the chapter allows. Both overwrite CropsData before Reap hands out the food, so
 * they set aside the ripe crop and its field count beforehand.
 */
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

// One crop grows at a time, on all fields together.
namespace rovane {

using Crop = Shared<CropScavengeConfig>;

static Crop FindCrop(const std::string& code) {
    return FindById(&CropScavengeConfig::Name, code, Single<GameConfig>().OtherCfg->ListCropConfig);
}

// A field counts once its EndBuildingTime is the default DateTime. Of three fields with one still
// carrying an end time, the result is 2.
int UserInfo::CountFinishedFields() const {
    int count = 0;
    for (const Shared<BuildingInfo>& each : ListBuilding)
        count += each->Name == "B_FarmField"_building && each->EndBuildingTime == DateTime();
    return count;
}

// The harvest time comes from the server's clock, as does the time it is later compared with.
static void Plant(CropsInfo& crops, const std::string& code, int fields, int seconds) {
    crops.VPName = code;
    crops.NumField = fields;
    crops.ThoiGianThuHoach = (ServerNow() + TimeSpan::FromSeconds(seconds)).ToText();
}

// An empty VPName is what marks the fields as bare; FinishPlantCrops tests for it.
static void Clear(CropsInfo& crops) {
    crops.VPName.clear();
    crops.NumField = 0;
    crops.ThoiGianThuHoach = DateTime().ToText();
}

static std::string Reap(UserInfo& user, const CropScavengeConfig& crop, int fields) {
    // Widened before multiplying, so a large harvest can't overflow an int. The room is read
    // before the reward is applied, since the new food would use it up. With 3 fields of 40 and
    // room for 50, the effect shows 50 once instead of 40 three times.
    const std::int64_t food = std::int64_t(fields) * crop.FoodHarvest, room = user.GetRoomForFood();
    std::string refusal = user.ApplyRewardList({PhanThuong::Make(LoaiPhanThuong::Food, food)});
    if (!refusal.empty()) return refusal;
    Effects& effects = Single<Session>().GetEffects();
    // What finds no room is not seen to come in.
    food > room ? effects.SpawnEffectCrops(int(room), 1) : effects.SpawnEffectCrops(crop.FoodHarvest, fields);
    return "";
}

std::string UserInfo::PlantCrops(const std::string& code) {
    const int fields = CountFinishedFields();
    if (fields == 0) return "NeedBuildFarmField"_text;
    const Crop crop = FindCrop(code);
    if (!crop) return "Mes_InvalidRequest"_text;
    const Shared<ChapterCfg> chapter = GetCurrentChapterCfg();
    if (!chapter) return "Mes_KhongLayDuocDuLieuChapHienTai"_text;

    // The ripe crop is brought in whether or not the new one may be planted; if the chapter
    // doesn't unlock the new one, the fields are left bare.
    if (CropsData && CropsData->IsRipe()) {
        const Crop ripe = FindCrop(CropsData->VPName);
        if (!ripe) return "Mes_InvalidRequest"_text;
        const int ripeFields = CropsData->NumField;
        if (chapter->ListCropsUnlock.Contains(code)) {
            Plant(*CropsData, code, fields, crop->Duration);
            CropsData->NextVPName = code;  // else the old crop would come again, as fast as this one
        } else {
            Clear(*CropsData);
        }
        return Reap(*this, *ripe, ripeFields);
    }
    // With no ripe crop, a fresh CropsInfo replaces whatever was there, so a crop that is still
    // growing yields nothing.
    CropsData = New<CropsInfo>(GID);
    CropsData->NextVPName = code;
    Plant(*CropsData, code, fields, crop->Duration);
    return "";
}

/// The same crop again; where the chapter does not have it, the first that it has of the same family.
static std::string FindNextCrop(const std::string& wanted, const Shared<ChapterCfg>& chapter) {
    // An empty result means that nothing is to be planted, and FinishPlantCrops then clears the
    // fields.
    if (!chapter) return "";
    if (chapter->ListCropsUnlock.Contains(wanted)) return wanted;
    // Crops are of one family when their IconName is the same, and the order of ListCropsUnlock
    // decides between several.
    if (const Crop model = FindCrop(wanted))
        for (const std::string& code : chapter->ListCropsUnlock)
            if (const Crop crop = FindCrop(code); crop && crop->IconName == model->IconName) return code;
    return "";
}

std::string UserInfo::FinishPlantCrops() {
    if (!CropsData || CropsData->VPName.empty()) return "KhongTheThuHoach"_text;
    const Crop ripe = FindCrop(CropsData->VPName);
    if (!ripe) return "Mes_InvalidRequest"_text;
    const int fields = CountFinishedFields();
    if (fields == 0) return "NeedBuildFarmField"_text;
    // A crop that isn't ripe may still be harvested when the time left would cost no gems.
    const double left = (CropsData->GetHarvestTime() - ServerNow()).TotalSeconds();
    if (left > 0 && GameConfig::GetGemCost(Truncate(left)) > 0) return "Mes_ChuaDenThoiGianThuHoach"_text;

    // The harvest follows the fields that were planted, the next crop those finished now. If two
    // were planted and a third has been built since, two are reaped and three planted.
    const int ripeFields = CropsData->NumField;
    const std::string next = FindNextCrop(CropsData->NextVPName, GetCurrentChapterCfg());
    if (next.empty())
        Clear(*CropsData);
    else
        Plant(*CropsData, next, fields, ripe->Duration);  // it grows as long as the one before
    return Reap(*this, *ripe, ripeFields);
}

std::string UserInfo::ScavengeLocation(const std::string&) const {
    return "Mes_InvalidRequest"_text;
}

std::string UserInfo::CheckScavengeReward(const List<Shared<PhanThuong>>&) const {
    return "YeuCauKhongHopLe"_text;
}

}  // namespace rovane
