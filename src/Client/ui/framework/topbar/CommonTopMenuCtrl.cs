using System.Collections;
using System.Numerics;
using Kestrin.Client.Friends;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// The top bar above all menu screens, from the scene "CommonMenuTop", tagged "CommonTopMenu": the account or the screen's title,
/// the currencies, and the buttons that every screen has. Screens set it with <see cref="ChangeTopMenu"/>.
/// </summary>
public sealed partial class CommonTopMenuCtrl : UIBaseCtrl, IWalletCounter, IEndsWithSession
{
    /// <summary>The last currency on the bar changes with the screen.</summary>
    public enum HONOR_FRIEND_TYPE
    {
        Honor,
        Friend,
        GoAndStop,
        DragonCrystal,
        EventMoeny,
        GuildMemberPoint,
    }

    /// <summary>Where the player's plate stands, and that of a friend who is visited.</summary>
    static readonly Vector3 ownPlace = new(-476, -45, 0),
        friendsPlace = new(476, -140, 0);

    /// <summary>What all menus have from the first one on, over battles, too: the sparks below the finger.</summary>
    public SceneObject? gameplayCtrl;

    public Camera uiCamera;
    public SceneObject rootObject,
        topMenuRoot;

    /// <summary>It outlives screens as the bar does, so it stands in the same scene.</summary>
    public UISystemMessageManager systemMessageManager;

    /// <summary>One of the two is shown: the account, or the screen's title.</summary>
    public SceneObject accountZone,
        titleZone;

    /// <summary>Behind the plate of a friend, which stands over the scene.</summary>
    public SceneObject friendsPlate;
    public Label levelLabel,
        nicknameLabel,
        titleLabel;
    public ProgressBar expBar;
    public TextureWidget unitIconTexture;

    public Label goldLabel,
        rubyLabel;

    /// <summary>By <see cref="HONOR_FRIEND_TYPE"/>.</summary>
    public SceneObject[] honorAndFriendShipRoot;
    public Label[] honorAndFriendShipLabel;
    public TextureWidget operationEventItemTexture;
    public ToolTipSender operationEventItemToolTipSender;

    /// <summary>What only the player's own account has.</summary>
    public SceneObject[] hideFriendZone;

    public SceneObject newMailMark,
        specialMailMark,
        chattingNewMark,
        riruvivTutoNewMark;

    /// <summary>Between the level and the name.</summary>
    const int NameGap = 10;

    bool isNeedPlayTopBarAnimation;

    /// <summary>The account's state that the bar shows.</summary>
    int changesShown;
    (bool Any, bool Special) newMailShown;

    static (bool Any, bool Special) NewMail => (Player.netPlayerData.isHasMail, Player.netPlayerData.isHasSpecialMail);

    /// <summary>What it shows; the value is also the title's text.</summary>
    public ECommonTopMenuType currentTopMenuType { get; private set; } = ECommonTopMenuType.None;

    static bool IsVisit => Player.currentNetworkType == EUnitNetworkType.Friend;

    public void EndSession() => Delete();

    public override void OnCreated()
    {
        // Two screens that open at once may each have asked for the bar. The first is the one that screens find.
        if (World.FindAllByTag(UGameStatices.CONST_TAG_CommonTopMenu).Count > 1)
        {
            Delete();
            return;
        }
        World.KeepOverLoads(Object);
        // The first screen shows it, filled in; an empty bar would stand over the picture of the loading.
        topMenuRoot.SetActive(false);
        AttachGameplayCtrl();
        chattingNewMark.SetActive(false);
        systemMessageManager.AwakeSystemMessage();
    }

    void AttachGameplayCtrl()
    {
        if (Player.isAttachedGameplayCtrl || !gameplayCtrl.Lives())
            return;
        Player.isAttachedGameplayCtrl = true;
        var holder = new SceneObject("GamePlayCtrl");
        World.KeepOverLoads(holder);
        World.Copy(gameplayCtrl, holder);
    }

    /// <param name="isAddStack">The back button will lead to this title again.</param>
    public void ChangeTopMenu(ECommonTopMenuType inMenuType, bool isAddStack)
    {
        currentTopMenuType = inMenuType;
        topMenuRoot.SetActive(inMenuType != ECommonTopMenuType.GuildDominionField);
        currentStaminaType = inMenuType switch
        {
            ECommonTopMenuType.InfinityTowerInterMission => EStaminaType.Stamina_Tower,
            ECommonTopMenuType.PVPInterMission when Player.selectSpecialPVPTable?.IsSpecialPVP() == true =>
                EStaminaType.StaminaSpecialPVP,
            ECommonTopMenuType.PVPInterMission => EStaminaType.Stamina_PVP,
            _ => EStaminaType.Stamina_Stage,
        };
        if (isAddStack)
            GetLobbyMenuData().AddTopMenuStack(inMenuType);
        CheckHideMenu();
        ShowZones();
        RefreshNewMailNotiAnimation();
        if (!IsVisit)
            World.Find<Assistant.Balloon.MainCtrl>()?.StartRiruVivHelp();
        RefreshTopMenuItems();
        GetLobbyMenuData().RefreshBackgroundTexture();
        StartRefilling();
    }

    void CheckHideMenu()
    {
        foreach (var part in hideFriendZone)
            part.Alive()?.SetActive(!IsVisit);
        SetRubyChargeBtn(!Player.IsCashProductOff);
    }

    void ShowZones()
    {
        var showsAccount = currentTopMenuType == (IsVisit ? ECommonTopMenuType.BuddyVisit : ECommonTopMenuType.Account);
        accountZone.SetActive(showsAccount);
        titleZone.SetActive(!showsAccount || IsVisit);
        accountZone.Transform.LocalPosition = IsVisit ? friendsPlace : ownPlace;
        friendsPlate.SetActive(IsVisit);
        buddyProfileBtn.Object.SetActive(IsVisit);
        if (showsAccount && IsVisit)
            GetUIBaseChildComponent<BuddyInfoCtrl>()?.OpenWindow();
    }

    public override void ReDrawRunningPlayerResource()
    {
        RefreshTopMenuItems();
        RefreshNewMailNotiAnimation();
    }

    /// <summary>The bar sees by itself that the account has changed. While it is out of sight, it waits.</summary>
    public override void OnFrame()
    {
        if (!uiCamera.Enabled)
            return;
        if (newMailShown != NewMail)
            RefreshNewMailNotiAnimation();
        if (changesShown != Player.accountChanges)
            RefreshAccountItems();
    }

    public void RefreshTopMenuItems()
    {
        RefreshTitleName();
        RefreshAccountItems();
    }

    void RefreshAccountItems()
    {
        changesShown = Player.accountChanges;
        RefreshStamina();
        Write(goldLabel, Amount(EWalletType.Gold));
        Write(rubyLabel, Amount(EWalletType.Cash));
        RefreshCurrency();
        RefreshAccount(IsVisit ? Player.netOtherUserData : Player.netPlayerData);
        CheckRiruvivTutoNewMark();
    }

    public void CheckRiruvivTutoNewMark() =>
        riruvivTutoNewMark.SetActive(Player.CheckCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoRiruViv));

    /// <summary>The screen that belongs to what the bar shows may have a title and a currency of its own.</summary>
    UIScreenCtrl? Screen => World.FindAll<UIScreenCtrl>().Find(screen => screen.TopMenu == currentTopMenuType);

    public void RefreshTitleName() =>
        SetTitleName(
            currentTopMenuType == ECommonTopMenuType.None
                ? ""
                : Screen?.TopMenuTitle ?? Tables.GetGameStringTableText((int)currentTopMenuType)
        );

    public void SetTitleName(string title) => Write(titleLabel, title);

    void RefreshCurrency()
    {
        var shown =
            Screen?.TopMenuCurrency
            ?? currentTopMenuType switch
            {
                ECommonTopMenuType.HeroSummon => HONOR_FRIEND_TYPE.Friend,
                ECommonTopMenuType.WorldMap when Player.playerSceneData.adventureType == EAdventureType.RegionRaidMode =>
                    HONOR_FRIEND_TYPE.DragonCrystal,
                ECommonTopMenuType.GuildRaidIntermission => HONOR_FRIEND_TYPE.GuildMemberPoint,
                ECommonTopMenuType.RegionRaid => HONOR_FRIEND_TYPE.DragonCrystal,
                ECommonTopMenuType.Caroll
                or ECommonTopMenuType.FestivalShop
                or ECommonTopMenuType.Festival
                or ECommonTopMenuType.FestivalPuzzle => HONOR_FRIEND_TYPE.GoAndStop,
                _ => HONOR_FRIEND_TYPE.Honor,
            };
        for (var i = 0; i < honorAndFriendShipRoot.Length; i++)
        {
            honorAndFriendShipRoot[i].SetActive(i == (int)shown && !IsVisit);
            Write(
                honorAndFriendShipLabel[i],
                (HONOR_FRIEND_TYPE)i switch
                {
                    HONOR_FRIEND_TYPE.Honor => Amount(EWalletType.Honor),
                    HONOR_FRIEND_TYPE.Friend =>
                        $"{Amount(EWalletType.FriendShip)}/{Tables.GetDefineTableValue(DEFINE_VALUE.FRIENDSHIP_POINT_MAX_COUNT):N0}",
                    HONOR_FRIEND_TYPE.GoAndStop => Amount(EWalletType.GoAndStopCoin),
                    HONOR_FRIEND_TYPE.DragonCrystal => Amount(EWalletType.DragonCrystal),
                    HONOR_FRIEND_TYPE.GuildMemberPoint => $"{Player.playerSceneData.ingameStartGuildIndividualPoint:N0}",
                    _ => $"{Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney):N0}",
                }
            );
        }
        if (shown != HONOR_FRIEND_TYPE.EventMoeny)
            return;
        Player.SetOperationEventItemTexture(operationEventItemTexture);
        operationEventItemToolTipSender.CustomToolTipTitle = Player.OperationEventItemName;
    }

    static string Amount(EWalletType type) => $"{Player.playerWallet.GetUserReource(type):N0}";

    void RefreshAccount(UNetworkUserData user)
    {
        Write(levelLabel, $"Lv.{user.userLevel}");
        Write(nicknameLabel, user.userNick);
        var name = nicknameLabel.Transform;
        name.LocalPosition = levelLabel.Transform.LocalPosition + new Vector3(levelLabel.TextSize.X + NameGap, 0, 0);
        expBar.Value = user.userExpPer;
        if (
            user.FindUnitData(user.GetStageTeamData(ETeamArray.Team_1)[ETeamSlotType.TeamSlot_Leader]) is { } leader
            && UGameStatices.GetUnitTexture(leader.unitTableID, leader.EquipCostumeTableID) is { } portrait
        )
            unitIconTexture.Picture = portrait;
    }

    public void RefreshNewMailNotiAnimation()
    {
        newMailShown = NewMail;
        specialMailMark.SetActive(newMailShown.Special);
        newMailMark.SetActive(newMailShown.Any);
        StopTask(nameof(NewMailNotiAnimation));
        if (newMailShown.Any)
            StartTask(nameof(NewMailNotiAnimation));
    }

    IEnumerator NewMailNotiAnimation()
    {
        for (var i = 0; i < 6; i++)
        {
            newMailMark.SetActive(i % 2 == 0);
            yield return Wait.Seconds(0.2);
        }
        newMailMark.SetActive(true);
    }

    /// <summary>Out of sight, until <see cref="StartUIAnimation"/> lets it slide in.</summary>
    public void SetPosition()
    {
        if (isNeedPlayTopBarAnimation)
            return;
        isNeedPlayTopBarAnimation = true;
        // Lifted while it still slides in, it would end up too low.
        if (topMenuRoot.Get<TweenPosition>() is { Enabled: true } sliding)
        {
            sliding.Enabled = false;
            topMenuRoot.Transform.LocalPosition = sliding.To;
        }
        topMenuRoot.Transform.LocalPosition += new Vector3(0, 300, 0);
    }

    public void StartUIAnimation()
    {
        if (!isNeedPlayTopBarAnimation)
            return;
        isNeedPlayTopBarAnimation = false;
        TweenPosition.Begin(topMenuRoot, 0.3f, topMenuRoot.Transform.LocalPosition - new Vector3(0, 300, 0)).Method =
            TweenMethod.EaseOut;
    }

    public void SetCameraShow(bool inFlag)
    {
        uiCamera.Enabled = inFlag;
        if (uiCamera.Get<UICamera>() is { } touches)
            touches.Enabled = inFlag;
    }

    public void Delete() => World.Destroy(rootObject);
}
