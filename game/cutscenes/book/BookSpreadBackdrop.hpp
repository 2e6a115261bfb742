#pragma once

#include "engine/base/Signal.hpp"
#include "game/cutscenes/book/OpenBook.hpp"
#include "game/cutscenes/book/PageEdges.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"

namespace Quillmere {

class Assets;
class IResourceProviderService;

namespace Ui {
class Painter;
class Panel;
} // namespace Ui

/// Makes the latest page look like part of an open book: draws a table and the facing page beneath all screens, and the
/// crease above them. Only in the enhanced look.
class BookSpreadBackdrop final : public IBookSpreadBackdrop {
public:
    BookSpreadBackdrop(std::shared_ptr<Ui::Panel> panel, std::shared_ptr<Assets> art,
                       std::shared_ptr<IResourceProviderService> resources);
    ~BookSpreadBackdrop() override;

    void Preload() override;
    void Show(BookPage page) override;
    void Dim(const Ui::ElementPtr& surface, float light) override;
    TexturePtr WithTearsOpen(TexturePtr page) override;
    Ui::ElementPtr BeyondTears(const TexturePtr& page) override;

    /// The book as it lay on the screen in the latest frame. None while no page is visible.
    const std::optional<OpenBook>& Open() const { return _open; }
    /// The element that was shown last and is still visible, even if it is no page. Null when there is none.
    Ui::ElementPtr Top() const { return _top.lock(); }
    /// Updates Open and Top without waiting for the next frame.
    void LookNow();
    const TexturePtr& Crease() const { return _creaseArt; }

private:
    struct Shown {
        std::weak_ptr<Ui::Element> Surface;
        TexturePtr Page, Facing;
        float Light = 1;
    };

    void Refresh();
    std::optional<OpenBook> Look();
    OpenBook LayOut(const Shown& shown, const Ui::ElementPtr& surface);
    void PaintTable(Ui::Painter& painter) const;
    void PaintCrease(Ui::Painter& painter) const;
    TexturePtr LoadArt(const std::string& name, Tiling beside) const;

    const std::shared_ptr<Ui::Panel> _panel;
    const std::shared_ptr<Assets> _art;
    const std::shared_ptr<IResourceProviderService> _resources;
    const Logger _logger = Logger::For<BookSpreadBackdrop>();
    const Ui::ElementPtr _beneath, _above;
    const TexturePtr _shadow;
    TexturePtr _table, _creaseArt;
    TexturePtr _usualFacing;
    bool _isLoaded = false;
    PageEdges _edges;
    std::vector<Shown> _shown;
    std::vector<std::weak_ptr<Ui::Element>> _beyondTears;
    std::weak_ptr<Ui::Element> _top;
    std::optional<OpenBook> _open;
    Connection _eachFrame;
};

} // namespace Quillmere
