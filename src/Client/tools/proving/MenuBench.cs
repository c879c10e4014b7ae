/*
 * Sets up an invented account in memory and fills the parts that the menus share from it.
 * OnCreated loads the tables, gives the account to Player and then fills tooltips, boost and hero
 * values, all of which look things up in those two. OnStarted opens the top bar and builds the
 * long list once that data is in place. The remaining public methods change or show the account
 * afterwards.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>An account without a server, and buttons that show what all menus share: the top bar, tooltips, values, long lists.</summary>
[Order(HookOrder.Ground)]
public sealed class MenuBench : UIBaseCtrl
{
    const int Hero = 701;

    public ToolTipSender OrbTip,
        BoostTip;
    public ToolTipSkillData[] Skills;
    public BoostSpec Boost;
    public UICustomWrapContent List;
    public SceneObject Cell;

    /// <summary>What gear gives in percent, from critical damage on.</summary>
    public HeroStatSlot[] Stats;
    public UISkillInfoEventMaker SkillIcon;

    public override void OnCreated()
    {
        // Tables and text lookup come before everything else here, since the hero, skill and orb
        // data below are read through them.
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        Tables.LoadFullCSV();
        SceneTexts.Find = GameText.Find;
        var now = Clock.UtcNow;
        Player.netPlayerData.userNick = "Ada";
        // The clock is set from the same moment that the account's dates use, so that times left
        // and times passed fit together.
        Player.SetNowTimeDistance(now, 0);
        var account = new _USER_INFO
        {
            UserName = "Ada",
            Exp = 12345,
            LeaderUnitNo = 1,
            UnitSlotMaxCount = 100,
            IsExistsMail = true,
            Gold = 384500,
            Ruby = 600,
            FreeRuby = 40,
            HonorPoint = 1280,
            FestivalCoin = 35,
            FriendshipPoint = 240,
            StageStamina = 30,
            StageStaminaDateTime = now.AddSeconds(-350),
            PvpStamina = 3,
            PvpStaminaDateTime = now,
            TowerStamina = 10,
            TowerStaminaDateTime = now,
            _listUnitInfo =
            [
                new()
                {
                    // The hero's number in this account, not in the tables. The leader, the team,
                    // the orb and each FindUnitData(1) refer to it, so a change here must be made
                    // in all of them.
                    _nUnitNo = 1,
                    _nUnitId = Hero,
                    _nGrade = 5,
                    _nLevel = 40,
                    _nExp = 60000,
                    _nSkillLevel1 = 4,
                    _nSkillLevel2 = 2,
                },
            ],
            _listTeamInfo =
            [
                new()
                {
                    TeamType = (byte)eTeamType.STAGE_1,
                    TeamSlot = 0,
                    UnitNo = 1,
                },
            ],
            _listOrbInfo = [Orb],
        };
        Player.WebClientMode_PlayerInfoSetting(account);
        // The same account also serves as the friend's, which is what Visit shows.
        Player.WebClientMode_EnterFriendInfoSetting(new LoadUserInfoRes { _userInfo = account });
        // Runs after the account is handed over, because FindUnitData(1) has no hero to find
        // before that.
        foreach (var skill in Skills)
        {
            skill.UnitData = Player.netPlayerData.FindUnitData(1);
            skill.SimpleSkillUnitTableID = Hero;
        }
        // Began a day ago and ends in 3 days, 4 hours and 6 minutes, so it is running and shows
        // both days and hours left.
        var boost = new _BOOST
        {
            OptionValuePer = 10,
            BeginDateTime = now.AddDays(-1),
            EndDateTime = now.AddDays(3).AddHours(4.1),
            IconID = 60030001,
            NameID = 97015,
            StringID = 97015,
        };
        OrbTip.OrbServerInfo = Orb;
        BoostTip.BoostServerInfo = boost;
        Boost.MakeSlot(boost, true);
        ShowHero(Player.netPlayerData.FindUnitData(1)!);
    }

    void ShowHero(UNetworkUnitData hero)
    {
        var orbs = new UOrbStatData(hero, Player.GetCurrentNetWorkTypeInOrbDatas());
        var title = new UTitleItemStatData(hero, hero.EquipTitle);
        // A slot's place in the array picks its ability: place 0 is CritDmgUp, place 1 the next
        // value of the enum, and so on. The order of Stats in the scene must therefore follow the
        // enum.
        foreach (var (place, slot) in Stats.Index())
            slot.MakeSlot(EItemAbilityType.CritDmgUp + place, orbs, title);
        // Goes from the hero's stat row to its main skill, and from there to the row for the
        // hero's level in that skill. Each lookup must succeed, as null isn't handled.
        var skill = Tables.GetRemoteSkillTable(Tables.GetRemoteStatTable(Hero)!.main_skill_id)!;
        SkillIcon.SetSkill(skill.GetRemoteSkillLevelTableID(hero.skillLevels[0]), hero.skillLevels[0], ESkillType.Main);
    }

    /// <summary>
    /// Builds a new record at each read, so the account's orb and the tooltip's have equal values
    /// without being the same object. UnitNo 1 puts it on the account's hero.
    /// </summary>
    static _ORB_INFO Orb =>
        new()
        {
            OrbNo = 5,
            OrbID = 1015,
            UnitNo = 1,
            EnchantGrade = 12,
            PrefixID = 1051,
            Option = [1082, -2093, 2123, 0],
            OrbType = eOrb.ORB,
        };

    public override void OnStarted()
    {
        // The first menu is chosen in the callback, because Show finds no top bar, and so does
        // nothing, until its window is open.
        StartTask(
            OpenWindowScene(UGameStatices.CONST_CommonMenuTop, UGameStatices.CONST_TAG_CommonTopMenu, then: _ => Show("Account"))
        );
        FillList();
    }

    /// <summary>A thousand heroes of all faces.</summary>
    void FillList()
    {
        var names = Enumerable.Range(1, 1000).Select(number => $"No. {number:0000}").ToArray();
        var faces = Tables.GetUnitTableList().Select(unit => unit.GetUnitIconTexture()).ToArray();
        // The widgets of each cell, by its place, so that they are looked up once and not at each
        // refill.
        var cards = new List<(TextureWidget Face, Label Name)>();
        List.MakeChildren(
            Cell,
            (cell, place, number) =>
            {
                // A place is added when it is first filled. This needs new places to arrive in
                // order from 0: with 3 cards known, the next new place must be 3.
                if (place == cards.Count)
                    cards.Add((cell.Child("Portrait")!.Get<TextureWidget>()!, cell.Child("Level")!.Get<Label>()!));
                // Faces repeat when there are fewer than names: with 300 faces, number 450 shows
                // face 150.
                cards[place].Face.Picture = faces[number % faces.Length];
                cards[place].Name.Text = names[number];
            },
            names.Length
        );
    }

    /// <summary>
    /// The name must match a value of the enum exactly, including case, or Enum.Parse throws.
    /// </summary>
    public void Show(string menu) =>
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.ChangeTopMenu(Enum.Parse<ECommonTopMenuType>(menu), true);

    /// <summary>Visits the player's own account as if it were a friend's, or ends the visit.</summary>
    public void Visit()
    {
        var isVisit = Player.currentNetworkType == EUnitNetworkType.Friend;
        // The network type changes before the menu does, so the top bar is built for the account
        // now being looked at.
        Player.currentNetworkType = isVisit ? EUnitNetworkType.Player : EUnitNetworkType.Friend;
        Show(isVisit ? "Account" : "BuddyVisit");
    }

    /// <summary>
    /// Adds to what the wallet holds at the moment, so repeated calls add up: 384500 becomes
    /// 434500, then 484500.
    /// </summary>
    public void Earn() =>
        Player.playerWallet.SetUserResource(EWalletType.Gold, Player.playerWallet.GetUserReource(EWalletType.Gold) + 50000);

    public void Values() => SetHeroStatPopup(new Vector3(422, -42, 0), Player.netPlayerData.FindUnitData(1)!);

    public void ValuesWide() => SetHeroStatPopup(default, Player.netPlayerData.FindUnitData(1)!, true);
}
