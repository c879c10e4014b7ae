using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Notes what players do. An event's values stand in the order of its keys.</summary>
public static partial class KestrinLogAPI
{
    static readonly Dictionary<string, (int Log, int Detail, string Keys)> events = new()
    {
        [nameof(Join)] = (1, 1, "Now World ChannelType Hashed_ChannelUserId"),
        [nameof(Login)] = (1, 2, "Now World ChannelType Level MyStamina_Adventure MyStamina_Pvp MyStamina_Infinite MyGold MyRuby MyHonorPoint " +
            "MyFriendshipPoint TopClear MyStamina_SpecialPvP"),
        [nameof(PatchStart)] = (1, 6, "PatchTime PatchCount"),
        [nameof(PatchEnd)] = (1, 7, "PatchTime PatchCount"),
        [nameof(Funnel)] = (1, 10, "Now Type FileNum"),
        [nameof(Logout)] = (1, 3, "Now World ChannelType Level MyStamina_Adventure MyStamina_Pvp MyStamina_Infinite MyGold MyRuby MyHonorPoint " +
            "MyFriendshipPoint TopClear MyStamina_SpecialPvP"),
        [nameof(TutorialStart)] = (3, 3, "Now ChannelType TutorialTableId RewardList"),
        [nameof(EquipCostume)] = (117, 2, "Now ChannelType Level EquipType CostumeId EquipCharacterSN EquipCharacterIdx TakeoffCharacterSN " +
            "TakeoffCharacterIdx"),
        [nameof(MailBox)] = (9, 1, "Now ChannelType Level MailList GetStamina_Adventure BefStamina_Adventure MyStamina_Adventure " +
            "GetStamina_Pvp BefStamina_Pvp MyStamina_Pvp GetStamina_Infinite BefStamina_Infinite " +
            "MyStamina_Infinite GetGold BefGold MyGold GetRuby BefRuby MyRuby GetHonorPoint BefHonorPoint " +
            "MyHonorPoint GetFriendshipPoint BefFriendshipPoint MyFriendshipPoint GetStamina_SpecialPvP " +
            "BefStamina_SpecialPvP MyStamina_SpecialPvP GetMileage BefMileage MyMileage GetDragonCrystal " +
            "BefDragonCrystal MyDragonCrystal GetOptionTicket BefOptionTicket MyOptionTicket"),
        [nameof(RubyAmount)] = (110, 1, "Now World ChannelType Level MyRuby MyRubyPurchased MyRubyFree"),
        [nameof(ConnectionError)] = (1, 30, "Now ErrorCode NetworkType DetailMsg DeviceModel OperatingSystem"),
        [nameof(DefenceTeamSetting)] = (3, 16, "Now ChannelType CharacterInfo CharacterAttack CharacterHealthPoint CharacterArmorPoint " +
            "CharacterBattleType TaticsType TypeBuff"),
    };

    /// <summary>The account's number, "0" before the login.</summary>
    public static string _pcSeq = "0";

    /// <summary>Takes the records, as JSON.</summary>
    public static event Action<string>? Sent;

    public static void Join(params object[] values) => Send(nameof(Join), values);
    public static void Login(params object[] values) => Send(nameof(Login), values);
    public static void PatchStart(params object[] values) => Send(nameof(PatchStart), values);
    public static void PatchEnd(params object[] values) => Send(nameof(PatchEnd), values);
    public static void Funnel(params object[] values) => Send(nameof(Funnel), values);
    public static void Logout(params object[] values) => Send(nameof(Logout), values);
    public static void TutorialStart(params object[] values) => Send(nameof(TutorialStart), values);
    public static void EquipCostume(params object[] values) => Send(nameof(EquipCostume), values);

    public static void MailBox(params object[] values) => Send(nameof(MailBox), values);
    public static void RubyAmount(params object[] values) => Send(nameof(RubyAmount), values);
    public static void ConnectionError(params object[] values) => Send(nameof(ConnectionError), values);
    public static void DefenceTeamSetting(params object[] values) => Send(nameof(DefenceTeamSetting), values);

    static void Send(string name, object[] values)
    {
        var (log, detail, keys) = events[name];
        var entries = new JsonMap();
        foreach (var (key, value) in keys.Split(' ').Zip(values))
            entries[key] = value is DateTime time ? time.ToString("yyyy-MM-dd HH:mm:ss") : value.ToString();
        var record = new JsonMap { ["I_LogDes"] = entries, ["I_LogId"] = $"{log}", ["I_LogDetailId"] = $"{detail}", ["I_PCSeq"] = _pcSeq };
        Sent?.Invoke(Json.Write(record));
    }
}
