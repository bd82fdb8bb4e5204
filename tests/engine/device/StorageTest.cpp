/*
 * Checks settings and files on a real disk, in a folder that the fixture deletes before and after
 * each test. Settings are written by one object and read by another, which stands for the next run
 * of the program. Other tests damage the file, make it unreadable or put a folder in its place,
 * and look at what is left on the disk. The fixture counts log lines, so tests can tell whether a
 * failure was reported and how often.
 */
#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/device/StoredSettings.h"

using namespace Engine;

namespace {

struct StorageTest : testing::Test {
    StorageTest()
    {
        // The sink holds a pointer to this fixture, so the destructor has to take it away again.
        Log::SetSink([this](const std::string&, const std::string&, LogType) { ++LogLines; });
        DeleteFolder(Folder);
    }
    ~StorageTest() override
    {
        Log::SetSink(nullptr);
        DeleteFolder(Folder);
    }

    const std::string Folder = testing::TempDir() + "storage_test";
    // Built from Folder, so it must stay below it. The folder "deep" does not exist at first, and
    // writing has to create it.
    const std::string Path = Folder + "/deep/settings";
    int LogLines = 0;
};

} // namespace

TEST_F(StorageTest, SettingsComeBackInTheNextRun)
{
    // Holds the characters that could break a format of lines and tabs, a backslash before an "n"
    // that must not come back as a line break, and a byte that is not UTF-8. It serves as both key
    // and value.
    const std::string odd = "tab\t, line\n, slash \\n, \xff and | \u4e2d";
    {
        // The block ends the object's life, which is when the settings reach the disk: just before
        // that the file does not exist yet.
        StoredSettings settings(Path);
        settings.SetInt("SESSION", INT32_MIN);
        settings.SetFloat("volume", 0.1f);
        settings.SetFloat("none", NAN);
        settings.SetText(odd, odd);
        settings.SetText("empty", "");
        settings.SetInt("gone", 1);
        settings.Delete("gone");
        EXPECT_EQ(settings.GetInt("SESSION"), INT32_MIN);
        EXPECT_FALSE(FileExists(Path));
    }
    struct stat status{};
    ASSERT_EQ(stat(Path.c_str(), &status), 0);
    // Only the owner may read and write the file.
    EXPECT_EQ(status.st_mode & 0777, 0600u);

    StoredSettings settings(Path);
    EXPECT_EQ(settings.GetInt("SESSION"), INT32_MIN);
    EXPECT_EQ(settings.GetFloat("volume"), 0.1f);
    EXPECT_TRUE(std::isnan(settings.GetFloat("none")));
    EXPECT_EQ(settings.GetText(odd), odd);
    EXPECT_TRUE(settings.Has("empty"));
    EXPECT_FALSE(settings.Has("gone"));
    // A value stored as another type counts as missing, so the fallback comes back.
    EXPECT_EQ(settings.GetInt("volume", 5), 5);
    EXPECT_EQ(settings.GetText("missing", "non"), "non");

    settings.DeleteAll();
    settings.Flush();
    EXPECT_FALSE(StoredSettings(Path).Has("SESSION"));
    EXPECT_EQ(LogLines, 0);
}

TEST_F(StorageTest, ADamagedFileIsKeptAsideAndReplaced)
{
    // The temporary object is destroyed at the end of this statement and thereby writes the file.
    StoredSettings(Path).SetInt("a", 1);
    const std::string whole = *ReadFile(Path);
    int damaged = 0;
    // A file cut in half, an empty one, stray bytes, and one whose form is right but whose number
    // is no number. The length of 2 is given because the text starts with a zero byte.
    for (const std::string& content : {whole.substr(0, whole.size() / 2), std::string(), std::string("\0\xff", 2),
                                       std::string("settings 1\nint\ta\tb\nend\n")}) {
        WriteFile(Path, content);
        StoredSettings settings(Path);
        EXPECT_FALSE(settings.Has("a"));
        // One more line per round also proves that the file written at the end of the round before
        // was read without complaint.
        EXPECT_EQ(LogLines, ++damaged);
        // The damaged content is kept byte for byte, and each round replaces what the last one put
        // aside.
        EXPECT_EQ(ReadFile(Path + ".damaged"), content);
        settings.SetInt("b", 2);
        EXPECT_TRUE(settings.Flush());
        EXPECT_EQ(StoredSettings(Path).GetInt("b"), 2);
    }
}

TEST_F(StorageTest, AFileThatCannotBeReadNowIsLeftAlone)
{
    // A link to itself exists, but no user may read it.
    ASSERT_TRUE(CreateFolder(Folder + "/deep"));
    std::filesystem::create_symlink("settings", Path);
    {
        StoredSettings settings(Path);
        EXPECT_EQ(LogLines, 1);
        // The settings still work in memory, but writing is refused, as it would replace content
        // that may only be out of reach for now.
        settings.SetInt("a", 1);
        EXPECT_EQ(settings.GetInt("a"), 1);
        EXPECT_FALSE(settings.Flush());
    }
    // The block's end has destroyed the settings, and that did not replace the link either.
    EXPECT_TRUE(std::filesystem::is_symlink(Path));
}

TEST_F(StorageTest, WhatKilledRunsLeftIsRemoved)
{
    // The number in such a name is that of the process that was writing. Linux never gives out one
    // this high, so the writer cannot be running.
    const std::string ofNobody = "." + std::to_string(INT32_MAX) + ".new";
    const std::string left[] = {Path + ofNobody, Folder + "/device_id" + ofNobody};
    // These must survive: a finished file, one whose process is alive, one without a number and
    // one whose number is negative.
    const std::string kept[] = {Path, Path + ".1.new" /* it runs */, Folder + "/notes.new", Folder + "/a.-7.new"};
    for (const std::string& file : left)
        ASSERT_TRUE(WriteFile(file, "a token"));
    for (const std::string& file : kept)
        ASSERT_TRUE(WriteFile(file, "a token"));
    RemoveUnfinished(Folder);
    for (const std::string& file : left)
        EXPECT_FALSE(FileExists(file)) << file;
    for (const std::string& file : kept)
        EXPECT_TRUE(FileExists(file)) << file;
}

TEST_F(StorageTest, FilesAreReplacedWholeOrNotAtAll)
{
    ASSERT_TRUE(WriteFile(Path, "old"));
    // The zero byte at the end shows that content is taken by its length: 200,000 + 1 bytes come
    // back.
    ASSERT_TRUE(WriteFile(Path, std::string(200'000, 'x') + '\0'));
    EXPECT_EQ(ReadFile(Path)->size(), 200'001u);
    // No half-written file may stay beside the finished one.
    EXPECT_EQ(FilesIn(Folder + "/deep"), std::vector<std::string>{Path});

    // A folder stands where the file should go.
    ASSERT_TRUE(CreateFolder(Folder + "/taken/inside"));
    EXPECT_FALSE(WriteFile(Folder + "/taken", "new"));
    EXPECT_EQ(LogLines, 1);
    // Only files are listed, not the folders "deep" and "taken", so an empty list means that the
    // failed write left nothing behind.
    EXPECT_TRUE(FilesIn(Folder).empty());
    EXPECT_FALSE(ReadFile(Folder + "/missing"));
}

TEST_F(StorageTest, TextFilesAreReadByTheirMark)
{
    // The same two letters without a mark and with the marks of UTF-8, UTF-16 with the low byte
    // first and UTF-16 with the high byte first. The last two contain zero bytes, so their length
    // of 6 is given.
    for (const std::string& content : {std::string("\u00e4b"), std::string("\xEF\xBB\xBF\u00e4b"),
                                       std::string("\xFF\xFE\xe4\0b\0", 6), std::string("\xFE\xFF\0\xe4\0b", 6)}) {
        WriteFile(Path, content);
        EXPECT_EQ(ReadTextFile(Path), "\u00e4b");
    }
}
