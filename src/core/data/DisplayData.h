#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"

// The tables that designers fill in for the screens: looks and names of items, seasons, leagues and offers, beside the
// server's configs. Each table is a file, keyed by the ids that the configs use. Names and descriptions are
// localisation keys; EntityTemplatesHolder.h turns the name of an icon into its path.

namespace Client {

using Engine::List;
using Engine::Text;

/// The looks of a ball, on the lane and on its card.
struct BallsVisualData {
    Text ID; ///< The id of the ball's template.
    Text Name;
    Text Icon;
    Text Description;
    Text EmissionColor; ///< Three or four numbers from 0 to 1, with commas between them.
    Text Color; ///< The colour is written like the one above.
    Text MainCube; ///< The textures for the ball's shader, or "-" for none.
    Text MetallicGlossCube;
    Text EmissionCube;
    Text BloomCube;
    float NormalPower = 0.0f;
    float Metallic = 0.0f;
    float Glossiness = 0.0f;
    float FresnelExp = 0.0f;
    float ReflectionPower = 0.0f;
    float AmbientPower = 0.0f;
    float ShadowRadius = 0.0f;
    float BloomPower = 0.0f;
    Text LegendaryImgBack; ///< The path of the picture behind a legendary ball's card.
    Text UnlockCondition;
    Text BallInsert; ///< The template of what is seen inside the ball. It is empty for none.

    FIELDS(FIELD(ID), FIELD(Name), FIELD(Icon), FIELD(Description), FIELD(EmissionColor), FIELD(Color), FIELD(MainCube),
           FIELD(MetallicGlossCube), FIELD(EmissionCube), FIELD(BloomCube), FIELD(NormalPower), FIELD(Metallic),
           FIELD(Glossiness), FIELD(FresnelExp), FIELD(ReflectionPower), FIELD(AmbientPower), FIELD(ShadowRadius),
           FIELD(BloomPower), FIELD(LegendaryImgBack), FIELD(UnlockCondition), FIELD(BallInsert))
};

class BallsVisualDataConfig final : public Engine::Asset {
public:
    List<BallsVisualData> Data;

    FIELDS(FIELD(Data))
};

/// The looks of a piece of gear on its card.
struct NotBallsVisualData {
    Text ID; ///< The id of the item's template.
    Text Name;
    Text Description;
    Text Icon;
    Text UnlockCondition;

    FIELDS(FIELD(ID), FIELD(Name), FIELD(Description), FIELD(Icon), FIELD(UnlockCondition))
};

class NotBallsVisualDataConfig final : public Engine::Asset {
public:
    List<NotBallsVisualData> Data;

    FIELDS(FIELD(Data))
};

struct SeasonsVisualData {
    Text Id;
    Text Banner;
    Text PopupPrint;
    Text ColorPopupBottom; ///< This colour and the next two are written as in HTML: "#3C6CE0".
    Text ColorPopupTop;
    Text ColorLevelBack;

    FIELDS(FIELD(Id), FIELD(Banner), FIELD(PopupPrint), FIELD(ColorPopupBottom), FIELD(ColorPopupTop),
           FIELD(ColorLevelBack))
};

class SeasonsVisualDataConfig final : public Engine::Asset {
public:
    List<SeasonsVisualData> Data;

    FIELDS(FIELD(Data))
};

struct LeagueVisualConfigData {
    Text LeagueId;
    Text Name;
    Text Icon;
    Text Glow; ///< This name and the next are those of textures in `VIsualNewLeagueConfig`.
    Text GlossMask;

    FIELDS(FIELD(LeagueId), FIELD(Name), FIELD(Icon), FIELD(Glow), FIELD(GlossMask))
};

class LeagueVisualConfig final : public Engine::Asset {
public:
    List<LeagueVisualConfigData> Data;

    FIELDS(FIELD(Data))
};

/// The looks of a pack of special offers.
class SpecialOfferData final : public Engine::Asset {
public:
    static constexpr const char* DEFAULT_PACK_ID = "non";

    Text PackID = DEFAULT_PACK_ID;
    Text TitleLocKey = "";
    Text TitleGoldSecondLineLocKey = "";
    Text TitleSpritePath = "Assets/AssetBundles/Textures/Items/SpecialOffers/Headers/Offer_pic_risingstar.png";
    Text PatternSpritePath = "Assets/AssetBundles/Textures/UI/Offers/PIC_pattern_pins.png";
    Engine::Color BackgroundColor = Engine::Color::FromBytes(87, 23, 114);

    FIELDS(FIELD(PackID), FIELD(TitleLocKey), FIELD(TitleGoldSecondLineLocKey), FIELD(TitleSpritePath),
           FIELD(PatternSpritePath), FIELD(BackgroundColor))
};

class SpecialOfferDatas final : public Engine::Asset {
public:
    List<std::shared_ptr<SpecialOfferData>> PackData;

    /// Gives the last pack of the id, or else the last that stands for all others, or null.
    std::shared_ptr<SpecialOfferData> GetPackData(std::string_view packID) const;

    FIELDS(FIELD(PackData))
};

} // namespace Client
