#pragma once

#include <functional>

#include "core/Ref.h"
#include "core/Shared.h"

namespace rovane {

class Texture;

/// Who waits for a picture from the web, and what happens when it is there; it gets none when there is no
/// such picture. Skipped when its owner has ended by then:
///
///     app->LoadWebTexture(address, {this, [this](const Shared<Texture>& picture) { Show(picture); }});
class WebTextureCallback {
public:
    using Function = std::function<void(const Shared<Texture>&)>;

    WebTextureCallback() = default;
    WebTextureCallback(Ref<Referable> owner, Function function)
        : function(std::move(function)), owner(std::move(owner)) {}

    void Run(const Shared<Texture>& picture) const {
        if (function && !owner.IsGone()) function(picture);
    }

private:
    Function function;
    Ref<Referable> owner;
};

}  // namespace rovane
