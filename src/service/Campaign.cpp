#include "service/Campaign.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "service/Account.h"

namespace rovane {

void OpenChapter(Account& account, int index) {
    UserInfo& user = *account.user;
    const std::string name = "Chapter" + std::to_string(index + 1);
    const Shared<ChapterCfg> cfg = Single<GameConfig>().m_Chapter.Find(name);
    if (!cfg) return;  // that was the last
    if (!user.listChapter) {
        user.listChapter = New<ListUserChapter>(account.gid);
        user.listChapter->listMaps = List<Shared<MapData>>::Empty();
        user.listChapter->listMapScavenge = List<Shared<MapScavengeData>>::Empty();
    }
    const auto chapter = New<ChapterData>(name);
    chapter->Idx = index;
    chapter->GID = account.gid;
    user.listChapter->ListChapter.Add(chapter);

    for (const Shared<MapCfg>& each : cfg->MainMap) {
        const auto map = New<MapData>(*each);
        map->ID = account.NewId();
        map->GID = account.gid;
        map->CodeName = each->Name;
        map->Chapter = name;
        map->ChapIdx = index;
        map->IsMain = true;
        map->Status = each == cfg->MainMap.First() ? "true" : "false";
        user.listChapter->listMaps.Add(map);
    }
}

bool OpenNextMap(const UserInfo& user, MapData& won) {
    won.Status = "false";
    const Shared<MapData> next = user.listChapter->GetMainMapByIndex(won.Chapter, won.Index + 1);
    if (next) next->Status = "true";
    return bool(next);
}

}  // namespace rovane
