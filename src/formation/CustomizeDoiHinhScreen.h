#pragma once

#include "core/List.h"
#include "data/Enums.h"
#include "data/player/MapData.h"
#include "ui/goods/SortType.h"
#include "ui/tools/ColumnStage.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class DragVehicleDoiHinhItem;
class DragWeaponDoiHinhItem;
class Grid;
class Label;
class PowerWeaponItem;
class Slider;
class Toggle;
class VehicleDoiHinhItem2D;
class Widget;
class WrapList;
struct DoiHinhInfo;
struct HTTPFindMatchPvPResponse;
struct HTTPRequestGoToMission;
struct VehicleData;
struct VehicleDoiHinhInfo;
struct WeaponData;

/// What is put together: the column from vehicles, or their crews from weapons.
ENUM(EViewMode, Vehicle, Weapon)

/// The column's screen: vehicles are dragged into its places and weapons onto their seats, and from here the
/// mission begins. It edits the player's own column; there is no copy to take over at the end.
///
///     const Ref<CustomizeDoiHinhScreen> column = ScreenManager::getScreen(...)->GetObject().Get<...>();
///     column->SetInfo(LoaiDoiHinh::Default, EViewMode::Weapon);
///     column->SetData(map, chapter, state);  // each time anew: it forgets the map when it is left
///     ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
class CustomizeDoiHinhScreen final : public ColumnStage {
public:
    using Column = List<Shared<VehicleDoiHinhInfo>>;

    // --- For whoever opens it, before it is shown
    void SetInfo(LoaiDoiHinh kind, EViewMode mode);
    void SetData(const Shared<MapData>& map, const std::string& chapter, ChapterSelectState state);
    void SetMapConfig(const Shared<MapCfg>& map, const std::string& chapter);  // the chapter's arena
    void SetMapPVPCfg(const Shared<HTTPFindMatchPvPResponse>& match);
    bool IsOpenFromBaseMap = false;

    bool FirstLoaindScreen() const override { return mFirstLoadingScreen; }
    void OnVehicleLoaded();  // from each place that has settled, empty and locked ones too
    void HideGoToBattle();   // called by nothing
    void OnActive() override;
    void OnDeactive() override;
    void OnComeBack() override;

    // --- Changes of the column: ColumnEditing.cpp. The answer is to be saved; none, and nothing done, for
    // other kinds.
    static Shared<DoiHinhInfo> AddVehicleToDoiHinh(const Shared<VehicleData>& vehicle, LoaiDoiHinh kind);
    static Shared<DoiHinhInfo> SetVehicleToDoiHinh(const Shared<VehicleDoiHinhInfo>& old,
                                                   const Shared<VehicleData>& vehicle, LoaiDoiHinh kind);
    static Shared<DoiHinhInfo> RemoveVehicleFromDoiHinh(const std::string& vehicleId, LoaiDoiHinh kind);
    static Shared<DoiHinhInfo> SwapDoiHinh(int position1, int position2, LoaiDoiHinh kind);

    // --- Something was dropped: ColumnEditing.cpp. None: from the weapons' list, or nothing lay under it.
    void DragVehicleToDoiHinh(const Ref<DragVehicleDoiHinhItem>& card, const Ref<VehicleDoiHinhItem2D>& slot);
    void DragLayoutVehicleToDoiHinh(const Ref<VehicleDoiHinhItem2D>& dragged,
                                    const Ref<VehicleDoiHinhItem2D>& target);
    void UpdateWeaponInData(const Ref<VehicleDoiHinhItem2D>& origin, const Ref<VehicleDoiHinhItem2D>& target,
                            const Ref<DragWeaponDoiHinhItem>& card, const Ref<DragWeaponDoiHinhItem>& seat);
    void RemoveWeaponFromDoiHinh(const Ref<DragWeaponDoiHinhItem>& card,
                                 const Ref<VehicleDoiHinhItem2D>& slot);

    // --- Something was tapped: ColumnEditing.cpp, in the lists ColumnLists.cpp
    void OnSelectVehicle(const Ref<Object>& object);
    void OnClickWeaponItem(const Ref<Object>& object);
    void OnClickWeaponDetailInfo();  // of the weapon tapped last
    void OnClickBtnWeaponSort();
    void OnClickBtnVehicleSort();
    void SetPower();

    // --- The two views: ColumnEditing.cpp, the way between them MissionStart.cpp
    void SetGUI();
    void SetGUIVehicle();
    void SetGUIWeapon();
    void SwitchToViewMode(EViewMode mode);
    void OnWeaponBtnClick() { SwitchToViewMode(EViewMode::Weapon); }
    void btnRovane_OnClick();  // the vehicles

    // --- The mission: MissionStart.cpp
    void btnGo_OnClick();
    void OnFinishCustomizeAndGoToMission();
    void OnFinishCustomize(bool openNormally);  // saves the column
    void SetWeaponDataCompleted() override;
    static int PlusLevelByRarity(RarityType rarity);  // what a rare weapon counts above its level

    int CompareVehicle(const Shared<VehicleData>& a, const Shared<VehicleData>& b) const;

    /// What carried weapons and vehicles are put below.
    Ref<Object> grpWeaponClone;
    Ref<Object> ModelLayoutRootObj;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<CustomizeDoiHinhScreen>& c);

private:
    /// What the mission's crews come to.
    struct Crews {
        int survivors = 0;
        int levels = 0;
        bool isVehicleUnarmed = false;
    };

    Column GetColumn() const;

    // opening
    void LayOutSlots();
    void SetIndexLayOut();
    int GetVehicleLimit() const;  // of the map; 0: none
    int GetSelect(int index) const;
    void ShowGoToBattle(bool isShown);
    void ShowVehicleLimit();
    void ShowFreePlaces();
    void ShowView(EViewMode mode);
    void SlidePreview(float from, float to);
    Routine ScrollWeaponsToStart();
    Routine ArrangeVehicleCards();

    // editing: ColumnEditing.cpp
    void ShowNews();
    void ShowVehicleCards();
    bool SaveVehicleChange(const Shared<DoiHinhInfo>& column);
    void DisplayInfoVehicle(const VehicleData& vehicle);
    void TakeVehicle(const Ref<VehicleDoiHinhItem2D>& slot);
    void SeatOthers(VehicleDoiHinhItem2D& slot);
    void TakeWeapon(VehicleDoiHinhItem2D& slot, DragWeaponDoiHinhItem& seat);
    int FindInColumn(const Ref<VehicleDoiHinhItem2D>& slot) const;
    Ref<DragVehicleDoiHinhItem> AddVehicleCard(const Shared<VehicleData>& vehicle);
    void FillVehicleCard(const Ref<DragVehicleDoiHinhItem>& card, const Shared<VehicleData>& vehicle);

    // lists: ColumnLists.cpp
    void DisplayAllInfo();
    void GetListWeapon();
    void UpdateListWeaponData();
    void CollectWeapons();
    void updateListDataWeapon(const Shared<WeaponData>& weapon, const std::string& vehicleId);
    void SortWeapons();
    void SortListWeaponAgain();
    void LoadListAgain();
    void OnUpdateItemData(const Ref<Object>& item, const Shared<WeaponData>& weapon);
    void DisplayInfoWeapon(const Shared<WeaponData>& weapon);
    void ShowSortLabels();

    // mission: MissionStart.cpp
    bool RefuseDamagedVehicles() const;
    Crews CountCrews() const;
    bool RefuseCrews(const Crews& crews) const;
    void StartArena();
    void SendMission(const Shared<HTTPRequestGoToMission>& request) const;

    Ref<Toggle> WeaponToggle;
    Ref<Toggle> VehicleToggle;
    Ref<Object> LoadingObj;
    Ref<Slider> LoadingSlider;
    Ref<Object> GoBtnObj;
    List<Ref<Widget>> BarsBesideGo;
    List<Ref<VehicleDoiHinhItem2D>> ListVehicleLayout;
    Ref<Label> HPVehicleLabel;
    Ref<Label> SlotVehicleLabel;
    Ref<Label> NameVehicleLabel;
    Ref<Object> WeaponGroupObj;
    Ref<Object> Weapon2DGroupObj;
    Ref<Object> DragWeaponGroupObj;
    Ref<Object> Vehicle2DGroupObj;
    Ref<Object> DragVehicle3DGroupObj;
    Ref<Object> LayoutVehicle3DGroupObj;
    Ref<Grid> ItemRootVehicle;
    Ref<Object> VehicleCard;  // a template
    Ref<Label> VehicleSortLabel;
    Ref<Label> WeaponSortLabel;
    Ref<Object> MaxVehicleObj;
    Ref<Label> MaxVehicleLabel;
    Ref<Label> HPWeaponLabel;
    Ref<Label> AttWeaponLabel;
    Ref<Label> NameWeaponLabel;
    Ref<WrapList> WLWeapon;
    Ref<PowerWeaponItem> PowerContainer;

    LoaiDoiHinh LoaiDH = LoaiDoiHinh::Default;
    EViewMode mViewMode = EViewMode::Weapon;
    bool mChangeState = false;                // the last request changed the view
    Shared<MapCfg> mMapCfg;                   // of the coming battle; none: the column is only edited
    Column ListDoiHinh;                       // the player's own
    List<Shared<WeaponData>> ListWeaponData;  // that nobody in the column carries
    SortType VehicleCurSortType = SortType::Level;
    SortType WeaponCurSortType = SortType::Level;
    bool isChangeWeapon = false;            // a seat has changed since the column was saved
    bool isGoScene = false;                 // what is being saved is for a battle
    std::string shownVehicle, shownWeapon;  // whose figures are seen
    Shared<WeaponData> mItemSelected;
    Ref<Object> mItemSelectedObj;
    int mVehicleLoaded = 0;
    float mDelayTurnOffLoading = 0;
    bool mFirstLoadingScreen = false;
    bool mFirstActiveWeaponGroup = false;
    bool mFirstActiveVehicleGroup = false;
    SectionWatch goods{Section::Weapon | Section::Vehicle | Section::Vptt};
};

}  // namespace rovane
