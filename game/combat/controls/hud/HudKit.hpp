#pragma once

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/combat/controls/hud/CombatHudModel.hpp"
#include "game/ui/travel/pieces/PortraitRingView.hpp"

#include <functional>

namespace Quillmere {

class ArchiveImage;
class EnhancedArt;
class IResourceProviderService;

/// Small elements that the enhanced displays of a fight share. They ignore the pointer until SetPicking says otherwise.
namespace HudKit {

using LabelPtr = std::shared_ptr<Ui::Label>;

/// Adds an element as the last child. `classes` are style classes with blanks between them.
template <class T = Ui::Element>
std::shared_ptr<T> Add(Ui::Element& parent, std::string_view classes, std::string name = {});
/// A hidden element takes no room.
void ShowIf(Ui::Element& element, bool isShown);
void SetSize(Ui::Element& element, float width, float height);
/// Hides the label when the text is empty.
void SetOrHide(Ui::Label& label, std::string text);
/// Calls `run` when the secondary mouse button goes down on the element.
void OnOtherButton(Ui::Element& element, std::function<void()> run);

/// A list with one row for each thing. Show uses its rows again, so that the one under the pointer stays.
template <class Row>
class Rows {
public:
    using Maker = std::function<Row(Ui::Element& holder)>;

    Rows() = default;
    explicit Rows(
        Ui::ElementPtr holder, Maker add = [](Ui::Element& in) { return Row(in); })
        : _holder(std::move(holder)), _add(std::move(add))
    {
    }

    template <class Things, class Fill>
    void Show(const Things& things, Fill fill)
    {
        for (; _rows.size() > std::size(things); _rows.pop_back())
            _rows.back().Root->Remove();
        std::size_t i = 0;
        for (const auto& thing : things) {
            if (i == _rows.size())
                _rows.push_back(_add(*_holder));
            std::invoke(fill, _rows[i++], thing);
        }
    }

private:
    Ui::ElementPtr _holder;
    Maker _add;
    std::vector<Row> _rows;
};

struct Line {
    explicit Line(Ui::Element& parent, std::string_view classes = {}) : Root(Add<Ui::Label>(parent, classes)) {}

    LabelPtr Root;
};

/// A line of a log that grows upwards. A line that doesn't fit in the box is hidden.
struct LogLine : Line {
    explicit LogLine(Ui::Element& parent, std::string_view classes);
};

/// A label and its value, with the style classes `kind`__label and `kind`__value.
struct Pair {
    Pair() = default;
    Pair(Ui::Element& parent, std::string_view classes, const std::string& kind);
    Pair(Ui::Element& parent, const std::string& kind) : Pair(parent, kind, kind) {}
    void Set(std::string label, std::string value);

    Ui::ElementPtr Root;
    LabelPtr Label, Value;
};

/// Up to three dots: the more, the likelier a hit.
struct Pips {
    Pips() = default;
    explicit Pips(Ui::Element& parent);
    void Show(int count);

    Ui::ElementPtr Root;
};

/// How much of a ring or a bar is stamina, and how much health.
PortraitRing::Shares SharesOf(const auto& who)
{
    return PortraitRing::Fractions(who.Stamina, who.Health, who.StaminaMax + who.HealthMax);
}

/// A fighter's face, or his letter, in a ring that shows his health and stamina.
class Coin {
public:
    Coin() = default;
    /// The face has the style class `classes`__head, the letter `classes`__letter.
    Coin(Ui::Element& parent, const std::string& classes, std::shared_ptr<IResourceProviderService> resources,
         std::string name = {});
    void Show(const PartyCoinModel& member);
    void Show(const std::optional<HeroCardModel>& actor, RingVariant variant);
    void ShowRing(bool isShown) { ShowIf(*_ring, isShown); }

    Ui::ElementPtr Root;

private:
    void Show(int headId, std::string letter);

    std::shared_ptr<ArchiveImage> _head;
    LabelPtr _letter;
    Ui::ElementPtr _ring;
};

/// Puts a picture such as "marble" or "parchment" behind an element.
void SetArt(Ui::Element& element, EnhancedArt& art, const std::string& name);

/// Adds a picture of the old game. The style sheet sets its size.
std::shared_ptr<ArchiveImage> AddImage(Ui::Element& parent, std::string_view classes,
                                       std::shared_ptr<IResourceProviderService> resources, std::string name = {});
inline constexpr const char* PackBag = "INVMISC.BMX#0";

/// Where an element lies, in pixels of 1600 x 1200.
Rect CanonicalRectOf(const Ui::Element& element);

} // namespace HudKit

template <class T>
std::shared_ptr<T> HudKit::Add(Ui::Element& parent, std::string_view classes, std::string name)
{
    const auto child = Ui::Inert<T>(std::move(name));
    child->SetClass(classes);
    parent.Add(child);
    return child;
}

} // namespace Quillmere
