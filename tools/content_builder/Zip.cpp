#include <memory>
#include <stdexcept>

#include <zip.h>

#include "tools/content_builder/WriteContent.h"

namespace {

constexpr zip_uint16_t FIRST_DAY = 1 << 5 | 1; ///< This is 1 January 1980, the first day that an archive can tell.

} // namespace

std::string Zip(const Files& files)
{
    const auto check = [](bool isDone) {
        if (!isDone)
            throw std::runtime_error("Could not pack an archive");
    };
    zip_source_t* bytes = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    check(bytes);
    zip_source_keep(bytes); // The bytes outlive the archive, and are read below.
    const std::unique_ptr<zip_source_t, decltype(&zip_source_free)> owned(bytes, &zip_source_free);
    zip_t* archive = zip_open_from_source(bytes, ZIP_TRUNCATE, nullptr);
    check(archive);
    for (const auto& [path, file] : files) {
        zip_source_t* content = zip_source_buffer(archive, file.data(), file.size(), 0);
        const zip_int64_t index = zip_file_add(archive, path.c_str(), content, ZIP_FL_ENC_UTF_8);
        check(index >= 0);
        // The same files give the same bytes, whenever and wherever they are packed.
        zip_file_set_dostime(archive, static_cast<zip_uint64_t>(index), 0, FIRST_DAY, 0);
    }
    check(zip_close(archive) == 0);

    std::string zip;
    zip_stat_t status;
    check(zip_source_open(bytes) == 0 && zip_source_stat(bytes, &status) == 0);
    zip.resize(status.size);
    check(zip_source_read(bytes, zip.data(), zip.size()) == static_cast<zip_int64_t>(zip.size()));
    zip_source_close(bytes);
    return zip;
}
