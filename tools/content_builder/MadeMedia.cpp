#include "tools/content_builder/MadeMedia.h"

#include "engine/device/Files.h"
#include "foundation/utilities/MD5Helper.h"

MadeMedia::MadeMedia(std::string folder, std::string maker)
    : _folder(std::move(folder))
    , _maker(std::move(maker))
{
}

MadeMedia MadeMedia::LeftIn(const std::string& folder)
{
    return {folder, Engine::ReadFile(folder + '/' + MAKER_FILE).value_or("")};
}

std::string MadeMedia::Make(const std::string& source, const std::function<std::string()>& make)
{
    if (_folder.empty())
        return make();
    const std::string path = _folder + '/' + MD5Helper::GetMd5Hash(_maker + source);
    _used.insert(path);
    if (std::optional<std::string> made = Engine::ReadFile(path))
        return *std::move(made);
    std::string made = make();
    Engine::WriteFile(path, made);
    return made;
}

void MadeMedia::Finish()
{
    const std::string makerFile = _folder + '/' + MAKER_FILE;
    for (const std::string& path : Engine::FilesIn(_folder))
        if (path != makerFile && !_used.contains(path))
            Engine::DeleteFile(path);
    // An unchanged file tells the build that there is nothing new.
    if (Engine::ReadFile(makerFile) != _maker)
        Engine::WriteFile(makerFile, _maker);
}
