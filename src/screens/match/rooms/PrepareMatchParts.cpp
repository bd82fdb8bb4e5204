#include "screens/match/rooms/PrepareMatchParts.h"

#include <algorithm>

#include "core/data/LocalConfigHolder.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/picture/Material.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Label.h"
#include "model/entities/Templates.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/ShopItemCell.h"
#include "ui/windows/UIUtils.h"

namespace UISystem {

void PrepareMatchStats::Setup(const Values& player, const Values& opponent)
{
    const auto show = [this](Engine::Label& label, std::string_view text, bool isBetter) {
        label.SetText(text);
        label.SetColor(isBetter ? _colorGreen : Engine::Color::WHITE);
    };
    const auto percent = [](float share) { return std::to_string(static_cast<int>(share * 100.0f)) + "%"; };
    const auto charisma = [](float value) { return Engine::Format("{0:0.00}%", value); };
    show(*_playerWinrateLbl, percent(player.WinRate), player.WinRate > opponent.WinRate);
    show(*_oppWinrateLbl, percent(opponent.WinRate), opponent.WinRate > player.WinRate);
    show(*_playerERLbl, std::to_string(player.EquipRate), player.EquipRate > opponent.EquipRate);
    show(*_oppERLbl, std::to_string(opponent.EquipRate), opponent.EquipRate > player.EquipRate);
    show(*_playerCharismaLbl, charisma(player.Charisma), player.Charisma > opponent.Charisma);
    show(*_oppCharismaLbl, charisma(opponent.Charisma), opponent.Charisma > player.Charisma);
}

// --- While nobody is found

void RunningOffset::OnEnabled()
{
    _speedProgress = 1.0f;
    _updateRendererTexture = true;
}

void RunningOffset::Clear()
{
    _updateRendererTexture = false;
    _textureOffset = _speedProgress = 0.0f;
}

void RunningOffset::OnUpdate()
{
    if (!_updateRendererTexture)
        return;
    Show(_textureOffset);
    _textureOffset -= _speedProgress * Speed() * Engine::Clock::DeltaTime();
    if (_textureOffset < _end)
        _textureOffset += _length;
}

void OpponentSearch::Show(float offset)
{
    if (_rendererMaterial)
        _rendererMaterial->SetTextureOffset(Engine::Material::MAIN_TEXTURE, {0.0f, offset});
}

void GradientScroll::Show(float offset) { _uIGradient->SetRotation(offset); }

// --- Boosters

void PrepareMatchConsumables::Setup(Cards cards)
{
    _itemCardDatas = std::move(cards);
    for (size_t i = 0; i < _itemCells.size(); ++i) {
        const bool isOffered = i < _itemCardDatas.size();
        ShopItemCellWithBuy& cell = *_itemCells[i];
        cell.Owner()->Parent()->SetActive(isOffered);
        if (!isOffered)
            continue;
        const ItemCardData& card = *_itemCardDatas[i];
        const ConsumableLook look = LookOfConsumable(*card.Template, card.ItemBuyData->Count);
        cell.Setup({
            .ItemId = card.Template->Id,
            .Title = look.Name,
            .Icon = look.Icon,
            .Count = Engine::Format(Client::Vocabulary::CONSUMABLE_COUNT_LABEL_FORMAT, look.Count),
            .Price = UIUtils::KiloFormatWithoutSpace(card.ItemBuyData->Price),
            .Currency = card.ItemBuyData->CurrencyType,
        });
        cell.ApplyCellColor(Client::LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForConsumableCard());
        cell.SetOpacity(1.0f);
        cell.ShowBuyBtn(true);
        cell.ShowView(0);
    }
}

void PrepareMatchConsumables::OnEnabled()
{
    for (const auto& cell : _itemCells)
        _subscriptions.Add(cell->OnBuyBtnClicked, {*this, &PrepareMatchConsumables::HandlePresetItemClicked});
}

void PrepareMatchConsumables::HandlePresetItemClicked(const Engine::Text& itemId, ShopItemCellWithBuy& pressed)
{
    const auto card =
        std::ranges::find_if(_itemCardDatas, [&](const auto& data) { return data->Template->Id == itemId; });
    DisableCells();
    pressed.SetOpacity(1.0f);
    if (card != _itemCardDatas.end())
        OnBuyBtnClicked.Raise(*std::shared_ptr(*card));
}

void PrepareMatchConsumables::DisableCells()
{
    constexpr float FAINT = 0.4f;
    for (const auto& cell : _itemCells) {
        cell->ShowBuyBtn(false);
        cell->SetOpacity(FAINT);
    }
}

} // namespace UISystem
