/*
 * Searches the usual font folders of Linux, macOS and Windows for font files, once, and looks
 * names up in the sorted list that comes of it.
 */
#include "engine/ui/SystemFonts.h"

#include <algorithm>
#include <filesystem>

namespace Engine {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view FOLDERS[] = {"/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts",
                                        "/System/Library/Fonts", "C:/Windows/Fonts"};

std::vector<std::string> ListFonts()
{
    std::vector<std::string> paths;
    for (const std::string_view folder : FOLDERS) {
        // A folder that does not exist sets the fault, so its loop ends at once and the next
        // folder follows. An error further on ends that folder too, but the paths found so far
        // stay.
        std::error_code fault;
        for (fs::recursive_directory_iterator file(folder, fs::directory_options::skip_permission_denied, fault), end;
             !fault && file != end; file.increment(fault))
            if (const fs::path& path = file->path(); path.extension() == ".ttf" || path.extension() == ".otf")
                paths.push_back(path.string());
    }
    std::ranges::sort(paths);
    return paths;
}

} // namespace

const std::vector<std::string>& SystemFonts()
{
    static const std::vector<std::string> paths = ListFonts();
    return paths;
}

std::string FindSystemFont(std::string_view name)
{
    const auto& paths = SystemFonts();
    // When several folders hold a file of that name, the first path in sorted order wins.
    const auto found =
        std::ranges::find_if(paths, [&](const std::string& path) { return fs::path(path).stem() == name; });
    return found == paths.end() ? std::string() : *found;
}

} // namespace Engine
