#pragma once

#include "engine/ui/widgets/ScrollView.hpp"

#include <map>

namespace Quillmere {

/// A scrolling list of rows of one height. Only the rows in view are made, so it may have any number of them.
class LongList final : public Ui::ScrollView {
public:
    using Maker = std::function<Ui::ElementPtr(std::size_t row)>;

    LongList(std::string name, float rowHeight, Maker make);

    /// Makes all rows anew, with the first one on top.
    void SetCount(std::size_t count);
    /// Moves as little as needed.
    void ShowRow(std::size_t row);
    /// How many fit into the view, at least one.
    std::size_t RowsInView() const;
    /// Null while the row is out of view.
    Ui::ElementPtr Row(std::size_t row) const;

private:
    void Fill();

    const float _rowHeight;
    const Maker _make;
    const Ui::ElementPtr _rows = std::make_shared<Ui::Element>();
    std::size_t _count = 0;
    std::map<std::size_t, Ui::ElementPtr> _made;
    std::optional<std::size_t> _next; // to be brought into view, once there is one
};

} // namespace Quillmere
