#pragma once

#include "game/records/DesignFrame.hpp"
#include "game/records/IResource.hpp"
#include "game/records/screens/InventoryLayout.hpp"
#include "game/records/sounds/SoundIds.hpp"

namespace Quillmere {

/// The kind of an element. Files may hold other numbers.
enum class ElementType {
    ClickArea,  // invisible
    InputField, // the screen's InputForm says more about it
    FilePicker,
    ImageButton,
    Toggle,
    TextLink,
    TextButton,
    StatefulIcon,
    CompassWindow = 4096, // marks the place of the compass
};
BOOST_DESCRIBE_ENUM(ElementType, ClickArea, InputField, FilePicker, ImageButton, Toggle, TextLink, TextButton,
                    StatefulIcon, CompassWindow)

/// A button or another place of a screen.
struct UiElement {
    static constexpr std::string_view IconFileEven = "BICONS1.BMX";
    static constexpr std::string_view IconFileOdd = "BICONS2.BMX";
    static constexpr int IconBumpThreshold = 50;
    static constexpr int DefaultClickSoundId = SoundIds::Press;
    static constexpr int BlankStone = 50; // the icon without a picture

    Quillmere::ElementType ElementType{};
    int ActionId = 0;     // what a click tells the screen; also the scan code of its key, below 0: no key
    bool Visible = false; // an invisible button can still be clicked, an invisible toggle can't
    int Disabled = 0;     // 0 when it can be used
    int State = 0;
    int XPosition = 0; // from the corner of the screen's panel, in pixels of 1600 x 1200
    int YPosition = 0;
    int Width = 0;
    int Height = 0;
    std::int16_t Field13Offset = 0; // where the three texts lie in the file; below 0: no text
    std::int16_t LabelOffset = 0;
    std::int16_t LabelAltOffset = 0;
    int IconBase = 0; // for IconKeyForCombined; the next icon shows the button pressed
    int Cursor = 0;
    int SoundFlags = 0; // 1: silent when pressed, 2: silent when released
    int ClickSound = 0; // 0 for DefaultClickSoundId
    std::optional<std::string> Label;
    std::optional<std::string> LabelAlt;
    std::optional<std::string> Field13;
    LayoutHint Layout;

    std::optional<int> PressSound() const;
    std::optional<int> ReleaseSound() const;
    int EffectiveSound() const { return ClickSound == 0 ? DefaultClickSoundId : ClickSound; }

    /// 6 gives "BICONS1.BMX#3", and 7 gives "BICONS2.BMX#3". To a number above 50, one is added first.
    static std::string IconKeyForCombined(int combined);

    bool operator==(const UiElement&) const = default;
};
BOOST_DESCRIBE_STRUCT(UiElement, (),
                      (ElementType, ActionId, Visible, Disabled, State, XPosition, YPosition, Width, Height,
                       Field13Offset, LabelOffset, LabelAltOffset, IconBase, Cursor, SoundFlags, ClickSound, Label,
                       LabelAlt, Field13, Layout))

enum class Colorset { Plain = 0, EditorA = 4, EditorB = 7, Overlay = 32, Picker = 144, Menu = 169 };
BOOST_DESCRIBE_ENUM(Colorset, Plain, EditorA, EditorB, Overlay, Picker, Menu)

enum class UserInterfaceType {
    Menu,
    Overlay,
    InteractiveScreen, // has keys of its own
};
BOOST_DESCRIBE_ENUM(UserInterfaceType, Menu, Overlay, InteractiveScreen)

/// REQ_*.DAT: a screen's panel, and what can be clicked on it.
struct UserInterface {
    static constexpr ResourceType Type = ResourceType::REQ;
    static constexpr int CompassWindowActionId = 1000;

    int XPosition = 0;
    int YPosition = 0;
    Quillmere::UserInterfaceType UserInterfaceType{};
    bool IsModal = false;
    int Width = 0;
    int Height = 0;
    int XOffset = 0;
    int YOffset = 0;
    Quillmere::Colorset Colorset{};
    std::vector<UiElement> MenuEntries; // several may have the same ActionId
    DesignFrame Frame;
    std::optional<InventoryLayout> Inventory; // only on the inventory screen
    std::string Id;
    std::optional<std::string> Title;

    bool operator==(const UserInterface&) const = default;
};
BOOST_DESCRIBE_STRUCT(UserInterface, (),
                      (XPosition, YPosition, UserInterfaceType, IsModal, Width, Height, XOffset, YOffset, Colorset,
                       MenuEntries, Frame, Inventory, Id, Title))

extern template const TypeInfo& TypeOf<UserInterface>();

} // namespace Quillmere
