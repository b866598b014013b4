#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class PhanThuongItem;
class Toggle;
struct PhanThuong;

/// One area of the scrapyard, with the goods that lie there.
class AreaItem final : public Component {
public:
    List<Shared<PhanThuong>> m_listPT;

    void SetItem(const List<Shared<PhanThuong>>& goods);
    void SetToggleActive();  // of the four one is looked at
    void SetToggleDeActive();

    static void Describe(Class<AreaItem>& c);

private:
    Ref<PhanThuongItem> PtItem1, PtItem2, PtItem3, PtItem4, PtItem5;
    Ref<Toggle> Selected;
};

}  // namespace rovane
