#pragma once

#include "engine/ui/ElementPtr.hpp"

#include <vector>

namespace Quillmere::Ui {

/// A snapshot of an element's children. A loop over it may change the tree.
class Children {
public:
    // Pointers are returned by value, since this list is often a temporary object.
    std::size_t size() const { return _all->size(); }
    bool empty() const { return _all->empty(); }
    ElementPtr operator[](std::size_t index) const { return (*_all)[index]; }
    ElementPtr at(std::size_t index) const { return _all->at(index); }
    ElementPtr front() const { return _all->front(); }
    ElementPtr back() const { return _all->back(); }
    auto begin() const { return _all->cbegin(); }
    auto end() const { return _all->cend(); }
    auto rbegin() const { return _all->crbegin(); }
    auto rend() const { return _all->crend(); }

private:
    friend class Element;
    using List = std::vector<ElementPtr>;

    List& ToChange()
    {
        if (_all.use_count() > 1)
            _all = std::make_shared<List>(*_all);
        return *_all;
    }

    static inline const std::shared_ptr<List> _none = std::make_shared<List>();
    std::shared_ptr<List> _all = _none;
};

} // namespace Quillmere::Ui
