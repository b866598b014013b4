#pragma once

#include <functional>

#include "engine/scene/Object.h"
#include "engine/widgets/Pivot.h"

namespace rovane {

/// Puts its shown children into equal cells, row by row; each stands with its object in the middle of its
/// cell. Lays itself out before it is first drawn; later, whoever changes the children asks for it.
class Grid : public Component {
public:
    NESTED_ENUM(Order, Children, Name, Custom)
    int columns = 0;     // 0: all in one row
    bool wraps = false;  // as many columns as the widget above has room for
    float cellWidth = 200;
    float cellHeight = 200;
    Pivot pivot = Pivot::TopLeft;  // the point of the whole block that lies on the grid's object
    Order order = Order::Children;
    std::function<int(Ref<Object>, Ref<Object>)>
        compare;                   // for Order::Custom; negative: the first comes first
    float smoothing = 0;           // a spring's strength; 0: at once
    bool isRepositionDue = false;  // Reposition before the next drawing

    virtual void Reposition();

    void OnEnable() override;
    void OnCreate() override;
    void OnDisable() override;

    static void Describe(Class<Grid>& c);

protected:
    List<Ref<Object>> GetCells() const;
    int GetColumns(int cells) const;
    void Place(const Ref<Object>& cell, Vec2 position) const;

private:
    friend class Layout;
    float roomWidth = 0;  // that the columns were reckoned for
};

}  // namespace rovane
