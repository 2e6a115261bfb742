#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/stone/EnhancedScreen.hpp"

namespace Quillmere {

class IResourceProviderService;
class TravelPieces;

/// Gives the inventory screen its enhanced look, as long as this object lives.
class EnhancedInventoryLayout final : public EnhancedScreen {
public:
    struct Needs {
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<TravelPieces> Pieces;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    /// `goods` is the goods' area on the old screen. Null when the screen lacks an element; it keeps the old look then.
    static std::shared_ptr<EnhancedInventoryLayout> TryShow(const Needs& needs, const Ui::ElementPtr& documentRoot,
                                                            const Rect& goods);
    EnhancedInventoryLayout(const Needs& needs, const Ui::ElementPtr& documentRoot, const Rect& goods);
    ~EnhancedInventoryLayout();

    /// The goods are drawn on this element instead of the old screen's stage.
    const Ui::ElementPtr& Sheet() const { return _sheet; }
    /// Draw the money on this element, at its position on the old screen: it then appears in the purse.
    const Ui::ElementPtr& PurseCanvas() const { return _purse; }

    // ---- Portraits, by place in the party

    void ShowMembers(int count);
    enum class Mark {
        Active, // his pack shows
        Holder, // he has the dragged item
        Target, // he could get the dragged item
        Hover,  // the dragged item is over his portrait
    };
    /// Takes the mark from all other members. -1 takes it from everybody.
    void MarkOnly(Mark mark, int member);
    void MarkPortrait(Mark mark, int member, bool isOn);
    /// An empty text hides the label.
    void SetLabel(int member, std::string text);

    void SetHint(std::string text) { _hint->SetText(std::move(text)); }
    /// Whether the use button shows its picture or is blank.
    void ShowUseFace(bool hasFace);

    struct LootStone {
        Ui::ElementPtr Stone;
        std::string Word;
        Signal<> Pressed;
    };
    LootStone GetAll, ShareAll;
    void ShowLootStones(bool isOn);

    /// Draws the frame around the goods. Call it whenever they were drawn anew.
    void RefreshPanels();

private:
    void AddStone(LootStone& loot, std::string_view word, std::initializer_list<const char*> bags);
    void DrawFrame();

    const Needs _needs;
    Ui::ElementPtr _bar, _frameBox, _sheet, _purse, _use, _blank, _stage;
    std::vector<Socket> _portraits;
    std::shared_ptr<Ui::Label> _hint;
    std::unique_ptr<StoneFrame> _frame;
    Connection _rings;
};

} // namespace Quillmere
