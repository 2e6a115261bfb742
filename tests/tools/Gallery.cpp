/*
 * Checks that the gallery shows each style property with a value other than its default and each
 * listed kind of element, and that its looks change when timers run but not when the panel is
 * merely updated again.
 */
#include "tools/dev/Gallery.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;
using Tools::OpenGallery;

TEST(UiGallery, ShowsEveryPropertyAndKind)
{
    Panel panel;
    const ElementPtr gallery = OpenGallery(panel);
    const ResolvedStyle initial;
// The included list expands this once for each of its properties, so a property added there fails
// here until some element of the gallery sets it.
#define PROPERTY(Accessor, field, name, ...)                                                                           \
    EXPECT_FALSE(gallery->FindAll([&](const Element& e) { return !(e.Resolved().field == initial.field); }).empty())   \
        << name;
#include "engine/ui/style/StyleProperties.def"
    for (const std::string_view kind : {"Element", "Label", "Button", "Slider", "ScrollView"})
        EXPECT_FALSE(gallery->FindAll([&](const Element& e) { return e.Kind() == kind; }).empty()) << kind;
}

TEST(UiGallery, IsAlive)
{
    Panel panel;
    const ElementPtr gallery = OpenGallery(panel);
    panel.Update();
    const auto before = panel.Looks();
    panel.Update();
    EXPECT_EQ(panel.Looks(), before);
    panel.RunTimers(0.1); // the dial's needle
    panel.Update();
    EXPECT_NE(panel.Looks(), before);
}
