#pragma once

#include "engine/base/ProcessWide.hpp"
#include "engine/scene/SceneObject.hpp"

#include <map>
#include <vector>

namespace Quillmere {

/// A component that is on its scene's list while it is active and enabled. A frame looks at that list only, so tens of
/// thousands of inactive objects cost it nothing.
template <class T>
class Listed : public Component {
public:
    /// The components on a scene's list, in no particular order.
    static std::vector<T*> On(const Scene& scene) { return (*_lists)[&scene]; }

    /// The later a component was switched on, the higher its number.
    std::uint64_t Order() const { return _order; }

    void OnEnable() final
    {
        _order = ++_lastOrder;
        auto& list = (*_lists)[&Object().In()];
        _place = list.size();
        list.push_back(static_cast<T*>(this));
    }
    void OnDisable() final
    {
        auto& list = (*_lists)[&Object().In()];
        if (_place >= list.size() || list[_place] != this)
            return; // the process was reset meanwhile
        list[_place] = list.back();
        list[_place]->_place = _place;
        list.pop_back();
    }

private:
    static inline constinit ProcessWide<std::map<const Scene*, std::vector<T*>>> _lists;

    static inline std::uint64_t _lastOrder = 0;

    std::size_t _place = 0;
    std::uint64_t _order = 0;
};

} // namespace Quillmere
