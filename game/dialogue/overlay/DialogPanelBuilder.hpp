#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "engine/ui/style/Style.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"

namespace Quillmere {

class Assets;
class GameFontText;
class GameFonts;

/// Builds the panels on which dialogues and signs are written: stripes of the old options screen in a frame.
class DialogPanelBuilder {
public:
    struct Look {
        DialogStyle Style;
        DialogLayout Layout;
        std::vector<Rgba> Pens;
    };
    static constexpr std::string_view BodyName = "OrvDialogBody"; // a GameTextBlock

    DialogPanelBuilder(std::shared_ptr<const Assets> assets, std::shared_ptr<GameFonts> fonts,
                       std::shared_ptr<GameFontText> letters)
        : _assets(std::move(assets)), _fonts(std::move(fonts)), _letters(std::move(letters))
    {
    }

    /// The entry's text is filled in: "#Pepper#Buy something" names its speaker. The caller places the panel.
    Ui::ElementPtr BuildPanel(const DialogEntry& entry, const Look& look, const LayoutHint& area);
    /// Frame and stripes alone, behind all that the panel gets later.
    void BuildChrome(Ui::Element& panel, const Look& look, DialogEntryFlags flags, const LayoutHint& area);
    /// A name on a sign with round ends, as large as the name needs.
    Ui::ElementPtr BuildNamePill(const std::string& name, const DialogLayout& layout, std::span<const Rgba> pens) const;

private:
    TexturePtr PanelTile();
    Ui::ElementPtr BuildSpeaker(const std::string& speaker, const DialogEntry& entry, const Look& look) const;
    Ui::ElementPtr BuildBody(const std::string& text, const DialogEntry& entry, const Look& look) const;

    const std::shared_ptr<const Assets> _assets;
    const std::shared_ptr<GameFonts> _fonts;
    const std::shared_ptr<GameFontText> _letters;
    TexturePtr _tile;
};

} // namespace Quillmere
