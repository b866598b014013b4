#pragma once

#include "formation/ColumnPlace.h"
#include "ui/goods/SortType.h"
#include "workshop/UpgradeWatch.h"

namespace rovane {

class VehicleDoiHinhItem3D;

/// One place of the column: the vehicle's name, and a card for each of its seats. The vehicle itself stands
/// behind it, in `FollowItem3D`. The editor decides every change; a place shows what it is given and reports
/// taps and drops.
class VehicleDoiHinhItem2D final : public ColumnPlace {
public:
    using OnDrop = std::function<void(const Ref<VehicleDoiHinhItem2D>& dragged,
                                      const Ref<VehicleDoiHinhItem2D>& target)>;

    /// None: an empty place. The crew comes in over the next frames; then the editor hears of it, once.
    void Set(const Shared<VehicleDoiHinhInfo>& entry);
    void SetEmpty(bool tellsEditor);
    void SetVehicleData(const Shared<VehicleData>& vehicle);  // the same one, changed
    void SetLock(bool isLock);                                // by the headquarters
    bool IsLock() const { return mIsLock; }
    void SetSelect(int select);  // below 0: stays behind on this map, 1: drives, 0: the map has no limit
    void SetIndex(int index);
    void SetAction(const OnDrop& onDrop, const OnTap& onSelect, const OnTap& onWeapon);
    void UpdateWeaponData(const Shared<WeaponData>& weapon, int seat);
    void ShowPowerWeapon(SortType kind);
    void ChangeToDragWeapon();
    void ChangeToDragVehicle();

    void OnClick();
    void OnVehicleClick();

    Ref<VehicleDoiHinhItem3D> FollowItem3D;

    void OnClone(Ref<Object> source) override;
    void OnDragDropRelease(Ref<Object> surface) override;
    void OnFrame() override;
    void OnDestroy() override;
    static void Describe(Class<VehicleDoiHinhItem2D>& c);

private:
    bool ShowVehicle(const Shared<VehicleData>& vehicle);
    Routine LoadSeats();
    void TellEditor();
    void Fade(int state, float seconds);
    void StepFade();
    void EndFade();
    void SetDraggable(bool isDraggable);

    Ref<Sprite> BGLockSlotWeapon;
    Ref<Label> LockLabel;
    Ref<Object> LockObj;
    Ref<Object> GUIObj;
    Ref<Object> TapObj;  // answers while the place itself is out of reach
    Ref<Object> NewObj;
    Ref<Object> UpgradeObj;
    Ref<Label> LevelLabel;
    Ref<Slider> progress;

    OnDrop OnDragLayoutToDoiHinh;
    OnTap OnSelectVehicle;
    bool mIsLock = false;
    SortType powerKind = SortType::Level;
    UpgradeWatch upgrade;
    RoutineRef loading;    // the one that fills this place now
    float mTimeAlpha = 0;  // of the running fade of the seats
    float mTimeDeltaAlpha = 0;
    int mAlphaState = 0;  // 0 none, 1 out, 2 in
};

}  // namespace rovane
