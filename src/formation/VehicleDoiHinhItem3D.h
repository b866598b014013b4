#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class VehicleDoiHinhItem2D;
struct VehicleCfg;
struct VehicleData;
struct VehicleDoiHinhInfo;
struct WeaponCfg;

/// A place of the column as it is seen: the vehicle, and a survivor on every armed seat. Its place on the
/// screen's surface drives it.
class VehicleDoiHinhItem3D final : public Component {
public:
    Routine Set(Shared<VehicleDoiHinhInfo> entry);  // none: empties it
    /// Seats a survivor with that weapon; an empty code empties the seat.
    Routine SetSollider(std::string weaponName, int seat);
    void SetEmpty();
    void SetIndex(int index);
    void SetLock(bool isLock);
    void SetWanted(bool isWanted);  // free, it asks for a vehicle
    void SetSelect(int select);     // see VehicleDoiHinhItem2D
    void ClearSollider();
    void VisibleSollider(bool isVisible);
    void InviModel();  // until the place is filled anew: a copy is being dragged
    /// Travels with the dragged copy of the place.
    Ref<VehicleDoiHinhItem3D> MakeCopyFor(const Ref<VehicleDoiHinhItem2D>& dragged) const;

    void OnDestroy() override;
    static void Describe(Class<VehicleDoiHinhItem3D>& c);

private:
    Routine SpawnModelVehicle();
    void PlaceSeats();
    void RemoveModel();
    void RemoveSollider(int seat);
    bool AreSolliderShown() const { return mSelect >= 0 && !mIsLock; }
    void ShowSollider(Object& sollider, bool isShown) const;
    Ref<Object> Seat(const Ref<Object>& original, const WeaponCfg& weapon, int seat) const;

    Ref<Object> ActiveObj;      // round a vehicle
    Ref<Object> EmptySlotObj;   // in place of one
    Ref<Object> PlusObj;        // on it
    Ref<Object> LockActiveObj;  // it stays behind
    Ref<Object> ItemRootModel;
    Ref<VehicleDoiHinhItem2D> FollowItem2D;
    Ref<Object> SlotRoot;
    List<Ref<Object>> ListSlotTrans;  // seats; not below the model, whose children end with it
    Vec3 SolliderScale{1.3f, 1.3f, 1.3f};

    Ref<Object> Model3D;
    Shared<VehicleDoiHinhInfo> Info;
    Shared<VehicleData> VData;
    Shared<VehicleCfg> VCfg;
    int Index = -1;
    bool mIsLock = false;
    int mSelect = 0;
    List<Ref<Object>> mListSolliderObj = List<Ref<Object>>::Empty();  // by seat
    List<std::string> wanted = List<std::string>::Empty();            // the weapon that each seat waits for
};

}  // namespace rovane
