#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;
struct HTTPPhanThuongResponse;
struct PhanThuong;

/// Lists what the player has just received.
class DanhSachPhanThuongPopup final : public SinglePopup<DanhSachPhanThuongPopup> {
public:
    static void Create(const List<Shared<PhanThuong>>& rewards);
    /// An empty title: "You get".
    static void Create(const Shared<HTTPPhanThuongResponse>& reply, const std::string& title);

    Action OnDestroyPopup;  // when it closes, however that comes about

    void Close() override;
    void OnBackBtnClick() override { Close(); }

    static void Describe(Class<DanhSachPhanThuongPopup>& c);

private:
    Ref<Object> ITemRoot;
    Ref<Label> lbTitle;
};

}  // namespace rovane
