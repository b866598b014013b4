#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Button;
class Label;
class Sprite;
struct MapScavengeData;
struct PhanThuong;

/// A place where scavengers look for goods: sends them there, counts the time, and lets the player keep one
/// of the things that they have found.
class ScavengePopup final : public SinglePopup<ScavengePopup> {
public:
    static void Create(const Shared<MapScavengeData>& site);
    static std::string GetSite();  // the id of the one that is shown, or empty

    void SetMap(const Shared<MapScavengeData>& site);
    void UpdateData(const Shared<MapScavengeData>& site);

    void BtnScavengeOnClick();  // sends them, and later takes what was chosen
    void BtnNhanThuong();
    void SpeedUpOnClick();
    void OnItemSelect(const Ref<Object>& cell);
    void OnCloseClick() { Close(); }
    void OnBackBtnClick() override { Close(); }
    static bool CheckMaxScavenge();  // no more teams can be sent

    void OnFrame() override;
    static void Describe(Class<ScavengePopup>& c);

private:
    void ShowGoods(const Ref<Object>& grid);

    Shared<MapScavengeData> m_MapData;
    Ref<Label> LblSurvivorCount;
    Ref<Label> LblSurvivorBack;
    Ref<Label> LblTimeScavenge;
    Ref<Label> LblDispatch;
    Ref<Label> lblTitle;
    Ref<Label> TypingLbl;
    Ref<Button> DispatchBtn;
    Ref<Object> FinishGemBtn;  // while they are on their way
    Ref<Label> LblFinishGem;
    Ref<Object> TimeGrp;
    Ref<Object> RewardGrid;    // what may lie there
    Ref<Object> SelectPTGrid;  // what they have found
    Ref<Object> SelectItemPrefab;
    Ref<Sprite> bgr;
    Shared<PhanThuong> PtSelect;
    bool isFinish = false;
};

}  // namespace rovane
