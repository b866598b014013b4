#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class PhanThuongItem;
struct PhanThuong;

/// A reward cell with a name beside it.
class PhanThuongItemBySlot final : public Component {
public:
    void Set(const Shared<PhanThuong>& pt);

    Ref<PhanThuongItem> PTItem;
    Shared<PhanThuong> PhanThuongData;

    static void Describe(Class<PhanThuongItemBySlot>& c);

private:
    Ref<Label> lbName;
};

}  // namespace rovane
