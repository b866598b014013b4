#pragma once

#include <functional>

#include "engine/scene/Object.h"
#include "engine/widgets/Pivot.h"

namespace rovane {

/// Puts its shown children into equal cells, row by row.
class Grid : public Component {
public:
    NESTED_ENUM(Order, Children, Name, Custom)
    int columns = 0;  // 0: all in one row
    float cellWidth = 200;
    float cellHeight = 200;
    Pivot pivot = Pivot::TopLeft;  // of the whole block of cells; a child stands in the middle of its cell
    Order order = Order::Children;
    std::function<int(Ref<Object>, Ref<Object>)>
        compare;                   // for Order::Custom; negative: the first comes first
    float smoothing = 0;           // a spring's strength; 0: at once
    bool isRepositionDue = false;  // Reposition before the next drawing

    virtual void Reposition();

    void OnStart() override;

    static void Describe(Class<Grid>& c);

protected:
    List<Ref<Object>> GetCells() const;
    void Place(Ref<Object> cell, Vec2 position) const;
};

}  // namespace rovane
