/*
 * Keeps a developer's orbs, emblems and parties in memory, stores them as JSON files and builds
 * the texts that describe them. Both managers load and save through PresetFiles, which turns a
 * missing or damaged file into null, so a failed load leaves the present entries alone. Entries
 * are copied on their way in, but lookups hand out the kept objects themselves, so a change to one
 * of those reaches the next save. The text methods read the game's tables, which LoadCSVTableData
 * fills, and mostly answer an unknown ID with an empty text.
 */
using System.Text.Json;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Simulator;

/// <summary>The simulator's files in the user's data folder.</summary>
static class PresetFiles
{
    /// <summary>
    /// Relative on purpose: Storage.Data gets it as it stands, while OpenDataDirectory joins it to
    /// KestrinDataPath.
    /// </summary>
    const string parentDataPath = "Assets/Editor/BattleSimulation",
        dataPath = $"{parentDataPath}/Data";

    /// <summary>
    /// The records hold most of their values in public fields, which the serializer skips unless
    /// IncludeFields is set; without it an orb would keep little more than its guid.
    /// </summary>
    static readonly JsonSerializerOptions form = new()
    {
        IncludeFields = true,
        WriteIndented = true,
        RespectNullableAnnotations = true,
    };

    static string PathOf(string dataFileName) => $"{dataPath}/{dataFileName}.json";

    /// <summary>In the system's file browser.</summary>
    public static void OpenDataDirectory()
    {
        // Without a data path nothing opens. The folder is created first, so that the browser has
        // something to show before the first save; where ShowPage is null, the argument isn't
        // evaluated and no folder is made.
        if (UGameStatices.KestrinDataPath != "")
            Device.ShowPage?.Invoke(Directory.CreateDirectory(Path.Combine(UGameStatices.KestrinDataPath, dataPath)).FullName);
    }

    /// <summary>Nothing without a file, or with a damaged one, which the log names.</summary>
    public static T[]? Load<T>(string dataFileName)
    {
        if (Storage.Data.Read(PathOf(dataFileName)) is not { } stored)
            return null;
        // JsonException covers malformed text, a value of the wrong type and the null check below.
        // Other failures, such as those of the storage, pass on to the caller.
        try
        {
            using var file = JsonDocument.Parse(stored);
            // The search for nulls comes before the conversion and goes down through lists and
            // objects, so [{"optionIDs":[1,null]}] is refused, and so is a file that holds just
            // null. The exception is caught below and ends like any damaged file.
            return HasNull(file.RootElement)
                ? throw new JsonException("An entry is null")
                : file.RootElement.Deserialize<T[]>(form);
        }
        catch (JsonException e)
        {
            Log.Error($"{PathOf(dataFileName)} can't be read", e);
            return null;
        }
    }

    /// <summary>The reader itself refuses null in a field, but not in a list.</summary>
    static bool HasNull(JsonElement value) =>
        value.ValueKind switch
        {
            JsonValueKind.Null => true,
            JsonValueKind.Array => value.EnumerateArray().Any(HasNull),
            JsonValueKind.Object => value.EnumerateObject().Any(static member => HasNull(member.Value)),
            _ => false,
        };

    /// <summary>
    /// Serializes all entries into one array, the form that Load expects back.
    /// </summary>
    public static void Save<T>(string dataFileName, IEnumerable<T> entries) =>
        Storage.Data.Write(PathOf(dataFileName), JsonSerializer.SerializeToUtf8Bytes(entries, form));
}

/// <summary>A catalogue of described orbs and emblems, and the texts by which a tool lists them.</summary>
public sealed class GameMaster_OrbDataManager
{
    const string dataFileName = "OrbData";

    /// <summary>Lengths of the colour codes around a grade's text.</summary>
    const int OpeningCode = 8,
        ClosingCode = 3;

    /// <summary>
    /// The key is the orb's guid at the time it was added. Changing the guid of a kept orb would
    /// leave it under its old key.
    /// </summary>
    readonly Dictionary<Guid, GameMaster_OrbData> dicOrbData = [];

    public IReadOnlyDictionary<Guid, GameMaster_OrbData> OrbDatas => dicOrbData;

    public static void OpenDataDirectory() => PresetFiles.OpenDataDirectory();

    /// <summary>The texts come from the game's tables, which a tool may need before any battle.</summary>
    public static void LoadCSVTableData() => Tables.LoadFullCSV();

    /// <summary>The stored orbs take the place of the present ones.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void LoadOrbData()
    {
        // An empty array isn't null, so a stored empty list does clear the catalogue.
        if (PresetFiles.Load<GameMaster_OrbData>(dataFileName) is not { } stored)
            return;
        // Cleared after the file has proved readable. If two stored orbs share a guid, the later
        // one wins, since AddOrbData replaces.
        dicOrbData.Clear();
        foreach (var orb in stored)
            AddOrbData(orb);
    }

    public void SaveOrbData() => PresetFiles.Save(dataFileName, dicOrbData.Values);

    public bool IsContainData(Guid inGUID) => dicOrbData.ContainsKey(inGUID);

    /// <summary>
    /// Gives the kept orb, not a copy, or null for an unknown guid.
    /// </summary>
    public GameMaster_OrbData? GetOrbData(Guid inGUID) => dicOrbData.GetValueOrDefault(inGUID);

    /// <summary>Keeps a copy, in place of an earlier one of the same orb.</summary>
    public bool AddOrbData(GameMaster_OrbData inOrbData)
    {
        // The copy keeps the guid, so later edits of the caller's orb stay out of the catalogue
        // until it is added again.
        dicOrbData[inOrbData.guid] = new(inOrbData);
        return true;
    }

    public bool DeleteOrbData(Guid inGuid) => dicOrbData.Remove(inGuid);

    /// <summary>
    /// 0 stands for "no text" and doesn't reach the table. Callers rely on this when they pass 0
    /// for a missing row.
    /// </summary>
    public static string GetGameString(int inStringID) => inStringID == 0 ? "" : Tables.GetGameStringTableText(inStringID);

    /// <summary>
    /// Cuts 8 characters in front and 3 behind: "[FFCC00]A[-]" has 12 characters and gives "A". The
    /// length check keeps the range from throwing on a shorter text, and a text without a leading
    /// bracket stays whole.
    /// </summary>
    static string GradeText(UTable_OrbGrade grade) =>
        GetGameString(grade.ui_string_id) is var text && text.Length >= OpeningCode + ClosingCode && text.StartsWith('[')
            ? text[OpeningCode..^ClosingCode]
            : text;

    /// <summary>
    /// An orb whose grade has no row gets no name at all, even if the grade isn't to be shown.
    /// Otherwise level 3 with grade "A" gives "name +3 [A]", and level 0 leaves out the number.
    /// </summary>
    public static string GetOrbName(UTable_OrbTable inOrbData, int inBuildUpLevel, bool isShowGrade) =>
        Tables.GetOrbGradeTable(inOrbData.grade) is not { } grade
            ? ""
            : GetGameString(inOrbData.ui_string)
                + (inBuildUpLevel > 0 ? $" +{inBuildUpLevel}" : "")
                + (isShowGrade ? $" [{GradeText(grade)}]" : "");

    /// <summary>
    /// An unknown orb is looked up as grade 0 and gives an empty text if the table has no such row.
    /// </summary>
    public static string GetOrbGrade(int inTableID) =>
        GetOrbGrade(Tables.GetOrbGradeTable(Tables.GetOrbTable(inTableID)?.grade ?? 0));

    /// <summary>
    /// The leading space lets the text be put straight behind another one.
    /// </summary>
    public static string GetOrbGrade(UTable_OrbGrade? inOrbGradeData) =>
        inOrbGradeData == null ? "" : $" {GradeText(inOrbGradeData)}";

    /// <summary>
    /// A missing orb asks for ability 0. The value is the ability's point at the given enchant
    /// count, formatted by the ability itself.
    /// </summary>
    public static string GetOrb_BaseStat(UTable_OrbTable? inOrbTable, int inEnchantCount) =>
        Tables.GetOrbAbilityTable(inOrbTable?.orb_ability ?? 0) is { } ability
            ? $"{GetGameString(ability.ui_string)} {ability.GetValueString(ability.GetPoint(inEnchantCount))}"
            : "";

    /// <param name="inPrefixID">Its sign says whether the option is fully enchanted.</param>
    public static string GetOrb_PrefixAbility(int inPrefixID, string custom_space = "") =>
        Tables.GetOrbPrefixTable(Math.Abs(inPrefixID)) is not { } prefix
            ? ""
            : GetGameString(prefix.ui_string)
                + (custom_space == "" ? " " : custom_space)
                + (
                    UGameStatices.IsOrbPrefixMaxEnchant(inPrefixID)
                        ? prefix.GetUpgradeValueString()
                        : prefix.GetBasicValueString()
                );
}

/// <summary>A named party, which can be copied into a side of the simulator.</summary>
public sealed class GameMaster_UnitPresetData
{
    /// <summary>
    /// A new preset has its own identity from the start; a stored guid replaces this one on
    /// loading.
    /// </summary>
    public Guid guid { get; set; } = Guid.NewGuid();
    public string nickName { get; set; } = "";

    /// <summary>By team slot.</summary>
    public GameMaster_UnitStatus[] unitStatus { get; init; } =
    [.. Enumerable.Range(0, (int)ETeamSlotType.TeamSlot_Max).Select(_ => new GameMaster_UnitStatus())];

    public GameMaster_UnitPresetData() { }

    /// <summary>
    /// The copy shares the guid, so it counts as the same preset until one of them gets a new one.
    /// </summary>
    public GameMaster_UnitPresetData(GameMaster_UnitPresetData inOther) => Copy(inOther);

    public void Initialize()
    {
        // A new guid makes the blank party a different preset, so adding it won't be taken for a
        // repeat of the old one. The slots are reset in place.
        guid = Guid.NewGuid();
        nickName = "";
        foreach (var hero in unitStatus)
            hero.Reset();
    }

    public void Copy(GameMaster_UnitPresetData inOther)
    {
        guid = inOther.guid;
        nickName = inOther.nickName;
        Copy(inOther.unitStatus);
    }

    /// <summary>
    /// Takes over the heroes alone and leaves guid and nickname as they are.
    /// </summary>
    public void Copy(GameMaster_UnitStatus[] inUnitStatus)
    {
        // Zip stops at the shorter array: given 3 heroes, the slots from the fourth on keep what
        // they had, and surplus heroes are dropped. Thus a party from a file with another number
        // of slots still gets the full array when it is added.
        foreach (var (own, given) in unitStatus.Zip(inUnitStatus))
            own.Copy(given);
    }
}

/// <summary>A list of parties, and the texts by which a tool offers heroes, titles and costumes.</summary>
public sealed class GameMaster_UnitPresetDataManager
{
    const string dataFileName = "UnitPresetData";

    /// <summary>By battle style.</summary>
    static readonly string[] styleMarks = [" (보)", " (묵)", " (찌)"];

    /// <summary>
    /// In the order of adding. AddPresetData keeps the guids distinct, which the searches by guid
    /// count on.
    /// </summary>
    readonly List<GameMaster_UnitPresetData> presetDatas = [];

    public IReadOnlyList<GameMaster_UnitPresetData> PresetDatas => presetDatas;

    public static void OpenDataDirectory() => PresetFiles.OpenDataDirectory();

    public static void LoadCSVTableData() => Tables.LoadFullCSV();

    /// <summary>The stored parties take the place of the present ones.</summary>
    public void LoadData()
    {
        if (PresetFiles.Load<GameMaster_UnitPresetData>(dataFileName) is not { } stored)
            return;
        // Unlike with orbs, stored parties with the same guid all survive, since AddPresetData
        // renews the guid of a repeated one.
        presetDatas.Clear();
        foreach (var preset in stored)
            AddPresetData(preset);
    }

    public void SaveData() => PresetFiles.Save(dataFileName, presetDatas);

    /// <summary>Keeps a copy. A preset that is listed already becomes a new one first.</summary>
    public bool AddPresetData(GameMaster_UnitPresetData inPresetData)
    {
        // The caller's own object gets the new guid, before the copy is made, so that both still
        // match. Adding one object twice lists two parties, and the object then stands for the
        // second.
        if (IsContainPresetData(inPresetData.guid))
            inPresetData.guid = Guid.NewGuid();
        presetDatas.Add(new(inPresetData));
        return true;
    }

    [Obsolete(Uncalled.SoFar)]
    public bool SetUpdatePresetData(GameMaster_UnitPresetData inPresetData)
    {
        // Overwrites the listed party in place, so its position stays; an unlisted guid changes
        // nothing and gives false.
        var listed = presetDatas.Find(preset => preset.guid == inPresetData.guid);
        listed?.Copy(inPresetData);
        return listed != null;
    }

    public bool IsContainPresetData(Guid inGuid) => presetDatas.Exists(preset => preset.guid == inGuid);

    public bool DeletePresetData(Guid inGuid) => presetDatas.RemoveAll(preset => preset.guid == inGuid) > 0;

    public static bool IsValidPresetData(GameMaster_UnitPresetData inPresetData) => GameMaster.HasLeader(inPresetData.unitStatus);

    /// <summary>
    /// The costume needs its own row and must be among those on sale for the hero.
    /// </summary>
    public static bool IsValidCostumeData(int inUnitTableID, int inCostumeTableID) =>
        Tables.GetCostumeInfoTable(inCostumeTableID) != null && CostumesOf(inUnitTableID).Contains(inCostumeTableID);

    /// <summary>
    /// Goes from the hero to its category and takes the first link of that category that is on
    /// show; later links aren't looked at. An unknown hero or one without such a link has no
    /// costumes.
    /// </summary>
    static IEnumerable<int> CostumesOf(int unit) =>
        Tables.GetUnitTable(unit) is { } row
        && Tables.GetCostumeLinkTableList().Find(link => link.shopview_onoff && link.unit_category_id == row.unit_category_ID)
            is { } sold
            ? sold.GetCostumeIDList()
            : [];

    public static string GetGameString(int inStringID) => GameMaster_OrbDataManager.GetGameString(inStringID);

    /// <summary>
    /// The quotes keep the colon literal, as a bare one would follow the system's culture. Nothing
    /// is padded, so 9:07 appears as 9:7. Two names from the same minute are equal; the guid tells
    /// the presets apart.
    /// </summary>
    public static string CreateNickName() => $"프리셋 ({DateTime.Now:yyyy-M-d-H':'m})";

    /// <summary>
    /// A battle type outside 0 to 2 adds no mark instead of failing.
    /// </summary>
    public static string GetUnitName(int inUnitTableID, bool isShowBattleType) =>
        Tables.GetUnitTable(inUnitTableID) is { } row
            ? GetGameString(row.ui_string) + (isShowBattleType ? styleMarks.ElementAtOrDefault(row.battle_type) : "")
            : "";

    public static UTable_UnitTitle? GetUnitTitleData(int inUnitTitleID) => Tables.GetUnitTitletable(inUnitTitleID);

    public static string GetUnitTitleName(int inUnitTitleID) =>
        GetGameString(GetUnitTitleData(inUnitTitleID)?.title_string_id ?? 0);

    public static string GetCostumeName(int inCostumeID) =>
        Tables.GetItemTable(inCostumeID) is { } item ? GetGameString(item.ui_string) : $"코스튬 ({inCostumeID})";

    /// <summary>Fills a choice of costumes, which begins with "choose" and "take off". Gives its length; 0 for an unknown hero.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static int GetCostumeData(int inUnitTableID, List<int> costumeInfoIDs, List<string> costumeInfoNames)
    {
        // The two lists run in parallel: the same index means the same costume in both.
        costumeInfoIDs.Clear();
        costumeInfoNames.Clear();
        // Both leading entries have ID 0, so a caller can tell them apart just by index.
        costumeInfoIDs.AddRange([0, 0]);
        costumeInfoNames.AddRange(["코스튬 선택", "해제"]);
        foreach (var id in CostumesOf(inUnitTableID))
        {
            // A linked costume without a row is left out of both lists, which keeps them aligned.
            if (Tables.GetCostumeInfoTable(id) is not { } costume)
                continue;
            costumeInfoIDs.Add(id);
            costumeInfoNames.Add(
                Tables.GetItemTable(costume.item_id) is { } item ? $"{id} ({GetGameString(item.ui_string)})" : $"코스튬 ({id})"
            );
        }
        // An unknown hero gives 0 although the lists hold the two leading entries; a known hero
        // without costumes gives 2.
        return Tables.GetUnitTable(inUnitTableID) == null ? 0 : costumeInfoIDs.Count;
    }
}
