/*
 * Turns numbers into short or grouped text, names the build's store for the server, opens outside
 * addresses and loads the assets for Chinese names. The functions are static and keep no state;
 * what differs between builds is read from ProjectConfiguration when it is needed, and App and
 * Device supply the rest.
 */
#include "ui/windows/UIUtils.h"

#include "engine/base/Format.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/WebAddress.h"
#include "engine/ui/Font.h"
#include "foundation/ProjectConfiguration.h"
#include "resources/LoadedAsset.h"
#include "ui/widgets/LabelWidgets.h"

using namespace Engine;

namespace UISystem {

namespace {

constexpr const char* CHINESE_VALIDATOR_PATH = "Assets/AssetBundles/Localization/zh-CN/ChineseInputValidator.asset";
constexpr const char* CHINESE_FONT_PATH = "Assets/AssetBundles/Localization/zh-CN/NotoSansSC-VariableFont_wght.asset";

const ConfigurationData& Configuration() { return ProjectConfiguration::Instance().StaticData(); }

/// Writes thousands and millions as K and M, with something before the letter.
std::string Shorten(float num, std::string_view space)
{
    // The limits run from high to low, so the first that fits decides. 12,345,678 becomes 12M,
    // 5,678,900 becomes 5.7M and 123,456 becomes 123K, while a number below 10,000 is written out
    // in full.
    if (num >= 10'000'000.0f)
        return Format("{0:#,0}{1}M", num / 1'000'000.0f, space);
    if (num >= 1'000'000.0f)
        return Format("{0:0.#}{1}M", num / 1'000'000.0f, space);
    if (num >= 100'000.0f)
        return Format("{0:#,0}{1}K", num / 1'000.0f, space);
    if (num >= 10'000.0f)
        return Format("{0:0,#}{1}K", num / 1'000.0f, space);
    return Format("{0}", num);
}

} // namespace

std::string UIUtils::KiloFormatWithoutSpace(float num) { return Shorten(num, ""); }

std::string UIUtils::KiloFormat(float num) { return Shorten(num, " "); }

std::string UIUtils::CurrencyFormat(float num) { return Format("{0:N0}", num); }

std::string UIUtils::CurrencyFormat(uint64_t num) { return Format("{0:N0}", num); }

std::string UIUtils::GetStoreNameForServer()
{
    // These spellings are meant for the server, so their mix of small and capital letters has to
    // stay.
    switch (Configuration().BuildStore) {
    case BuildStore::Ios:
        return "ios";
    case BuildStore::Android:
        return "android";
    case BuildStore::Amazon:
        return "amazon";
    case BuildStore::China:
        return "China";
    case BuildStore::EGS:
        return "EGS";
    default:
        return "-";
    }
}

// The configured address is a pattern, in which the app's identifier takes the place of {0}.
void UIUtils::OpenStore() { App().OpenAddress(Format(Configuration().StoreAdress.Str(), App().Identifier)); }

void UIUtils::OpenDiscord() { App().OpenAddress(Configuration().ChatServerAdress.Str()); }

void UIUtils::CallSupport(std::string_view playerID)
{
    // The body holds blanks and line breaks, which an address cannot carry as they are. Subject
    // and body are therefore escaped one by one, while the ? and & that part them must stay bare.
    const std::string body = Format("PlayerID: {0}, \nBuildVersion: {1}, \nDevice: {2}, \nDeviceOS: {3}\n\n", playerID,
                                    App().Version, Device().Model, Device().OperatingSystem);
    App().OpenAddress(Format("mailto:{0}?subject={1}&body={2}", Configuration().SupportAdress.Str(),
                             GetEscapeURL("Kelvara Support Request"), GetEscapeURL(body)));
}

std::string UIUtils::GetEscapeURL(std::string_view text) { return EscapeForAddress(text); }

std::shared_ptr<ChineseInputValidator> UIUtils::GetChineseNameValidator()
{
    return LoadFromContent<ChineseInputValidator>(CHINESE_VALIDATOR_PATH);
}

std::shared_ptr<Font> UIUtils::GetChineseFont() { return LoadFromContent<Font>(CHINESE_FONT_PATH); }

} // namespace UISystem
