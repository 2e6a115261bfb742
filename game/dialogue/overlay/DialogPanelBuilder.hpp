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

/// Builds the framed panels of dialogues and signs.
class DialogPanelBuilder {
public:
    struct Look {
        DialogStyle Style;
        DialogLayout Layout;
        std::vector<Rgba> Pens;
    };
    static constexpr std::string_view BodyName = "OrvDialogBody"; // the element with the text, a GameTextBlock

    DialogPanelBuilder(std::shared_ptr<const Assets> assets, std::shared_ptr<GameFonts> fonts,
                       std::shared_ptr<GameFontText> letters)
        : _assets(std::move(assets)), _fonts(std::move(fonts)), _letters(std::move(letters))
    {
    }

    /// A text such as "#Pepper#Buy something" begins with the speaker's name. The caller adds the panel to a page.
    Ui::ElementPtr BuildPanel(const DialogEntry& entry, const Look& look, const LayoutHint& area);
    /// Adds frame and stripes. The panel must still be empty, so that they lie behind its text.
    void BuildChrome(Ui::Element& panel, const Look& look, DialogEntryFlags flags, const LayoutHint& area);
    /// A speaker's name on a plate with round ends.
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
