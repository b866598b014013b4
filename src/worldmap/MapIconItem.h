#pragma once

#include "data/player/MapData.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// How a main mission stands to the one that is open now.
ENUM(MarkerState, Cleared, Open, Ahead)

/// The mark of one mission on the world map.
class MapIconItem final : public Component {
public:
    /// A map that the player has: the open main mission, or a side mission.
    void Set(const Shared<MapData>& data, const std::string& chapName, ChapterSelectState state,
             bool showName);
    /// A main mission before or after the open one.
    void SetMainMap(const Shared<MapCfg>& cfg, const std::string& chapName, MarkerState state);
    void ResetState(MarkerState state);
    void ShowPlace();  // only marks where a side mission can stand
    void OnItemClick();

    std::string Tell() const;  // name, kind and place, for scripted runs

    static void Describe(Class<MapIconItem>& c);

private:
    Ref<Label> FindNameLabel();
    void ShowReward(const Shared<PhanThuong>& reward, bool reusesCell);

    std::string m_chapName;
    Shared<MapData> m_MapData;
    Ref<Label> ChapterNameLabel;
    ChapterSelectState enumMap = ChapterSelectState(0);
    Ref<Sprite> spriteIcon;
    Ref<Sprite> phanThuongBgr;
    Ref<Object> NotiSideMap;
    Shared<MapCfg> m_mapCfg;
};

}  // namespace rovane
