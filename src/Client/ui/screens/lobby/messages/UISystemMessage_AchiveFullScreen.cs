using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Claims an achievement's reward, with a hero's comment on it. Some achievements ask for this themselves; the lists of guide
/// missions ask for theirs.
/// </summary>
public sealed class UISystemMessage_AchiveFullScreen : UISystemMessage
{
    /// <summary>Condition of an achievement that is claimed together with the one before it.</summary>
    const int WithPredecessor = 65;

    public Button goToAchieveBtn,
        goToSequenceMission;
    public TextureWidget npcPicture,
        itemTexture;
    public Sprite itemSprite;
    public Label itemDesc,
        npcName,
        npcTalk;

    /// <summary>Refused ones; they are tried again after the next visit of the lobby.</summary>
    readonly HashSet<int> refused = [];
    TaskHandle? watching;
    bool isClaiming;

    public UTable_Achieve? AchieveTable { get; private set; }

    public void StartCheckFullScreenAchieve()
    {
        refused.Clear();
        if (watching is not { IsDone: false })
            watching = StartTask(Watch());
    }

    IEnumerator Watch()
    {
        while (true)
        {
            if (
                !isClaiming
                && UISystemMessage_AchieveHeroBook.IsQuiet
                && !Player.isInfiniTowerEnterTutorial
                && Player.loadingToNextSceneMode != ESceneModeType.Scene_SequenceMission
                && Next() is { } row
            )
                ShowFullScreen(row);
            yield return Wait.Seconds(1);
        }
    }

    UTable_Achieve? Next() =>
        Player
            .achieveManager.noticeAchieveIDs.Prepend(Player.achieveManager.noticeGuideMissionTableId)
            .Where(id => !refused.Contains(id))
            .Select(Tables.GetAchieveTable)
            .FirstOrDefault(row => row?.achieve_direction_type == UISystemMessage_Achieve.FullScreen);

    /// <param name="then">After the claim: the list that asked draws itself anew; without one, an open window of the guide does.</param>
    public void ShowFullScreen(UTable_Achieve row, Action? then = null)
    {
        if (isClaiming || UGameProtocol.instance.IsUsingDelegate)
            return;
        isClaiming = true;
        List<int> ids = [row.id];
        if (Tables.GetAchieveTable(row.id + 1) is { achieve_condition_type: WithPredecessor } second)
            ids.Add(second.id);
        var before = Amounts();
        UGameProtocol.instance.Req_AchieveReward(
            ids,
            answer =>
            {
                Report((AchieveRewardRes)answer, before);
                AccountReports.Rubies();
                isClaiming = false;
                Player.achieveManager.noticeAchieveIDs.RemoveAll(ids.Contains);
                Player.achieveManager.noticeGuideMissionTableId = 0;
                GetUIBaseChildComponent<CommonTopMenuCtrl>()?.ReDrawRunningPlayerResource();
                ShowAchieve(row);
                if (then != null)
                    then();
                else
                    World.FindByTag(HUDCtrl.GuideMissionTag)?.Get<UIBaseCtrl>()?.Active();
            },
            () =>
            {
                isClaiming = false;
                refused.Add(row.id);
            }
        );
    }

    /// <summary>In the order of the report; the last two stand behind the furthest stage.</summary>
    static int[] Amounts()
    {
        var wallet = Player.playerWallet;
        return
        [
            wallet.GetStaminaCount(EStaminaType.Stamina_Stage),
            wallet.GetStaminaCount(EStaminaType.Stamina_PVP),
            wallet.GetStaminaCount(EStaminaType.Stamina_Tower),
            wallet.GetUserReource(EWalletType.Gold),
            wallet.GetUserReource(EWalletType.Cash),
            wallet.GetUserReource(EWalletType.Honor),
            wallet.GetUserReource(EWalletType.FriendShip),
            wallet.GetStaminaCount(EStaminaType.StaminaSpecialPVP),
            wallet.GetUserReource(EWalletType.DragonCrystal),
        ];
    }

    static void Report(AchieveRewardRes answer, int[] before)
    {
        var gains = before.Zip(Amounts(), (had, has) => new object[] { has - had, had, has }).ToArray();
        foreach (var claimed in answer.listRewardAchieve)
        {
            if (Tables.GetAchieveTable(claimed.achieveId) is not { } row)
                continue;
            var rewards =
                answer
                    .dicRewards.GetValueOrDefault(row.id)
                    ?.Select(reward => $"{(int)reward.TableType}-{reward.ItemID}-{reward.ItemQty}")
                ?? [];
            KestrinLogAPI.Mission([
                $"{row.achieve_group_id}-{row.id}",
                string.Join(',', rewards),
                .. gains[..7].SelectMany(gain => gain),
                Player.playerSceneData.GetFarAwayWorldMapStage(),
                .. gains[7..].SelectMany(gain => gain),
            ]);
        }
    }

    void ShowAchieve(UTable_Achieve row)
    {
        AchieveTable = row;
        Open();
        var image = Tables.GetGameImgTable(row.direction_reward_icon);
        itemSprite.Object.SetActive(image is { type: EImageType.Sprite });
        itemTexture.Object.SetActive(image is { type: EImageType.Texture });
        if (image is { type: EImageType.Sprite })
            image.SettingSpriteImg(itemSprite);
        else
            itemTexture.Picture = image?.GetImgTexture();
        npcPicture.Picture = Tables.GetGameImgTable(row.unit_img)?.GetImgTexture();
        WriteText(itemDesc, row.direction_reward_string);
        WriteText(npcName, row.name_string);
        WriteText(npcTalk, row.dialogue_string, Tables.GetGameStringTableText(row.achieve_name));
        var isGuide = row.achieve_group_id == (int)eAchieveGroupType.GUIDE;
        Bind(goToSequenceMission, isGuide);
        Bind(goToAchieveBtn, !isGuide);
    }

    void Bind(Button? way, bool isShown)
    {
        way.Alive()?.Object.SetActive(isShown);
        way.Alive()
            ?.Clicked.Set(() =>
            {
                CloseWindow();
                if (AchieveTable != null)
                    AchieveLinks.Go(this, AchieveTable);
            });
    }

    static void WriteText(Label? label, int text, params object[] values)
    {
        if (label.Lives())
            label.Text = string.Format(Tables.GetGameStringTableText(text), values);
    }
}
