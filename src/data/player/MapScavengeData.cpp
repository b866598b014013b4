/*
 * Rolls new scavenging sites from a chapter's settings, compares two scavenger states and
 * describes the fields of both types. A site takes its lifetime from the general settings, but its
 * survivors and goods from the chapter.
 */
#include "data/player/MapScavengeData.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"

namespace rovane {

// `ID`, `PositionIdx` and `FinishTimeSca` keep their defaults, so the new site counts as one where
// nobody has been sent.
Shared<MapScavengeData> MapScavengeData::RandomInfo(const std::string& gid, const std::string& chapter) {
    const GameConfig& config = Single<GameConfig>();
    const Shared<ChapterCfg> chapterCfg = config.m_Chapter.Find(chapter);
    if (!chapterCfg || !chapterCfg->ScavengerCfg) return nullptr;
    const ScavengeCfg& cfg = *chapterCfg->ScavengerCfg;

    Shared<MapScavengeData> site = New<MapScavengeData>(chapter);
    site->GID = gid;
    site->RemoveTime = ServerNow() + TimeSpan::FromSeconds(config.OtherCfg->TimeRemoveScavenger);
    site->Survivor = GameRulesHelper::GetRandom(cfg.MinSurvivor, cfg.MaxSurvivor);
    site->ListPhanThuong = List<Shared<PhanThuong>>::Empty();
    // The indices are distinct, so no entry of the goods list is used twice in a site. The amount
    // is drawn anew for each of them.
    for (int index : GameRulesHelper::GetRandomDistinctIndices(cfg.ListVatPham.Count(), cfg.RewardPerMap)) {
        const int count = GameRulesHelper::GetRandom(cfg.RewardMinCount, cfg.RewardMaxCount);
        site->ListPhanThuong.Add(
            PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, cfg.ListVatPham[index]));
    }
    return site;
}

// Two missing records count as equal, and one missing record as a difference. A time in `a` that
// cannot be parsed also reports a difference, even if both texts match.
bool ScavengerData::CheckDifferent(const Shared<ScavengerData>& a, const Shared<ScavengerData>& b) {
    if (!a || !b) return a || b;
    return a->LocationNow != b->LocationNow || a->LastTimeScavengerComplete != b->LastTimeScavengerComplete ||
           !DateTime::Parse(a->LastTimeScavengerComplete);
}

void MapScavengeData::Describe(Class<MapScavengeData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(ID).NullWhenEmpty();
    FIELD(RemoveTime);
    FIELD(FinishTimeSca);
    FIELD(ListPhanThuong);
    FIELD(Chapter).NullWhenEmpty();
    FIELD(Survivor);
    FIELD(PositionIdx);
}

void ScavengerData::Describe(Class<ScavengerData>& c) {
    FIELD(LocationNow).NullWhenEmpty();
    FIELD(LastTimeScavengerComplete).NullWhenEmpty();
}

}  // namespace rovane
