/*
 * Packs files into bytes, writes them to a temporary folder and opens them again, to check that
 * intact packages give back their content and damaged ones do no harm. The first test covers
 * hashes and lookups, the second cuts the file at every length and then changes single bytes.
 */
#include "resources/Package.h"

#include <random>

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "foundation/utilities/MD5Helper.h"
#include "tests/foundation/TemporaryFolder.h"

TEST(Package, GivesBackItsFiles)
{
    const TemporaryFolder folder;
    const std::string file = folder.Path + "/package";
    // The explicit length keeps the zero byte, since a plain literal would end at it and give an
    // empty file.
    const std::string bytes = Package::Pack({{"Assets/a.txt", "first"}, {"Assets/b.txt", std::string("\0x", 2)}});
    ASSERT_TRUE(Engine::WriteFile(file, bytes));
    const auto package = Package::Open(file, MD5Helper::GetMd5Hash(bytes));
    ASSERT_TRUE(package);
    EXPECT_EQ(package->Read("Assets/a.txt"), "first");
    EXPECT_EQ(package->Read("Assets/b.txt"), std::string_view("\0x", 2));
    EXPECT_EQ(package->Read("assets/a.txt"), std::nullopt);
    EXPECT_FALSE(Package::Open(file, MD5Helper::GetMd5Hash("another")));
    EXPECT_FALSE(Package::Open(folder.Path + "/none"));
}

TEST(Package, RefusesDamagedFiles)
{
    const TemporaryFolder folder;
    const std::string file = folder.Path + "/package";
    const std::string bytes = Package::Pack({{"Assets/a.txt", "first"}, {"Assets/b.txt", "second"}});
    for (size_t length = 0; length < bytes.size(); ++length) {
        ASSERT_TRUE(Engine::WriteFile(file, bytes.substr(0, length)));
        EXPECT_FALSE(Package::Open(file)) << length;
    }
    // Changed bytes may leave a readable package, but never one that reads beyond its end.
    std::mt19937 random(1);
    for (int i = 0; i < 300; ++i) {
        std::string damaged = bytes;
        damaged[random() % damaged.size()] = static_cast<char>(random());
        ASSERT_TRUE(Engine::WriteFile(file, damaged));
        const auto package = Package::Open(file);
        // Stays 0 when the package doesn't open. For the intact files the sum would be 12 + 5 + 8
        // and 12 + 6 + 8, which is 51.
        size_t length = 0;
        if (package)
            for (const auto& [path, content] : package->Files())
                length += path.size() + content.size() + 8;
        EXPECT_LE(length, damaged.size());
    }
}
