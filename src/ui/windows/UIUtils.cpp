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

// Of the deployment.
constexpr const char* ANDROID_STORE_PAGE = "https://localhost/store/android?id={0}";
constexpr const char* AMAZON_STORE_PAGE = "https://localhost/store/amazon";
constexpr const char* EGS_STORE_PAGE = "https://localhost/store/egs";
constexpr const char* IOS_STORE_PAGE = "https://localhost/store/ios";
constexpr const char* CHAT_SERVER_PAGE = "https://localhost/chat";
constexpr const char* SUPPORT_ADDRESS = "support@localhost";

constexpr const char* CHINESE_VALIDATOR_PATH = "Assets/AssetBundles/Localization/zh-CN/ChineseInputValidator.asset";
constexpr const char* CHINESE_FONT_PATH = "Assets/AssetBundles/Localization/zh-CN/NotoSansSC-VariableFont_wght.asset";

std::string StorePage()
{
    switch (ProjectConfiguration::Instance().StaticData().BuildStore) {
    case BuildStore::Android:
        return Format(ANDROID_STORE_PAGE, App().Identifier);
    case BuildStore::Amazon:
        return AMAZON_STORE_PAGE;
    case BuildStore::EGS:
        return EGS_STORE_PAGE;
    default:
        return IOS_STORE_PAGE;
    }
}

} // namespace

std::string UIUtils::KiloFormatWithoutSpace(float num)
{
    if (num >= 10'000'000.0f)
        return Format("{0:#,0M}", num / 1'000'000.0f);
    if (num >= 1'000'000.0f)
        return Format("{0:0.#}M", num / 1'000'000.0f);
    if (num >= 100'000.0f)
        return Format("{0:#,0K}", num / 1'000.0f);
    if (num >= 10'000.0f)
        return Format("{0:0,#}K", num / 1'000.0f);
    return Format("{0}", num);
}

std::string UIUtils::CurrencyFormat(float num) { return Format("{0:N0}", num); }

std::string UIUtils::CurrencyFormat(uint64_t num) { return Format("{0:N0}", num); }

std::string UIUtils::GetStoreNameForServer()
{
    switch (ProjectConfiguration::Instance().StaticData().BuildStore) {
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

void UIUtils::OpenStore() { App().OpenAddress(StorePage()); }

void UIUtils::OpenDiscord() { App().OpenAddress(CHAT_SERVER_PAGE); }

void UIUtils::CallSupport(std::string_view playerID)
{
    const std::string body = Format("PlayerID: {0}, \nBuildVersion: {1}, \nDevice: {2}, \nDeviceOS: {3}\n\n", playerID,
                                    App().Version, Device().Model, Device().OperatingSystem);
    App().OpenAddress(Format("mailto:{0}?subject={1}&body={2}", SUPPORT_ADDRESS,
                             EscapeForAddress("Kelvara Support Request"), EscapeForAddress(body)));
}

std::shared_ptr<ChineseInputValidator> UIUtils::GetChineseNameValidator()
{
    return LoadFromContent<ChineseInputValidator>(CHINESE_VALIDATOR_PATH);
}

std::shared_ptr<Font> UIUtils::GetChineseFont() { return LoadFromContent<Font>(CHINESE_FONT_PATH); }

} // namespace UISystem
