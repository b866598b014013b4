#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

/// One reward or cost.
struct PhanThuong {
    std::string ID;    // the owned weapon or vehicle that the item stands for, when it is handed in
    std::string Name;  // the item's code, for blueprints that of what they craft; unused by currencies
    std::int64_t Count = 1;
    int Level = 1;
    int BaseLevel = 0;
    LoaiPhanThuong Loai = LoaiPhanThuong::Scrap;
    int Tyle = 1;  // weight in a random pick

    static Shared<PhanThuong> Make(LoaiPhanThuong kind, std::int64_t count, const std::string& name = "");
    /// All but the ID: a copy stands for no owned thing. Prefer it to plain copying.
    Shared<PhanThuong> Clone() const;
    bool IsValid() const;

    static void Describe(Class<PhanThuong>& c);
};

/// Copies of every item, `Clone`d. None stays none.
List<Shared<PhanThuong>> CloneRewards(const List<Shared<PhanThuong>>& rewards);

/// A reward whose amount is not known yet: shown as "3-7".
struct PhanThuongRecycle {
    std::string ID;
    std::string Name;
    int CountMin = 0;
    int CountMax = 0;
    LoaiPhanThuong Loai = LoaiPhanThuong::Scrap;

    Shared<PhanThuongRecycle> Clone() const;  // without the ID
    /// An item with the smaller amount, for drawing its icon.
    Shared<PhanThuong> GetPhanThuongData() const;  // called by nothing
    bool IsValid() const;

    static void Describe(Class<PhanThuongRecycle>& c);
};

/// One reward box. It holds copies of what it is made from.
struct HopData {
    HopData() = default;
    explicit HopData(const PhanThuong& reward);
    explicit HopData(const List<Shared<PhanThuong>>& rewards);

    std::string ID;
    List<Shared<PhanThuong>> ListPt = List<Shared<PhanThuong>>::Empty();
    bool isBonus = false;

    static void Describe(Class<HopData>& c);
};

/// The boxes that one chest gives, in the order in which they are opened.
struct PhanThuongHopData {
    std::string HopName;  // the chest's code
    List<Shared<HopData>> ListPhanThuong;

    static void Describe(Class<PhanThuongHopData>& c);
};

/// What a scouted parts foray holds, by area.
struct PhanThuongScout {
    List<Shared<PhanThuong>> PT1 = List<Shared<PhanThuong>>::Empty();
    List<Shared<PhanThuong>> PT2 = List<Shared<PhanThuong>>::Empty();
    List<Shared<PhanThuong>> PT3 = List<Shared<PhanThuong>>::Empty();
    List<Shared<PhanThuong>> PT4 = List<Shared<PhanThuong>>::Empty();
    List<Shared<PhanThuong>> PT5 = List<Shared<PhanThuong>>::Empty();

    static void Describe(Class<PhanThuongScout>& c);
};

}  // namespace rovane
