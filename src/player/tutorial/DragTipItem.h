#pragma once

#include "engine/widgets/DragItem.h"

namespace rovane {

class Panel;

/// Lies over a real item that can be dragged, as a copy that the player drags in its place: whatever the
/// finger does, the real one does too. Another one that cannot be dragged marks where it belongs.
class DragTipItem final : public DragItem {
public:
    void SetTargetItem(const Ref<Object>& go);
    void HideClone();

    Ref<Panel> visualPanel;  // draws the copy

    void OnDragStart() override;
    void OnDragDropMove(Vec2 delta) override;
    void OnDragDropRelease(Ref<Object> surface) override;
    void OnDisable() override;
    static void Describe(Class<DragTipItem>& c);

private:
    Ref<DragItem> targetItem;
    Ref<Object> visualClone;
};

}  // namespace rovane
