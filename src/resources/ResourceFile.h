#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Text.h"

/// A loose file of the content. It is read anew each time, and gives nothing when it cannot be read.
class IResourceFile {
public:
    virtual ~IResourceFile() = default;
    virtual Engine::Text ReadAllText() const = 0;
    virtual std::optional<std::string> ReadAllBytes() const = 0;
};

/// A file on the disk.
class ResourceFile final : public IResourceFile {
public:
    explicit ResourceFile(std::string path)
        : _path(std::move(path))
    {
    }

    Engine::Text ReadAllText() const override;
    std::optional<std::string> ReadAllBytes() const override;

private:
    std::string _path;
};

/// A file that is known by its address. Reading stands still until it is there, or until its time is up.
class ResourceWebRequest final : public IResourceFile {
public:
    static constexpr float TIME_OUT = 10.0f;

    explicit ResourceWebRequest(std::string url);

    Engine::Text ReadAllText() const override;
    std::optional<std::string> ReadAllBytes() const override;

private:
    std::string _url;
};
