/*
 * Packs a folder into a zip file and unpacks a zip held in memory over a folder, both through
 * libzip. Unpacking has two halves: ReadEntries checks and inflates the whole archive into memory,
 * and only after that does Decompress clear the folder and write the files. Packing registers
 * names and sources with an open archive, and zip_close does the real writing. Errors leave as
 * exceptions, while unique_ptr gives back the libzip handles.
 */
#include "foundation/utilities/Zipper.h"

#include <algorithm>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <vector>

#include <zip.h>

#include "engine/base/Format.h"
#include "engine/device/Files.h"

namespace fs = std::filesystem;

namespace Shared::Utilities {

namespace {

struct Entry {
    std::string Name;
    std::string Content;
};

/// Answers whether a name leaves the folder that it is joined to, on this system or on another.
bool LeadsOut(const std::string& name)
{
    // Backslashes and colons are refused because Windows reads them as separators and drive names.
    // Refusing empty names also lets Decompress call name.back().
    if (name.empty() || name.front() == '/' || name.find_first_of("\\:") != std::string::npos)
        return true;
    const fs::path path(name);
    // Whole parts of the path are compared, so "a/../b" is refused while "a..b" passes.
    return std::find(path.begin(), path.end(), "..") != path.end();
}

std::vector<Entry> ReadEntries(std::string_view zipBytes)
{
    if (zipBytes.empty()) // The library takes it for an archive without files.
        throw std::runtime_error("Could not read the archive: it is empty");
    zip_error_t error;
    zip_error_init(&error);
    // The 0 leaves the bytes with the caller, so zipBytes must outlive the archive that reads from
    // them.
    zip_source_t* source = zip_source_buffer_create(zipBytes.data(), zipBytes.size(), 0, &error);
    const std::unique_ptr<zip_t, decltype(&zip_discard)> archive(
        source ? zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, &error) : nullptr, &zip_discard);
    if (!archive) {
        const std::string reason = zip_error_strerror(&error);
        // An archive that opens takes over its source; after a failure the source is still ours to
        // free.
        zip_source_free(source);
        throw std::runtime_error("Could not read the archive: " + reason);
    }

    std::vector<Entry> entries;
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i) {
        const char* name = zip_get_name(archive.get(), static_cast<zip_uint64_t>(i), 0);
        Entry entry{name ? name : "", {}};
        if (LeadsOut(entry.Name))
            throw std::runtime_error(
                Engine::Format("The archive names a place outside of its folder: {0}", entry.Name));

        // Declared after the archive, so each file is closed before the archive is discarded.
        const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(
            zip_fopen_index(archive.get(), static_cast<zip_uint64_t>(i), 0), &zip_fclose);
        char part[1 << 16];
        // Starting at -1 makes a file that cannot be opened end in the same error as a failed
        // read; zip_fread gives 0 at the end and -1 on an error.
        zip_int64_t length = file ? 0 : -1;
        while (file && (length = zip_fread(file.get(), part, sizeof part)) > 0)
            entry.Content.append(part, static_cast<size_t>(length));
        if (length < 0)
            throw std::runtime_error(Engine::Format("The archive is damaged at {0}", entry.Name));
        entries.push_back(std::move(entry));
    }
    return entries;
}

} // namespace

void Zipper::Compress(const std::string& folderToCompress, const std::string& archiveName)
{
    int openError = 0;
    std::unique_ptr<zip_t, decltype(&zip_discard)> archive(
        zip_open(archiveName.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &openError), &zip_discard);
    // The reason comes from the archive's latest error, so check must directly follow the call
    // that it judges.
    const auto check = [&](bool isDone) {
        if (!isDone)
            throw std::runtime_error(Engine::Format("Could not write the archive {0}: {1}", archiveName,
                                                    archive ? zip_strerror(archive.get()) : "it cannot be opened"));
    };
    check(archive != nullptr);

    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folderToCompress)) {
        // Zip names are relative and use forward slashes on every system.
        const std::string name = fs::relative(entry.path(), folderToCompress).generic_string();
        if (entry.is_directory()) {
            check(zip_dir_add(archive.get(), name.c_str(), ZIP_FL_ENC_UTF_8) >= 0);
            continue;
        }
        // Offset 0 and length -1 take the whole file. It is read during zip_close, so it must
        // still exist then.
        zip_source_t* source = zip_source_file(archive.get(), entry.path().c_str(), 0, -1);
        const bool isAdded = source && zip_file_add(archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0;
        if (!isAdded)
            zip_source_free(source);
        check(isAdded);
    }
    // When closing fails the archive stays allocated, and the unique_ptr discards it as the
    // exception passes.
    check(zip_close(archive.get()) == 0);
    archive.release(); // Closing has freed the archive.
}

void Zipper::Decompress(std::string_view zip, const std::string& folderPath)
{
    const std::vector<Entry> entries = ReadEntries(zip);
    if (!Engine::FolderExists(folderPath))
        throw std::runtime_error(Engine::Format("There is no folder {0}", folderPath));
    fs::remove_all(folderPath);
    fs::create_directories(folderPath);
    for (const auto& [name, content] : entries) {
        const std::string path = folderPath + "/" + name;
        // A trailing slash marks a folder entry, as zip_dir_add writes it.
        if (name.back() == '/')
            fs::create_directories(path);
        else if (!Engine::WriteFile(path, content))
            throw std::runtime_error(Engine::Format("Could not write {0}", path));
    }
}

} // namespace Shared::Utilities
