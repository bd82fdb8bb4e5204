#include "tools/content_builder/MakeMedia.h"

#include <cmath>
#include <cstring>
#include <numbers>
#include <random>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/scene/Json.h"
#include "engine/scene/ObjectFile.h"
#include "engine/view/Painting.h"
#include "engine/view/Picture.h"

using Engine::Json;

namespace {

constexpr uint32_t SAMPLE_RATE = 24'000;

template <class Number>
void Append(std::string& bytes, Number number)
{
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

/// A WAV file of one channel with 16 bits a sample.
std::string MakeWave(const std::string& samples)
{
    std::string file = "RIFF";
    Append<uint32_t>(file, static_cast<uint32_t>(36 + samples.size()));
    file += "WAVEfmt ";
    Append<uint32_t>(file, 16);
    Append<uint16_t>(file, 1); // plain samples
    Append<uint16_t>(file, 1);
    Append<uint32_t>(file, SAMPLE_RATE);
    Append<uint32_t>(file, SAMPLE_RATE * 2);
    Append<uint16_t>(file, 2);
    Append<uint16_t>(file, 16);
    file += "data";
    Append<uint32_t>(file, static_cast<uint32_t>(samples.size()));
    return file + samples;
}

std::string MakeSound(const Json& tones)
{
    std::string samples;
    std::minstd_rand random;
    for (const Json& tone : tones) {
        const double hertz = tone.at(0);
        const double seconds = tone.at(1);
        const auto count = static_cast<uint32_t>(seconds * SAMPLE_RATE);
        for (uint32_t i = 0; i < count; ++i) {
            const double wave = hertz > 0.0 ? std::sin(2.0 * std::numbers::pi * hertz * i / SAMPLE_RATE)
                                            : static_cast<double>(random()) / (random.max() / 2.0) - 1.0;
            const double fading = 1.0 - static_cast<double>(i) / count;
            Append<int16_t>(samples, static_cast<int16_t>(wave * fading * 12'000.0));
        }
    }
    return MakeWave(samples);
}

std::string MakePicture(const std::string& path, const std::string& file)
{
    const auto painting = std::dynamic_pointer_cast<Engine::Painting>(
        Engine::ReadAsset(file, path, Engine::AssetClassOf<Engine::Painting>()));
    if (!painting)
        throw std::runtime_error(Engine::Format("{0} is no picture", path));
    return Engine::EncodePicture(*painting);
}

/// Wood and marble take a second to paint, a picture of them next to nothing to read.
void PaintAhead(Files& files)
{
    Files pictures;
    for (auto& [path, file] : files) {
        if (!file.starts_with('{') || file.find("\"Painting\"") == std::string::npos)
            continue;
        Json about = WithFile(path, [&] { return Engine::ReadJson(file).Root; });
        if (about.value("Class", "") != "Painting")
            continue; // it only names one
        const std::string painted = path + "Painted";
        pictures[painted] = MakePicture(path, file);
        about.erase("Parts");
        about["Painted"] = painted;
        file = about.dump();
    }
    files.merge(pictures);
}

} // namespace

void MakeMedia(ContentSource& source)
{
    for (Files* files : {&source.BuiltIn, &source.Packaged}) {
        for (auto& [path, file] : *files) {
            if (!file.starts_with('{'))
                continue;
            if (path.ends_with(".png") || path.ends_with(".jpg"))
                file = MakePicture(path, file);
            else if (file.find("\"Tones\"") != std::string::npos)
                file = WithFile(path, [&] { return MakeSound(Engine::ReadJson(file).Root.at("Tones")); });
        }
        PaintAhead(*files);
    }
}
