/*
 * Builds a panel of texts, buttons and lists, placed by shares of the document's size. Put sets
 * the place of each, and MakeButton gives single buttons and list entries the same look and click
 * handling. A list starts closed, is opened through SetOpen, and closes itself when an entry is
 * chosen. The panel's document is removed with the object.
 */
#include "game/developer/DeveloperPanel.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

namespace {

constexpr float ButtonText = 22; // as small as one can read in a window of 800 by 600
constexpr Rgba Ground{0, 0, 0, 0.85f}, ButtonGround{0.2f, 0.2f, 0.25f, 0.9f}, ListGround{0.1f, 0.1f, 0.15f, 0.95f};

// A place gives its edges from the left and bottom, but the styles for right and top are distances
// from the opposite sides. A Right of 0.3 therefore becomes 70 percent.
void Put(const Ui::ElementPtr& element, const DeveloperPanel::Place& place, Ui::Element& parent)
{
    const auto share = [](float part) { return Ui::Percent(100 * part); };
    element->Style()
        .Position(Ui::Position::Absolute)
        .Left(share(place.Left))
        .Bottom(share(place.Bottom))
        .Right(share(1 - place.Right))
        .Top(share(1 - place.Top));
    parent.Add(element);
}

std::shared_ptr<Ui::Button> MakeButton(const std::string& name, std::string text, std::function<void()> click)
{
    const auto button = std::make_shared<Ui::Button>(name);
    button->SetText(std::move(text));
    button->Style()
        .BackgroundColor(ButtonGround)
        .Color(White)
        .FontSize(Ui::Px(ButtonText))
        .TextAnchor(Ui::TextAnchor{Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Center});
    // The click event itself is dropped. The function must not be empty, because calling an empty
    // std::function throws.
    button->OnClick([click = std::move(click)](Ui::Click&) { click(); });
    return button;
}

} // namespace

DeveloperPanel::DeveloperPanel(std::shared_ptr<Ui::Panel> panel)
    : _panel(std::move(panel)), _document(_panel->Open("developer", 1000))
{
    // Added in the constructor, before any text, button or list can be.
    const auto board = std::make_shared<Ui::Element>("ground");
    board->Style().BackgroundColor(Ground);
    Put(board, {.Right = Width}, *_document);
}

DeveloperPanel::~DeveloperPanel()
{
    _document->Remove();
}

std::shared_ptr<Ui::Label> DeveloperPanel::AddText(const std::string& name, const Place& place, float size,
                                                   std::string text)
{
    const auto label = Ui::Inert<Ui::Label>(name);
    label->SetText(std::move(text));
    // PreWrap keeps the line breaks and spaces of the text and still wraps long lines.
    label->Style().Color(White).FontSize(Ui::Px(size)).WhiteSpace(Ui::WhiteSpace::PreWrap);
    Put(label, place, *_document);
    return label;
}

std::shared_ptr<Ui::Button> DeveloperPanel::AddButton(const std::string& name, const Place& place, std::string text,
                                                      std::function<void()> click)
{
    const auto button = MakeButton(name, std::move(text), std::move(click));
    Put(button, place, *_document);
    return button;
}

Ui::ElementPtr DeveloperPanel::AddList(const std::string& name, const Place& place,
                                       const std::vector<std::string>& entries,
                                       std::function<void(const std::string&)> click)
{
    const auto list = std::make_shared<Ui::Element>(name);
    list->Style().BackgroundColor(ListGround);
    Put(list, place, *_document);
    for (const std::string& entry : entries) {
        // The list owns its buttons, so a shared pointer to it in the handler would form a cycle
        // and keep both alive. The entry and the function are copied, since the handler runs after
        // this call has returned.
        const auto button = MakeButton("Entry_" + entry, entry, [list = list.get(), entry, click] {
            // Closes the list first, so the function finds it closed and may open it again.
            SetOpen(*list, false);
            click(entry);
        });
        // Equal growth shares out the list's free space evenly, however many entries there are.
        button->Style().FlexGrow(1).MarginTop(Ui::Px(2)).MarginBottom(Ui::Px(2));
        list->Add(button);
    }
    SetOpen(*list, false);
    return list;
}

void DeveloperPanel::SetOpen(Ui::Element& list, bool isOpen)
{
    // None takes the list out of the layout with all its buttons. IsOpen compares with Flex, so an
    // open list must have exactly that value.
    list.Style().Display(isOpen ? Ui::Display::Flex : Ui::Display::None);
}

bool DeveloperPanel::IsOpen(const Ui::Element& list)
{
    return list.Resolved().display == Ui::Display::Flex;
}

} // namespace Quillmere
