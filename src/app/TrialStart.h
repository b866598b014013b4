#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Leads straight into a scene, with all content at hand but without service and player: for whoever builds
/// one. Stands in the scene "Trial" beside an application object that has nothing to do. In a script:
///
///     scene Trial
///     call TrialStart.Play C1L1
class TrialStart final : public Component {
public:
    void Play(const std::string& scene);
    /// Against zombies of that level, with weapons and vehicles of this one.
    void PlayAt(const std::string& scene, int zombies, int weapons);
    /// A main map on that difficulty, with the column of a file that play_weeks has written. It comes with
    /// weapons and vehicles of so many levels more.
    void PlayWith(const std::string& scene, int difficulty, const std::string& column, int levels);
    void Speak(const std::string& language);  // "Vietnamese": all that is said from now on

    void OnCreate() override;
    static void Describe(Class<TrialStart>& c);
};

}  // namespace rovane
