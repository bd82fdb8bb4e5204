/*
 * Works out a level of quality from what the device reports about itself. ComputePrediction first
 * looks for a configured rule that fits; failing that, it judges the name of the graphics, in one
 * way with OpenGL ES 3 and in another without, and takes a step down for very large screens.
 * Nothing is cached: Quality and GeneratePredictionDescription each run the whole prediction
 * again.
 */
#include "foundation/quality/QualityPredictor.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/base/Format.h"
#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"
#include "engine/device/Device.h"
#include "engine/ui/Screen.h"

using Engine::Device;
using Engine::Format;
using Engine::GraphicsApi;

namespace Client::Quality {

namespace {

constexpr int64_t HD_SCREEN_PIXELS = 3'000'000;

struct Verdict {
    LevelOfQuality Quality{};
    std::string Reason;
};

// Reads the first run of digits and ignores what follows: "adreno (tm) 650" gives 650, and
// "mali-g78 mc24" gives 78. A name without digits, or with a number too big for int32_t, gives
// nothing.
std::optional<int32_t> TryParseModelNum(const std::string& name)
{
    const size_t start = name.find_first_of("0123456789");
    int32_t number = 0;
    if (start == std::string::npos
        || std::from_chars(name.data() + start, name.data() + name.size(), number).ec != std::errc{})
        return std::nullopt;
    return number;
}

Verdict OfMali(const std::string& name)
{
    if (name.find("mali-g") == std::string::npos)
        return {LevelOfQuality::Low, "mali other"};
    // A missing number counts as 0 and so ends as Medium. "mali-g710" gives 710 and High, while
    // "mali-g78" gives 78 and Medium.
    return TryParseModelNum(name).value_or(0) >= 620 ? Verdict{LevelOfQuality::High, "mali high g 620"}
                                                     : Verdict{LevelOfQuality::Medium, "mali-g"};
}

Verdict OfAdreno(const std::string& name)
{
    const auto model = TryParseModelNum(name);
    if (!model)
        return {LevelOfQuality::Medium, "adreno unknown"};
    // Both limits belong to the upper side: 619 is Low, 620 to 659 is Medium, and 660 is High.
    return *model < 620 ? Verdict{LevelOfQuality::Low, "adreno low"}
        : *model < 660  ? Verdict{LevelOfQuality::Medium, "adreno mid"}
                        : Verdict{LevelOfQuality::High, "adreno high"};
}

Verdict OfPowerVR(const std::string& name)
{
    return name.find("series9x") != std::string::npos ? Verdict{LevelOfQuality::Medium, "powervr Series9X"}
                                                      : Verdict{LevelOfQuality::Low, "powervr unknown"};
}

// The name is not needed here or in OfNoCard, but the signature has to match Judge to stand in the
// table.
Verdict OfTegra(const std::string& /*name*/) { return {LevelOfQuality::Medium, "tegra high"}; }

Verdict OfNoCard(const std::string& /*name*/) { return {LevelOfQuality::Low, "no graphics card"}; }

/// A family of graphics, by the beginning of its name in lower case.
struct Family {
    // Has to be in lower case, because the name it is compared with has been lowered.
    std::string_view Prefix;
    Verdict (*Judge)(const std::string& name);
};
// The first match decides. No prefix here begins with another one, so the order is free; a longer
// form of a listed prefix would have to stand before the shorter one.
constexpr Family FAMILIES[] = {
    {"adreno", &OfAdreno},   {"tegra", &OfTegra},     {"nvidia tegra", &OfTegra},
    {"powervr", &OfPowerVR}, {"llvmpipe", &OfNoCard}, {"softpipe", &OfNoCard},
};

Verdict JudgeWithOpenGLES3()
{
    const std::string name = Engine::ToLower(Device().GraphicsName);
    if (name.starts_with("mali"))
        return OfMali(name);
    // Comes before the table, so that an iPhone with a PowerVR name gets High and not the lower
    // verdicts of OfPowerVR.
    if (Device().Platform == Engine::Platform::IPhone)
        return {LevelOfQuality::High, "ios high"};
    for (const Family& family : FAMILIES)
        if (name.starts_with(family.Prefix))
            return family.Judge(name);
    return {LevelOfQuality::Medium, "Supports OpenGL ES 3, vendor unknown"};
}

Verdict JudgeWithoutOpenGLES3()
{
    // Compared with the name as the device gives it, so upper case matters here, unlike in
    // JudgeWithOpenGLES3.
    for (const char* known : {"SGX 543", "SGX 544", "SGX 554"})
        if (Device().GraphicsName.find(known) != std::string::npos)
            return {LevelOfQuality::Medium, "exception rule for SGX devices"};
    return {LevelOfQuality::Low, "no support for ES3"};
}

// One factor is widened before the multiplication, so the product cannot overflow int. 1920 x 1080
// is 2,073,600 and does not count as HD here; 2560 x 1440 is 3,686,400 and does.
bool IsHDScreen() { return int64_t{Engine::Screen::Width()} * Engine::Screen::Height() > HD_SCREEN_PIXELS; }

Verdict PredictQuality()
{
    Verdict verdict = QualityPredictor::SupportsOpenGLES3() ? JudgeWithOpenGLES3() : JudgeWithoutOpenGLES3();
    // The reason is extended, not replaced, so the description still shows which verdict was
    // lowered.
    if (IsHDScreen())
        verdict = {LowerLevelOfQuality(verdict.Quality), verdict.Reason + " hd screen"};
    return verdict;
}

// Names of models must match exactly and in case, whereas the version only has to occur somewhere
// in the text of the operating system. An empty value would therefore fit every system.
bool Fits(const DeviceQualityRule& rule)
{
    switch (rule.Type) {
    case DeviceQualityRuleType::DeviceModel:
        return Device().Model == rule.Value;
    case DeviceQualityRuleType::GraphicsDeviceModel:
        return Device().GraphicsName == rule.Value;
    case DeviceQualityRuleType::AndroidVersion:
        return Device().OperatingSystem.find(rule.Value) != std::string::npos;
    case DeviceQualityRuleType::iOSDeviceGeneration:
        return false;
    }
    // Reached only by a number outside the enumeration; such a rule fits nothing.
    return false;
}

} // namespace

QualityPredictor::PredictionResult QualityPredictor::ComputePrediction() const
{
    // A rule's level is final: the step down for large screens applies only to the verdict further
    // below.
    const auto rule = std::ranges::find_if(_settings.Rules, Fits);
    if (rule != _settings.Rules.end())
        return {true, *rule, "", rule->Quality};
    const Verdict verdict = PredictQuality();
    return {false, {}, verdict.Reason, verdict.Quality};
}

std::string QualityPredictor::GeneratePredictionDescription() const
{
    const PredictionResult result = ComputePrediction();
    return Format("Quality: {0}", result.Quality)
        + (result.IsRuleBased
               ? Format(" rule: {0} = {1} quality = {2}", result.Rule.Type, result.Rule.Value, result.Rule.Quality)
               : Format(" formula: {0}", result.AdditionalData));
}

std::string QualityPredictor::GenerateSystemInfo()
{
    const Engine::DeviceInfo& device = Device();
    return Format("DeviceModel: {0} GraphicsDeviceModel: {1} ({2}) processorCount: {3} processorFrequency: {4} "
                  "systemMemorySize: {5} graphicsMemorySize: {6} graphicsMultiThreaded: {7}",
                  device.Model, device.GraphicsName, device.GraphicsId, device.ProcessorCount,
                  device.ProcessorFrequency, device.SystemMemorySize, device.GraphicsMemorySize,
                  device.GraphicsMultiThreaded);
}

bool QualityPredictor::SupportsOpenGLES3()
{
    switch (Device().GraphicsApi) {
    case GraphicsApi::OpenGlEs3:
    case GraphicsApi::Metal:
    case GraphicsApi::OpenGlCore:
        return true;
    case GraphicsApi::OpenGlEs2:
        // A device may run through the ES 2 interface while its driver reports version 3.x; the
        // version text settles it.
        return Device().GraphicsVersion.starts_with("OpenGL ES 3.");
    case GraphicsApi::Vulkan:
    case GraphicsApi::Direct3D:
        return false;
    }
    return false;
}

// Only Android devices are asked about ETC2; every other platform counts as having compression.
bool QualityPredictor::HasTextureCompression()
{
    return Device().Platform != Engine::Platform::Android || Device().SupportsEtc2Textures;
}

} // namespace Client::Quality
