/*
 * Tries out the helpers for hashes, paths, files, XML, archives, child processes, parsing and the
 * mapping of values. Each test stands alone, calls the helpers directly and compares what they
 * return, or the type of what they throw: std::invalid_argument for bad arguments or text,
 * std::runtime_error for a bad archive. Tests that write files do so in a temporary folder that
 * goes away with them. The test of processes needs a Unix shell named sh.
 */
#include <algorithm>
#include <filesystem>
#include <map>
#include <stdexcept>

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "foundation/unused/ExternalProcessManager.h"
#include "foundation/unused/FileUtilities.h"
#include "foundation/unused/SerializableDictionary.h"
#include "foundation/unused/TypeExtensions.h"
#include "foundation/unused/XMLManager.h"
#include "foundation/utilities/Extensions.h"
#include "foundation/utilities/MD5Helper.h"
#include "foundation/utilities/MathExtensions.h"
#include "foundation/utilities/Zipper.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"

using MathExtensions::MathExtensionMethods;
using Shared::Utilities::Zipper;
using Utilities::DataWriter;

TEST(MD5Helper, GivesLowerCaseDigits)
{
    EXPECT_EQ(MD5Helper::GetMd5Hash("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // The two bytes C3 A9 are one character in UTF-8 and become one question mark, so the text is
    // replaced by character, not by byte, before it is hashed.
    EXPECT_EQ(MD5Helper::GetMd5HashOfText("a\xC3\xA9"), MD5Helper::GetMd5Hash("a?"));
}

TEST(FileUtilities, CutsAndJoinsPaths)
{
    // A separator of either kind at the end of the first part is taken over as a single slash. An
    // empty first part is refused, as the result would otherwise point to another place.
    EXPECT_EQ(FileUtilities::CombinePathes("a\\", "b"), "a/b");
    EXPECT_EQ(FileUtilities::CombinePathes("a/", "b"), "a/b");
    EXPECT_EQ(FileUtilities::CombinePathes("a", "b"), "a/b");
    EXPECT_THROW(FileUtilities::CombinePathes("", "b"), std::invalid_argument);
    // The way up to Resources and the extension are cut together. A path outside Resources comes
    // back whole, with its extension.
    EXPECT_EQ(FileUtilities::ConvertPathToResourceRelated("Assets/Resources/Sounds/Hit.wav"), "Sounds/Hit");
    EXPECT_EQ(FileUtilities::ConvertPathToResourceRelated("Assets/Sounds/Hit.wav"), "Assets/Sounds/Hit.wav");
    EXPECT_EQ(FileUtilities::GetInnerPath("/x/y/z.txt", "/x/y"), "z.txt");
    // A file outside the given folder is an error and is not answered with its full path.
    EXPECT_THROW(FileUtilities::GetInnerPath("/x/y/z.txt", "/q"), std::invalid_argument);
    EXPECT_EQ(FileUtilities::GetFileNamesWithoutMetaFiles({"a.txt", "a.txt.meta"}), std::vector<std::string>{"a.txt"});
    EXPECT_EQ(FileUtilities::AssetsRoot::StripAssets("Assets/a.txt"), "a.txt");
}

TEST(FileUtilities, CopiesAndMeasuresFiles)
{
    TestLog log;
    const TemporaryFolder folder;
    // The folder does not exist yet, so writing has to create the folders on its way.
    DataWriter::WriteTextInFile("abc", folder.Path + "/from/a.txt");
    DataWriter::WriteTextInFile("", folder.Path + "/from/inner/b.xml");
    FileUtilities::CopyAllFilesFromDirectories(folder.Path + "/from", folder.Path + "/to");
    EXPECT_EQ(FileUtilities::GetAllFileNamesFromDirectory(folder.Path + "/to"), std::vector<std::string>{"a.txt"});
    EXPECT_TRUE(FileUtilities::GetAllFileNamesFromDirectory(folder.Path + "/to", "*.xml").empty());
    EXPECT_EQ(FileUtilities::GetFileSize(folder.Path + "/to/a.txt"), 3);
    // The file of the inner folder is not laid beside a.txt. Its source is empty, so the -1 of a
    // missing file could not be mistaken for the 0 of a copied one.
    EXPECT_EQ(FileUtilities::GetFileSize(folder.Path + "/to/b.xml"), -1);
    EXPECT_EQ(FileUtilities::ComputeHash(folder.Path + "/to/a.txt"), MD5Helper::GetMd5Hash("abc"));
    // 0xBA is the first byte of the SHA-256 of "abc", a known test value.
    EXPECT_EQ(FileUtilities::GetFileSha256(folder.Path + "/to/a.txt")->front(), 0xBA);

    FileUtilities::CreateDirectory(folder.Path + "/new/inner");
    EXPECT_EQ(log.Lines.back().Text, "Creating directory " + folder.Path + "/new/inner");
    EXPECT_TRUE(FileUtilities::IsDirectoryExist(folder.Path + "/new/inner"));
}

TEST(XMLManager, KeepsValuesByName)
{
    TestLog log;
    const TemporaryFolder folder;
    const std::string path = folder.Path + "/data.xml";
    // The nested entry is written as an element of its own, but reading gives just the text found
    // inside "b". The name "c" is in the file and not in the loaded dictionary.
    XMLManager::SaveDataToXML(path, {{"a", "1"}, {"b", XMLManager::Dictionary{{"c", "2"}}}});
    const XMLManager::Dictionary read = XMLManager::LoadXMLData(path);
    ASSERT_EQ(read.size(), 2u);
    EXPECT_EQ(read.Find("a")->Text, "1");
    EXPECT_EQ(read.Find("b")->Text, "2");
    EXPECT_NE(XMLManager::loadLocalFile(path).Str().find("<c>2</c>"), std::string::npos);
    // An empty path is answered with an absent dictionary, not with an exception.
    EXPECT_TRUE(XMLManager::LoadXMLData("").IsAbsent());

    // None of these keys is accepted as the name of an element. They sit one level down, so the
    // check has to reach nested dictionaries, and the file must still hold its two old entries
    // after each refusal.
    for (const char* key : {"", "a b", "1", "a<", "x:a", "<a/>"}) {
        EXPECT_THROW(XMLManager::SaveDataToXML(path, {{"b", XMLManager::Dictionary{{key, "2"}}}}),
                     std::invalid_argument);
        EXPECT_EQ(XMLManager::LoadXMLData(path).size(), 2u) << key;
    }

    // Values are found by name, so a second element of the same name has no place and is refused.
    DataWriter::WriteTextInFile("<Root><a/><a/></Root>", path);
    EXPECT_THROW(XMLManager::LoadXMLData(path), std::invalid_argument);
}

TEST(SerializableDictionary, ComesBackFromXml)
{
    pugi::xml_document document;
    SerializableDictionary<int32_t, Engine::Text> written;
    written.Set(7, "seven");
    written.Set(3, "three");
    pugi::xml_node element = document.append_child("dictionary");
    written.WriteXml(element);
    // The first item is 7 though 3 is smaller: entries are written in the order in which they were
    // set.
    EXPECT_STREQ(element.first_child().child("key").child("int").text().get(), "7");

    SerializableDictionary<int32_t, Engine::Text> read;
    read.ReadXml(element);
    EXPECT_EQ(read, written);
    // Reading adds to what the dictionary holds and does not empty it first, so the same keys
    // collide.
    EXPECT_THROW(read.ReadXml(element), std::invalid_argument) << "each key is there already";
    element.first_child().remove_child("value");
    // A fresh dictionary is used, so that the exception can come from the missing value alone and
    // not from a repeated key.
    EXPECT_THROW((SerializableDictionary<int32_t, Engine::Text>().ReadXml(element)), std::invalid_argument);
}

TEST(Zipper, RestoresAFolderWithItsFolders)
{
    const TemporaryFolder folder;
    const std::string archive = folder.Path + "/a.zip";
    Engine::WriteFile(folder.Path + "/from/a.txt", "a");
    Engine::WriteFile(folder.Path + "/from/inner/b.txt", "b");
    // This file is in the way on purpose: unpacking replaces the folder and does not mix old files
    // with new ones.
    Engine::WriteFile(folder.Path + "/to/old.txt", "old");
    Zipper::Compress(folder.Path + "/from", archive);
    Zipper::Decompress(*Engine::ReadFile(archive), folder.Path + "/to");
    EXPECT_EQ(Engine::ReadFile(folder.Path + "/to/inner/b.txt"), "b");
    EXPECT_FALSE(Engine::FileExists(folder.Path + "/to/old.txt"));
}

TEST(Zipper, LeavesTheFolderAloneWhenTheArchiveIsBad)
{
    const TemporaryFolder folder;
    const std::string archive = folder.Path + "/a.zip";
    // The prefix "xx_" is as long as "../", so it can be exchanged within the finished archive
    // without moving any offset or changing a stored length.
    Engine::WriteFile(folder.Path + "/from/xx_evil.txt", "a");
    Engine::WriteFile(folder.Path + "/to/old.txt", "old");
    Zipper::Compress(folder.Path + "/from", archive);
    const std::string good = *Engine::ReadFile(archive);

    std::string leadingOut = good;
    // An archive holds a file's name more than once, in the entry and in the directory at the end,
    // so every occurrence is replaced. The name then reads "../evil.txt" and points beside the
    // target folder.
    for (size_t place = 0; (place = leadingOut.find("xx_", place)) != std::string::npos;)
        leadingOut.replace(place, 3, "../");
    // An entry that leads out of the folder, half an archive and no data at all must each be
    // refused with the old file still in place, so the target may not be cleared before the
    // archive has proved readable.
    for (const std::string& bad : {leadingOut, good.substr(0, good.size() / 2), std::string()}) {
        EXPECT_THROW(Zipper::Decompress(bad, folder.Path + "/to"), std::runtime_error);
        EXPECT_EQ(Engine::ReadFile(folder.Path + "/to/old.txt"), "old");
    }
    EXPECT_FALSE(Engine::FileExists(folder.Path + "/evil.txt"));
}

TEST(ExternalProcessManager, HandsArgumentsOverAsTheyAre)
{
    std::vector<std::string> lines, errors;
    const TemporaryFolder folder;
    // The handler keeps a reference to the list, so the list has to live until the process has
    // run.
    const auto keepIn = [](std::vector<std::string>& list) {
        return [&list](const std::string& line) { list.push_back(line); };
    };
    // The "sh" after the script becomes $0 and the last argument $1. It must come out with its
    // space, semicolon and dollar sign untouched, which shows that no other shell reads it on the
    // way.
    const int code = ExternalProcessManager("sh")
                         .AddArguments({"-c", "echo \"$1\"; pwd; echo bad >&2; exit 3", "sh", "a b; $HOME"})
                         .SetWorkingDirectory(folder.Path)
                         .RedirectOutputHandler(keepIn(lines))
                         .RedirectErrorHandler(keepIn(errors))
                         .Create()
                         .Run();
    EXPECT_EQ(code, 3);
    // The path is made canonical because the temporary folder may be reached through a link, while
    // pwd prints the real place.
    EXPECT_EQ(lines, (std::vector<std::string>{"a b; $HOME", std::filesystem::canonical(folder.Path)}));
    EXPECT_EQ(errors, std::vector<std::string>{"bad"});
    // A missing folder is refused as soon as it is set, before anything runs.
    EXPECT_THROW(ExternalProcessManager("sh").SetWorkingDirectory(folder.Path + "/none"), std::invalid_argument);

    std::string path;
    EXPECT_TRUE(ToolUtils::TryGetTool("sh", path));
    EXPECT_TRUE(path.ends_with("/sh"));
    // An unknown tool is an ordinary answer, false, whereas a name with characters of shell syntax
    // is an error.
    EXPECT_FALSE(ToolUtils::TryGetTool("no-such-tool", path));
    EXPECT_THROW(ToolUtils::TryGetTool("sh; reboot", path), std::invalid_argument);
}

TEST(Extensions, ReadColoursAndTypes)
{
    // Without a fourth number the colour is opaque. One number, five numbers or a word are refused
    // below.
    EXPECT_EQ(ColorExtensions::ParseColor("1,0.5,0"), (Engine::Color{1.0f, 0.5f, 0.0f, 1.0f}));
    EXPECT_EQ(ColorExtensions::ParseColor("1,1,1,0.25"), (Engine::Color{1.0f, 1.0f, 1.0f, 0.25f}));
    for (const char* bad : {"", "1,x", "1,1,1,1,1"})
        EXPECT_THROW(ColorExtensions::ParseColor(bad), std::invalid_argument) << bad;

    // The type is derived from a vector and is not one itself, so the check has to look at base
    // classes.
    struct Numbers : std::vector<int> { };
    EXPECT_TRUE((TypeExtensions::IsAssignableToGeneric<Numbers, std::vector>()));
    EXPECT_FALSE((TypeExtensions::IsAssignableToGeneric<Numbers, std::map>()));
    const int array[] = {1, 2};
    EXPECT_EQ(Utilities::Extentions::ArrayToList<long>(array), (std::vector<long>{1, 2}));
}

TEST(MathExtensions, MapValues)
{
    // 5 is half way from 0 to 10 and gives 150. Values outside are held at the border: -3 gives
    // 100, not 70.
    EXPECT_EQ(MathExtensionMethods::MapValue(5, 0, 10, 100, 200), 150.0f);
    EXPECT_EQ(MathExtensionMethods::MapValue(-3, 0, 10, 100, 200), 100.0f);
    const float sources[] = {0.0f, 10.0f, 20.0f};
    const float targets[] = {0.0f, 100.0f, 400.0f};
    // 15 lies half way between the second and third source, so the result is half way from 100 to
    // 400. Beyond the last source the last target holds.
    EXPECT_EQ(MathExtensionMethods::MapValue(15.0f, sources, targets), 250.0f);
    EXPECT_EQ(MathExtensionMethods::MapValue(25.0f, sources, targets), 400.0f);
    // With three sources and two targets no mapping is possible, and the value comes back as it
    // was.
    EXPECT_EQ(MathExtensionMethods::MapValue(25.0f, sources, std::span(targets).first(2)), 25.0f);
}

TEST(MathExtensions, ReadVectors)
{
    EXPECT_EQ(MathExtensionMethods::ToVector3("( 1.5, 2 ,3 )"), Engine::Vector3(1.5f, 2.0f, 3.0f));
    for (const char* bad : {"", "(1, 2)", "(1, x, 2)"})
        EXPECT_THROW(MathExtensionMethods::ToVector3(bad), std::invalid_argument) << bad;
}
