/*
 * Gives the game typed access to its data tables. A private CSVDataTable field binds a row class
 * to a file path, and the methods below it fetch a row by id, copy out the rows or reduce a row to
 * one text or number. A few lookups search by another column, and one keeps its results in a
 * cache. Rows refer to each other by id across tables, also to tables declared further down, so
 * such an id can be resolved only once both tables are filled.
 */
namespace Kestrin.Data;

// Every table with its lookups, in the order in which they are loaded. A missing row gives nothing, a missing text the empty one,
// a missing number 0; a list is new and the caller's own.
public sealed partial class UGameTableManager
{
    /// <summary>
    /// The path holds {lang}, so this table has one file for each language. Like the other files
    /// under "Table/", it is kept apart from those under "CSVTable/"; the launcher takes its texts
    /// from here.
    /// </summary>
    readonly CSVDataTable<UTable_AppStrings> appStringTable = new("Table/app_string_{lang}");

    public UTable_AppStrings? GetAppStringTable(int id) => appStringTable.GetData(id);

    /// <summary>
    /// An empty result can mean a missing row or a row with an empty text. Use GetAppStringTable
    /// where the difference matters.
    /// </summary>
    public string GetAppStringTableText(int id) => GetAppStringTable(id)?.game_string ?? "";

    /// <summary>
    /// The enum's number is the row id. The same enum also serves the game and cut-scene texts, so
    /// the method chosen, not the id, decides which table answers.
    /// </summary>
    public string GetAppStringTableText(UStringDefine.EStrID id) => GetAppStringTableText((int)id);

    /// <summary>
    /// One file for all languages: the path has no {lang}, because each row has a column for each
    /// size.
    /// </summary>
    readonly CSVDataTable<UTable_LanguageFontSize> languageFontSizeTable = new("Table/language_font_size");

    public UTable_LanguageFontSize? GetLanguageFontSizeTable(int id) => languageFontSizeTable.GetData(id);

    /// <summary>
    /// The row picks its column from the manager's current language, and falls back to usa_size for
    /// a language that it can't parse or has no column for. A result of 0 can mean that the row is
    /// missing, so check it before using it as a size.
    /// </summary>
    public int GetLanguageFontSize(int id) => GetLanguageFontSizeTable(id)?.GetLocalizeFontSize() ?? 0;

    /// <summary>
    /// The intro for the launcher. Its rows keep their steps as ids in one text cell, unlike the
    /// ten columns of UTable_ThemaIntro.
    /// </summary>
    readonly CSVDataTable<UTable_ThemaCDN> cdnthemaTable = new("Table/cdn_theme");

    public UTable_ThemaCDN? GetCDNThemaTable(int id) => cdnthemaTable.GetData(id);

    /// <summary>
    /// Shares its row class with themaSequenceTable but reads another file. Ids from a
    /// UTable_ThemaCDN row belong here, ids from a UTable_ThemaIntro row belong there; the same
    /// number can mean a different step in each.
    /// </summary>
    readonly CSVDataTable<UTable_ThemaSequence> cdnThemaSequenceTable = new("Table/cdn_theme_sequence");

    public UTable_ThemaSequence? GetCDNThemaSequenceTable(int id) => cdnThemaSequenceTable.GetData(id);

    /// <summary>
    /// Here {lang} stands twice, as the folder and as the end of the file name, so a language needs
    /// both.
    /// </summary>
    readonly CSVDataTable<UTable_GameStrings> gameStringTable = new("CSVTable_Localize/{lang}/game_string_{lang}");

    public UTable_GameStrings? GetGameStringTable(int id) => gameStringTable.GetData(id);

    /// <summary>
    /// Rows of other tables end up here for their wording, for example the end texts of a tutorial
    /// and the difficulty names of a theme. They rely on getting an empty text, never null.
    /// </summary>
    public string GetGameStringTableText(int id) => GetGameStringTable(id)?.game_string ?? "";

    /// <summary>
    /// Casts to the row id, so changing a number in EStrID silently selects another text. The row
    /// class is marked as holding these ids.
    /// </summary>
    public string GetGameStringTableText(UStringDefine.EStrID id) => GetGameStringTableText((int)id);

    /// <summary>
    /// The four filter tables share their one column through UTable_Filtering, but each has its own
    /// row class, file and list. They have no lookup by id: a caller takes the whole list and goes
    /// through the words.
    /// </summary>
    readonly CSVDataTable<UTable_Filtering_ID_TypeA> filteringIDTypeATable = new(
        "CSVTable_Localize/{lang}/filtering_id_{lang}_a"
    );

    public List<UTable_Filtering_ID_TypeA> GetFilteringIDTypeATables() => filteringIDTypeATable.GetAllDatas();

    /// <summary>
    /// Differs from the table above only in the last letter of the path and in its row class. Its
    /// words are not merged with the first list, so a check against both has to ask for both.
    /// </summary>
    readonly CSVDataTable<UTable_Filtering_ID_TypeB> filteringIDTypeBTable = new(
        "CSVTable_Localize/{lang}/filtering_id_{lang}_b"
    );

    public List<UTable_Filtering_ID_TypeB> GetFilteringIDTypeBTables() => filteringIDTypeBTable.GetAllDatas();

    /// <summary>
    /// Without "id" in the path this is another word list than filteringIDTypeATable, though the
    /// names are close.
    /// </summary>
    readonly CSVDataTable<UTable_Filtering_TypeA> filteringTypeATable = new("CSVTable_Localize/{lang}/filtering_{lang}_a");

    public List<UTable_Filtering_TypeA> GetFilteringTypeATables() => filteringTypeATable.GetAllDatas();

    readonly CSVDataTable<UTable_Filtering_TypeB> filteringTypeBTable = new("CSVTable_Localize/{lang}/filtering_{lang}_b");

    /// <summary>
    /// Like the other filter lists, this builds a new list on each call. Keep the result when
    /// checking many words rather than asking again for each.
    /// </summary>
    public List<UTable_Filtering_TypeB> GetFilteringTypeBTables() => filteringTypeBTable.GetAllDatas();

    /// <summary>
    /// Lies beside the game texts in the folder of the language, but has its own row class, because
    /// a line also carries the voices that speak it.
    /// </summary>
    readonly CSVDataTable<UTable_CutsceneStrings> cutsceneStringTable = new("CSVTable_Localize/{lang}/cutscene_string_{lang}");

    public UTable_CutsceneStrings? GetCutsceneStringTable(int id) => cutsceneStringTable.GetData(id);

    public string GetCutsceneTableText(int id) => GetCutsceneStringTable(id)?.cutscene_string ?? "";

    /// <summary>
    /// Takes the same enum as the game texts but looks the number up among the cut-scene lines. An
    /// id that exists only in game_string gives an empty text here.
    /// </summary>
    public string GetCutsceneTableText(UStringDefine.EStrID id) => GetCutsceneTableText((int)id);

    readonly CSVDataTable<UTable_Loading> loadingTable = new("CSVTable/loading");

    public UTable_Loading? GetLoadingTable(int id) => loadingTable.GetData(id);

    readonly CSVDataTable<UTable_ClientGameData> clientTable = new("CSVTable/client_game_data");

    /// <summary>
    /// Reads the column value. The enum's number is the row id, and 0 stands both for a missing row
    /// and for a stored 0.
    /// </summary>
    public float GetClientDataToFloat(EClientGameDataID id) => clientTable.GetData((int)id)?.value ?? 0;

    /// <summary>
    /// Reads the row's IntValue instead of converting the float here, so how a fraction becomes a
    /// whole number is settled in the row class, in one place.
    /// </summary>
    public int GetClientDataToInt(EClientGameDataID id) => clientTable.GetData((int)id)?.IntValue ?? 0;

    readonly CSVDataTable<UTable_DebugData> debugTable = new("CSVTable/debug_data");

    /// <summary>
    /// A setting without a row reads as 0, so 0 should be the harmless choice for a new debug id.
    /// </summary>
    public int GetDebugData(EDebugDataID id) => debugTable.GetData((int)id)?.value ?? 0;

    readonly CSVDataTable<UTable_Define> defineTable = new("CSVTable/define");

    public UTable_Define? GetDefineTable(int id) => defineTable.GetData(id);

    /// <summary>
    /// Returns 0 for an id without a row. A caller that divides by the result or uses it as an
    /// upper limit should fetch the row itself and test it for null.
    /// </summary>
    public int GetDefineTableValue(int id) => GetDefineTable(id)?.value ?? 0;

    /// <summary>
    /// Passes the enum's number on as the id, so both overloads share one fallback.
    /// </summary>
    public int GetDefineTableValue(UGameDefine.DEFINE_VALUE id) => GetDefineTableValue((int)id);

    readonly CSVDataTable<UTable_Account> accountTable = new("CSVTable/account");

    public UTable_Account? GetAccountTable(int id) => accountTable.GetData(id);

    /// <summary>
    /// Hands out the table itself, not a new list as most methods named like this do. The caller
    /// then works on the manager's own object and should only read from it.
    /// </summary>
    public CSVDataTable<UTable_Account> GetAccountTableList() => accountTable;

    /// <summary>
    /// Columns that point here can hold the id as text, such as bgm_id of UTable_ThemaIntro. This
    /// lookup takes the number, so the caller converts first.
    /// </summary>
    readonly CSVDataTable<UTable_GameBGM> gameBGMTable = new("CSVTable/resource_game_bgm");

    public UTable_GameBGM? GetGameBGMTable(int id) => gameBGMTable.GetData(id);

    /// <summary>
    /// The step of an intro names its sound in sequence_sound, also a text column, while the lookup
    /// takes an int.
    /// </summary>
    readonly CSVDataTable<UTable_SoundFX> soundFXTable = new("CSVTable/resource_sound_fx");

    public UTable_SoundFX? GetSoundFXTable(int id) => soundFXTable.GetData(id);

    readonly CSVDataTable<UTable_GameImage> gameImgTable = new("CSVTable/resource_game_image");

    public UTable_GameImage? GetGameImgTable(int id) => gameImgTable.GetData(id);

    readonly CSVDataTable<UTable_Voice> voiceTable = new("CSVTable/resource_sound_voice");

    public UTable_Voice? GetVoiceTable(int id) => voiceTable.GetData(id);

    readonly CSVDataTable<UTable_ConsumeExpBonus> consumExpBonusTable = new("CSVTable/consume_exp_bonus");

    public UTable_ConsumeExpBonus? GetConsumeExpBonusTable(int id) => consumExpBonusTable.GetData(id);

    readonly CSVDataTable<UTable_ConsumeExpCost> consumExpCostTable = new("CSVTable/consume_exp_cost");

    public UTable_ConsumeExpCost? GetConsumeExpCostTable(int id) => consumExpCostTable.GetData(id);

    /// <summary>
    /// The map on which a tutorial takes place, tutorial_map_id, is an id of this table and not of
    /// stage_enter.
    /// </summary>
    readonly CSVDataTable<UTable_StageScene> stageScene = new("CSVTable/stage_scene");

    public UTable_StageScene? GetStageScene(int id) => stageScene.GetData(id);

    readonly CSVDataTable<UTable_ThemaGroup> themaGroup = new("CSVTable/thema_group");

    /// <summary>
    /// The neighbour of a theme is asked for as id + 1. GetNextStageID of a theme walks on that way
    /// until nothing comes back, so a hole in the ids ends the walk: from theme 3, with 4 missing,
    /// it never reaches 5.
    /// </summary>
    public UTable_ThemaGroup? GetThemaGroupTable(int id) => themaGroup.GetData(id);

    public List<UTable_ThemaGroup> GetThemaGroupTableList() => themaGroup.GetAllDatas();

    /// <summary>
    /// The stage slots of themes and stage groups hold ids of this table, where 0 marks an empty
    /// slot.
    /// </summary>
    readonly CSVDataTable<UTable_StageEnter> stageEnter = new("CSVTable/stage_enter");

    public UTable_StageEnter? GetStageEnterTable(int id) => stageEnter.GetData(id);

    readonly CSVDataTable<UTable_StageAttribute> stageAttribute = new("CSVTable/stage_attribute");

    public UTable_StageAttribute? GetStageAttributeTable(int id) => stageAttribute.GetData(id);

    public List<UTable_StageAttribute> GetStageAttributeTableList() => stageAttribute.GetAllDatas();

    /// <summary>
    /// The field says thema, but the file is stage_group. A row points to its theme through
    /// stage_thema_group_id; the two tables have separate ids although both have fifteen stage
    /// slots.
    /// </summary>
    readonly CSVDataTable<UTable_StageGroup> themaStageGroup = new("CSVTable/stage_group");

    public UTable_StageGroup? GetStageGroupTable(int id) => themaStageGroup.GetData(id);

    public List<UTable_StageGroup> GetStageGroupTableList() => themaStageGroup.GetAllDatas();

    readonly CSVDataTable<UTable_StageGrade> stageGradeTable = new("CSVTable/stage_grade");

    public UTable_StageGrade? GetStageGradeTable(int id) => stageGradeTable.GetData(id);

    public List<UTable_StageGrade> GetStageGradeTableList() => stageGradeTable.GetAllDatas();

    /// <summary>
    /// The intro of a theme within the game. Its steps must be looked up with
    /// GetThemaSequenceTable, not with the CDN variant.
    /// </summary>
    readonly CSVDataTable<UTable_ThemaIntro> themaIntroTable = new("CSVTable/theme_intro");

    public UTable_ThemaIntro? GetThemaIntroTable(int id) => themaIntroTable.GetData(id);

    readonly CSVDataTable<UTable_ThemaSequence> themaSequenceTable = new("CSVTable/theme_sequence");

    /// <summary>
    /// Returns one step. The order of the steps comes from the intro row's columns, not from the
    /// ids or the order of rows here.
    /// </summary>
    public UTable_ThemaSequence? GetThemaSequenceTable(int id) => themaSequenceTable.GetData(id);

    readonly CSVDataTable<UTable_StagePreview> stagePreviewTable = new("CSVTable/stage_preview");

    public UTable_StagePreview? GetStagePreviewTable(int id) => stagePreviewTable.GetData(id);

    public List<UTable_StagePreview> GetStagePreviewTableList() => stagePreviewTable.GetAllDatas();

    readonly CSVDataTable<UTable_SecretStageStamina> secretStageStamina = new("CSVTable/secret_stage_stamina");

    public UTable_SecretStageStamina? GetSecretStageStamina(int id) => secretStageStamina.GetData(id);

    public List<UTable_SecretStageStamina> GetSecretStageStaminaList() => secretStageStamina.GetAllDatas();

    /// <summary>
    /// Many columns elsewhere point to this table, among them the four places of a bot team and the
    /// bosses of a stage group.
    /// </summary>
    readonly CSVDataTable<UTable_Unit> unitTable = new("CSVTable/unit");

    public UTable_Unit? GetUnitTable(int id) => unitTable.GetData(id);

    public List<UTable_Unit> GetUnitTableList() => unitTable.GetAllDatas();

    readonly CSVDataTable<UTable_UnitVisual> unitVisualTable = new("CSVTable/unit_visual");

    public UTable_UnitVisual? GetUnitVisualTable(int id) => unitVisualTable.GetData(id);

    readonly CSVDataTable<UTable_UnitClassUp> unitClassUpTable = new("CSVTable/unit_class_up");

    public UTable_UnitClassUp? GetUnitClassUpTable(int id) => unitClassUpTable.GetData(id);

    readonly CSVDataTable<UTable_UnitUltimateUp> unitUltimateUpTable = new("CSVTable/unit_ultimate_up");

    public UTable_UnitUltimateUp? GetUnitUltimateUpTable(int id) => unitUltimateUpTable.GetData(id);

    public List<UTable_UnitUltimateUp> GetUnitUltimateUpTableList() => unitUltimateUpTable.GetAllDatas();

    readonly CSVDataTable<UTable_UnitPrice> unitPriceTable = new("CSVTable/unit_price");

    public UTable_UnitPrice? GetUnitPriceTable(int id) => unitPriceTable.GetData(id);

    readonly CSVDataTable<UTable_UnitSKillLvUp> unitSkillLvUp = new("CSVTable/unit_skill_lv_up");

    public UTable_UnitSKillLvUp? GetUnitSkillLvUpTable(int id) => unitSkillLvUp.GetData(id);

    public List<UTable_UnitSKillLvUp> GetUnitSkillLvUpTableList() => unitSkillLvUp.GetAllDatas();

    readonly CSVDataTable<UTable_UnitPosition> unitPositionTable = new("CSVTable/unit_position");

    public UTable_UnitPosition? GetUnitPositionTable(int id) => unitPositionTable.GetData(id);

    public List<UTable_UnitPosition> GetUnitPositionTableList() => unitPositionTable.GetAllDatas();

    readonly CSVDataTable<UTable_IncreaseUnitStat> increaseUnitStatTable = new("CSVTable/increase_unit_stat");

    public UTable_IncreaseUnitStat? GetIncreaseUnitStatTable(int id) => increaseUnitStatTable.GetData(id);

    /// <summary>
    /// Despite the field's name this is the unit_exp file. Its rows are matched by grade and level
    /// as well as by id.
    /// </summary>
    readonly CSVDataTable<UTable_UnitExp> remoteExpTable = new("CSVTable/unit_exp");

    public UTable_UnitExp? GetUnitExpTable(int id) => remoteExpTable.GetData(id);

    /// <summary>
    /// The bot teams search this list for each of their four heroes, and each call copies the
    /// table. Code that needs many such searches does better to ask once and keep the list.
    /// </summary>
    public List<UTable_UnitExp> GetUnitExpTableList() => remoteExpTable.GetAllDatas();

    readonly CSVDataTable<UTable_UnitTitle> unitTitleTable = new("CSVTable/unit_title");

    /// <summary>
    /// The id comes from columns such as unit_title_id, with which a tutorial names the title that
    /// it grants.
    /// </summary>
    public UTable_UnitTitle? GetUnitTitletable(int id) => unitTitleTable.GetData(id);

    public List<UTable_UnitTitle> GetUnitTitleTableList() => unitTitleTable.GetAllDatas();

    readonly CSVDataTable<UTable_TitleAbilityIcon> titleAbilityIcon = new("CSVTable/title_ability_icon");

    /// <summary>
    /// With an id this gives one row or null; the overload without an argument gives all rows.
    /// Leaving out the argument therefore changes the result type, not just the selection.
    /// </summary>
    public UTable_TitleAbilityIcon? GetTitleAbilityIcon(int id) => titleAbilityIcon.GetData(id);

    public List<UTable_TitleAbilityIcon> GetTitleAbilityIcon() => titleAbilityIcon.GetAllDatas();

    readonly CSVDataTable<UTable_RemoteStat> remoteStatTable = new("CSVTable/remote_stat");

    public UTable_RemoteStat? GetRemoteStatTable(int id) => remoteStatTable.GetData(id);

    readonly CSVDataTable<UTable_GradeStat> gradeStat = new("CSVTable/grade_stat");

    public UTable_GradeStat? GetGradeStat(int id) => gradeStat.GetData(id);

    readonly CSVDataTable<UTable_RemoteSkill> remoteSkillTable = new("CSVTable/remote_skill");

    public UTable_RemoteSkill? GetRemoteSkillTable(int id) => remoteSkillTable.GetData(id);

    readonly CSVDataTable<UTable_RemoteSkillLevel> remoteSkillLevelTable = new("CSVTable/remote_skill_level");

    public UTable_RemoteSkillLevel? GetRemoteSkillLevelTable(int id) => remoteSkillLevelTable.GetData(id);

    readonly CSVDataTable<UTable_LinkedAbility> linkedAbility = new("CSVTable/linked_ability");

    public UTable_LinkedAbility? GetLinkedAbility(int id) => linkedAbility.GetData(id);

    readonly CSVDataTable<UTable_BuffVisual> buffVisualTable = new("CSVTable/buff_visual");

    public UTable_BuffVisual? GetBuffVisualTable(int id) => buffVisualTable.GetData(id);

    readonly CSVDataTable<UTable_PassiveSkill> passiveSkill = new("CSVTable/passive_skill");

    public UTable_PassiveSkill? GetPassiveSkillTable(int id) => passiveSkill.GetData(id);

    readonly CSVDataTable<UTable_PassiveSkillAbility> passiveSkillAbility = new("CSVTable/passive_skill_ability");

    public UTable_PassiveSkillAbility? GetPassiveSkillAbilityTable(int id) => passiveSkillAbility.GetData(id);

    readonly CSVDataTable<UTable_PassiveSkillCondition> passiveSkillCondition = new("CSVTable/passive_skill_condition");

    public UTable_PassiveSkillCondition? GetPassiveSkillCondition(int id) => passiveSkillCondition.GetData(id);

    readonly CSVDataTable<UTable_ActiveSkillAbility> activeSkillAbility = new("CSVTable/active_skill_ability");

    public UTable_ActiveSkillAbility? GetActiveSkillAbility(int id) => activeSkillAbility.GetData(id);

    readonly CSVDataTable<UTable_ConditionExpain> skillConditionExpain = new("CSVTable/condition_expain");

    public UTable_ConditionExpain? GetConditionExpain(int id) => skillConditionExpain.GetData(id);

    public List<UTable_ConditionExpain> GetConditionExpainTableList() => skillConditionExpain.GetAllDatas();

    readonly CSVDataTable<UTable_AbilityCondition> abilityCondition = new("CSVTable/ability_condition");

    public UTable_AbilityCondition? GetAbilityCondition(int id) => abilityCondition.GetData(id);

    readonly CSVDataTable<UTable_InstantAbility> instantAbility = new("CSVTable/instant_ability");

    public UTable_InstantAbility? GetInstantAbility(int id) => instantAbility.GetData(id);

    readonly CSVDataTable<UTable_OrbTable> orbTable = new("CSVTable/orb");

    public UTable_OrbTable? GetOrbTable(int id) => orbTable.GetData(id);

    /// <summary>
    /// This is the method that copies the orbs into a list, while GetOrbTableList below gives the
    /// table object.
    /// </summary>
    public List<UTable_OrbTable> GetOrbAllList() => orbTable.GetAllDatas();

    /// <summary>
    /// Returns the manager's own table. Unlike GetOrbAllList it makes no copy, so what a caller
    /// does to it is seen by all others.
    /// </summary>
    public CSVDataTable<UTable_OrbTable> GetOrbTableList() => orbTable;

    readonly CSVDataTable<UTable_OrbAbilityTable> orbAbilityTable = new("CSVTable/orb_ability");

    public UTable_OrbAbilityTable? GetOrbAbilityTable(int id) => orbAbilityTable.GetData(id);

    public List<UTable_OrbAbilityTable> GetOrbAbilityTableList() => orbAbilityTable.GetAllDatas();

    readonly CSVDataTable<UTable_OrbLevelProbabilityTable> orbLevelProbabilityTable = new("CSVTable/orb_level_probability");

    public UTable_OrbLevelProbabilityTable? GetOrbLevelProbabilityTable(int id) => orbLevelProbabilityTable.GetData(id);

    public List<UTable_OrbLevelProbabilityTable> GetOrblevelProbabilityTableList() => orbLevelProbabilityTable.GetAllDatas();

    readonly CSVDataTable<UTable_OrbPrefixTable> orbPrefixTable = new("CSVTable/orb_prefix");

    public UTable_OrbPrefixTable? GetOrbPrefixTable(int id) => orbPrefixTable.GetData(id);

    /// <summary>
    /// Gives the table object and not a list, as for the accounts and the orbs.
    /// </summary>
    public CSVDataTable<UTable_OrbPrefixTable> GetOrbPrefixTableList() => orbPrefixTable;

    readonly CSVDataTable<UTable_OrbSetTable> orbSetTable = new("CSVTable/orb_set");

    public UTable_OrbSetTable? GetOrbSetTable(int id) => orbSetTable.GetData(id);

    public List<UTable_OrbSetTable> GetOrbSetAllTable() => orbSetTable.GetAllDatas();

    readonly CSVDataTable<UTable_OrbEnter> orbEnterTable = new("CSVTable/orb_enter");

    public UTable_OrbEnter? GetOrbEnterTable(int id) => orbEnterTable.GetData(id);

    public List<UTable_OrbEnter> GetOrbEnterTableLIst() => orbEnterTable.GetAllDatas();

    readonly CSVDataTable<UTable_OrbGrade> orbGradeTabel = new("CSVTable/orb_grade");

    public UTable_OrbGrade? GetOrbGradeTable(int id) => orbGradeTabel.GetData(id);

    /// <summary>
    /// The table itself again, not a copy. With the accounts, orbs and prefixes, this makes four
    /// getters that share the manager's own object.
    /// </summary>
    public CSVDataTable<UTable_OrbGrade> GetOrbGrageTableList() => orbGradeTabel;

    readonly CSVDataTable<UTable_Item> itemTable = new("CSVTable/item");

    public UTable_Item? GetItemTable(int id) => itemTable.GetData(id);

    public List<UTable_Item> GetItemTableList() => itemTable.GetAllDatas();

    readonly CSVDataTable<UTable_Chronicle> chronicleTable = new("CSVTable/chronicle");

    public UTable_Chronicle? GetChronicleTable(int id) => chronicleTable.GetData(id);

    readonly CSVDataTable<UTable_ChronicleEp> chronicleEpTable = new("CSVTable/chronicle_ep");

    public UTable_ChronicleEp? GetChronicleEpTable(int id) => chronicleEpTable.GetData(id);

    readonly CSVDataTable<UTable_ChronicleUnitProfile> chronicleUnitProfileTable = new("CSVTable/chronicle_unit_profile");

    public UTable_ChronicleUnitProfile? GetChronicleUnitProfileTable(int id) => chronicleUnitProfileTable.GetData(id);

    readonly CSVDataTable<UTable_ChronicleSceneInfo> chronicleSceneInfoTable = new("CSVTable/chronicle_scene_info");

    public UTable_ChronicleSceneInfo? GetChronicleSceneInfoTable(int id) => chronicleSceneInfoTable.GetData(id);

    readonly CSVDataTable<UTable_UnitBook> unitBookTable = new("CSVTable/unit_book");

    public UTable_UnitBook? GetUnitBookTable(int id) => unitBookTable.GetData(id);

    public List<UTable_UnitBook> GetUnitBookList() => unitBookTable.GetAllDatas();

    /// <summary>
    /// The order of rows matters in this file: GetUnitBookGroupLastGroupID takes the last row and
    /// doesn't look for the greatest id. With the ids 1, 3, 2 it would give 2, so the newest group
    /// belongs at the end.
    /// </summary>
    readonly CSVDataTable<UTable_UnitBookGroup> unitBookGroupTable = new("CSVTable/unit_book_group");

    public UTable_UnitBookGroup? GetUnitBookGroupTable(int id) => unitBookGroupTable.GetData(id);

    /// <summary>Id of the last row in the file, 0 without one.</summary>
    public int GetUnitBookGroupLastGroupID() => unitBookGroupTable.Rows.LastOrDefault()?.id ?? 0;

    readonly CSVDataTable<UTable_UnitBookAcquire> unitBookAcquireTable = new("CSVTable/unit_book_acquire");

    public UTable_UnitBookAcquire? GetUnitBookAcquireTable(int id) => unitBookAcquireTable.GetData(id);

    readonly CSVDataTable<UTable_FriendRank> friendRankTable = new("CSVTable/friend_rank");

    public UTable_FriendRank? GetFriendRankTable(int id) => friendRankTable.GetData(id);

    readonly CSVDataTable<UTable_RemoteAI> remoteAITable = new("CSVTable/remote_ai");

    public UTable_RemoteAI? GetRemoteAITable(int id) => remoteAITable.GetData(id);

    readonly CSVDataTable<UTable_Monster> monsterTable = new("CSVTable/monster");

    public UTable_Monster? GetMonsterTable(int id) => monsterTable.GetData(id);

    readonly CSVDataTable<UTable_MonsterSkill> monsterSkillTable = new("CSVTable/monster_skill");

    public UTable_MonsterSkill? GetMonsterSkillTable(int id) => monsterSkillTable.GetData(id);

    readonly CSVDataTable<UTable_MonsterDrop> monsterDropTable = new("CSVTable/monster_drop");

    public UTable_MonsterDrop? GetMonsterDropTable(int id) => monsterDropTable.GetData(id);

    public List<UTable_MonsterDrop> GetMonsterDropTableList() => monsterDropTable.GetAllDatas();

    readonly CSVDataTable<UTable_ItemCombine> itemCombineTable = new("CSVTable/item_combine");

    public UTable_ItemCombine? GetItemCombineTable(int id) => itemCombineTable.GetData(id);

    public List<UTable_ItemCombine> GetItemCombineTableList() => itemCombineTable.GetAllDatas();

    readonly CSVDataTable<UTable_PVP> pvpTable = new("CSVTable/pvp");

    /// <summary>
    /// Leagues ask for id - 1 here to compare their lowest score with the highest of the league
    /// before. For the first league that row is missing, and the null is expected.
    /// </summary>
    public UTable_PVP? GetPVPTable(int id) => pvpTable.GetData(id);

    /// <summary>
    /// There is no lookup by score. To find the league of a score, go through this list and ask
    /// each row's IsInclude; rows also carry a pvp_group, which may have to match.
    /// </summary>
    public List<UTable_PVP> GetPVPTableList() => pvpTable.GetAllDatas();

    readonly CSVDataTable<UTable_PvPRank> pvpRankTable = new("CSVTable/pvp_rank");

    /// <summary>
    /// The check of a rank row asks for its neighbour as id - 1, so ids have to follow the order of
    /// the ranks.
    /// </summary>
    public UTable_PvPRank? GetPvPRankTable(int id) => pvpRankTable.GetData(id);

    public List<UTable_PvPRank> GetPvPRankTableList() => pvpRankTable.GetAllDatas();

    /// <summary>
    /// Reads the file expedition, although the methods speak of resource and system cards. The file
    /// expedition_resource belongs to the next table, whose method names are easily confused with
    /// these.
    /// </summary>
    readonly CSVDataTable<UTable_ExpeditionCard> expeditionCardTable = new("CSVTable/expedition");

    public UTable_ExpeditionCard? GetExpeditionResourceAndSystemCardTable(int id) => expeditionCardTable.GetData(id);

    public List<UTable_ExpeditionCard> GetExpeditionResoruceAndSystemTableList() => expeditionCardTable.GetAllDatas();

    /// <summary>
    /// Holds UTable_ExpeditionProduct rows. Their ids are separate from those of the cards above,
    /// so an id from one table must not be passed to the other's lookup.
    /// </summary>
    readonly CSVDataTable<UTable_ExpeditionProduct> expeditionResourceTable = new("CSVTable/expedition_resource");

    public UTable_ExpeditionProduct? GetExpeditionResourceTable(int id) => expeditionResourceTable.GetData(id);

    public List<UTable_ExpeditionProduct> GetExpeditionResourceTableList() => expeditionResourceTable.GetAllDatas();

    /// <summary>
    /// Four tables deal with the airship: this one, its rewards, its counts and its info. Each has
    /// a row class and ids of its own, and the spelling switches between AirShip and Airship, so
    /// check the row type when picking a method.
    /// </summary>
    readonly CSVDataTable<UTable_ExpeditionAirShipAdventure> expeditionAirShipTable = new("CSVTable/expedition_airship");

    public UTable_ExpeditionAirShipAdventure? GetExpeditionAirShipAdventureTable(int id) => expeditionAirShipTable.GetData(id);

    public List<UTable_ExpeditionAirShipAdventure> GetExpeditionAirShipAdventureTableList() =>
        expeditionAirShipTable.GetAllDatas();

    readonly CSVDataTable<UTable_ExpeditionAirshipReward> expeditionAirShipRewardTable = new(
        "CSVTable/expedition_airship_reward"
    );

    public UTable_ExpeditionAirshipReward? GetExpeditionAirShipRewardTable(int id) => expeditionAirShipRewardTable.GetData(id);

    public List<UTable_ExpeditionAirshipReward> GetExpeditionAirShipRewardTableList() =>
        expeditionAirShipRewardTable.GetAllDatas();

    readonly CSVDataTable<UTable_ExpeditionAirshipCount> expeditionAirShipCountTable = new("CSVTable/expedition_airship_count");

    public UTable_ExpeditionAirshipCount? GetExpeditionAirShipCountTable(int id) => expeditionAirShipCountTable.GetData(id);

    public List<UTable_ExpeditionAirshipCount> GetExpeditionAirShipCountTableList() => expeditionAirShipCountTable.GetAllDatas();

    readonly CSVDataTable<UTable_ExpeditionExplore> expeditionExploreTable = new("CSVTable/expedition_explore");

    public UTable_ExpeditionExplore? GetExpeditionExploreTable(int id) => expeditionExploreTable.GetData(id);

    public List<UTable_ExpeditionExplore> GetExpeditionExploreTableList() => expeditionExploreTable.GetAllDatas();

    readonly CSVDataTable<UTable_ExpeditionAirshipInfo> expeditionAirshipInfo = new("CSVTable/expedition_airship_info");

    public UTable_ExpeditionAirshipInfo? GetExpeditionAirshipInfoTable(int id) => expeditionAirshipInfo.GetData(id);

    public List<UTable_ExpeditionAirshipInfo> GetExpeditionAirshipInfoTableList() => expeditionAirshipInfo.GetAllDatas();

    /// <summary>
    /// The file is called expedition_panel, without the voyage of the row class. Search for the
    /// path, not the class name, when looking for the data.
    /// </summary>
    readonly CSVDataTable<UTable_ExpeditionVoyagePanel> expeditionVoyagePenelTable = new("CSVTable/expedition_panel");

    public UTable_ExpeditionVoyagePanel? GetExpeditionVoyagePanelTable(int id) => expeditionVoyagePenelTable.GetData(id);

    public List<UTable_ExpeditionVoyagePanel> GetExpedtionVoyagePanelTableList() => expeditionVoyagePenelTable.GetAllDatas();

    /// <summary>
    /// The file name ends in language, but the path has no {lang}: one file serves all languages.
    /// </summary>
    readonly CSVDataTable<UTable_ExpeditionTalk> expeditionTalkTable = new("CSVTable/expedition_language");

    public UTable_ExpeditionTalk? GetExpeditionTalkTable(int id) => expeditionTalkTable.GetData(id);

    public List<UTable_ExpeditionTalk> GetExpeditionTalkTableList() => expeditionTalkTable.GetAllDatas();

    /// <summary>
    /// The leagues' pvp_achieve column points here, though this table is declared after theirs.
    /// Such an id can't be resolved while the league rows alone are loaded.
    /// </summary>
    readonly CSVDataTable<UTable_Achieve> achieveTable = new("CSVTable/achieve");

    public UTable_Achieve? GetAchieveTable(int id) => achieveTable.GetData(id);

    public List<UTable_Achieve> GetAchieveTableList() => achieveTable.GetAllDatas();

    /// <summary>
    /// Separate from achieve, with its own row class and ids, so the same number can be an entry in
    /// both.
    /// </summary>
    readonly CSVDataTable<UTable_ExAchieve> exAchieveTable = new("CSVTable/exachieve");

    public UTable_ExAchieve? GetExAchieveTable(int id) => exAchieveTable.GetData(id);

    public List<UTable_ExAchieve> GetExAchieveTableList() => exAchieveTable.GetAllDatas();

    readonly CSVDataTable<UTable_Quest> questTable = new("CSVTable/quest");

    public UTable_Quest? GetQuestTable(int id) => questTable.GetData(id);

    public List<UTable_Quest> GetQuestTableList() => questTable.GetAllDatas();

    readonly CSVDataTable<UTable_Guild> guildTable = new("CSVTable/guild");

    public UTable_Guild? GetGuildTable(int id) => guildTable.GetData(id);

    /// <summary>
    /// Works like GetDefineTableValue, but on the guild file: a missing id reads as 0 and can't be
    /// told from a stored 0.
    /// </summary>
    public int GetGuildTableValue(int id) => GetGuildTable(id)?.value ?? 0;

    /// <summary>
    /// Takes its own enum, GUILD_VALUE. The separate type keeps ids of the define table from being
    /// passed here by accident; the int overload has no such guard.
    /// </summary>
    public int GetGuildTableValue(UGameDefine.GUILD_VALUE id) => GetGuildTableValue((int)id);

    readonly CSVDataTable<UTable_GuildLevel> guildLevelTable = new("CSVTable/guild_level");

    public UTable_GuildLevel? GetGuildLevelTable(int id) => guildLevelTable.GetData(id);

    public List<UTable_GuildLevel> GetGuildLevelTableList() => guildLevelTable.GetAllDatas();

    /// <summary>
    /// The file is plain emblem, without the guild of the class name.
    /// </summary>
    readonly CSVDataTable<UTable_GuildEmblem> guildEmblemTable = new("CSVTable/emblem");

    public UTable_GuildEmblem? GetGuildEmblemTable(int id) => guildEmblemTable.GetData(id);

    public List<UTable_GuildEmblem> GetGuildEmblemTableList() => guildEmblemTable.GetAllDatas();

    readonly CSVDataTable<UTable_GuildMemberIcon> guildMemberIconTable = new("CSVTable/guild_member_icon");

    public UTable_GuildMemberIcon? GetGuildMemberIconTable(int id) => guildMemberIconTable.GetData(id);

    public List<UTable_GuildMemberIcon> GetGuildMemberIconTableList() => guildMemberIconTable.GetAllDatas();

    readonly CSVDataTable<UTable_GuildBonus> guildBonusTable = new("CSVTable/guild_bonus");

    public UTable_GuildBonus? GetGuildBonusTable(int id) => guildBonusTable.GetData(id);

    public List<UTable_GuildBonus> GetGuildBonusTableList() => guildBonusTable.GetAllDatas();

    readonly CSVDataTable<UTable_DominionSeason> dominionSeasonTable = new("CSVTable/dominion_season");

    public UTable_DominionSeason? GetDominionSeasonTable(int id) => dominionSeasonTable.GetData(id);

    public List<UTable_DominionSeason> GetDominionSeasonTableList() => dominionSeasonTable.GetAllDatas();

    readonly CSVDataTable<UTable_DominionLeague> dominionLeagueTable = new("CSVTable/dominion_league");

    public UTable_DominionLeague? GetDominionLeagueTable(int id) => dominionLeagueTable.GetData(id);

    public List<UTable_DominionLeague> GetDominionLeagueTableList() => dominionLeagueTable.GetAllDatas();

    readonly CSVDataTable<UTable_DominionRank> dominionRankTable = new("CSVTable/dominion_rank");

    public UTable_DominionRank? GetDominionRankTable(int id) => dominionRankTable.GetData(id);

    public List<UTable_DominionRank> GetDominionRankTableList() => dominionRankTable.GetAllDatas();

    readonly CSVDataTable<UTable_DominionTile> dominionTileTable = new("CSVTable/dominion_tile");

    public UTable_DominionTile? GetDominionTileTable(int id) => dominionTileTable.GetData(id);

    public List<UTable_DominionTile> GetDominionTileTableList() => dominionTileTable.GetAllDatas();

    readonly CSVDataTable<UTable_DominionItem> dominionItemTable = new("CSVTable/dominion_item");

    public UTable_DominionItem? GetDominionItemTable(int id) => dominionItemTable.GetData(id);

    public List<UTable_DominionItem> GetDominionItemTableList() => dominionItemTable.GetAllDatas();

    readonly CSVDataTable<UTable_UnitBookCountry> unitBookCountryTable = new("CSVTable/unit_book_country");

    public UTable_UnitBookCountry? GetUnitBookCountryTable(int id) => unitBookCountryTable.GetData(id);

    public List<UTable_UnitBookCountry> GetUnitBookCountryTableList() => unitBookCountryTable.GetAllDatas();

    readonly CSVDataTable<UTable_Mail> mailTable = new("CSVTable/mail");

    public UTable_Mail? GetMailTable(int id) => mailTable.GetData(id);

    public List<UTable_Mail> GetMailTableList() => mailTable.GetAllDatas();

    readonly CSVDataTable<UTable_UnitBattleType> unitBattleType = new("CSVTable/battle_type");

    public UTable_UnitBattleType? GetUnitBattleTypeTable(int id) => unitBattleType.GetData(id);

    public List<UTable_UnitBattleType> GetUnitBattleTypeTableList() => unitBattleType.GetAllDatas();

    /// <summary>
    /// A tutorial enters here with its tutorial_flow and goes on by next_step_id. Each step is a
    /// separate lookup, and null is the answer for an id that has no row.
    /// </summary>
    readonly CSVDataTable<UTable_TutorialFlow> tutorialFlow = new("CSVTable/tutorial_flow");

    public UTable_TutorialFlow? GetTutorialFlowTable(int id) => tutorialFlow.GetData(id);

    public List<UTable_TutorialFlow> GetTutorialFlowTableList() => tutorialFlow.GetAllDatas();

    readonly CSVDataTable<UTable_TutorialCondition> tutorialCondition = new("CSVTable/tutorial_condition");

    /// <summary>
    /// A chain of tutorials is followed by calling this with each row's tutorial_next_id until no
    /// row comes back.
    /// </summary>
    public UTable_TutorialCondition? GetTutorialConditionTable(int id) => tutorialCondition.GetData(id);

    public List<UTable_TutorialCondition> GetTutorialConditionTableList() => tutorialCondition.GetAllDatas();

    readonly CSVDataTable<UTable_TutorialEvent> tutorialEvent = new("CSVTable/tutorial_event");

    public UTable_TutorialEvent? GetTutorialEventTable(int id) => tutorialEvent.GetData(id);

    public List<UTable_TutorialEvent> GetTutorialEventTableList() => tutorialEvent.GetAllDatas();

    readonly CSVDataTable<UTable_TutorialTitle> tutorialTitle = new("CSVTable/tutorial_title");

    public UTable_TutorialTitle? GetTutorialTitleTable(int id) => tutorialTitle.GetData(id);

    /// <summary>
    /// Gives all rows although the name sounds like one; the row for an id comes from
    /// GetTutorialTitleTable.
    /// </summary>
    public List<UTable_TutorialTitle> GetTutorialTitle() => tutorialTitle.GetAllDatas();

    readonly CSVDataTable<UTable_Help> help = new("CSVTable/help");

    public UTable_Help? GetHelpTable(int id) => help.GetData(id);

    public List<UTable_Help> GetHelpTableList() => help.GetAllDatas();

    readonly CSVDataTable<UTable_QuickChat> quickChatMsg = new("CSVTable/quick_chat");

    public UTable_QuickChat? GetQuickChatTable(int id) => quickChatMsg.GetData(id);

    public List<UTable_QuickChat> GetQuickChatTableList() => quickChatMsg.GetAllDatas();

    readonly CSVDataTable<UTable_ToolTip> toolTip = new("CSVTable/tooltip");

    public UTable_ToolTip? GetToolTipTable(int id) => toolTip.GetData(id);

    readonly CSVDataTable<UTable_BreakRank> breakRank = new("CSVTable/break_rank");

    public UTable_BreakRank? GetBreakRankTable(int id) => breakRank.GetData(id);

    /// <summary>
    /// The data lies in the file operator. It is not the table behind GetOperatorTable, which reads
    /// get_operator.
    /// </summary>
    readonly CSVDataTable<UTable_RiruViv> riruViv = new("CSVTable/operator");

    public UTable_RiruViv? GetRiruVivTable(int id) => riruViv.GetData(id);

    public List<UTable_RiruViv> GetRiruVivTableList() => riruViv.GetAllDatas();

    readonly CSVDataTable<UTable_ExperienceFriend> experienceFriend = new("CSVTable/experience_friend");

    /// <summary>
    /// Finds a row of experience_friend, not of the experience that units need; that is
    /// GetUnitExpTable.
    /// </summary>
    public UTable_ExperienceFriend? GetExperienceTable(int id) => experienceFriend.GetData(id);

    public List<UTable_ExperienceFriend> GetExperienceTableList() => experienceFriend.GetAllDatas();

    /// <summary>
    /// Searched by goods_id, not by the row's own id. GetGoodsLimit goes through the rows from the
    /// top and takes the first match, so a second row for the same goods would have no effect
    /// there.
    /// </summary>
    readonly CSVDataTable<UTable_GoodsLimit> goodsLimit = new("CSVTable/goods_limit");

    /// <summary>How often these goods can be bought; none when there is no limit.</summary>
    public UTable_GoodsLimit? GetGoodsLimit(int goods) => goodsLimit.Rows.FirstOrDefault(row => row.goods_id == goods);

    public List<UTable_GoodsLimit> GetGoodsLimitTableList() => goodsLimit.GetAllDatas();

    readonly CSVDataTable<UTable_DragDecal> dragDecal = new("CSVTable/drag_decal");

    public UTable_DragDecal? GetDragDecalTable(int id) => dragDecal.GetData(id);

    public List<UTable_DragDecal> GetDragDecalList() => dragDecal.GetAllDatas();

    readonly CSVDataTable<UTable_ContentsLock> contentsLock = new("CSVTable/contents_lock");

    public UTable_ContentsLock? GetContentsLockTable(int id) => contentsLock.GetData(id);

    public List<UTable_ContentsLock> GetContentsLockTableList() => contentsLock.GetAllDatas();

    readonly CSVDataTable<UTable_Revive> revive = new("CSVTable/revive");

    public UTable_Revive? GetReviveTable(int id) => revive.GetData(id);

    /// <summary>
    /// Reads stage_reward. Its rows name the theme in thema_group_id, which is a column and not the
    /// id that the lookup takes.
    /// </summary>
    readonly CSVDataTable<UTable_LastStageClearReward> lastStageClearReward = new("CSVTable/stage_reward");

    public UTable_LastStageClearReward? GetLastStageClearReward(int id) => lastStageClearReward.GetData(id);

    public List<UTable_LastStageClearReward> GetLastStageClearRewardList() => lastStageClearReward.GetAllDatas();

    readonly CSVDataTable<UTable_UnitGradeReward> unitGradeReward = new("CSVTable/unit_grade_reward");

    public UTable_UnitGradeReward? GetUnitGradeReward(int id) => unitGradeReward.GetData(id);

    public List<UTable_UnitGradeReward> GetUnitGradeRewardList() => unitGradeReward.GetAllDatas();

    readonly CSVDataTable<UTable_GroupCollectReward> groupCollectReward = new("CSVTable/group_collect_reward");

    public UTable_GroupCollectReward? GetGroupCollectReward(int id) => groupCollectReward.GetData(id);

    public List<UTable_GroupCollectReward> GetGroupCollectRewardList() => groupCollectReward.GetAllDatas();

    readonly CSVDataTable<UTable_UnitCollectReward> unitCollectReward = new("CSVTable/unit_collect_reward");

    public UTable_UnitCollectReward? GetUnitCollectReward(int id) => unitCollectReward.GetData(id);

    public List<UTable_UnitCollectReward> GetUnitCollectRewardList() => unitCollectReward.GetAllDatas();

    readonly CSVDataTable<UTable_GalleryMovie> galleryMovie = new("CSVTable/gallery_movie");

    public UTable_GalleryMovie? GetGalleryMovie(int id) => galleryMovie.GetData(id);

    public List<UTable_GalleryMovie> GetGalleryMovieList() => galleryMovie.GetAllDatas();

    readonly CSVDataTable<UTable_GalleryIllust> galleryIllust = new("CSVTable/gallery_illust");

    public UTable_GalleryIllust? GetGalleryIllust(int id) => galleryIllust.GetData(id);

    public List<UTable_GalleryIllust> GetGalleryIllustList() => galleryIllust.GetAllDatas();

    readonly CSVDataTable<UTable_GalleryBGM> galleryBGM = new("CSVTable/gallery_bgm");

    public UTable_GalleryBGM? GetGalleryBGM(int id) => galleryBGM.GetData(id);

    public List<UTable_GalleryBGM> GetGalleryBGMList() => galleryBGM.GetAllDatas();

    readonly CSVDataTable<UTable_GalleryUnitIllust> galleryUnitIllust = new("CSVTable/gallery_unit_illust");

    public UTable_GalleryUnitIllust? GetGalleryUnitIllust(int id) => galleryUnitIllust.GetData(id);

    /// <summary>
    /// Same name as the lookup above, but without an argument it returns a list of all rows.
    /// </summary>
    public List<UTable_GalleryUnitIllust> GetGalleryUnitIllust() => galleryUnitIllust.GetAllDatas();

    /// <summary>
    /// The row's own id is the id of the theme; group and difficulty say which chapter it belongs
    /// to and how hard it is.
    /// </summary>
    readonly CSVDataTable<UTable_StageDifficultyGroup> stageDifficultyGroup = new("CSVTable/stage_difficulty_group");

    public UTable_StageDifficultyGroup? GetStageDifficultyGroupTable(int id) => stageDifficultyGroup.GetData(id);

    /// <summary>
    /// GetThemeGroupIdFromDifficuly searches this list for the same group at another difficulty.
    /// With rows 10001 (group 1, difficulty 1) and 10002 (group 1, difficulty 2), asking the first
    /// for 2 gives 10002, and for an absent difficulty 0.
    /// </summary>
    public List<UTable_StageDifficultyGroup> GetStageDifficultyGroupList() => stageDifficultyGroup.GetAllDatas();

    readonly CSVDataTable<UTable_AttendanceReward> attendanceReward = new("CSVTable/attendance_reward");

    public UTable_AttendanceReward? GetAttendanceRewardTable(int id) => attendanceReward.GetData(id);

    public List<UTable_AttendanceReward> GetAttendanceRewardTableList() => attendanceReward.GetAllDatas();

    /// <summary>
    /// The file is rank_reward. Three other tables hold rewards for ranks too, for versus, guild
    /// raid and region raid, each with its own row class and file.
    /// </summary>
    readonly CSVDataTable<UTable_PlayerStageRankReward> playerStageRankReward = new("CSVTable/rank_reward");

    public UTable_PlayerStageRankReward? GetPlayerStageRankRewardTable(int id) => playerStageRankReward.GetData(id);

    public List<UTable_PlayerStageRankReward> GetPlayerStageRankRewardList() => playerStageRankReward.GetAllDatas();

    readonly CSVDataTable<UTable_CostumeLink> costumeLink = new("CSVTable/costume_link");

    public UTable_CostumeLink? GetCostumeLinkTable(int id) => costumeLink.GetData(id);

    public List<UTable_CostumeLink> GetCostumeLinkTableList() => costumeLink.GetAllDatas();

    readonly CSVDataTable<UTable_CostumeInfo> costumeInfo = new("CSVTable/costume_info");

    public UTable_CostumeInfo? GetCostumeInfoTable(int id) => costumeInfo.GetData(id);

    public List<UTable_CostumeInfo> GetCostumeInfoTableList() => costumeInfo.GetAllDatas();

    readonly CSVDataTable<UTable_CostumeGrade> costumeGrade = new("CSVTable/costume_grade");

    public UTable_CostumeGrade? GetCostumeGradeTable(int id) => costumeGrade.GetData(id);

    public List<UTable_CostumeGrade> GetCostumeGradeTableList() => costumeGrade.GetAllDatas();

    readonly CSVDataTable<UTable_CostumeGroup> costumeGroup = new("CSVTable/costume_group");

    public UTable_CostumeGroup? GetCostumeGroupTable(int id) => costumeGroup.GetData(id);

    public List<UTable_CostumeGroup> GetCostumeGroupTableList() => costumeGroup.GetAllDatas();

    readonly CSVDataTable<UTable_PVPTeamLimit> pvpLimit = new("CSVTable/team_limit");

    /// <summary>
    /// A special league with team_limit_id 0 has no limits, so the caller should ask
    /// IsNotUseTeamLimit first and treat 0 as "none", not as a missing row.
    /// </summary>
    public UTable_PVPTeamLimit? GetPVPTeamLimitTable(int id) => pvpLimit.GetData(id);

    public List<UTable_PVPTeamLimit> GetPVPTeamLimitTableList() => pvpLimit.GetAllDatas();

    readonly CSVDataTable<UTable_SpecialPVP> specialPVP = new("CSVTable/special_pvp");

    public UTable_SpecialPVP? GetSpecialPVPTable(int id) => specialPVP.GetData(id);

    public List<UTable_SpecialPVP> GetSpecialPVPTableList() => specialPVP.GetAllDatas();

    /// <summary>
    /// Has the same columns as the bots of the normal leagues, through UTable_Bot, but its own file
    /// and ids. Bot 1 here and bot 1 in pvp_bot are different teams.
    /// </summary>
    readonly CSVDataTable<UTable_SpecialPVPBot> specialPVPBot = new("CSVTable/special_pvp_bot");

    public UTable_SpecialPVPBot? GetSpecialPVPBotTable(int id) => specialPVPBot.GetData(id);

    public List<UTable_SpecialPVPBot> GetSpecialPVPBotTableList() => specialPVPBot.GetAllDatas();

    readonly CSVDataTable<UTable_PVPBot> pvpBot = new("CSVTable/pvp_bot");

    public UTable_PVPBot? GetPVPBotTable(int id) => pvpBot.GetData(id);

    public List<UTable_PVPBot> GetPVPBotTableList() => pvpBot.GetAllDatas();

    readonly CSVDataTable<UTable_ChestInfo> chestInfo = new("CSVTable/chest_info");

    public UTable_ChestInfo? GetChestInfoTable(int id) => chestInfo.GetData(id);

    public List<UTable_ChestInfo> GetChestInfoTableList() => chestInfo.GetAllDatas();

    readonly CSVDataTable<UTable_ChestItem> chestItem = new("CSVTable/chest_item");

    public UTable_ChestItem? GetChestItemTable(int id) => chestItem.GetData(id);

    public List<UTable_ChestItem> GetChestItemTableList() => chestItem.GetAllDatas();

    /// <summary>
    /// The guild raid's files are all named suppression: this one for the boxes, suppression_rank
    /// for the ranks and plain suppression for the stages.
    /// </summary>
    readonly CSVDataTable<UTable_GuildRaidRewardBox> guildRaidRewardBox = new("CSVTable/suppression_reward_box");

    public UTable_GuildRaidRewardBox? GetGuildRaidRewardBoxTable(int id) => guildRaidRewardBox.GetData(id);

    public List<UTable_GuildRaidRewardBox> GetGuildRaidRewardBoxTableList() => guildRaidRewardBox.GetAllDatas();

    readonly CSVDataTable<UTable_GuildRaidRankReward> guildRaidRankReward = new("CSVTable/suppression_rank");

    public UTable_GuildRaidRankReward? GetGuildRaidRankRewardTable(int id) => guildRaidRankReward.GetData(id);

    public List<UTable_GuildRaidRankReward> GetGuildRaidRankRewardTableList() => guildRaidRankReward.GetAllDatas();

    readonly CSVDataTable<UTable_GuildRaidStage> guildRaidStage = new("CSVTable/suppression");

    public UTable_GuildRaidStage? GetGuildRaidStageTable(int id) => guildRaidStage.GetData(id);

    public List<UTable_GuildRaidStage> GetGuildRaidStageTableList() => guildRaidStage.GetAllDatas();

    readonly CSVDataTable<UTable_StageAdvantage> stageAdvantage = new("CSVTable/stage_advantage");

    public UTable_StageAdvantage? GetStageAdvantageTable(int id) => stageAdvantage.GetData(id);

    public List<UTable_StageAdvantage> GetStageAdvantageTableList() => stageAdvantage.GetAllDatas();

    readonly CSVDataTable<UTable_GoodClientPrice> goodsClientPrice = new("CSVTable/goods_client");

    /// <summary>
    /// Searches by goods_id like GetGoodsLimit, and gives null when no row names the goods. The
    /// first matching row wins, and the search starts from the top on each call.
    /// </summary>
    public UTable_GoodClientPrice? GetGoodsClientPrice(int goods) =>
        goodsClientPrice.Rows.FirstOrDefault(row => row.goods_id == goods);

    readonly CSVDataTable<UTable_GameSkin> gameSkin = new("CSVTable/game_skin");

    public UTable_GameSkin? GetGameSkinTable(int id) => gameSkin.GetData(id);

    public List<UTable_GameSkin> GetGameSkinTableList() => gameSkin.GetAllDatas();

    readonly CSVDataTable<UTable_GoAndStopReward> goAndStopReward = new("CSVTable/goandstop_reward");

    public UTable_GoAndStopReward? GetGoAndStopRewardTable(int id) => goAndStopReward.GetData(id);

    public List<UTable_GoAndStopReward> GetGoAndStopRewardTableList() => goAndStopReward.GetAllDatas();

    readonly CSVDataTable<UTable_GoAndStopWaveUp> goAndStopWaveUp = new("CSVTable/goandstop_wave_up");

    public UTable_GoAndStopWaveUp? GetGoAndStopWaveUpTable(int id) => goAndStopWaveUp.GetData(id);

    public List<UTable_GoAndStopWaveUp> GetGoAndStopWaveUpTableList() => goAndStopWaveUp.GetAllDatas();

    /// <summary>
    /// Holds the levels of the battles, but the file is called goandstop_battle_balance.
    /// </summary>
    readonly CSVDataTable<UTable_GoAndStopBattleLevel> goAndStopBattleLevel = new("CSVTable/goandstop_battle_balance");

    public UTable_GoAndStopBattleLevel? GetGoAndStopBattleLevel(int id) => goAndStopBattleLevel.GetData(id);

    public List<UTable_GoAndStopBattleLevel> GetGoAndStopBattleLevelList() => goAndStopBattleLevel.GetAllDatas();

    /// <summary>
    /// Only the full list is offered, so a caller that wants one block searches for it.
    /// </summary>
    readonly CSVDataTable<UTable_PuzzleBlock> festivalPuzzleBlock = new("CSVTable/puzzle_block");

    public List<UTable_PuzzleBlock> GetPuzzleBlockTableList() => festivalPuzzleBlock.GetAllDatas();

    readonly CSVDataTable<UTable_ChronicleStory> chronicleStory = new("CSVTable/chronicle_story");

    public UTable_ChronicleStory? GetChronicleStoryTable(int id) => chronicleStory.GetData(id);

    public List<UTable_ChronicleStory> GetChronicleStoryTableList() => chronicleStory.GetAllDatas();

    readonly CSVDataTable<UTable_ComposeGauge> composeGauge = new("CSVTable/compose_gauge");

    public UTable_ComposeGauge? GetComposeGaugeTable(int id) => composeGauge.GetData(id);

    public List<UTable_ComposeGauge> GetComposeGaugeTableList() => composeGauge.GetAllDatas();

    readonly CSVDataTable<UTable_FestivalPuzzleDefine> festivalPuzzleDefine = new("CSVTable/puzzle_define");

    public UTable_FestivalPuzzleDefine? GetFestivalPuzzleDefine(int id) => festivalPuzzleDefine.GetData(id);

    /// <summary>
    /// The region raid's files carry theme_boss in their names, for the schedule as well as for the
    /// rank rewards and the tips.
    /// </summary>
    readonly CSVDataTable<UTable_RegionRaidBossSchedule> regionRaidBossSchedule = new("CSVTable/theme_boss_schedule");

    public UTable_RegionRaidBossSchedule? GetRegionRaidBossScheduleTable(int id) => regionRaidBossSchedule.GetData(id);

    public List<UTable_RegionRaidBossSchedule> GetRegionRaidBossScheduleList() => regionRaidBossSchedule.GetAllDatas();

    /// <summary>
    /// Searches the stage_id column, whereas GetRegionRaidBossScheduleTable takes the row's own id.
    /// Both are plain ints, so the compiler won't notice a mix-up. If a stage has several rows,
    /// only the first in the file is found; take the list to see them all.
    /// </summary>
    public UTable_RegionRaidBossSchedule? GetRegionRaidBossScheduleTableToStageID(int stage) =>
        regionRaidBossSchedule.Rows.FirstOrDefault(row => row.stage_id == stage);

    readonly CSVDataTable<UTable_RegionRaidRankReward> regionRaidRankReward = new("CSVTable/theme_boss_rank_reward");

    public UTable_RegionRaidRankReward? GetRegionRaidRankRewardTable(int id) => regionRaidRankReward.GetData(id);

    public List<UTable_RegionRaidRankReward> GetRegionRaidRankRewardList() => regionRaidRankReward.GetAllDatas();

    /// <summary>
    /// The reward_id of leagues and versus ranks is checked through this table's row class when
    /// those rows look for mistakes.
    /// </summary>
    readonly CSVDataTable<UTable_RewardGroup> rewardGroup = new("CSVTable/reward_group");

    public UTable_RewardGroup? GetRewardGroupTable(int id) => rewardGroup.GetData(id);

    public List<UTable_RewardGroup> GetRewardGroupList() => rewardGroup.GetAllDatas();

    readonly CSVDataTable<UTable_RegionRaidBossTip> regionRaidBossTip = new("CSVTable/theme_boss_tip");

    /// <summary>
    /// Gives a single row in spite of its name; only the overload without an argument returns a
    /// list.
    /// </summary>
    public UTable_RegionRaidBossTip? GetRegionRaidBossTipList(int id) => regionRaidBossTip.GetData(id);

    public List<UTable_RegionRaidBossTip> GetRegionRaidBossTipList() => regionRaidBossTip.GetAllDatas();

    readonly CSVDataTable<UTable_StageAbility> stageAbility = new("CSVTable/stage_ability");

    /// <summary>
    /// Filters by stage_id, so a stage can have several abilities, in file order. A stage without
    /// any gives an empty list and not null. The list is built anew on each call by going through
    /// the whole table.
    /// </summary>
    public List<UTable_StageAbility> GetStageAbilityList(int stage) => [.. stageAbility.Rows.Where(row => row.stage_id == stage)];

    /// <summary>
    /// One of three tables here that switch IsOverlaid off, with contentsStatistics and
    /// getOperator; the others keep the default. Keep the initializer when copying or moving the
    /// declaration.
    /// </summary>
    readonly CSVDataTable<UTable_GoAndStopMap> goandstopMap = new("CSVTable/goandstop_map") { IsOverlaid = false };

    public UTable_GoAndStopMap? GetGoAndStopMapTable(int id) => goandstopMap.GetData(id);

    public List<UTable_GoAndStopMap> GetGoAndStopMapTableList() => goandstopMap.GetAllDatas();

    readonly CSVDataTable<UTable_ContentsStatistics> contentsStatistics = new("CSVTable/contents_statistics")
    {
        IsOverlaid = false,
    };

    public UTable_ContentsStatistics? GetContentsStatisticsTable(int id) => contentsStatistics.GetData(id);

    /// <summary>The rows of a type; the same list each time, not to be changed.</summary>
    public List<UTable_ContentsStatistics> GetContentsStatisticsTableList(int type)
    {
        // Filters the table only on the first request for a type and keeps the list. A type
        // without rows is kept too, as an empty list, so it isn't searched again. If rows are
        // loaded later, an entry made before then goes on showing the old state until it is
        // removed from contentsStatisticsGroup.
        if (!contentsStatisticsGroup.TryGetValue(type, out var rows))
            contentsStatisticsGroup[type] = rows = [.. contentsStatistics.Rows.Where(row => row.type == type)];
        // This is the cached list itself, not a copy: a caller that sorts it or removes a row
        // changes what later callers get for the same type. Copy it before changing it.
        return rows;
    }

    readonly CSVDataTable<UTable_AnimSetBinaryName> animsetBinaryName = new("CSVTable/animset_binary_name");

    public UTable_AnimSetBinaryName? GetAnimSetBinaryNameTable(int id) => animsetBinaryName.GetData(id);

    public List<UTable_AnimSetBinaryName> GetAnimSetBinaryNameTableList() => animsetBinaryName.GetAllDatas();

    readonly CSVDataTable<UTable_GetOperator> getOperator = new("CSVTable/get_operator") { IsOverlaid = false };

    /// <summary>
    /// Takes a value of the get_type column, not a row id, and returns the first row that has it,
    /// or null.
    /// </summary>
    public UTable_GetOperator? GetOperatorTable(int getType) => getOperator.Rows.FirstOrDefault(row => row.get_type == getType);

    /// <summary>
    /// The file is tactics_info, without the pvp of the class name.
    /// </summary>
    readonly CSVDataTable<UTable_PVPTacticsInfo> pvpTacticsInfo = new("CSVTable/tactics_info");

    public UTable_PVPTacticsInfo? GetPVPTacticsInfoTable(int id) => pvpTacticsInfo.GetData(id);

    public List<UTable_PVPTacticsInfo> GetPVPTacticsInfoList() => pvpTacticsInfo.GetAllDatas();

    readonly CSVDataTable<UTable_CostChange> costChange = new("CSVTable/cost_change");

    public UTable_CostChange? GetCostChangeTable(int id) => costChange.GetData(id);

    public List<UTable_CostChange> GetCostChangeTableList() => costChange.GetAllDatas();
}
