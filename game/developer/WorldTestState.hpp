#pragma once

#include "engine/tasks/Generation.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/developer/DeveloperPanel.hpp"
#include "game/developer/ZoneFlight.hpp"
#include "game/log/Logger.hpp"
#include "game/world/triggers/WorldTriggerOverlay.hpp"

namespace Quillmere {

class ZoneSceneBuilder;

/// Flies through any zone, with the triggers of the first chapter outlined.
class WorldTestState final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Scene> World;
        std::shared_ptr<ZoneSceneBuilder> Builder;
        std::shared_ptr<IResourceProviderService> Resources;
        ZoneFlight::Needs Flight;
    };
    explicit WorldTestState(Needs needs);
    ~WorldTestState();

    /// Ends when the first zone is loaded. Flying works until this object is destroyed.
    Task<> RunAsync();

    void PreviousZone() { Step(-1); }
    void NextZone() { Step(1); }
    /// Adds the zone to the list if it isn't there. A new choice cancels what is still loading.
    void LoadZone(int zone);
    void ToggleTriggerOverlay();

private:
    void AddPanel();
    void Step(int by);
    Task<> LoadTestZone();
    void PlaceCamera(const ZoneScene& zone);
    void BuildTriggerOverlay(const ZoneScene& zone);
    std::vector<Ui::TextRun> TriggerLegend() const;

    const Needs _needs;
    const Logger _logger = Logger::For<WorldTestState>();
    const Handle<SceneObject> _eye;
    ZoneFlight _flight;
    DeveloperPanel _panel;
    std::shared_ptr<Ui::Label> _zoneText, _triggerText;
    std::vector<int> _zones;
    std::size_t _current = 0; // a place in _zones
    Generation _loads;
    std::optional<WorldTriggerOverlay> _triggers;
    bool _showsTriggers = true;
};

} // namespace Quillmere
