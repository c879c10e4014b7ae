/*
 * Fetches the rewards of the guild's territory war and shows them in two windows, one for the last
 * war and one for the season. OpenWindow only sends the request; the success handler clears the
 * waiting flag, stores the member's new record and calls Take. Take opens the window through
 * SetContent and OpenWith when the answer holds the matching reward. The flags live in
 * guildMainCtrl.GuildDominionInfo, and closing the first window opens the second while the
 * season's flag is still set.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>Takes a reward of the territory war, and opens only when the answer holds one.</summary>
public abstract class WarRewardWindow : GuildWindowCtrl
{
    public override bool IsNotice => true;

    public Button confirmBtn;
    public Sprite leagueSprite;
    public Label leagueLabel;

    /// <summary>The request's kind: 0 for the last wars, 1 for the season.</summary>
    protected abstract byte RewardType { get; }

    protected _GUILD OwnGuild => guildMainCtrl.PlayerGuildInfo;

    /// <summary>
    /// Nothing is visible yet after this call; the window appears only once OpenWith runs for an
    /// answer that holds a reward.
    /// </summary>
    public void OpenWindow() =>
        GuildParts.Server.Req_GuildDominationReward(
            Res_GuildDominationReward_Success,
            Res_GuildDominationReward_Fail,
            RewardType
        );

    public void Res_GuildDominationReward_Success(object inRes)
    {
        if (inRes is not GuildDominationRewardRes answer)
            return;
        // Cleared before Take looks for a reward, so an answer without one also ends the wait and
        // the guild tab does not ask again at its next opening.
        ClearFlag();
        guildMainCtrl.PlayerGuildInInfo = answer.GuildMember;
        Take(answer);
        RunningSceneInPlayerResourceUpdate();
    }

    /// <summary>
    /// A refusal clears the flag too, so the popup is not requested again each time the tab opens.
    /// No window is shown.
    /// </summary>
    public void Res_GuildDominationReward_Fail(object inResultCode) => ClearFlag();

    public abstract void OnBtnConfirm();

    protected abstract void ClearFlag();

    protected abstract void Take(GuildDominationRewardRes answer);

    /// <summary>
    /// Shared start of both windows. An unknown league gives image id 0 and an empty name, and the
    /// season's SetLeague relies on that empty text to leave out the rank.
    /// </summary>
    protected void OpenWith(int league)
    {
        Open();
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_PVP_Reward);
        confirmBtn.Clicked.Set(OnBtnConfirm);
        var row = Tables.GetDominionLeagueTable(league);
        leagueSprite.ShowImage(row?.league_icon_id ?? 0);
        leagueLabel.Text = row == null ? "" : Text(row.ui_string);
    }

    /// <summary>
    /// Writes type, id and quantity for each item, joined by commas: 500 of item 74 and 2 of item
    /// 9, both of type 1, become "1-74-500,1-9-2".
    /// </summary>
    protected static string Logged(List<_OBTAIN_ITEM> rewards) =>
        string.Join(',', rewards.Select(item => $"{(int)item.TableType}-{item.ItemId}-{item.ItemQty}"));

    /// <summary>
    /// OpenWith sets the click handler again at each opening.
    /// </summary>
    public override void OnDisabled()
    {
        base.OnDisabled();
        confirmBtn.Clicked.Clear();
    }
}

/// <summary>How the last war ended, and the player's share of it.</summary>
public sealed class GuildDominionResultCtrl : WarRewardWindow
{
    public SceneObject winRoot,
        loseRoot,
        drawRoot;
    public Sprite rewardBoxIconSprite;
    public Label scoreLabel,
        addScoreLabel,
        rewardTitleLabel,
        rewardDescLabel,
        rewardPointLabel,
        enemyGuildNameLabel;

    protected override byte RewardType => 0;

    protected override void ClearFlag() => guildMainCtrl.GuildDominionInfo.DominationDailyRewardYn = false;

    /// <summary>
    /// A missing daily reward leaves the window shut.
    /// </summary>
    protected override void Take(GuildDominationRewardRes answer)
    {
        if (answer.DailyReward is not { } reward)
            return;
        // The chests come by mail.
        Player.netPlayerData.isHasMail |= reward.ListRewardItem.Count > 0;
        KestrinLogAPI.DominionDayResult(OwnGuild.Name, OwnGuild.GuildNo, reward.DailyPoint, Logged(reward.ListRewardItem));
        SetContent((int)answer.League, reward);
    }

    public void SetContent(int league, _Guild_Domination_Reward_Daily reward)
    {
        // Opens the window and fills the league widgets before the parts below draw the result.
        OpenWith(league);
        SetResult(reward.DailyResult);
        SetLeague(reward);
        SetReward(reward);
        SetEnemy(reward);
    }

    /// <summary>
    /// A result other than these three hides all of the banners.
    /// </summary>
    void SetResult(eDominationDailyResultType result)
    {
        winRoot.SetActive(result == eDominationDailyResultType.WIN);
        loseRoot.SetActive(result == eDominationDailyResultType.DEFEAT);
        drawRoot.SetActive(result == eDominationDailyResultType.DRAW);
    }

    void SetLeague(_Guild_Domination_Reward_Daily reward)
    {
        scoreLabel.Text = $"{reward.DominationScore:N0}{Text(TextKey.Score)}";
        // A negative number brings its own minus sign, so only the other branch writes a plus: -12
        // gives "(-12)", 12 gives "(+12)" and 0 gives "(+0)", each in its branch's colour.
        addScoreLabel.Text =
            reward.DailyScore < 0 ? $"[FF4747]({reward.DailyScore:N0})[-]" : $"[C8F97D](+{reward.DailyScore:N0})[-]";
    }

    void SetReward(_Guild_Domination_Reward_Daily reward)
    {
        // Only the first box is named and pictured, and the rest are counted: three boxes show the
        // first one's name and " +2". Without a box the item lookup uses id 0, and the points line
        // stays empty.
        var boxes = reward.ListRewardItem;
        var item = Tables.GetItemTable(boxes.FirstOrDefault()?.ItemId ?? 0);
        rewardTitleLabel.Text = Text(TextKey.Reward);
        rewardBoxIconSprite.ShowImage(item?.icon_id ?? 0);
        // The boxes of earlier wars that nobody fetched come along.
        rewardDescLabel.Text = item == null ? "" : item.GetItemName() + (boxes.Count > 1 ? $" +{boxes.Count - 1}" : "");
        rewardPointLabel.Text = boxes.Count == 0 ? "" : $"{Text(TextKey.GuildDominion_Point)} {reward.DailyPoint:N0}";
    }

    /// <summary>
    /// An empty enemy name means there is no opponent to show, and the text for an unearned win
    /// takes its place.
    /// </summary>
    void SetEnemy(_Guild_Domination_Reward_Daily reward) =>
        enemyGuildNameLabel.Text = string.IsNullOrEmpty(reward.EnemyGuildName)
            ? Text(TextKey.UnearnedWin)
            : $"Lv.{reward.EnemyGuildLevel:N0} {reward.EnemyGuildName}";

    public override void OnBtnConfirm() => CloseWindow();

    /// <summary>The back key, too, leads on to the season's result.</summary>
    public override void CloseWindow()
    {
        // This window closes before the next one opens. The season's flag is still as it was,
        // because the daily answer clears only its own.
        base.CloseWindow();
        if (guildMainCtrl.GuildDominionInfo.DominationRewardYn)
            OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildDominionSeasonResult);
    }
}

/// <summary>The guild's rank in the last season, and what it has brought.</summary>
public sealed class GuildDominionSeasonResultCtrl : WarRewardWindow
{
    /// <summary>
    /// The item id whose quantities are added up for the season's log entry.
    /// </summary>
    const int TerritoryPoints = 74;

    // Types of items.
    const int Box = 14,
        Costume = 18;

    public SceneObject rankRewardRoot,
        rewardRoot,
        rewardEmptyRoot;
    public TextureWidget emblemIconTexture,
        emblemFrameTexture,
        rankRewardTexture,
        rewardCostumeTexture;
    public Label rewardCostumeLabel;

    /// <summary>As many rewards are shown as there are places.</summary>
    public Sprite[] rewardSprites;
    public Label[] rewardLabels;

    /// <summary>
    /// Starts as an empty record, so it is never null; SetContent replaces it before the drawing
    /// methods read it, and CloseWindow takes the emblem from it.
    /// </summary>
    _Guild_Domination_Reward_Season rewardInfo = new();

    protected override byte RewardType => 1;

    protected override void ClearFlag() => guildMainCtrl.GuildDominionInfo.DominationRewardYn = false;

    protected override void Take(GuildDominationRewardRes answer)
    {
        // Comes before the test for a reward, so the player's data is brought up to date even when
        // no window opens.
        Player.WebClientMode_PlayerInfoSetting(answer.UserInfo);
        if (answer.SeasonReward is not { } reward)
            return;
        SetContent((int)answer.League, reward);
        // An id counts only together with its table type. Stacks are added: two entries of 300 and
        // 200 are logged as 500.
        var points = reward.ListRewardItem.Where(item => item is { TableType: eTableType.ITEM, ItemId: TerritoryPoints });
        KestrinLogAPI.DominionSeasonResult(
            OwnGuild.Name,
            OwnGuild.GuildNo,
            (int)answer.League,
            reward.SeasonRank,
            reward.RankEmblem,
            points.Sum(item => item.ItemQty),
            Logged(reward.ListRewardItem)
        );
    }

    public void SetContent(int league, _Guild_Domination_Reward_Season reward)
    {
        // The record must be stored first, since the methods below read it. OpenWith must precede
        // SetLeague, which adds to the league name that OpenWith writes.
        rewardInfo = reward;
        OpenWith(league);
        SetEmblem();
        SetRankReward();
        SetLeague();
        SetRewards();
    }

    void SetEmblem() => UGameStatices.SetGuildEmblem(OwnGuild.EmblemId, emblemIconTexture, emblemFrameTexture, null);

    void SetRankReward()
    {
        // Emblem id 0 hides this part. The picture is found in two steps, from the emblem's row to
        // its image row, and is null if either is missing.
        rankRewardRoot.SetActive(rewardInfo.RankEmblem != 0);
        rankRewardTexture.Picture = Tables
            .GetGameImgTable(Tables.GetGuildEmblemTable(rewardInfo.RankEmblem)?.emblem_icon ?? 0)
            ?.GetImgTexture();
    }

    void SetLeague()
    {
        // Adds the rank in brackets after the name. OpenWith writes the name afresh at each
        // opening, so the brackets do not pile up.
        if (leagueLabel.Text != "")
            leagueLabel.Text += $" ({Text(TextKey.Rank, $"{rewardInfo.SeasonRank:N0}")})";
    }

    void SetRewards()
    {
        rewardRoot.SetActive(rewardInfo.ListRewardItem.Count > 0);
        rewardEmptyRoot.SetActive(rewardInfo.ListRewardItem.Count == 0);
        // The costume and all places are emptied first, because a shorter list would otherwise
        // leave rewards of an earlier opening on view.
        rewardCostumeTexture.Picture = null;
        rewardCostumeLabel.Text = "";
        foreach (var (sprite, label) in rewardSprites.Zip(rewardLabels))
        {
            sprite.Object.SetActive(false);
            label.Text = "";
        }
        // Counts filled places, not rewards. Costumes and items without a table row or image use
        // none, so no gap appears: a costume, a box and 500 of another item fill the costume
        // picture, place 0 with the box's name and place 1 with "x500". Rewards beyond the last
        // place are left out.
        var place = 0;
        foreach (var reward in rewardInfo.ListRewardItem)
        {
            if (Tables.GetItemTable(reward.ItemId) is not { } item || Tables.GetGameImgTable(item.icon_id) is not { } image)
                continue;
            if ((int)item.type == Costume)
            {
                rewardCostumeTexture.Picture = image.GetImgTexture();
                rewardCostumeLabel.Text = item.GetItemName();
            }
            else if (place < rewardSprites.Length)
            {
                // The bound is taken from the sprites alone, so rewardLabels needs at least as
                // many entries.
                rewardSprites[place].ShowImage(item.icon_id);
                rewardLabels[place++].Text = (int)item.type == Box ? item.GetItemName() : $"x{reward.ItemQty:N0}";
            }
        }
    }

    public override void OnBtnConfirm() => CloseWindow();

    public override void CloseWindow()
    {
        base.CloseWindow();
        // This is the guild's own list, so the change below shows in its record at once. The part
        // of type Dominion is exchanged where it stands, or added at the end if there is none:
        // with 31 as that part, [5, 9, 31] and a new emblem 40 give [5, 9, 40]. The crest on the
        // tab is redrawn afterwards from the same list.
        var parts = OwnGuild.EmblemId;
        var mark = parts.FindIndex(id =>
            Tables.GetGuildEmblemTable(id) is { } row && (GUILD_EMBLEM_TYPE)row.emblem_type == GUILD_EMBLEM_TYPE.Dominion
        );
        if (mark >= 0)
            parts[mark] = rewardInfo.RankEmblem;
        else
            parts.Add(rewardInfo.RankEmblem);
        guildMainCtrl.guildInfomationCtrl.SetEmblem();
    }
}
