using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>What several controllers of the versus screen need.</summary>
static class PvpParts
{
    /// <summary>Only for what lives in the versus screen's scene.</summary>
    public static PVPInterMissionCtrl PvpLobby => LoadedLobby!;

    public static PVPInterMissionCtrl? LoadedLobby =>
        CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.PVPInterMission) as PVPInterMissionCtrl;

    public static UGameProtocol Server => UGameProtocol.instance;
    public static UNetworkPlayerData Account => Player.netPlayerData;
    public static UNetworkPVPData Standing => Account.pvpData;

    /// <summary>Nothing in the normal league.</summary>
    public static UTable_SpecialPVP? SpecialLeague => UGameplayInfo_PVP.SpecialLeague;
    public static bool IsSpecial => SpecialLeague != null;

    public static eTeamType AttackTeamType => IsSpecial ? Account.currSpecialPVPTeamType : Account.currPVPTeamType;
    public static UNetworkTeamData AttackTeam => Player.GetTeamDataFromType(AttackTeamType);
    public static eTeamType DefenceTeamType => eTeamType.PVP_DEFENSE + (byte)(SpecialLeague?.sp_league_number ?? 0);

    /// <summary>What rivals read: the player's own motto, or the usual one.</summary>
    public static string Motto => Standing.userPVPComment is { Length: > 0 } own ? own : Text(TextKey.PVP_Default_Msg);

    public static string WinRate => $"{MathF.Round(Standing.winRate * 100)}%";

    public static _PVP_LEAGUE LeagueOf(UTable_SpecialPVP row) =>
        new() { LeagueGroup = row.sp_league_group, LeagueNumber = row.sp_league_number };

    public static bool IsClaimable(_ACHIEVE_INFO record) =>
        (eAchieveType)record.progressType == eAchieveType.ACHIEVE_TYPE_READY_REWARD;

    public static Picture? PictureOf(int image) => Tables.GetGameImgTable(image)?.GetImgTexture();

    public static Picture? PortraitOf(UNetworkUnitData? hero) =>
        hero == null ? null : UGameStatices.GetUnitTexture(hero.unitTableID, hero.EquipCostumeTableID);

    /// <summary>Without such an image both stay empty.</summary>
    public static void ShowReward(Sprite icon, Label count, int image, string amount)
    {
        var exists = Tables.GetGameImgTable(image) != null;
        icon.Object.SetActive(exists);
        UGameStatices.SetImage(image, icon);
        count.Text = exists ? amount : "";
    }

    /// <summary>Lays a list out and scrolls to its start.</summary>
    public static void Arrange(Grid grid)
    {
        grid.Reposition();
        if (grid.Object.ActiveInHierarchy)
            grid.Above<ScrollView>()?.ResetPosition();
    }

    /// <summary>The action runs when one of the toggles is switched on, with its index.</summary>
    public static void Bind(Toggle[] toggles, Action<int> chosen)
    {
        foreach (var (index, toggle) in toggles.Index())
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    chosen(index);
            });
    }

    /// <summary>Each toggle runs its own action when it is switched on.</summary>
    public static void Bind(Toggle[] toggles, params Action[] chosen) => Bind(toggles, index => chosen[index]());

    /// <summary>Runs the toggle's action once, also when it is on already.</summary>
    public static void Choose(Toggle toggle)
    {
        toggle.Value = false;
        toggle.Value = true;
    }

    /// <summary>Saves the motto that rivals read, or tells the player what is wrong with it.</summary>
    /// <param name="refused">The player has read what is wrong.</param>
    public static void SaveComment(
        string text,
        UGameProtocol.OnParamDelegate success,
        UGameProtocol.OnParamDelegate failure,
        Action? refused = null
    )
    {
        const int Shortest = 2;
        if (text.Length is < Shortest or > Const_MaxPVPMessageEditLength)
            Notify(TextKey.MessageEdit, TextKey.MessageLength_15Under, refused);
        else if (UGameStatices.IsIncludeFilteringText(text))
            Notify(TextKey.Str_Notification, TextKey.Str_InappropriateWords, refused);
        else
            SendComment(UGameStatices.CombineAblePVPText(text), success, failure);
    }

    /// <summary>The account has the new motto when the callback runs.</summary>
    static void SendComment(string comment, UGameProtocol.OnParamDelegate success, UGameProtocol.OnParamDelegate failure) =>
        Server.Req_PvpUserCommentReq(
            answer =>
            {
                Standing.ChangePVPMessage(comment);
                success(answer);
            },
            failure,
            comment
        );
}
