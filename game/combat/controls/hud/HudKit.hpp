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

/// Small pieces of which both displays of a fight are made. They let the pointer through, unless told otherwise.
namespace HudKit {

using LabelPtr = std::shared_ptr<Ui::Label>;

/// Adds an element as the last one. `classes` are parted by blanks.
template <class T = Ui::Element>
std::shared_ptr<T> Add(Ui::Element& parent, std::string_view classes, std::string name = {});
/// A hidden element takes no room.
void ShowIf(Ui::Element& element, bool isShown);
void SetSize(Ui::Element& element, float width, float height);
/// An empty text takes no room.
void SetOrHide(Ui::Label& label, std::string text);
/// The mouse's other button answers as soon as it is pressed.
void OnOtherButton(Ui::Element& element, std::function<void()> run);

/// As many rows as there are things to show. Rows that stay are filled anew where they stand, under the pointer.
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

/// A line of a log that is as high as its box lets it be, the newest at the bottom. A line that doesn't fit isn't
/// shown.
struct LogLine : Line {
    explicit LogLine(Ui::Element& parent, std::string_view classes);
};

/// A name and its value, of the classes `kind`__label and `kind`__value.
struct Pair {
    Pair() = default;
    Pair(Ui::Element& parent, std::string_view classes, const std::string& kind);
    Pair(Ui::Element& parent, const std::string& kind) : Pair(parent, kind, kind) {}
    void Set(std::string label, std::string value);

    Ui::ElementPtr Root;
    LabelPtr Label, Value;
};

/// Three dots for a likely hit.
struct Pips {
    Pips() = default;
    explicit Pips(Ui::Element& parent);
    void Show(int count);

    Ui::ElementPtr Root;
};

/// How a ring or a bar is filled.
PortraitRing::Shares SharesOf(const auto& who)
{
    return PortraitRing::Fractions(who.Stamina, who.Health, who.StaminaMax + who.HealthMax);
}

/// A face in its ring, or a letter for a fighter without a face.
class Coin {
public:
    Coin() = default;
    /// The parts have the classes of `classes`, ending in __head and __letter.
    Coin(Ui::Element& parent, const std::string& classes, std::shared_ptr<IResourceProviderService> resources,
         std::string name = {});
    void Show(const PartyCoinModel& member);
    /// The acting fighter. A foe's ring is empty.
    void Show(const std::optional<HeroCardModel>& actor, RingVariant variant);
    void ShowRing(bool isShown) { ShowIf(*_ring, isShown); }

    Ui::ElementPtr Root;

private:
    void Show(int headId, std::string letter);

    std::shared_ptr<ArchiveImage> _head;
    LabelPtr _letter;
    Ui::ElementPtr _ring;
};

/// A picture of stone or parchment behind an element.
void SetArt(Ui::Element& element, EnhancedArt& art, const std::string& name);

/// Adds a picture of the old game, as large as the style sheet has it.
std::shared_ptr<ArchiveImage> AddImage(Ui::Element& parent, std::string_view classes,
                                       std::shared_ptr<IResourceProviderService> resources, std::string name = {});
inline constexpr const char* PackBag = "INVMISC.BMX#0";

/// On the stage of the old screens, where keys look for places.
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
