#include "tools/content_builder/MakeMedia.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numbers>
#include <random>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "engine/picture/PackedPicture.h"
#include "engine/picture/Texture.h"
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

/// Makes a WAV file of one channel with 16 bits a sample.
std::string MakeWave(const std::string& samples)
{
    std::string file = "RIFF";
    Append<uint32_t>(file, static_cast<uint32_t>(36 + samples.size()));
    file += "WAVEfmt ";
    Append<uint32_t>(file, 16);
    Append<uint16_t>(file, 1); // The number stands for plain samples.
    Append<uint16_t>(file, 1);
    Append<uint32_t>(file, SAMPLE_RATE);
    Append<uint32_t>(file, SAMPLE_RATE * 2);
    Append<uint16_t>(file, 2);
    Append<uint16_t>(file, 16);
    file += "data";
    Append<uint32_t>(file, static_cast<uint32_t>(samples.size()));
    return file + samples;
}

/// Gives the sound of a struck bar, whose overtones die away sooner than its own tone.
double Struck(double hertz, double seconds, double rings)
{
    constexpr std::pair<double, double> OVERTONES[] = {{1.0, 0.7}, {2.0, 0.22}, {4.0, 0.12}};
    double sum = 0.0;
    for (const auto& [times, share] : OVERTONES)
        sum += share * std::sin(2.0 * std::numbers::pi * hertz * times * seconds)
            * std::exp(-5.0 * std::sqrt(times) * seconds / rings);
    return sum;
}

/// Mixes the tones of a sound, which ring on into each other.
class Mix final {
public:
    /// Reads the tones. In a sound that goes on for ever, a tone that rings beyond the end is heard at the beginning.
    Mix(const Json& about)
        : _loops(about.value("Loops", false))
        , _transposed(about.value("Transposed", 1.0))
        , _loudness(about.value("Loudness", 1.0))
    {
        double length = 0.0;
        for (const Json& tone : about.at("Tones"))
            length += tone.at(1).get<double>();
        const double tail = _loops ? 0.0 : 0.15;
        _samples.resize(static_cast<size_t>((length + tail) * SAMPLE_RATE) + 1);
        double start = 0.0;
        for (const Json& tone : about.at("Tones")) {
            const double seconds = tone.at(1);
            const double rings = tone.size() > 2 ? tone.at(2).get<double>() : seconds * 2.0 + 0.05;
            const int often = tone.size() > 3 ? tone.at(3).get<int>() : 1;
            for (int i = 0; i < often; ++i) {
                const double wait = often > 1 ? seconds * static_cast<double>(_random()) / _random.max() : 0.0;
                for (const Json& hertz : tone.at(0).is_array() ? tone.at(0) : Json::array({tone.at(0)}))
                    Add(start + wait, hertz, rings);
            }
            start += seconds;
        }
    }

    std::string Samples() const
    {
        constexpr double USUAL_PEAK = 14'000.0;
        const double highest = std::min(USUAL_PEAK * _loudness, 32'000.0);
        const auto loudness = [](double sample) { return std::abs(sample); };
        const double peak = std::max(1e-6, loudness(std::ranges::max(_samples, {}, loudness)));
        std::string samples;
        for (size_t i = 0; i < _samples.size(); ++i) {
            // A sound that is cut off while it rings would click.
            const double fading = _loops ? 1.0 : std::min(1.0, static_cast<double>(_samples.size() - i) / 400.0);
            Append<int16_t>(samples, static_cast<int16_t>(_samples[i] / peak * highest * fading));
        }
        return samples;
    }

private:
    void Add(double start, double hertz, double rings)
    {
        const auto first = static_cast<size_t>(start * SAMPLE_RATE);
        const auto count = static_cast<size_t>(rings * SAMPLE_RATE);
        // A rustling sound has all pitches up to its own.
        const double kept = std::exp(2.0 * std::numbers::pi * (hertz < 0.0 ? hertz : -6'000.0) / SAMPLE_RATE);
        const double louder = std::sqrt((1.0 + kept) / (1.0 - kept)) * 0.6;
        double rustle = 0.0;
        for (size_t i = 0; i < count && (_loops || first + i < _samples.size()); ++i) {
            const double seconds = static_cast<double>(i) / SAMPLE_RATE;
            rustle = rustle * kept + (static_cast<double>(_random()) / (_random.max() / 2.0) - 1.0) * (1.0 - kept);
            const double attack = std::min(1.0, seconds / 0.002);
            _samples[(first + i) % _samples.size()] += attack
                * (hertz > 0.0 ? Struck(hertz * _transposed, seconds, rings)
                               : rustle * louder * std::exp(-4.0 * seconds / rings));
        }
    }

    const bool _loops;
    const double _transposed;
    const double _loudness;
    std::vector<double> _samples;
    std::minstd_rand _random;
};

std::string PackPicture(const Engine::Texture& picture, const std::vector<uint8_t>& pixels)
{
    return Engine::PackedPicture::Pack({picture.Width(), picture.Height()}, pixels);
}

std::string MakePicture(const std::string& path, const std::string& file)
{
    const auto painting = std::dynamic_pointer_cast<Engine::Painting>(
        Engine::ReadAsset(file, path, Engine::AssetClassOf<Engine::Painting>()));
    if (!painting)
        throw std::runtime_error(Engine::Format("{0} is no picture", path));
    return PackPicture(*painting, painting->Paint());
}

/// Paints what the game would paint as it loads: wood and marble take a second, and to read a picture of them takes
/// next to nothing.
void PaintAhead(Files& files, MadeMedia& made)
{
    Files pictures;
    for (auto& entry : files) {
        const std::string& path = entry.first;
        std::string& file = entry.second;
        if (!file.starts_with('{') || file.find("\"Painting\"") == std::string::npos)
            continue;
        Json about = WithFile(path, [&] { return Engine::ReadJson(file).Root; });
        if (about.value("Class", "") != "Painting")
            continue; // This file only names a painting.
        const std::string painted = path + "Painted";
        pictures[painted] = made.Make(file, [&] { return MakePicture(path, file); });
        about.erase("Parts");
        about["Painted"] = painted;
        file = about.dump();
    }
    files.merge(pictures);
}

/// Makes the picture or the sound that a file describes. Any other file comes back as it is.
std::string MakeOne(const std::string& path, const std::string& file, MadeMedia& made)
{
    if (Engine::Texture picture; picture.Read(file))
        return made.Make(file, [&] {
            const auto pixels = Engine::PixelsOf(picture);
            return pixels ? PackPicture(picture, *pixels) : file;
        });
    if (!file.starts_with('{'))
        return file;
    if (path.ends_with(".png") || path.ends_with(".jpg"))
        return made.Make(file, [&] { return MakePicture(path, file); });
    if (file.find("\"Tones\"") == std::string::npos)
        return file;
    const auto mix = [&] { return MakeWave(Mix(Engine::ReadJson(file).Root).Samples()); };
    return made.Make(file, [&] { return WithFile(path, mix); });
}

} // namespace

void MakeMedia(ContentSource& source, MadeMedia& made)
{
    for (Files* files : {&source.BuiltIn, &source.Packaged}) {
        for (auto& [path, file] : *files)
            file = MakeOne(path, file, made);
        PaintAhead(*files, made);
    }
}
