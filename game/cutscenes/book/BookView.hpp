#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/cutscenes/book/BookLayout.hpp"
#include "game/ui/framework/ScreenBase.hpp"

#include <map>

namespace Quillmere {

class IBookSpreadBackdrop;

class BookView final : public ScreenBase {
public:
    using SpritePtr = std::shared_ptr<const Sprite>;
    struct Art {
        std::map<int, SpritePtr> Pictures; // keys are the pictures' numbers; null for a missing one
        std::vector<Rgba> Palette;
    };

    void Construct(std::shared_ptr<IBookSpreadBackdrop> backdrop) { _backdrop = std::move(backdrop); }

    /// Can be called before this screen is shown. If `parchment` is null, the one before stays.
    void ShowPage(const Page& page, const BookLayout& text, const Art& art, SpritePtr parchment);

protected:
    void BuildWhileHidden() override;
    void OnClosing() override;

private:
    void LayParchment();

    std::shared_ptr<IBookSpreadBackdrop> _backdrop;
    SpritePtr _parchment;
    Ui::ElementPtr _page;
};

} // namespace Quillmere
