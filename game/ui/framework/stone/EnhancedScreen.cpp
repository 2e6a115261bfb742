/*
 * Lays a marble element over a screen's document, moves elements of the old template into boxes on
 * it, and gives them back at the end. Layouts make boxes with AddBox and fill them through Take,
 * which hands each move to _moved so that the destructor can undo it. A sheet must already lie in
 * its box when Fit is called, because Fit measures the parent.
 */
#include "game/ui/framework/stone/EnhancedScreen.hpp"

#include "engine/ui/Inert.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/stone/EnhancedSheet.hpp"

namespace Quillmere {

EnhancedScreen::EnhancedScreen(std::shared_ptr<EnhancedArt> art, Ui::ElementPtr documentRoot, std::string name)
    : _art(std::move(art)), _root(std::move(documentRoot)), _marble(std::make_shared<Ui::Element>(name))
{
    _marble->SetClass(name);
    _marble->SetClass(MarbleClass);
    _marble->Style().BackgroundImage(_art->Find("marble"));
    _marble->On<Ui::GeometryChanged>(
        [this](Ui::GeometryChanged&) { _marble->SetClass(ClassOf("upright"), IsUpright()); });
    _root->Add(_marble);
}

EnhancedScreen::~EnhancedScreen()
{
    // The moved elements lie in boxes on the marble, so they must go back before the marble leaves
    // the document, or they would leave with it.
    _moved.RestoreAll();
    _marble->Remove();
}

std::vector<NavWidget> EnhancedScreen::WhereTheyAre(std::vector<NavWidget> places) const
{
    for (NavWidget& place : places) {
        if (!place.Element)
            continue;
        // The rectangle is worked out anew at each call, so it follows an element that moves or
        // scrolls later. A widget without an element keeps the rectangle it came with.
        place.CanonicalRect = [stage = CanonicalStage::GetOrCreate(_root), element = place.Element] {
            return CanonicalStage::PartInSight(*stage, *element);
        };
    }
    return places;
}

std::string EnhancedScreen::ClassOf(std::string_view part) const
{
    return fmt::format("{}__{}", _marble->Name(), part);
}

bool EnhancedScreen::IsUpright() const
{
    constexpr float heightByWidth = 1.25f;
    const Rect& box = _marble->Layout().box;
    // A marble 1000 wide counts as upright from just above 1250 high.
    return box.height > box.width * heightByWidth;
}

Ui::ElementPtr EnhancedScreen::AddBox(Ui::Element& into, std::string_view part, const std::string& picture) const
{
    const Ui::ElementPtr box = Ui::Box(ClassOf(part));
    if (!picture.empty())
        box->Style().BackgroundImage(_art->Find(picture));
    into.Add(box);
    return box;
}

std::shared_ptr<Ui::Label> EnhancedScreen::AddText(Ui::Element& into, std::string_view part) const
{
    const auto text = Ui::Inert<Ui::Label>();
    text->SetClass(ClassOf(part));
    into.Add(text);
    return text;
}

Ui::ElementPtr EnhancedScreen::AddSheet(Ui::Element& into, std::string name) const
{
    const Ui::ElementPtr sheet = AddBox(into, "sheet");
    sheet->SetName(std::move(name));
    return sheet;
}

void EnhancedScreen::Fit(Ui::Element& sheet, const Rect& region)
{
    // Both rectangles share one origin, so their difference is the field as seen from the parent's
    // padding box: content at x 30 in a padding box at x 10 gives 20.
    const Rect field = sheet.Parent()->Content(), begin = sheet.Parent()->PaddingBox(); // where the sheet lies unmoved
    EnhancedSheet::Fit(sheet, {field.x - begin.x, field.y - begin.y, field.width, field.height}, region);
}

Ui::ElementPtr EnhancedScreen::Take(std::string_view element, const Ui::ElementPtr& into, std::string_view part,
                                    bool clearSize)
{
    Ui::ElementPtr taken = _root->Find(element);
    _moved.Move(taken, into, ClassOf(part), clearSize);
    return taken;
}

auto EnhancedScreen::TakeHead(std::string_view element, Ui::Element& into, std::string_view text) -> Socket
{
    const Ui::ElementPtr box = AddBox(into, "portrait", "socket");
    // Braces evaluate from left to right, so the head enters the box before its text is added.
    // Arguments of an ordinary function call would have no such fixed order.
    return {box, Take(element, box, "head"), AddText(*box, text)};
}

std::optional<Rect> EnhancedScreen::PlaceOf(const Ui::Element& element) const
{
    const Rect bound = element.Bound();
    // An element outside a document, or one without a size yet, has no usable place.
    if (!element.Host() || !(bound.width > 0 && bound.height > 0))
        return {};
    const Vec2 corner = _marble->ToLocal({bound.x, bound.y});
    return Rect{corner.x, corner.y, bound.width, bound.height};
}

} // namespace Quillmere
