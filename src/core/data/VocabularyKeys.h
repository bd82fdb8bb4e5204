#pragma once

// Names by which the client finds texts, stored settings and remote values. They stay as they are, misspelt or not:
// players' phones and the tables of texts hold them. A text that is shown in one place may stand there by its key
// instead. "\u0421" is the Cyrillic letter that looks like a Latin C.
namespace Client::Vocabulary {

using Key = const char*;

// --- Keys of the remote configuration

inline constexpr Key REMOTE_CONFIG_ENVIRONMENT_KEY = "environment";
inline constexpr Key REMOTE_CONFIG_INTER_COUNT_KEY = "inter_count";
inline constexpr Key REMOTE_CONFIG_SPECIAL_OFFER_SHOW_FREQUENCY_KEY = "RepeatIapOfferFreq";
inline constexpr Key REMOTE_CONFIG_USE_INTER_FOR_TUTOR_AD_OFFER_1_KEY = "TutorAdOffer1InterOrReward";
inline constexpr Key REMOTE_CONFIG_USE_INTER_FOR_TUTOR_AD_OFFER_2_KEY = "TutorAdOffer2InterOrReward";
inline constexpr Key REMOTE_CONFIG_USE_INTER_FOR_TUTOR_AD_OFFER_3_KEY = "TutorAdOffer3InterOrReward";
inline constexpr Key REMOTE_CONFIG_DEFAULT_P_LETTER_KEY = "DefaultPValue";
inline constexpr Key NO_ADSET = "non"; ///< This value stands for no ad set.

// --- Keys of the stored settings

inline constexpr Key SESSION_ORDER_VALUE = "SESSION_ORDER_VALUE";
inline constexpr Key LAST_TUTORIAL_STEP = "LastTutorialStep";
/// The format takes the number of the tutorial, 1 or 2.
inline constexpr Key CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT = "CONTEXT_TUTORIAL_CURRENT_STAGE_{0}";
inline constexpr Key DEBUG_FONT_VALUE = "DebugFont";
inline constexpr Key DEBUG_UI_ENABLED = "debugUIEnabled";
inline constexpr Key FB_TOKEN = "fbToken";
inline constexpr Key LOCATION_DATA = "LOCATION_DATA";
inline constexpr Key ISO_CODE = "ISO_CODE";
inline constexpr Key VIEWED_QUESTS = "ViewedQuests";
inline constexpr Key LEAGUE_STATE = "LeagueState";
inline constexpr Key PRACTICE_ANY_PRESSED = "PracticeAnyPressed";
inline constexpr Key LAST_SHOWED_MATCH_GUID = "LAST_SHOWED_MATCH_GUID";
inline constexpr Key LAST_SHOWED_FAME_STEP_GUID = "LAST_SHOWED_FAME_STEP_GUID";
inline constexpr Key AVATAR_SHOWED = "AvatarShowed";
inline constexpr Key JOURNAL_VIEWED_NEWS = "JournalViewedNews";
inline constexpr Key JOURNAL_SHOWED_FAKE_NEWS = "JournalShowedFakeNews";
inline constexpr Key JOURNAL_SHOWED_FAKE_NEWS_TIMESTAMPS = "JournalShowedFakeNewsTimestamps";
inline constexpr Key JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP = "JournalFakeNewsNextTimeShowUpks";
inline constexpr Key LOCAL_NOTIFICATION_REQUESTED_VALUE = "LOCAL_NOTIFICATION_REQUESTED_VALUE";
inline constexpr Key RATE_US_POPUP_SHOWED_VALUE = "RATE_US_POPUP_SHOWED_VALUE";
inline constexpr Key DONATE_DAILY_HAS_SEEN_VALUE = "DONATE_DAILY_HAS_SEEN_VALUE";
inline constexpr Key DISCORD_JOIN_POPUP_SHOWED_VALUE = "DISCORD_JOIN_POPUP_SHOWED_VALUE";
inline constexpr Key DISCORD_JOIN_PRESS_BUTTON_VALUE = "DISCORD_JOIN_PRESS_BUTTON_VALUE";
inline constexpr Key AD_INTERSTITIAL_SHOW_COUNT = "AD_INTERSTITIAL_SHOW_COUNT";
/// The format takes the id of the offer.
inline constexpr Key SPECIAL_OFFER_SHOW_COUNT_FORMAT = "{0}_showCount";
inline constexpr Key SPECIAL_OFFER_TOTAL_SHOW_COUNT = "specialOfferTotalShowCount";

// --- What the tutorial works with

inline constexpr Key TUTORIAL_SPIN_BALL_ID = "spin_1";
inline constexpr Key TUTORIAL_UPGRADE_BALL_ID = "power_1";
inline constexpr Key TUTORIAL_EQUIP_ITEM_ID = "shoes_2";
inline constexpr Key TUTORIAL_EQUIP_REPLACED_BALL_ID = "newbie_1";
inline constexpr Key TUTORIAL_FOCUSED_TEXT_COLOR = "#9c00ff";

// --- Formats that need no translation

inline constexpr Key CONSUMABLE_COUNT_LABEL_FORMAT = "<voffset=-0.1em><size=44><b>x{0}</b></size></voffset>";

// --- Texts by their keys. Those that end in "FORMAT" take arguments. Stats

inline constexpr Key ACCURACY_STAT = "CommonAccuracy";
inline constexpr Key SPEED_STAT = "CommonSpeed";
inline constexpr Key LOFT_STAT = "CommonLoft";
inline constexpr Key LUCK_STAT = "CommonLuck";
inline constexpr Key FOCUS_STAT = "CommonFocus";
inline constexpr Key POWER_STAT = "CommonPower";
inline constexpr Key TRAJECTORY_STAT = "CommonTpajectory";
inline constexpr Key SPIN_STAT = "CommonSpin";
inline constexpr Key CRITICAL_STAT = "CommonCritical";

// --- Currencies and rooms

inline constexpr Key SILVER_LOC_KEY = "SoftCurrencySilver";
inline constexpr Key GOLD_LOC_KEY = "HardCurrencyGold";
inline constexpr Key TOUR_LOC_KEY = "CommonTour"; ///< The text takes the room's number.

// --- Leagues, fame and sponsors

inline constexpr Key COMMON_FAME_LVL_LOC_KEY = "\u0421ommonFameLvl";
inline constexpr Key SPONSOR_CONFIRMATION_TITLE_LOC_KEY = "ChooseSponsorConfirmationPopUpAreYouSure";
inline constexpr Key SPONSOR_CONFIRMATION_MESSAGE_LOC_KEY = "ChooseSponsorConfirmationPopUpYouWontBeAble";

// --- PvE towers and lava event

inline constexpr Key PVE_TOWER_1_NAME_LOC_KEY = "PveTowersCompleteStageIntro";
inline constexpr Key PVE_TOWER_2_NAME_LOC_KEY = "PveTowersCompleteStageAction";
inline constexpr Key PVE_TOWER_3_NAME_LOC_KEY = "PveTowersCompleteStageAfterparty";
inline constexpr Key PVE_TOWER_STAGE_TITLE_FORMAT_LOC_KEY = "PveIngameTowerFloor";
inline constexpr Key PVE_TOWER_SHOT_RULE_FORMAT_LOC_KEY = "PveIngameTowerShots";
inline constexpr Key PVE_TOWER_SHOT_TIMER_MIN_SEC_LOC_KEY = "PveIngameTimerMinutesSeconds";
inline constexpr Key PVE_TOWER_SHOT_TIMER_SECONDS_LOC_KEY = "PveIngameTimerSeconds";
inline constexpr Key PVE_TOWER_FINAL_STAGE_TITLE_LOC_KEY = "LavaEventPrize";
inline constexpr Key LAVA_EVENT_END_CONGRATS_LOC_KEY = "LavaEventPopUpEndCongrats";
inline constexpr Key LAVA_EVENT_END_FAIL_LOC_KEY = "LavaEventPopUpEndDidntComplete";
inline constexpr Key LAVA_EVENT_WIN_SHARE_MANY_LOC_KEY = "LavaEventVictoryYouSharePrizeWithMany";
inline constexpr Key LAVA_EVENT_WIN_SHARE_ONE_LOC_KEY = "LavaEventVictoryYouSharePrizeWithOne";

// --- Match

inline constexpr Key LEAVE_GAME_PVE_LOC_KEY = "LeaveMatchPopUpPVEAreYouSureLeave";
inline constexpr Key LEAVE_GAME_LOC_KEY = "LeaveMatchPopUpAreYouSureLeave";

// --- Timers

inline constexpr Key COMMON_TIMER_HOURS_MINUTES_LOC_KEY = "\u0421ommonTimerHoursMinutes";
inline constexpr Key COMMON_TIME_HOURS_MIN_SEC_LOC_KEY = "\u0421ommonTimerHoursMinutesSeconds";

// --- Arsenal

inline constexpr Key ARSENAL_BALL_EQUIP_TITLE = "BallChangeSlotselectslotball";
inline constexpr Key ARSENAL_BALL_SELECT_TITLE = "BallChooseSlotselectslotball";
inline constexpr Key ARSENAL_EXCLUSIVE_FROM_FORMAT = "\u0421ommonExclusive";
inline constexpr Key ARSENAL_UNLOCK_ROOM_CONDITION_FROM_FORMAT = "UnlockConditionRoom";
inline constexpr Key ARSENAL_UNLOCK_FAME_CONDITION_FROM_FORMAT = "UnlockConditionFame";
inline constexpr Key ITEM_EQUIP_LABEL = "ButtonEquip";
inline constexpr Key ITEM_CHANGE_SLOT_LABEL = "ButtonChangeSlot";
inline constexpr Key BALL_CATEGORY_NEWBIE = "BallTypesPopUpBeginner";
inline constexpr Key BALL_CATEGORY_POWER = "BallCategoryPopUpPower";
inline constexpr Key BALL_CATEGORY_SPIN = "BallTypesPopUpSpinning";
inline constexpr Key BALL_CATEGORY_TRAJECTORY = "BallTypesPopUpAccurate";

// --- Journal

inline constexpr Key ONE_PLAYER_VIEW_PROFILE_FORMAT = "JournalNHasViewedProfile";
inline constexpr Key MANY_PLAYERS_VIEW_PROFILE_FORMAT = "JournalNPlayersViewedProfile";

// --- Buttons and labels

inline constexpr Key BUTTON_NO_LOC_KEY = "ButtonNo";
inline constexpr Key BUTTON_YES_IM_SURE_LOC_KEY = "ButtonYesImSure";
inline constexpr Key NEW_REWARD_LABEL = "ButtonCollectReward";
inline constexpr Key DONT_PLAY_LABEL = "ButtonDontPlay";
inline constexpr Key PLAY_ANYWAY_LABEL = "ButtonPlayAnyway";

} // namespace Client::Vocabulary
