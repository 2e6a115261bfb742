/*
 * Lets a developer fly through whole zones and see their triggers. The buttons set _current, an
 * index into _zones, and start LoadTestZone without waiting for it, so several loads can be under
 * way at once; the turn taken at the start of each decides which one may still change the screen.
 * A loaded zone is handed to _flight, then gets a trigger overlay and a legend in the panel.
 */
#include "game/developer/WorldTestState.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "game/world/model/scene/ZoneSceneBuilder.hpp"

#include <numeric>

namespace Quillmere {

namespace {

constexpr int UsualZones = 12;
constexpr Rgba Nowhere{0.2f, 0.2f, 0.25f, 1};

Handle<SceneObject> MakeEye(Scene& world)
{
    SceneObject& eye = world.Create("WorldTestCamera");
    auto& camera = eye.Add<WorldCamera>();
    camera.background = Nowhere;
    camera.SetLens({.position = {0, 50, -100}, .rotation = Quaternion::FromDegrees({15, 0, 0}), .farClip = 10000});
    // Billboards are turned towards this camera, so the turner sits on the same object.
    eye.Add<BillboardTurner>().Viewer = &camera;
    return &eye;
}

} // namespace

WorldTestState::WorldTestState(Needs needs)
    : _needs(std::move(needs)), _eye(MakeEye(*_needs.World)), _flight(_needs.Flight, _eye->Find<WorldCamera>()),
      _panel(_needs.Flight.View.Panel), _zones(UsualZones)
{
    // Fills the list with the zone numbers 1 to 12, so index 0 is zone 1.
    std::iota(_zones.begin(), _zones.end(), 1);
    AddPanel();
}

WorldTestState::~WorldTestState()
{
    if (_eye)
        _eye->In().Destroy(_eye.Get());
}

void WorldTestState::AddPanel()
{
    constexpr float small = 22;
    _zoneText = _panel.AddText("ZoneInfoText", {0.02f, 0.92f, 0.28f, 0.97f}, 34, "World Test Mode");
    _panel.AddText("ControlsText", {0.02f, 0.74f, 0.28f, 0.91f}, small,
                   "Controls:\nWASD - Move, Space/Ctrl - Up/Down\nRight-click + Mouse - Look\nShift - Fast, Scroll - "
                   "Speed\nClick buttons to change zones");
    _panel.AddButton("PreviousZoneButton", {0.02f, 0.6f, 0.145f, 0.65f}, "Previous Zone", [this] { PreviousZone(); });
    _panel.AddButton("NextZoneButton", {0.155f, 0.6f, 0.28f, 0.65f}, "Next Zone", [this] { NextZone(); });
    for (int i = 0; i < UsualZones; i++) {
        constexpr int columns = 3;
        // Lays the buttons out in rows of three from the top down. For i = 4 the column is 1 and
        // the row is 1, which gives left 0.11 and bottom 0.45 for "Zone 5".
        const float left = 0.02f + 0.09f * static_cast<float>(i % columns);
        const float bottom = 0.5f - 0.05f * static_cast<float>(i / columns);
        _panel.AddButton(fmt::format("QuickZoneButton_{}", i), {left, bottom, left + 0.08f, bottom + 0.04f},
                         fmt::format("Zone {}", i + 1), [this, i] { LoadZone(i + 1); });
    }
    _panel.AddButton("ToggleTriggersButton", {0.02f, 0.28f, 0.17f, 0.33f}, "Toggle Triggers",
                     [this] { ToggleTriggerOverlay(); });
    _triggerText = _panel.AddText("TriggerInfoText", {0.02f, 0.01f, 0.28f, 0.27f}, small, "Triggers: —");
}

Task<> WorldTestState::RunAsync()
{
    _logger.LogInformation("Entering WorldTestState - testing world loading and rendering");
    return LoadTestZone();
}

void WorldTestState::Step(int by)
{
    const int count = static_cast<int>(_zones.size());
    // Wraps at both ends: from zone 1, a step of -1 gives index 11 of 12, which is zone 12.
    _current = static_cast<std::size_t>(FloorMod(static_cast<int>(_current) + by, count));
    Forget(LoadTestZone(), _logger);
}

void WorldTestState::LoadZone(int zone)
{
    const auto known = std::ranges::find(_zones, zone);
    // Worked out before push_back, which may invalidate the iterator. For an unknown zone the
    // distance to the end is already the index that the new entry gets: with 12 zones listed, zone
    // 20 goes to index 12. From then on Step reaches it too.
    _current = static_cast<std::size_t>(known - _zones.begin());
    if (known == _zones.end())
        _zones.push_back(zone);
    Forget(LoadTestZone(), _logger);
}

// Puts the old zone away, waits for the new one and then shows it. The turn and the number are
// taken before the wait, because _current may change while the zone is being built.
Task<> WorldTestState::LoadTestZone()
{
    const Turn turn = _loads.Next();
    const int number = _zones[_current];
    _logger.LogInformation("Loading test zone {ZoneNumber} (index {ZoneIndex})", number, _current);
    _zoneText->SetText(fmt::format("Loading Zone {}...", number));
    // The overlay goes first and the flight is emptied, so nothing refers to the old zone while
    // the new one loads, and the plain background shows meanwhile.
    _triggers.reset();
    _triggerText->SetText("Triggers: —");
    _flight.Enter(nullptr);
    _eye->Find<WorldCamera>()->background = Nowhere;
    try {
        const auto zone = co_await _needs.Builder->BuildZoneAsync(number);
        if (!turn.IsCurrent())
            co_return; // another was chosen meanwhile
        _logger.LogInformation("Successfully loaded zone {ZoneNumber}", number);
        PlaceCamera(*zone);
        _flight.Enter(zone);
        BuildTriggerOverlay(*zone);
        _zoneText->SetText(fmt::format("Zone {} Loaded", number));
    } catch (const Error&) {
        _logger.LogError(std::current_exception(), "Error loading zone {ZoneNumber}", number);
        // A load that was overtaken still logs its error, but must not write over the text of the
        // newer one.
        if (turn.IsCurrent())
            _zoneText->SetText(fmt::format("Error loading Zone {}", number));
    }
}

/// Puts the camera above the first piece of ground.
void WorldTestState::PlaceCamera(const ZoneScene& zone)
{
    WorldCamera& camera = *_eye->Find<WorldCamera>();
    // Has to come before Lens() is read below, or setting the lens again could undo what the
    // environment changed.
    zone.Environment->ApplyToCamera(camera);
    const auto ground = zone.Terrain->FindAll<MeshRenderer>(true);
    // Without ground there is nothing to aim at, and the camera stays where it was.
    if (ground.empty())
        return;
    Camera lens = camera.Lens();
    lens.position = ground.front()->WorldBounds().centre + Vec3{0, 20, 0};
    lens.rotation = Quaternion::FromDegrees({30, 45, 0});
    camera.SetLens(lens);
}

void WorldTestState::BuildTriggerOverlay(const ZoneScene& zone)
{
    constexpr int chapter = 1;
    constexpr float aboveGround = 3;
    // Catches its own errors, so a zone whose triggers cannot be built is still shown and reported
    // as loaded.
    try {
        const auto ground = zone.Terrain->FindAll<MeshRenderer>(true);
        // The overlay is flat, at one height for the whole zone: 3 above the middle of the first
        // piece of ground, or at 3 when there is none.
        const float height = ground.empty() ? 0 : ground.front()->WorldBounds().centre.y;
        auto triggers =
            WorldTriggerOverlay::Build(zone.Root, zone.Tiles, chapter, height + aboveGround, _needs.Resources);
        // A new zone takes over the choice made with the button. The overlay is stored after this,
        // so one that fails halfway is never kept.
        triggers.SetVisible(_showsTriggers);
        _triggers = std::move(triggers);
        _triggerText->SetRuns(TriggerLegend());
    } catch (const Error&) {
        _logger.LogWarning(std::current_exception(), "Could not build the trigger overlay for zone {Zone}",
                           zone.Number);
        _triggerText->SetText("Triggers: unavailable");
    }
}

void WorldTestState::ToggleTriggerOverlay()
{
    // The choice changes even with no overlay present, and the next zone then follows it.
    // Otherwise the legend is written again, because it says whether the triggers are hidden.
    _showsTriggers = !_showsTriggers;
    if (!_triggers)
        return;
    _triggers->SetVisible(_showsTriggers);
    _triggerText->SetRuns(TriggerLegend());
}

// Needs _triggers to be set, which both callers make sure of. Each type takes two runs, so that
// just the square has the colour of the overlay and the name and count keep that of the text.
std::vector<Ui::TextRun> WorldTestState::TriggerLegend() const
{
    std::vector<Ui::TextRun> legend{{_triggers->Summary() + (_showsTriggers ? "" : "  (hidden)")}};
    for (const auto& [kind, count] : _triggers->CountsByType()) {
        legend.push_back({"\n■", WorldTriggerOverlay::ColorFor(kind)});
        legend.push_back({fmt::format(" {}: {}", ToText(kind), count)});
    }
    return legend;
}

} // namespace Quillmere
