#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

class PopupList;

/// Stands on a PopupList: whoever cannot read what he sees finds his language there, before there are
/// settings.
class LanguageChoice final : public Component {
public:
    /// All that the game speaks. Gives what is chosen then: a language that is not there becomes the first.
    static std::string Fill(PopupList& list, const std::string& language);

    void OnStart() override;
    void OnChange();
    static void Describe(Class<LanguageChoice>& c);
};

}  // namespace rovane
