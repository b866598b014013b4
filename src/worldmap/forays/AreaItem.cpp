/*
 * Shows the goods of an area in five fixed cells and passes its selection on to a toggle.
 */
#include "worldmap/forays/AreaItem.h"

#include "engine/widgets/Toggle.h"
#include "ui/goods/PhanThuongItem.h"

namespace rovane {

void AreaItem::SetItem(const List<Shared<PhanThuong>>& goods) {
    // The list is the cell's own, but the goods in it stay shared with the caller.
    m_listPT = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& each : goods) m_listPT.Add(each);
    int index = 0;
    for (const Ref<PhanThuongItem>& cell : {PtItem1, PtItem2, PtItem3, PtItem4, PtItem5}) {
        // Three goods fill three cells and hide the other two; a sixth would stay in m_listPT
        // without being shown.
        const bool isThere = index < m_listPT.Count();
        cell->GetObject().SetActive(isThere);
        if (isThere) cell->Set(m_listPT[index], true, false);
        ++index;
    }
}

void AreaItem::SetToggleActive() {
    Selected->Set(true);
}

void AreaItem::SetToggleDeActive() {
    Selected->Set(false);
}

void AreaItem::Describe(Class<AreaItem>& c) {
    FIELD(PtItem1).Needed();
    FIELD(PtItem2).Needed();
    FIELD(PtItem3).Needed();
    FIELD(PtItem4).Needed();
    FIELD(PtItem5).Needed();
    FIELD(Selected).Needed();
    METHOD(SetToggleActive);
    METHOD(SetToggleDeActive);
}
COMPONENT(AreaItem);

}  // namespace rovane
