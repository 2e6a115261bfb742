/*
 * Declares the model viewer and what it keeps between frames. Loading a zone fills _context,
 * _models and _typeIds; _current picks a place in _typeIds, and _model and _overlays are the scene
 * objects made for that choice. The order of the members matters: _view takes the camera of _eye,
 * which in turn needs the scene in _needs.
 */
#pragma once

#include "engine/tasks/Task.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/developer/CameraView.hpp"
#include "game/developer/DeveloperPanel.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"

namespace Quillmere {

class Assets;
class Devices;

/// Shows the models of a zone's table one at a time, with what the table says about them.
class ModelDebugState {
public:
    struct Needs {
        std::shared_ptr<Scene> World;
        std::shared_ptr<Quillmere::Assets> Assets;
        std::shared_ptr<IResourceProviderService> Resources;
        CameraView::Needs View;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<Quillmere::Devices> Keys;
    };
    explicit ModelDebugState(Needs needs);
    ~ModelDebugState();

    /// Shows the first zone. The viewer works until it is destroyed.
    Task<> RunAsync();

    void PreviousModel() { StepModel(-1); }
    void NextModel() { StepModel(1); }
    void PreviousZone() { StepZone(-1); }
    void NextZone() { StepZone(1); }
    void SelectZone(const std::string& zone);

    void RotateModel(float degrees);
    void OrbitCamera(float deltaX, float deltaY);
    void ZoomCamera(float delta);
    void ResetView();
    /// Changes between a close view and the one that the travelling party has.
    void ToggleTravel();

    static std::string ResolvePaletteId(const std::string& zone);

private:
    // The values index _overlays, _shows and the colours in Draw, so a new kind goes before
    // OverlayCount and needs an entry in each.
    enum Overlay { BBox, Wireframe, Ground, OverlayCount };

    void AddPanel();
    void TakeInput();
    void StepModel(int by);
    void StepZone(int by);
    void ReadZone(const std::string& zone);
    void LoadCurrentModel();
    void Measure(SceneObject& model);
    void Toggle(Overlay overlay);
    void Draw(Overlay overlay);
    void DropModel();
    // Call it with a zone loaded and _typeIds not empty; neither is checked here.
    std::shared_ptr<const ZoneTableEntry> Current() const { return _models->EntryAt(_typeIds[_current]); }
    Vec3 Pivot() const;

    const Needs _needs;
    const Logger _logger = Logger::For<ModelDebugState>();
    const Handle<SceneObject> _root, _eye;
    CameraView _view;
    DeveloperPanel _panel;
    std::shared_ptr<Ui::Label> _zoneText, _modelText, _infoText;
    std::shared_ptr<Ui::Button> _zoneHeader;
    Ui::ElementPtr _zoneList;

    std::string _zone = "Z01";
    std::shared_ptr<WorldEntityRenderContext> _context;
    std::shared_ptr<WorldModelLoader> _models;
    // Indexes into the zone's table, limited to entries with polygons.
    std::vector<int> _typeIds;
    std::size_t _current = 0;
    Handle<SceneObject> _model;
    std::array<Handle<SceneObject>, OverlayCount> _overlays{nullptr, nullptr, nullptr};
    // Kept from model to model and from zone to zone: box and ground start visible, the wireframe
    // hidden.
    std::array<bool, OverlayCount> _shows{true, false, true};
    bool _travels = false;
    bool _drags = false;
    // Declared last and therefore destroyed first, while the members that TakeInput uses still
    // exist.
    Connection _frame;
};

} // namespace Quillmere
