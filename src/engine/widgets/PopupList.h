#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// One of several texts, chosen from a list that opens under its object. Each has a value that goes with it.
class PopupList final : public Component {
public:
    List<std::string> items;  // as shown
    List<std::string> data;   // what they stand for; an item without one stands for itself
    int selected = -1;
    Ref<Label> label;             // shows the choice; the Label of its own object unless set
    Event<std::string> onChange;  // hands over the data

    void Add(const std::string& item, const std::string& itemData = "");
    void Clear();
    std::string GetValue() const;  // the chosen item's data, or nothing
    void Select(const std::string& itemData, bool silently = false);
    void Open();
    void Close();
    bool IsOpen() const;

    void OnCreate() override;
    void OnDisable() override;
    void OnClick();

    static void Describe(Class<PopupList>& c);
};

}  // namespace rovane
