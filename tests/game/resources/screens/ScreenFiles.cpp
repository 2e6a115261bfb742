#include "game/resources/screens/ScreenFiles.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// The made-up game, as if its makers had named the screens in another way: REQ_SMP4.DAT is called REQ_X4.DAT.
class OtherNames final : public IResourceProvider {
public:
    Kind ResourceType() const override { return Kind::General; }
    bool CanProvideResource(std::string_view id) const override
    {
        return id.find("_SMP") == id.npos && id != "CONTENTS.SCX" && _files->CanProvideResource(Own(id));
    }
    Stream GetResourceStream(std::string_view id) const override { return _files->GetResourceStream(Own(id)); }
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type) const override
    {
        std::map<std::string, ArchiveLocation> renamed;
        for (const auto& [name, place] : _files->GetDictionary(type))
            renamed[Replaced(name, "_SMP", "_X")] = place;
        return renamed;
    }
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view id) const override
    {
        if (id == "REQ_TELE.DAT")
            throw Errors::InvalidData("It is damaged.");
        return _files->GetResource(record, Own(id));
    }

private:
    static std::string Replaced(std::string_view name, std::string_view from, std::string_view to)
    {
        std::string renamed(name);
        if (const std::size_t at = renamed.find(from); at != renamed.npos)
            renamed.replace(at, from.size(), to);
        return renamed;
    }
    static std::string Own(std::string_view id) { return Replaced(id, "_X", "_SMP"); }

    std::shared_ptr<IResourceProvider> _files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
};

TEST(ScreenFiles, AreFoundByTheirButtons)
{
    const auto named = FindScreenFiles(*ResourceProviderFactory::CreateResourceProvider(SampleGame()));
    EXPECT_EQ(ToText(named.at("SaveGameMenu")), "ScreenFiles { Template = REQ_SMP4.DAT, Labels = LBL_SMP4.DAT, Form = "
                                                "IN_SMP1.DAT, Background = OPTIONS0.SCX }");
    EXPECT_EQ(named.at("CampMenu").Labels, "");

    const auto found = FindScreenFiles(OtherNames());
    ASSERT_EQ(found.size(), named.size());
    for (const auto& [screen, files] : named) {
        std::string expected = files.Template;
        if (const std::size_t at = expected.find("_SMP"); at != expected.npos)
            expected.replace(at, 4, "_X");
        EXPECT_EQ(found.at(screen).Template, expected) << screen;
    }
    EXPECT_EQ(found.at("ContentsMenu").Background, "OPTIONS0.SCX") << "this copy lacks its own";
    EXPECT_EQ(found.at("SaveGameMenu").Labels, "LBL_X4.DAT");
    EXPECT_EQ(found.at("SaveGameMenu").Form, "IN_X1.DAT");
}

} // namespace
