/*
 * Prepares a puzzle game: shows the reward pieces on offer, lets the player pay for others or
 * start, and shows the ranking. SetUp sends any kept result, then requests the offer, whose answer
 * fills PuzzleChoiceCtrl and RankingCtrl. Shuffle and start go through the screen's one Request
 * and read their costs from InitServerData, which is null until the answer arrives and again once
 * the screen is disabled. On a start the chosen pieces and the token are left in Player before the
 * scene changes.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle.InterMission;

/// <summary>The screen before a game: the pieces that it can bring, and the ranking.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public PuzzleChoiceCtrl choiceCtrl;
    public RankingCtrl rankingCtrl;

    /// <summary>Nothing while the screen is hidden, and on a visit whose request has failed.</summary>
    public StagePuzzleInitRes? InitServerData { get; private set; }

    /// <summary>
    /// Shared by the offer, the shuffle and the start, so its IsPending covers all three.
    /// </summary>
    public SingleRequest Request { get; } = new();

    protected internal override int TitleKey => TextKey.PuzzleTitle;

    protected override IEnumerator SetUp()
    {
        // A request from before may still be running on the same object, so the new visit waits
        // for it.
        yield return Wait.Until(() => !Request.IsPending);
        // Runs to its end before the offer is requested.
        yield return KeptResult.Send();
        Request.Send<StagePuzzleInitRes>(UGameProtocol.instance.RequestPuzzleInit, OnResponseLobbyInfoSuccess);
        // Ends on failure too, so the music starts whether or not an offer came.
        yield return Wait.Until(() => !Request.IsPending);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.captinJackLobbyID);
    }

    void OnResponseLobbyInfoSuccess(StagePuzzleInitRes answer)
    {
        // Stored before the parts are filled, because the buttons look here for their costs.
        InitServerData = answer;
        choiceCtrl.Init(answer);
        choiceCtrl.MakePuzzle(answer.PuzzlePieceInfo);
        rankingCtrl.CheckRanking(answer);
        rankingCtrl.MakeRanking(answer);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        // Both buttons return early on null, so an old offer cannot be paid for on the next visit.
        InitServerData = null;
    }

    public void OnBtnCallHelp() => Help.MainCtrl.Load(this, HelpResult);

    /// <summary>
    /// The cast requires the loaded window to be a Help.MainCtrl; another type would throw.
    /// </summary>
    public static void HelpResult(UIBaseCtrl help) => ((Help.MainCtrl)help).Open();
}

/// <summary>The pieces on offer: drawing others, and starting a game with them.</summary>
public sealed class PuzzleChoiceCtrl : UIBaseCtrl
{
    public MainCtrl screen;
    public ItemSlot[] itemSlot;
    public SceneObject pickEffect;
    public Sprite choiceSprite,
        enterSprite;
    public Label choiceCountLabel,
        enterCountLabel;

    /// <summary>
    /// The pieces now on offer. An empty list means nothing to start with, and OnEnterBtn then does
    /// nothing.
    /// </summary>
    List<_PUZZLE_PIECE> choicePuzzleList = [];

    public void Init(StagePuzzleInitRes offer)
    {
        UpdateChoiceBtn(offer.RewardChangeCost);
        UpdateEnterBtn(offer.PuzzleStartCost);
    }

    void UpdateChoiceBtn(_BASE_ITEM cost) => ShowCost(cost, choiceSprite, choiceCountLabel);

    void UpdateEnterBtn(_BASE_ITEM cost) => ShowCost(cost, enterSprite, enterCountLabel);

    static void ShowCost(_BASE_ITEM cost, Sprite icon, Label amount)
    {
        // A quantity of 0 reads as the text for free, while the icon is set in either case.
        amount.Text = cost.ItemQty == 0 ? Tables.GetGameStringTableText(TextKey.Free) : $"{cost.ItemQty:N0}";
        Tables.GetItemTable(cost.ItemId)?.SetItemIcon(icon);
    }

    public void MakePuzzle(List<_PUZZLE_PIECE> pieces)
    {
        choicePuzzleList = pieces;
        // Zip ends with the shorter side: four slots and three pieces fill three slots and leave
        // the fourth untouched.
        foreach (var (slot, piece) in itemSlot.Zip(pieces))
        {
            slot.Make(piece);
            UGameStatices.AddWidgetChild(slot.itemTargetPoint, pickEffect);
        }
        PuzzleSounds.Play(ESoundID.Puzzle_00);
    }

    /// <summary>
    /// Takes a new list and does not clear the old one, which came from the server's answer.
    /// </summary>
    public override void OnDisabled() => choicePuzzleList = [];

    /// <summary>
    /// A balance equal to the cost is enough, so 500 pays for 500 and a cost of 0 passes on an
    /// empty wallet.
    /// </summary>
    static bool CanPay(_BASE_ITEM cost) => Player.playerWallet.GetUserReource(cost.ItemId) >= cost.ItemQty;

    public void OnChoiceBtn()
    {
        if (screen.InitServerData?.RewardChangeCost is not { } cost)
            return;
        // Short of ruby or gold, the player is led to the matching charge guide; for other
        // currencies there is just a message.
        if (CanPay(cost))
            screen.Request.Send<StagePuzzleRewardsChangeRes>(
                UGameProtocol.instance.RequestPuzzleRewardChange,
                OnResponseRefreshSuccess
            );
        else if (cost.ItemId is (int)FIXED_ITEM_ID.Ruby or (int)FIXED_ITEM_ID.Gold)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(
                cost.ItemId == (int)FIXED_ITEM_ID.Ruby
                    ? GetOperatorContentType.GuideRubyCharge
                    : GetOperatorContentType.GuideGoldCharge
            );
        else
            UISystemDialog.ShowSlideMessage(TextKey.FestivalPuzzle_4);
    }

    void OnResponseRefreshSuccess(StagePuzzleRewardsChangeRes answer)
    {
        // Logs the pieces that were drawn, not those that were given up.
        Pay(KestrinLogAPI.FestivalPuzzleShuffle, answer.UserWealth, answer.PuzzlePieceInfo);
        MakePuzzle(answer.PuzzlePieceInfo);
    }

    public void OnEnterBtn()
    {
        // Needs pieces, an offer and no running request, so a second press while the start is
        // under way is dropped.
        if (choicePuzzleList.Count == 0 || screen.InitServerData is not { } offer || screen.Request.IsPending)
            return;
        if (!CanPay(offer.PuzzleStartCost))
        {
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
            return;
        }
        // Copied into Player before sending, because choicePuzzleList is emptied when the screen
        // is disabled, while the answer's log still needs the pieces.
        Player.festivalChoicePuzzleList = [.. choicePuzzleList];
        screen.Request.Send<StagePuzzleStartRes>(UGameProtocol.instance.RequestPuzzleStart, OnResponseStartSuccess);
    }

    void OnResponseStartSuccess(StagePuzzleStartRes answer)
    {
        Pay(KestrinLogAPI.FestivalPuzzleStart, answer.UserWealth, Player.festivalChoicePuzzleList);
        // Set before the scene changes, so the token is in place when the play scene begins.
        Player.festivalPuzzleToken = answer.Token;
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        ChangeScene(
            ESceneModeType.Scene_FestivalPuzzlePlay,
            UGameStatices.CONST_FestivalPuzzlePlay,
            UGameStatices.CONST_FestivalPuzzleInterMission
        );
    }

    void Pay(LogEvent log, _USER_WEALTH_INFO wealth, List<_PUZZLE_PIECE> pieces)
    {
        // Has to be read before UpdateUserWallet below. With 1,000 gold held and 700 in the
        // answer, the log gets 300 spent, 1,000 before and 700 after.
        var before = Player.playerWallet.GetUserReource(EWalletType.Gold);
        // Pieces without an item row are left out. Items 11 and 12 give the text "1-11-0,1-12-0".
        var rewards = pieces.Where(piece => Tables.GetItemTable(piece.ItemId) != null).Select(piece => $"1-{piece.ItemId}-0");
        log(
            Player.netPlayerData.userNo,
            before - wealth.Gold,
            before,
            wealth.Gold,
            wealth.Ruby + wealth.FreeRuby,
            string.Join(",", rewards)
        );
        Player.playerWallet.UpdateUserWallet(wealth);
    }
}

/// <summary>The best players, the player's own row, and the next one to beat.</summary>
public sealed class RankingCtrl : UIBaseCtrl
{
    public SceneObject rankRoot,
        noRankRoot;
    public RankingSlot[] rankingSlot;
    public RankingSlot myRankingSlot,
        rivalRankingSlot;

    /// <summary>Stands where the rival's row is missing.</summary>
    public Label rivalHintLabel;

    public void CheckRanking(StagePuzzleInitRes offer)
    {
        rankRoot.SetActive(offer.Ranker.Count > 0);
        noRankRoot.SetActive(offer.Ranker.Count == 0);
    }

    public void MakeRanking(StagePuzzleInitRes offer)
    {
        // Sorted here by Rank, so the rows do not depend on the order in the answer.
        var ordered = offer.Ranker.OrderBy(user => user.Rank).ToList();
        // Rows beyond the list get null and hide themselves: three players on five rows leave the
        // last two hidden.
        foreach (var (index, row) in rankingSlot.Index())
            row.Make(ordered.ElementAtOrDefault(index));
        // Null when the player is not among the listed ones; the stored score is then 0 and the
        // own row is hidden.
        var own = ordered.Find(user => user.UserNo == Player.netPlayerData.userNo);
        UClientGameDataUtil.clientData.puzzleScore = own?.Score ?? 0;
        myRankingSlot.Make(own);
        rivalRankingSlot.Make(offer.Rival);
        // Rank 1 has nobody ahead. Other ranks, and a player without a rank, get the text about
        // the next one to beat.
        rivalHintLabel.Text = Tables.GetGameStringTableText(
            own?.Rank == 1 ? TextKey.PuzzleNobodyAhead : TextKey.PuzzleNextToBeat
        );
    }
}

/// <summary>A line of the puzzle's ranking.</summary>
public sealed class RankingSlot : UIBaseCtrl
{
    public UIRankRow row;

    /// <summary>Hides the line when there is nobody to show.</summary>
    public void Make(_PUZZLE_USER? user)
    {
        // A UserNo of 0 counts as nobody, the same as null, so an empty record from the server
        // hides the line as well.
        Object.SetActive(user is { UserNo: not 0 });
        if (user is not { UserNo: not 0 })
            return;
        row.ShowPortrait(user.LeaderUnitId, user.LeaderCostume.CostumeId);
        // A rank of 0 or less hides the number but keeps the rest of the line.
        row.rank.Object.SetActive(user.Rank > 0);
        row.rank.Show(user.Rank);
        row.ShowName(user.UserLevel, user.UserName);
        row.ShowSecondLine(string.Format(Tables.GetGameStringTableText(TextKey.PuzzleSeconds), $"{user.PlayTime:N2}"));
        row.scoreLabel.Text = $"{Tables.GetGameStringTableText(TextKey.FestivalPuzzle_0)} : {user.Score:N0}";
        row.MarkIfOwn(user.UserNo);
    }
}
