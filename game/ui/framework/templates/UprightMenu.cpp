/*
 * Spreads an old menu over a high window, or wider apart for fingers, by stretching the part of
 * the stage that holds its places. Each Update notes the authored places, measures one common
 * factor, moves the places and stretches the background to match. If the result is still too high,
 * the stage goes into a scroll view. All measuring starts from authored tops and heights, never
 * from moved ones, or the menu would grow with every Update.
 */
#include "game/ui/framework/templates/UprightMenu.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/assets/Canonical.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/templates/PressFace.hpp"

namespace Quillmere {

namespace {

constexpr float Upright = 1.25f; // height by width
constexpr float Line = 54;       // of letters
constexpr float Row = 90;        // of a list
constexpr float Frame = 55;      // of the picture
constexpr std::string_view SpreadClass = "upright-menu";
constexpr std::string_view PartClass = "spreads"; // a part of a drawing that goes with the places

bool IsList(const Ui::Element& element)
{
    return element.HasClass("file-picker");
}

bool IsPlate(const Ui::Element& element)
{
    return element.HasClass("text-button");
}

bool IsUpright(const Rect& window)
{
    return window.height > window.width * Upright;
}

Rect RectOf(const Ui::Element& element, float top, float height)
{
    return {element.Layout().box.x, top, element.Layout().box.width, height};
}

} // namespace

void UprightMenu::OnDisable()
{
    // Lets go of the old elements without taking them out of the tree, so that enabling starts
    // afresh.
    _places.clear();
    _picture = {};
    _view = nullptr;
}

void UprightMenu::Update()
{
    const Ui::ElementPtr root = Object().Find<ScreenDocument>()->Root();
    const Ui::ElementPtr stage = CanonicalStage::Find(root);
    if (!stage || !stage->Host())
        return;
    FindPlaces(*stage);
    const Rect window = root->Layout().box;
    const Spread spread = Measure(*stage, window);
    const bool isSpread = spread.factor > 1;
    root->SetClass(SpreadClass, isSpread && IsUpright(window));
    // A menu that was never spread is left alone. Once the picture parts exist, the work goes on
    // even without spreading, to put everything back.
    if (!isSpread && !_picture.front())
        return;
    for (Place& place : _places)
        Move(place, spread, stage->Host()->FingerSize());
    const float excess = spread.Of(Canonical::Height) - window.height;
    // The picture below the lowest place may be cut down to Frame before scrolling is needed. With
    // a canonical height of 1200 and spread.to at 1000, that allows 1200 - 1000 - 55 + 1 = 146.
    // The extra 1 absorbs rounding when Measure has used up all the room.
    const bool isTooHigh = isSpread && excess > Canonical::Height - spread.to - Frame + 1;
    StretchPicture(*stage, spread, isSpread && !isTooHigh ? std::max(excess, 0.f) : 0);
    LetScroll(stage, root, isTooHigh);
}

/// Screens may add some of their own, or move them.
void UprightMenu::FindPlaces(const Ui::Element& stage)
{
    // A top other than the one Move wrote was set by the screen. Such a place is dropped here and
    // noted again below with its new top: authored at 300, moved to 340, then set to 500, it
    // starts over from 500.
    std::erase_if(_places, [&](const Place& place) {
        const auto element = place.element.lock();
        return !element || (element->Parent() != &stage && !element->HasClass(PartClass)) ||
               element->Style().Top() != Ui::Px(place.topNow);
    });
    std::vector<Ui::ElementPtr> all = stage.FindAll([](const Ui::Element& one) { return one.HasClass(PartClass); });
    all.insert(all.end(), stage.Children().begin(), stage.Children().end());
    for (const Ui::ElementPtr& element : all) {
        const auto top = element->Style().Top(), height = element->Style().Height();
        // Asked against the growing list, so a direct child that also has PartClass is noted only
        // once.
        const bool isKnown =
            std::ranges::any_of(_places, [&](const Place& place) { return place.element.lock() == element; });
        // The picture parts are children of the stage with a top too, but they are not places.
        if (top && !isKnown && std::ranges::find(_picture, element) == _picture.end())
            _places.push_back({element, top->value, height ? std::optional(height->value) : std::nullopt, top->value});
    }
}

auto UprightMenu::Measure(const Ui::Element& stage, const Rect& window) const -> Spread
{
    const bool isUpright = IsUpright(window);
    if (!isUpright && !stage.Host()->Root().HasClass("for-fingers"))
        return {};
    const float finger = stage.Host()->FingerSize();
    // Starts inside out, so the first place sets both ends. With no place at all the height below
    // is negative, and nothing is spread.
    Spread spread{Canonical::Height, 0, 1};
    std::vector<Rect> small; // that have nothing but the distance to the next one
    for (const Place& place : _places) {
        const auto element = place.element.lock();
        if (!place.height || element->Resolved().display == Ui::Display::None ||
            element->Resolved().visibility == Ui::Visibility::Hidden)
            continue;
        const bool isPicture = element->HasClass("req-hitbox") && *place.height >= finger; // such as a portrait
        if (isPicture)
            continue;
        spread.from = std::min(spread.from, place.top);
        spread.to = std::max(spread.to, place.top + *place.height);
        // A list row or plate should become as high as a finger: with finger 108, a row of 90 asks
        // for 1.2 and a plate of 60 for 1.8.
        if (isUpright && (IsList(*element) || IsPlate(*element)))
            spread.factor = std::max(spread.factor, finger / (IsList(*element) ? Row : *place.height));
        else if (element->HasClass("req-hitbox") || IsPlate(*element))
            small.push_back(RectOf(*element, place.top, *place.height));
    }
    for (const Rect& one : small) {
        for (const Rect& other : small) {
            // Only areas that overlap sideways can be mistaken for each other. With finger 80,
            // tops at 300 and 350 ask for 80 / 50 = 1.6. Equal tops are left out, which also
            // avoids dividing by zero.
            if (other.y > one.y && other.x < one.Right() && one.x < other.Right())
                spread.factor = std::max(spread.factor, finger / (other.y - one.y));
        }
    }
    const float height = spread.to - spread.from;
    if (height <= 0)
        return {};
    constexpr float littleMore = 1.2f; // is no reason to scroll
    const float below = isUpright ? Canonical::Height - spread.to : Frame;
    // The largest factor that still fits. Upright, with a window height of 1800, a canonical
    // height of 1200 and places from 200 to 1000, it is 1 + (1800 - 1000 - 200) / 800 = 1.75.
    const float most = std::max(1.f, 1 + (window.height - spread.to - below) / height);
    // An upright menu always keeps to what fits. Otherwise, if 1.25 fits, a wish for 1.4 is cut to
    // 1.25, but 1.6 is above 1.2 * 1.25 = 1.5, so it stays and the menu scrolls.
    if (isUpright || spread.factor < littleMore * most)
        spread.factor = std::min(spread.factor, most);
    return spread;
}

void UprightMenu::Move(Place& place, const Spread& spread, float finger)
{
    constexpr float distance = 1.15f; // between the middles of plates that are as high as a finger
    const auto element = place.element.lock();
    const float height = place.height.value_or(Line), middle = spread.Of(place.top + height / 2);
    float now = height;
    if (IsList(*element))
        now = spread.Of(place.top + height) - spread.Of(place.top);
    else if (IsPlate(*element))
        now = height > finger ? height * spread.factor // more may be written there
                              : std::max(height, std::min(height * spread.factor, finger * distance));
    // Each place keeps its middle on the spread drawing. FindPlaces compares the style with this
    // value, so both must be written together.
    place.topNow = middle - now / 2;
    element->Style().Top(Ui::Px(place.topNow));
    if (place.height)
        element->Style().Height(Ui::Px(now));
}

void UprightMenu::StretchPicture(Ui::Element& stage, const Spread& spread, float leftOut)
{
    const float height = spread.Of(Canonical::Height) - leftOut;
    stage.Style().Height(Ui::Px(height));
    // Borders of the three parts, one more than there are parts. Only the middle one is stretched,
    // so the ornaments above and below keep their shape.
    const float ends[] = {0, spread.from, spread.to, Canonical::Height};
    for (std::size_t i = 0; i < _picture.size(); i++) {
        Ui::ElementPtr& part = _picture[i];
        if (!part)
            part = Ui::Inert();
        // The parts have to stay the first children, before the places, even when the screen
        // inserts something ahead of them.
        if (part->Parent() != &stage || part->Index() != i)
            stage.Insert(i, part);
        // What is left out comes off the top of the last part, so the picture's lower edge stays
        // in sight.
        const float top = spread.Of(ends[i]), stretch = i == 1 ? spread.factor : 1, skipped = i == 2 ? leftOut : 0;
        PlaceAt(*part, {0, top, Canonical::Width, spread.Of(ends[i + 1]) - skipped - top})
            .BackgroundImage(stage.Style().BackgroundImage())
            .BackgroundSize(Ui::Px(Canonical::Width), Ui::Px(Canonical::Height * stretch))
            .BackgroundPosition(Ui::Px(0), Ui::Px(-ends[i] * stretch - skipped));
    }
}

void UprightMenu::LetScroll(const Ui::ElementPtr& stage, const Ui::ElementPtr& root, bool isTooHigh)
{
    // The view exists exactly while the menu is too high, so work is needed only when that
    // changes.
    if (isTooHigh == (_view != nullptr))
        return;
    if (!isTooHigh) {
        // The stage has to leave the view before the view is removed, or it would go with it.
        root->Insert(_view->Index(), stage);
        std::exchange(_view, nullptr)->Remove();
        return;
    }
    _view = PutIntoView(stage);
}

Ui::ElementPtr UprightMenu::PutIntoView(const Ui::ElementPtr& stage)
{
    const auto view = std::make_shared<Ui::ScrollView>("menu-view");
    view->SetClass("menu-view");
    // Shared, because both handlers outlive this function.
    const auto isPressed = std::make_shared<bool>(false); // nothing moves away from under a finger that presses it
    PressFace::Register(*view, [isPressed](bool now) { *isPressed = now; });
    // Focus that comes without a press scrolls its element into sight. The view is held by a bare
    // pointer, as an owning one in its own handler would keep it alive for good.
    view->On<Ui::FocusIn>(
        [isPressed, all = view.get()](Ui::FocusIn& event) {
            if (!*isPressed)
                all->ScrollTo(*event.target);
        },
        Ui::Phase::Down); // before the pointer comes there
    // The view takes over the stage's index, so this must happen while the stage is still in its
    // old parent.
    stage->Parent()->Insert(stage->Index(), view);
    view->Add(stage);
    return view;
}

} // namespace Quillmere
