using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Reminds a player who has left the game when a stamina will be full again.</summary>
public sealed class LocalPushManager
{
    /// <summary>An expedition's card that gathers resources. Times are ticks; -1 stands for none.</summary>
    public sealed class ExpdCardInfo(int cardID, int expedition_id, long startTime, long endTime)
    {
        public int cardID = cardID,
            expedition_id = expedition_id;
        public long startTime = startTime,
            endTime = endTime;

        public ExpdCardInfo()
            : this(-1, 0, -1, -1) { }

        public void Reset()
        {
            cardID = -1;
            startTime = endTime = -1;
        }
    }

    static readonly (EStaminaType Stamina, EStrID Text)[] reminders =
    [
        (EStaminaType.Stamina_Stage, EStrID.Str_LocalPushStamina),
        (EStaminaType.Stamina_PVP, EStrID.Str_LocalPushPVP),
        (EStaminaType.Stamina_Tower, EStrID.Str_LocalPushInfinity),
    ];

    static FClientSaveData Settings => UClientGameDataUtil.clientData;

    /// <summary>The player and the game's configuration want reminders.</summary>
    public static bool IsWanted => Settings.localPush && SettingConfigScript.ActiveSetting is { localpush: true };

    /// <summary>Orders them, and notes under which numbers.</summary>
    public void RegistLocalPush()
    {
        var ids = new List<int>();
        foreach (var (stamina, text) in reminders)
            if (CalMaxStaminaTime(stamina) is > 0 and var seconds)
                ids.Add(
                    HVSDKController.Instance.Send_SetLocalNotification(
                        seconds,
                        Tables.GetGameStringTableText(text),
                        (int)NotificationID.LocalePush
                    )
                );
        // 0 was not accepted.
        Keep(ids.Exists(id => id != 0) ? Json.Write(ids) : "");
    }

    public void CancelLocalPush()
    {
        if (Settings.LocalPushList == "")
            return;
        try
        {
            if (Json.Read(Settings.LocalPushList) is List<object?> ids)
                foreach (var id in ids.OfType<int>())
                    HVSDKController.Instance.Send_CancleLocalNotification(id);
        }
        catch (FormatException e)
        {
            Log.Warn($"The list of reminders can't be read: {e.Message}");
        }
        Keep("");
    }

    static void Keep(string list)
    {
        if (Settings.LocalPushList == list)
            return;
        Settings.LocalPushList = list;
        UClientGameDataUtil.SaveClientData();
    }

    /// <summary>Seconds until it is full; 0 or less when it is.</summary>
    public static int CalMaxStaminaTime(EStaminaType type)
    {
        if (type is not (EStaminaType.Stamina_Stage or EStaminaType.Stamina_PVP or EStaminaType.Stamina_Tower))
            return 0;
        var kind = UPlayerRsourceWallet.ServerKindOf(type);
        var missing =
            StaminaRules.Limit(Tables, kind, Player.netPlayerData.userLevel) - Player.playerWallet.GetStaminaCount(type);
        return missing * (int)(StaminaRules.Interval(Tables, kind)?.TotalSeconds ?? 0);
    }

    /// <summary>The cards that are gathering resources, as the expedition's screens have last told.</summary>
    public List<ExpdCardInfo> resouceData { get; private set; } = [];

    public void SetResouceData(List<_EXPEDITION_CARD> cards) =>
        resouceData = [
            .. cards
                .Where(card => card.CardType == eCardType.RESOURCE)
                .Select(card => new ExpdCardInfo(
                    card.CardId,
                    card.ExpeditionId,
                    card.BeginDateTime.Ticks,
                    card.EndDateTime.Ticks
                )),
        ];

    /// <summary>There is no reminder of the airship's voyages, so nothing of its cards is kept.</summary>
    public void SetAirShipData(List<_EXPEDITION_CARD> cards) { }

    /// <summary>Whole seconds from the card's start to its end.</summary>
    public static int CalExpeditionChargeTime(ExpdCardInfo info) =>
        (int)((info.endTime - info.startTime) / TimeSpan.TicksPerSecond);
}
