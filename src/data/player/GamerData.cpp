#include "data/player/GamerData.h"

#include "data/PhanThuong.h"

namespace rovane {

void GamerData::Describe(Class<GamerData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(DisplayName).NullWhenEmpty();
    FIELD(Exp);
    FIELD(Level);
    FIELD(Gem);
    FIELD(Food);
    FIELD(Survivor);
    FIELD(MaxFood);
    FIELD(MaxSurvivor);
    FIELD(TichLuy_Weapon_LEGEND);
    FIELD(TichLuy_Weapon_EPIC);
    FIELD(TichLuy_Weapon_RARE);
    FIELD(Tong_Weapon_LEGEND);
    FIELD(Tong_Weapon_EPIC);
    FIELD(Tong_Weapon_RARE);
    FIELD(SideQuestPercent);
    FIELD(ScavengePercent);
    FIELD(Farm2Percent);
    FIELD(FarmWavePercent);
    FIELD(BattleCode).NullWhenEmpty();
    FIELD(TotalForay);
    FIELD(CurrentMission).NullWhenEmpty();
    FIELD(CurTut).NullWhenEmpty();
    FIELD(AccLog).NullWhenEmpty();
    FIELD(LogInDay).NullWhenEmpty();
    FIELD(ChestSrc).NullWhenEmpty();
    FIELD(CurrentChestList);
    FIELD(LastScavengeScout);
    FIELD(PvPValue);
    FIELD(TimeGenTraderStackMission);
    FIELD(BanTime);
    FIELD(BanMessage).NullWhenEmpty();
}

}  // namespace rovane
