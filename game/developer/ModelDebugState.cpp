/*
 * Runs a viewer for the models of a zone, with a panel of texts and buttons beside the 3D view.
 * Keys, buttons and the zone list lead to the same few methods: SelectZone reads the table and
 * palette and collects the models that have polygons, and LoadCurrentModel builds the chosen one,
 * fits it to a common size and draws its overlays. The model hangs below a root object that is
 * turned and moved, while the camera orbits the root's place. RunAsync loads the first zone; until
 * then there are no models, and stepping through them does nothing.
 */
#include "game/developer/ModelDebugState.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/developer/ModelInfoText.hpp"
#include "game/developer/ModelOverlays.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/world/model/rules/WorldProjection.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldEntityBuilder.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"

#include <numbers>

namespace Quillmere {

namespace {

constexpr float CloseUpFov = 60; // degrees
constexpr Vec3 TravelOrigin{6704, 0, 10668};

const std::vector<std::string>& Zones()
{
    static const std::vector<std::string> zones{"Z01", "Z02", "Z03", "Z04", "Z05",  "Z06",  "Z07",  "Z08",
                                                "Z09", "Z10", "Z11", "Z12", "Z10M", "Z11M", "Z12M", "COMBAT"};
    return zones;
}

Handle<SceneObject> MakeCloseUpEye(Scene& world)
{
    SceneObject& eye = world.Create("ModelDebugCamera");
    auto& camera = eye.Add<WorldCamera>();
    camera.background = {0.15f, 0.15f, 0.2f, 1};
    camera.SetLens({.fieldOfView = CloseUpFov});
    return &eye;
}

// Dividing by 360 instead of 180 halves the angle on its way to radians: 60 degrees gives the
// tangent of 30, about 0.577.
float HalfTangent(float degrees)
{
    return std::tan(degrees / 360 * std::numbers::pi_v<float>);
}

} // namespace

ModelDebugState::ModelDebugState(Needs needs)
    : _needs(std::move(needs)), _root(&_needs.World->Create("ModelRoot")), _eye(MakeCloseUpEye(*_needs.World)),
      _view(_needs.View, _eye->Find<WorldCamera>()), _panel(_needs.View.Panel)
{
    _root->Add<ZoneEnvironment>().SetFog({}); // also sets the light
    AddPanel();
    // Comes after AddPanel, so that the panel is complete before the first update can call
    // TakeInput.
    _frame = FrameLoop::Current().Each(FramePhase::Update, [this] { TakeInput(); });
}

ModelDebugState::~ModelDebugState()
{
    // Either object may already be gone from the scene, so an empty handle is passed over.
    for (const auto& object : {_root, _eye}) {
        if (object)
            object->In().Destroy(object.Get());
    }
}

// Fills the panel from left 0.015 to 0.285, inside its width of 0.3. The zone list has to be added
// last, because an open list covers what was added before it: here the model text, the info and
// the controls. Its header lies just below the list, at 0.145 to 0.18, and so stays within reach
// to close it.
void ModelDebugState::AddPanel()
{
    constexpr float left = 0.015f, right = 0.285f;
    _zoneText = _panel.AddText("ZoneText", {left, 0.95f, right, 0.99f}, 32, _zone);
    _modelText = _panel.AddText("ModelText", {left, 0.91f, right, 0.945f}, 26, "Model: -");
    _infoText = _panel.AddText("ModelInfoText", {left, 0.25f, right, 0.905f}, 20, "Type: -\nVertices: -\nFaces: -");
    _panel.AddText("ControlsText", {left, 0.19f, right, 0.24f}, 20,
                   "← → rotate  drag orbit  scroll zoom\n[ ] prev/next model    - + prev/next zone");
    const auto add = [&](const char* name, DeveloperPanel::Place place, const char* text, auto click) {
        _panel.AddButton(name, place, text, std::move(click));
    };
    add("PrevModelButton", {left, 0.1f, 0.145f, 0.135f}, "Prev Model", [this] { PreviousModel(); });
    add("NextModelButton", {0.155f, 0.1f, right, 0.135f}, "Next Model", [this] { NextModel(); });
    add("ResetViewButton", {left, 0.055f, 0.145f, 0.09f}, "Reset View", [this] { ResetView(); });
    add("ToggleTravelButton", {0.155f, 0.055f, right, 0.09f}, "Travel", [this] { ToggleTravel(); });
    add("ToggleWireframeButton", {left, 0.01f, 0.1f, 0.045f}, "Wire", [this] { Toggle(Wireframe); });
    add("ToggleBBoxButton", {0.11f, 0.01f, 0.19f, 0.045f}, "BBox", [this] { Toggle(BBox); });
    add("ToggleGidButton", {0.2f, 0.01f, right, 0.045f}, "GID", [this] { Toggle(Ground); });
    // The list does not exist yet at this point. The handler reads _zoneList when it is clicked,
    // and by then AddPanel has set it.
    _zoneHeader = _panel.AddButton("ZoneDropdownHeader", {left, 0.145f, right, 0.18f}, "", [this] {
        DeveloperPanel::SetOpen(*_zoneList, !DeveloperPanel::IsOpen(*_zoneList));
    });
    _zoneList = _panel.AddList("ZoneDropdownPanel", {left, 0.185f, right, 0.945f}, Zones(),
                               [this](const std::string& zone) { SelectZone(zone); });
}

void ModelDebugState::TakeInput()
{
    _view.Fit();
    // Takes the question as a pointer to a member of Devices, so that one loop serves both
    // WentDown and IsDown. A key for which no control is found counts as not pressed.
    const auto isAny = [this](bool (Devices::*state)(Control) const, std::initializer_list<const char*> keys) {
        return std::ranges::any_of(keys, [&](const char* key) {
            const auto control = _needs.Keys->Find(fmt::format("<Keyboard>/{}", key));
            return control && (*_needs.Keys.*state)(*control);
        });
    };
    // The bracket, minus and equals keys ask WentDown and make one step for each press; the arrows
    // below ask IsDown and turn the model for as long as they are held.
    if (isAny(&Devices::WentDown, {"leftBracket"}))
        PreviousModel();
    if (isAny(&Devices::WentDown, {"rightBracket"}))
        NextModel();
    if (isAny(&Devices::WentDown, {"minus", "numpadMinus"}))
        PreviousZone();
    if (isAny(&Devices::WentDown, {"equals", "numpadPlus"}))
        NextZone();
    constexpr float degreesASecond = 90;
    // Scaled by the length of the frame, so the speed does not depend on the frame rate: a step of
    // 0.02 seconds turns the model by 1.8 degrees.
    const float turn = degreesASecond * static_cast<float>(FrameLoop::Current().Now().step);
    if (isAny(&Devices::IsDown, {"leftArrow"}))
        RotateModel(-turn);
    if (isAny(&Devices::IsDown, {"rightArrow"}))
        RotateModel(turn);

    const PointerState pointer = _needs.Pointer->Now();
    // A drag has to begin inside the 3D view, so pressing a button of the panel does not move the
    // camera. Once begun, it goes on even when the pointer leaves the view, until either mouse
    // button is released. The frame of the press itself does not orbit, since the branches exclude
    // each other.
    if ((pointer.Primary.PressedThisFrame || pointer.Secondary.PressedThisFrame) &&
        _view.PlaceOf(pointer.ScreenPosition))
        _drags = true;
    else if (pointer.Primary.ReleasedThisFrame || pointer.Secondary.ReleasedThisFrame)
        _drags = false;
    else if (_drags)
        OrbitCamera(pointer.Delta.x * 0.3f, pointer.Delta.y * 0.3f);
    if (pointer.Scroll.y != 0)
        ZoomCamera(pointer.Scroll.y);
}

// Does not wait for anything: after the first zone is loaded, all further work comes from the
// frame updates and the clicks.
Task<> ModelDebugState::RunAsync()
{
    _logger.LogInformation("Entering ModelDebugState - single model viewer");
    SelectZone(_zone);
    return {};
}

// ---- Zones

/// The zone whose palette the models of a table use.
std::string ModelDebugState::ResolvePaletteId(const std::string& zone)
{
    // The combat table has no palette of its own name here and borrows that of Z01.
    if (zone == "COMBAT")
        return "Z01";
    // Drops the M of a longer name: "Z10M" has four characters and gives "Z10", while "Z10" is
    // returned as it is.
    return zone.size() > 3 && zone.ends_with('M') ? zone.substr(0, zone.size() - 1) : zone;
}

void ModelDebugState::StepZone(int by)
{
    const auto& zones = Zones();
    const auto now = std::ranges::find(zones, _zone) - zones.begin();
    // FloorMod wraps at both ends. From Z01, at index 0, a step of -1 gives 15 of the 16 names,
    // which is COMBAT.
    const int next = FloorMod(static_cast<int>(now) + by, static_cast<int>(zones.size()));
    SelectZone(zones[next]);
}

// Clears the old model and type ids before it reads anything, so a zone that fails to load does
// not leave the models of the last one to step through. _zone is set first as well, so that
// StepZone goes on from the failed zone instead of trying it again.
void ModelDebugState::SelectZone(const std::string& zone)
{
    _logger.LogInformation("Loading zone {Zone} for model debug", zone);
    _zone = zone;
    _zoneHeader->SetText(fmt::format("Zone: {} ▾", zone));
    DropModel();
    _typeIds.clear();
    try {
        ReadZone(zone);
    } catch (const Error&) {
        _logger.LogError(std::current_exception(), "Failed to load zone {Zone}", zone);
        _zoneText->SetText(zone + " (ERROR)");
        _modelText->SetText("Model: -");
        _infoText->SetText("");
    }
}

void ModelDebugState::ReadZone(const std::string& zone)
{
    const std::string colors = ResolvePaletteId(zone) + ".PAL";
    const auto table = _needs.Resources->Load<const ZoneTable>(zone + ".TBL");
    const auto palette = _needs.Resources->Load<const PaletteResource>(colors);
    // A missing file is reported like any other failure, through the catch in SelectZone. When
    // both are missing, the table is the one named.
    if (!table || !palette)
        throw Errors::NotFound(fmt::format("There is no {}.", table ? colors : zone + ".TBL"));
    // Replaced once both files are there. The context carries the palette and the loader carries
    // the table, so the two have to change together with the zone.
    _context = std::make_shared<WorldEntityRenderContext>(WorldEntityRenderContext::Needs{
        .Palette = PaletteColors::ToEngineColors(palette->Colors),
        .Pens = TerrainPenTextures::LoadAll(*_needs.Assets, 1),
        .Detect = std::make_shared<DetectData>(),
        .Resources = _needs.Resources,
    });
    _models = std::make_shared<WorldModelLoader>(table, _context);
    // The place of an entry in the table is its type id. If entries 0, 2 and 5 have polygons,
    // _typeIds is {0, 2, 5}, and _current = 1 means type 2.
    for (std::size_t i = 0; i < table->Entries.size(); i++) {
        if (TblMeshConverter::HasPolygonGeometry(table->Entries[i].Dat))
            _typeIds.push_back(static_cast<int>(i));
    }
    _logger.LogInformation("Zone {Zone} loaded: {Count} models with geometry", zone, _typeIds.size());
    _zoneText->SetText(fmt::format("{} ({} models)", zone, _typeIds.size()));
    _current = 0;
    if (!_typeIds.empty()) {
        LoadCurrentModel();
        return;
    }
    _modelText->SetText("No 3D models found");
    _infoText->SetText("This zone has no polygon models.\nTry another zone.");
}

// ---- Models

void ModelDebugState::StepModel(int by)
{
    // With no models there is nothing to wrap around, and Current() would read past the end of
    // _typeIds.
    if (_typeIds.empty())
        return;
    const int count = static_cast<int>(_typeIds.size());
    _current = static_cast<std::size_t>(FloorMod(static_cast<int>(_current) + by, count));
    LoadCurrentModel();
}

void ModelDebugState::DropModel()
{
    if (_model)
        _model->In().Destroy(_model.Get());
    _model = nullptr;
}

// Needs a _current that is valid in _typeIds. The old model goes before the new one is built, so
// if the build yields nothing, _model stays null, and orbiting and drawing overlays are skipped.
void ModelDebugState::LoadCurrentModel()
{
    const int typeId = _typeIds[_current];
    const auto entry = Current();
    _logger.LogInformation("Loading model {ModelIndex}/{Total}: {ModelName} (TypeId {TypeId})", _current + 1,
                           _typeIds.size(), entry->Name, typeId);
    DropModel();
    const auto built = WorldEntityBuilder::Build({.Entry = entry, .TypeId = typeId}, {_root, _root}, _context, _models);
    if (!built) {
        _logger.LogWarning("Model {Name} (TypeId {Id}) is not renderable", entry->Name, typeId);
        _modelText->SetText(entry->Name + ": not renderable");
        _infoText->SetText("Entity has no renderable geometry.");
        return;
    }
    _model = &built->Object();
    // Measure also draws the overlays, and both work on _model, so it has to be set before.
    Measure(*_model);
    ResetView();
    _modelText->SetText(fmt::format("Model {}/{}: {}", _current + 1, _typeIds.size(), entry->Name));
    _infoText->SetText(ModelInfoText::Describe(*entry, typeId, _model->Find<MeshRenderer>()->mesh->bounds));
}

/// Scales a model to the same size as all others, and centres it.
void ModelDebugState::Measure(SceneObject& model)
{
    constexpr float size = 10;
    const Box bounds = model.Find<MeshRenderer>()->mesh->bounds;
    // The box stores half sizes. With halves of 40, 10 and 5 the longest edge is 80 and the scale
    // is 10 / 80 = 0.125. A box without any size keeps scale 1 instead of dividing by zero.
    const float longest = 2 * std::max({bounds.half.x, bounds.half.y, bounds.half.z});
    const float scale = longest > 0 ? size / longest : 1;
    model.SetScale({scale, scale, scale});
    // The centre is scaled along with the model, so the offset is scaled too: a centre at x = 8
    // lands at 1 after scaling by 0.125, and the position of -1 brings it to the root's place.
    model.SetPosition(bounds.centre * -scale);
    for (const Overlay overlay : {BBox, Wireframe, Ground}) {
        // The handles still belong to the overlays of the previous model. Clearing them keeps Draw
        // from destroying those through the new model.
        _overlays[overlay] = nullptr;
        Draw(overlay);
    }
}

void ModelDebugState::Toggle(Overlay overlay)
{
    // The choice is kept even when no model is shown, and the next one is then drawn with it.
    _shows[overlay] = !_shows[overlay];
    if (_model)
        Draw(overlay);
}

// Brings one overlay in line with its flag: removes what is there, then builds it again if it
// should show. Needs a _model. The materials are made on the first call and shared from then on,
// in the order of the Overlay values: cyan for the box, yellow for the wireframe, green for the
// ground.
void ModelDebugState::Draw(Overlay overlay)
{
    static const auto materials = [] {
        constexpr Vec4 colors[] = {{0, 1, 1, 1}, {1, 0.92f, 0.016f, 1}, {0.2f, 1, 0.4f, 1}};
        std::array<std::shared_ptr<Material>, OverlayCount> made;
        for (std::size_t i = 0; i < made.size(); i++) {
            made[i] = std::make_shared<Material>(FindShader("Engine/Unlit"));
            made[i]->Set(Name("_BaseColor"), colors[i]);
        }
        return made;
    }();
    if (_overlays[overlay])
        _model->In().Destroy(_overlays[overlay].Get());
    _overlays[overlay] = nullptr;
    if (!_shows[overlay])
        return;
    const auto entry = Current();
    const auto lines = overlay == BBox        ? ModelOverlays::BoundingBox(entry->Dat)
                       : overlay == Wireframe ? ModelOverlays::Wireframe(*_model->Find<MeshRenderer>()->mesh)
                                              : ModelOverlays::GroundOutline(entry->Gid, entry->Dat);
    if (!lines)
        return;
    // As a child of the model, the overlay takes on its scale, position and rotation, so the lines
    // can stay in the model's own coordinates.
    SceneObject& object = _model->In().Create("Overlay", _model.Get());
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = lines;
    shown.materials = {materials[overlay]};
    shown.castsShadow = false;
    _overlays[overlay] = &object;
}

// ---- The camera

Vec3 ModelDebugState::Pivot() const
{
    // Measure puts the middle of the model's bounds here, so orbiting goes around the model's
    // centre, also in the travel view.
    return _root->World().place;
}

void ModelDebugState::RotateModel(float degrees)
{
    _root->SetRotation(Quaternion::Around({0, 1, 0}, degrees) * _root->Rotation());
}

void ModelDebugState::OrbitCamera(float deltaX, float deltaY)
{
    if (!_model)
        return;
    Camera lens = _view.Camera().Lens();
    // Turns the camera's offset from the pivot and its own rotation by the same amount, so the
    // distance stays and the pivot keeps its place in the picture.
    const auto turn = [&](const Quaternion& by) {
        lens.position = Pivot() + by * (lens.position - Pivot());
        lens.rotation = by * lens.rotation;
    };
    turn(Quaternion::Around({0, 1, 0}, deltaX));
    // Right() is read after the first turn, so the tilt is around the camera's new sideways axis
    // and does not roll the picture.
    turn(Quaternion::Around(lens.Right(), -deltaY));
    _view.Camera().SetLens(lens);
}

void ModelDebugState::ZoomCamera(float delta)
{
    Camera lens = _view.Camera().Lens();
    // Moves the camera along its line of sight and leaves the field of view alone, which ResetView
    // depends on.
    lens.position += lens.Forward() * delta;
    _view.Camera().SetLens(lens);
}

void ModelDebugState::ResetView()
{
    Camera lens = _view.Camera().Lens();
    // Moves the camera back as the field of view narrows, so the model looks about equally large
    // in both views. At 60 degrees the factor is 1; at 30 it would be 0.577 / 0.268, about 2.15,
    // and the 15 units back would become 32.
    const float distance = HalfTangent(CloseUpFov) / HalfTangent(lens.fieldOfView);
    lens.position = Pivot() + Vec3{0, 5, -15} * distance;
    lens.rotation = Quaternion::FromDegrees({15, 0, 0});
    _view.Camera().SetLens(lens);
    _root->SetRotation({});
}

// The root's position and the field of view have to be set before ResetView, which works out the
// camera's place from both. Because of that call, switching also undoes any orbit, zoom and
// rotation.
void ModelDebugState::ToggleTravel()
{
    constexpr double viewHeight = 606, focalLength = 2560;
    _travels = !_travels;
    _root->SetPosition(_travels ? TravelOrigin : Vec3());
    Camera lens = _view.Camera().Lens();
    lens.fieldOfView =
        _travels ? static_cast<float>(WorldProjection::VerticalFovDegrees(viewHeight, focalLength)) : CloseUpFov;
    _view.Camera().SetLens(lens);
    ResetView();
}

} // namespace Quillmere
