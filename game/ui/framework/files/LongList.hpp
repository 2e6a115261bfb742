#pragma once

#include "engine/ui/widgets/ScrollView.hpp"

#include <map>

namespace Quillmere {

/// A scrolling list of rows of equal height. It makes only the rows in view, and so may be very long.
class LongList final : public Ui::ScrollView {
public:
    using Maker = std::function<Ui::ElementPtr(std::size_t row)>;

    LongList(std::string name, float rowHeight, Maker make);

    /// Makes all rows anew, and scrolls to the first.
    void SetCount(std::size_t count);
    void ShowRow(std::size_t row);
    /// How many whole rows fit into the view, at least 1.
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
    std::optional<std::size_t> _next; // the row to scroll to once the list is laid out
};

} // namespace Quillmere
