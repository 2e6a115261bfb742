#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/Panel.hpp"
#include "game/dialogue/IDialogPages.hpp"

namespace Quillmere {

class GameFontText;
class GameFonts;
class IInputLayerStack;
class IMenuSoundService;
class IResourceProviderService;
class StonePlate;

/// Shows what dialogues say on a sheet of parchment with a button for each answer, until they have their own panel.
class PlainPages final : public IDialogPages, public OwnsFlows {
public:
    struct Tools {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<StonePlate> Stone;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IInputLayerStack> Input;
        std::shared_ptr<IMenuSoundService> Sounds;
    };
    explicit PlainPages(Tools tools) : _tools(std::move(tools)) {}

    Task<int> ShowEntryCore(DialogPage page, CancelToken token) override;
    Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) override;
    void ClearDialog() override;
    void SetActivePalette(std::vector<Rgba> pens) override { _pens = std::move(pens); }
    Task<std::vector<Rgba>> ResolvePaletteAsync() override;
    void LetClicksThroughPanel() override;

private:
    struct Sheet;
    using SheetPtr = std::shared_ptr<Sheet>;

    Task<SheetPtr> BuildAsync(DialogPage page);
    void AddAnswers(const SheetPtr& sheet, const std::vector<DialogChoice>& choices, const Ui::ElementPtr& page);
    Connection ListenToKeys(const SheetPtr& sheet);

    Tools _tools;
    Ui::ElementPtr _document; // null until the first page
    Ui::ElementPtr _kept;     // a page that stays until the next one
    std::vector<Rgba> _pens;  // empty: those of the game folder
};

} // namespace Quillmere
