#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/screens/EnhancedLayouts.hpp"

namespace Quillmere {

class MapCamera;

/// Lets the player drag, turn and zoom the map with mouse or fingers. A double click centres the party.
class MapGestures {
public:
    /// `zoom` takes 1 for further away, -1 for closer.
    MapGestures(Ui::Element& surface, MapCamera& camera, std::function<void(int step)> zoom);
    MapGestures(const MapGestures&) = delete;

private:
    struct Pointer {
        int Id = 0;
        Vec2 Place; // in units of Ui::Panel

        bool operator==(int id) const { return Id == id; }
    };
    struct Pair {
        float Distance = 0;
        float Degrees = 0;
        Vec2 Middle;
    };
    Pair PairNow() const;
    void Press(const Ui::PointerDown& down);
    void Move(const Ui::PointerMove& move);
    void MoveOne(Pointer& pointer, Vec2 to);
    void MovePair(Pointer& pointer, Vec2 to);
    void Drop(int pointer);

    const EnhancedMapLayout _layout;
    Ui::Element& _surface;
    MapCamera& _camera;
    const std::function<void(int)> _zoom;
    std::vector<Pointer> _pointers;
    bool _isTurning = false;
    float _pinchedFrom = 0; // the fingers' distance at the latest zoom; 0: they don't pinch
};

} // namespace Quillmere
