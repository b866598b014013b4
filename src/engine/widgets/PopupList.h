#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// One of several texts, chosen from a list that opens at its object. Each item can stand for some data.
class PopupList final : public Component {
public:
    List<std::string> items;  // as shown
    List<std::string> data;   // what they stand for; an item without any stands for itself
    int selected = -1;
    Ref<Label> label;             // shows the choice; the Label of its own object unless set
    Event<std::string> onChange;  // hands over the data

    void Add(const std::string& item, const std::string& itemData = "");
    void Clear();
    std::string GetValue() const;  // the chosen item's data, or nothing
    void Select(const std::string& itemData, bool silently = false);
    void Open();
    void Close();
    bool IsOpen() const { return bool(list); }

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnClick();

    static void Describe(Class<PopupList>& c);

private:
    std::string DataOf(int index) const;
    void Choose(int index, bool silently);

    Ref<Object> list;
};

}  // namespace rovane
