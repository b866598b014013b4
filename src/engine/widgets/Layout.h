#pragma once

#include <vector>

namespace rovane {

class Grid;
class ScrollView;
class Widget;

/// Brings anchors and grids up to date before each drawing; one for each Host.
class Layout {
public:
    void Run();

    void Add(Widget& widget);
    void Remove(Widget& widget);
    void Add(Grid& grid);
    void Remove(Grid& grid);
    void Add(ScrollView& view);
    void Remove(ScrollView& view);

private:
    std::vector<Widget*> anchored;
    std::vector<Grid*> grids;
    std::vector<ScrollView*> views;
    int pass = 0;
};

}  // namespace rovane
