/*
 * Checks what the resource caches and the persistent data path leave on disk. An archive is
 * unpacked only if its bytes have the stated MD5 hash, and that hash then serves as the cached
 * version. A failed update keeps the old files, a good one replaces them all, and names that lead
 * out of the cache are refused. The tests read the files back directly, and count log lines to see
 * that refusals are reported.
 */
#include <gtest/gtest.h>

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "foundation/utilities/MD5Helper.h"
#include "resources/PersistentDataPath.h"
#include "resources/ResourceFilesCache.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/foundation/TestLog.h"
#include "tools/content_builder/WriteContent.h"

using AssetBundles::ResourceFileType;

TEST(ArchivesCache, TrustsOnlyWhatHasItsHash)
{
    TestLog log;
    const TemporaryFolder folder;
    ArchivesCache cache(folder.Path + "/cache");
    const std::string zip = Zip({{"tips/en.txt", "Aim well"}});
    const std::string hash = MD5Helper::GetMd5Hash(zip);
    const std::string file = folder.Path + "/cache/texts/tips/en.txt";

    // Here the hash does not belong to the bytes. In the next call it does, but the bytes are no
    // archive. Each refusal logs one line.
    EXPECT_FALSE(cache.Add("texts", "0123", zip));
    EXPECT_FALSE(cache.Add("texts", MD5Helper::GetMd5Hash("no archive"), "no archive"));
    EXPECT_EQ(log.Lines.size(), 2u) << log.Text();
    EXPECT_FALSE(cache.IsVersionCached("texts", hash));

    ASSERT_TRUE(cache.Add("texts", hash, zip)) << log.Text();
    EXPECT_TRUE(cache.IsVersionCached("texts", hash));
    EXPECT_FALSE(cache.IsVersionCached("texts", hash + " "));
    EXPECT_EQ(Engine::ReadFile(file), "Aim well");

    // One archive is of another version, and the other cannot be unpacked, as a file is in a folder's way.
    const std::string broken = Zip({{"tips", "1"}, {"tips/en.txt", "2"}});
    EXPECT_FALSE(cache.Add("texts", "0123", zip));
    EXPECT_FALSE(cache.Add("texts", MD5Helper::GetMd5Hash(broken), broken));
    // Unpacked straight into the old folder, the broken archive would have put a file "tips" where
    // the folder of that name is.
    EXPECT_EQ(Engine::ReadFile(file), "Aim well") << "what was good stays";
    EXPECT_TRUE(cache.IsVersionCached("texts", hash));

    const std::string update = Zip({{"tips/zh.txt", "C"}});
    EXPECT_TRUE(cache.Add("texts", MD5Helper::GetMd5Hash(update), update)) << log.Text();
    EXPECT_FALSE(cache.IsVersionCached("texts", hash));
    // The update does not contain en.txt, so the old file must go: an update replaces the folder
    // and is not merged into it.
    EXPECT_FALSE(Engine::FileExists(file));
    cache.Delete("texts");
    EXPECT_FALSE(cache.IsVersionCached("texts", MD5Helper::GetMd5Hash(update)));
    EXPECT_FALSE(Engine::FolderExists(folder.Path + "/cache/texts"));
    EXPECT_FALSE(cache.IsVersionCached("texts", ""));
}

TEST(ArchivesCache, TouchesNothingOutsideOfItself)
{
    TestLog log;
    const TemporaryFolder folder;
    ArchivesCache cache(folder.Path + "/cache");
    // Two files show any damage: one is in the cache under another name, the other beside it.
    // Under the name ".." a Delete() would remove the settings, and an Add() would overwrite their
    // "2" with "3".
    ASSERT_TRUE(Engine::WriteFile(folder.Path + "/cache/kept/file", "1"));
    ASSERT_TRUE(Engine::WriteFile(folder.Path + "/settings", "2"));
    const std::string zip = Zip({{"settings", "3"}});
    // "a/../.." climbs out only after its first part. The length of 3 keeps the zero byte in the
    // last name, which a C string would cut down to "..".
    const std::string names[] = {"", ".", "..", "../cache", "a/../..", "/tmp", std::string("..\0", 3)};
    for (const std::string& name : names) {
        cache.Delete(name);
        EXPECT_FALSE(cache.Add(name, MD5Helper::GetMd5Hash(zip), zip)) << name;
    }
    EXPECT_EQ(Engine::ReadFile(folder.Path + "/cache/kept/file"), "1");
    EXPECT_EQ(Engine::ReadFile(folder.Path + "/settings"), "2");
    // Seven names with two refused calls each make 14 lines.
    EXPECT_EQ(log.Lines.size(), 14u);
}

TEST(ResourceFilesCache, KeepsArchivesOnly)
{
    try {
        ResourceFilesCache::Instance().DeleteItem("game", ResourceFileType::AssetBundle);
        // Reached only if DeleteItem() returns instead of throwing.
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "AssetBundle type is not supported");
    }
}

TEST(PersistentDataPath, TakesTheUsableFoldersOfAPhone)
{
    TestLog log;
    const TemporaryFolder folder;
    const std::string& own = Engine::Folders().Persistent;
    EXPECT_EQ(PersistentDataPath::FindPaths(folder.Path), std::vector{own}) << "no phone";

    // The device description is shared by all tests of the process, so it is put back at the end.
    const Engine::DeviceInfo before = Engine::Device();
    Engine::Device().Platform = Engine::Platform::Android;
    const std::string data = folder.Path + "/data/data/" + Engine::App().Identifier;
    ASSERT_TRUE(Engine::CreateFolder(data));
    // The test creates neither "files" nor "sdcard0", yet both are returned. The app's own folder
    // comes last.
    ASSERT_TRUE(Engine::CreateFolder(folder.Path + "/storage"));
    EXPECT_EQ(PersistentDataPath::FindPaths(folder.Path),
              (std::vector{data + "/files", folder.Path + "/storage/sdcard0", own}));
    EXPECT_TRUE(Engine::FilesIn(data + "/files").empty()) << "the trial is cleared away";
    Engine::Device() = before;
}

TEST(PersistentDataPath, SavesOverTheFileThatIsThere)
{
    ASSERT_TRUE(PersistentDataPath::SaveData("notes/one", "1"));
    ASSERT_TRUE(PersistentDataPath::SaveData("notes/one", "2"));
    // The second save must replace the content, not append to it, which would give "12".
    EXPECT_EQ(Engine::ReadFile(PersistentDataPath::GetPersistentFile("notes/one")), "2");
    EXPECT_TRUE(PersistentDataPath::GetPersistentFile("notes/two").IsAbsent());
}
