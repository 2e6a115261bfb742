#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/stone/EnhancedScreen.hpp"

namespace Quillmere {

class IResourceProviderService;
class TravelPieces;

/// The screen of packs in marble, as long as this lives. What the old screen draws lies on a sheet in a frame of stone;
/// portraits, window, purse and buttons stand below.
class EnhancedInventoryLayout final : public EnhancedScreen {
public:
    struct Needs {
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<TravelPieces> Pieces;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    /// `goods` is their part of the old stage. Null, with a line in the log, when the screen lacks something: it stays
    /// as it is then.
    static std::shared_ptr<EnhancedInventoryLayout> TryShow(const Needs& needs, const Ui::ElementPtr& documentRoot,
                                                            const Rect& goods);
    EnhancedInventoryLayout(const Needs& needs, const Ui::ElementPtr& documentRoot, const Rect& goods);
    ~EnhancedInventoryLayout();

    /// Takes the place of the old stage.
    const Ui::ElementPtr& Sheet() const { return _sheet; }
    /// As large as the old stage, and placed so that the old place of the money lies in the purse.
    const Ui::ElementPtr& PurseCanvas() const { return _purse; }

    // ---- Portraits, by place in the party

    void ShowMembers(int count);
    enum class Mark {
        Active, // whose goods show
        Holder, // who has what is carried
        Target, // who could get it
        Hover,  // who would get it now
    };
    /// -1 for nobody.
    void MarkOnly(Mark mark, int member);
    void MarkPortrait(Mark mark, int member, bool isOn);
    /// An empty text hides the label.
    void SetLabel(int member, std::string text);

    // ---- The bar

    void SetHint(std::string text) { _hint->SetText(std::move(text)); }
    /// Without a face the button is a blank stone.
    void ShowUseFace(bool hasFace);

    struct LootStone {
        Ui::ElementPtr Stone;
        std::string Word;
        Signal<> Pressed;
    };
    LootStone GetAll, ShareAll;
    void ShowLootStones(bool isOn);

    /// Puts the panels of the goods into the frame. To be called when they were drawn anew.
    void RefreshPanels();

private:
    void AddStone(LootStone& loot, std::string_view word, std::initializer_list<const char*> bags);
    void DrawFrame() override;

    const Needs _needs;
    Ui::ElementPtr _bar, _frameBox, _sheet, _purse, _use, _blank, _stage;
    std::vector<Socket> _portraits;
    std::shared_ptr<Ui::Label> _hint;
    std::unique_ptr<StoneFrame> _frame;
    Connection _rings;
};

} // namespace Quillmere
