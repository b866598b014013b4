#pragma once

#include <vector>

namespace rovane {

class Grid;
class Widget;

/// Brings anchors and grids up to date before each drawing; one for each Host.
class Layout {
public:
    void Run();

    void Add(Widget& widget);
    void Remove(Widget& widget);
    void Add(Grid& grid);
    void Remove(Grid& grid);

private:
    std::vector<Widget*> anchored;
    std::vector<Grid*> grids;
    int pass = 0;
};

}  // namespace rovane
