/*
 * Runs the bar above the field: scores, dots for the bases, the war's clock with its two alarms,
 * the wallet, and the marks for mail and chat. SetContent stops all tasks and starts the clock,
 * the alarms and the stamina task anew, so it can be called again. Scores and dots are counted
 * from the tiles of mainCtrl; MakeDotList has to run before UpdateDotList, which only recolours
 * existing dots. Windows opened from here lock the map's camera until a watching task sees that
 * they are closed.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Client.UPlayerGuildDominionData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>The field's own bar: the wallet, both guilds with their scores and bases, and the time that is left.</summary>
public sealed class TopBarCtrl : UIBaseCtrl
{
    /// <summary>
    /// Names of clips; Cor_ShowAlarm also compares with fiveMinute to pick the clock's colour.
    /// </summary>
    const string tenMinute = "UI_Animation_Dominion_Time10",
        fiveMinute = "UI_Animation_Dominion_Time5";
    /// <summary>
    /// Seconds until the copied effect is destroyed.
    /// </summary>
    const float ChargeEffectTime = 2;

    public SceneObject preDot,
        dotRoot,
        dotMarkRoot;
    public SceneObject mailNewMark,
        mailSpecialMark,
        chattingNewMark;
    public SceneObject staminaChargeEffect,
        staminaChargeAttached;
    public GuildSide playerSide,
        enemySide;
    public Sprite dotBGSprite;
    public Label endTimeLabel,
        staminaLabel,
        staminaTimeLabel,
        rubyLabel;

    /// <summary>Aspire, wisdom, life.</summary>
    public Label[] manaLabels;
    public ToolTipSender rubyInfoToolTipSender;
    public MainCtrl mainCtrl;

    /// <summary>Where the first dot, the end of the row and its ground are with one base, and what each further base adds.</summary>
    public Vector3 dotStartValue,
        dotMarkStartValue;
    public float dotAddValue,
        dotMarkAddValue;
    public int dotBGStartValue,
        dotBGAddValue;
    public ClipPlayer remainTimeAnimation;

    readonly List<TopBar_DotSlot> dotList = [];
    /// <summary>
    /// The own bases at the last update, by which UpdateDotList recognises a fall to one.
    /// </summary>
    int beforePlayerBaseCount;

    /// <summary>
    /// Can be null, so readers have to allow for a missing bar.
    /// </summary>
    CommonTopMenuCtrl? SharedBar => GetUIBaseChildComponent<CommonTopMenuCtrl>();

    public void SetContent()
    {
        // Without this a second call would leave two clocks running and sound each alarm twice.
        StopAllTasks();
        playerSide.Show(War.playerGuildInfo);
        enemySide.Show(War.enemyGuildInfo);
        // Goes before the alarms, which may recolour the clock for a war already near its end.
        endTimeLabel.Color = Palette.Parchment;
        UpdateUserCount();
        UpdateMailMark();
        UpdateChattingMark();
        UpdateWallet();
        SetRemainTimeAlarm();
        StartTask(Cor_CheckEndTime());
    }

    /// <summary>
    /// The chat writes its mark elsewhere and doesn't notify this bar, so the mark is copied every
    /// frame.
    /// </summary>
    public override void OnFrame() => UpdateChattingMark();

    public override void OnDisabled() => dotList.DestroyRows();

    public override void ReDrawRunningPlayerResource()
    {
        UpdateMailMark();
        UpdateWallet();
    }

    // --- how the war stands ---

    public void UpdateUserCount()
    {
        playerSide.ShowUserCount(War.playerCount);
        enemySide.ShowUserCount(War.enemyCount);
    }

    public void UpdateScore()
    {
        playerSide.ShowScore(ScoreOf(GUILD_DOMINION_COLOR_TYPE.Player));
        enemySide.ShowScore(ScoreOf(GUILD_DOMINION_COLOR_TYPE.Enemy));

        // Added up afresh from the tiles held, so no running total can drift. Tiles worth 100 and
        // 50 give 150; a tile without a table row counts 0.
        int ScoreOf(GUILD_DOMINION_COLOR_TYPE side) => TilesOf(side).Sum(tile => tile.DominionTileTable?.dominion_point ?? 0);
    }

    IEnumerable<Tile> TilesOf(GUILD_DOMINION_COLOR_TYPE side) =>
        mainCtrl.AllTiles.Where(tile => SideOf(tile.MapData.GuildNo) == side);

    public void MakeDotList()
    {
        dotList.DestroyRows();
        // All bases count, whoever holds them, so the row keeps its length during the war.
        var count = mainCtrl.AllTiles.Count(tile => tile.IsBase());
        for (var i = 0; i < count; i++)
        {
            // A dot that can't be made is left out; the others keep the places of their own
            // numbers.
            if (UGameStatices.AddWidgetChild<TopBar_DotSlot>(dotRoot, preDot) is not { } dot)
                continue;
            dot.SetSlot(GUILD_DOMINION_COLOR_TYPE.Neutral);
            dot.Name = $"{i:000}";
            dot.Transform.LocalPosition = dotStartValue + new Vector3(dotAddValue * i, 0, 0);
            dotList.Add(dot);
        }
        // The end mark and the ground grow with each base after the first: five bases add four
        // steps.
        dotMarkRoot.Transform.LocalPosition = dotMarkStartValue + new Vector3(dotMarkAddValue * (count - 1), 0, 0);
        dotBGSprite.Width = dotBGStartValue + (count - 1) * dotBGAddValue;
        // Half the row's length to the left centres it. With five bases and a step of 40 the dots
        // span 160, so X becomes -80.
        dotRoot.Transform.LocalPosition = dotRoot.Transform.LocalPosition with { X = -dotAddValue * (count - 1) / 2 };
        // Zero keeps the first UpdateDotList quiet, since the alarm needs at least two bases
        // before.
        beforePlayerBaseCount = 0;
    }

    /// <summary>Own bases fill the row from the left, the enemy's from the right.</summary>
    public void UpdateDotList()
    {
        // Of five bases with two own and one neutral, dots 0 and 1 are own, dot 2 is neutral, and
        // 3 and 4 are the enemy's. The dots show counts, not particular bases.
        var own = TilesOf(GUILD_DOMINION_COLOR_TYPE.Player).Count(tile => tile.IsBase());
        var neutral = TilesOf(GUILD_DOMINION_COLOR_TYPE.Neutral).Count(tile => tile.IsBase());
        foreach (var (i, dot) in dotList.Index())
            dot.UpdateSlot(
                i < own ? GUILD_DOMINION_COLOR_TYPE.Player
                : i < own + neutral ? GUILD_DOMINION_COLOR_TYPE.Neutral
                : GUILD_DOMINION_COLOR_TYPE.Enemy
            );
        // Sounds only on the fall from two or more to one. Staying at one, or gaining the first
        // base, is silent.
        if (beforePlayerBaseCount >= 2 && own == 1)
            Alarm(USoundDefine.ESoundID.GuildDominion_Message_Alarm, TextKey.OneBaseLeft);
        // Stored after the test, which needs the former count.
        beforePlayerBaseCount = own;
    }

    public void CallStatusEffect() => mainCtrl.statusCtrl.FollowMap();

    void Alarm(USoundDefine.ESoundID sound, int text)
    {
        UGameStatices.Play2DSound(sound);
        var message = new MessageInfo(eDominationMessageType.None, 0, Text(text), 0, 0);
        // The same message goes into the war's list and to the message panel. It is added before
        // the status panel is redrawn, so that an open message view can include it.
        War.AddMessage(message);
        mainCtrl.messageCtrl.AddImportantMessage(message);
        if (mainCtrl.statusCtrl is { ToggleType: StatusCtrl.TOGGLE_TYPE.Message } status && status.IsActive())
            status.UpdateContent();
    }

    // --- the clock ---

    IEnumerator Cor_CheckEndTime()
    {
        // War.endTime is read once, at the start; a changed end needs a new SetContent.
        yield return CountDownTo(War.endTime, left => endTimeLabel.Text = MinutesAndSeconds(left));
        // CountDownTo reports only times above zero, so the last text is written here. A war that
        // is already over comes here at once.
        endTimeLabel.Text = MinutesAndSeconds(0);
        War.isGameEnd = true;
    }

    void SetRemainTimeAlarm()
    {
        // If both times have passed, both tasks colour the clock, so the later alarm is started
        // last and its colour stays.
        StartTask(Cor_ShowAlarm(GUILD_VALUE.DOMINION_REMAIN_TIME_ALARM_TIME_First, TextKey.TheWarEndsInTenMinutes, tenMinute));
        StartTask(Cor_ShowAlarm(GUILD_VALUE.DOMINION_REMAIN_TIME_ALARM_TIME_Second, TextKey.TheWarEndsInFiveMinutes, fiveMinute));
    }

    /// <summary>An alarm whose time has passed only colours the clock.</summary>
    IEnumerator Cor_ShowAlarm(GUILD_VALUE minutesBeforeEnd, int text, string clip)
    {
        // The table gives minutes before the end: with 10 and an end at 21:00 the alarm is due at
        // 20:50.
        var due = War.endTime.AddMinutes(-Tables.GetGuildTableValue(minutesBeforeEnd));
        if (SecondsUntil(due) > 0)
        {
            yield return CountDownTo(due);
            Alarm(USoundDefine.ESoundID.GuildDominion_Remain_Time_Alarm, text);
        }
        // Reached with or without the wait, so a player who enters late still gets the clip and
        // the colour, but no sound or message.
        remainTimeAnimation.Play(clip);
        endTimeLabel.Color = clip == fiveMinute ? Palette.LossLight : Palette.BrassLight;
    }

    // --- the wallet ---

    public void UpdateWallet()
    {
        UpdateStamina();
        UpdateRuby();
        UpdateMana();
        // The item panel is refreshed together with the wallet.
        mainCtrl.itemCtrl.SetInfo();
    }

    /// <summary>
    /// A restart writes the labels anew instead of leaving them until the running task's next
    /// second.
    /// </summary>
    public void UpdateStamina() => RestartTask(nameof(Cor_CheckStamina));

    public void UpdateRuby() => rubyLabel.Text = $"{Rubies:N0}";

    public void UpdateMana()
    {
        // In the order of manaLabels. Without user info all three are null and show 0.
        int?[] manas = [War.userInfo?.AspireMana, War.userInfo?.WisdomMana, War.userInfo?.LifeMana];
        foreach (var (label, amount) in manaLabels.Zip(manas))
            label.Text = $"{amount ?? 0:N0}";
    }

    IEnumerator Cor_CheckStamina()
    {
        var wallet = Player.playerWallet;
        // Limit and cycle are read once per start of the task; the amount and its time are read
        // from the wallet on every pass.
        var most = Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_MAX_COUNT);
        var cycle = Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_PRODUCTION_CYCLE);
        while (true)
        {
            var next = wallet.GetStaminaTime(WarStamina).AddSeconds(cycle);
            var left = (next - Player.GetNowTime()).TotalSeconds;
            // Grants one point per pass and loops without waiting until the missed cycles are made
            // up. With a cycle of 600 seconds, 3 of 10 points, a last time of 12:00 and now 12:25,
            // it grants points for 12:10 and 12:20, then shows 5 and 05:00.
            if (Stamina < most && left <= 0)
            {
                wallet.SetStaminaCount(WarStamina, Stamina + 1);
                // Moves on by exactly one cycle, not to the present, so the part of a cycle
                // already waited isn't lost. It also brings the loop to its end.
                wallet.SetStaminaTime(WarStamina, next);
                mainCtrl.itemCtrl.SetInfo();
                continue;
            }
            staminaLabel.Text = $"{Stamina:N0}/{most:N0}";
            // A full store has nothing to wait for, so the time is blank.
            staminaTimeLabel.Text = Stamina < most ? MinutesAndSeconds(left) : "";
            yield return Wait.Seconds(1);
        }
    }

    public void MakeStaminaChargeEffect()
    {
        // Each charge gets its own copy, so effects that follow quickly can overlap.
        var effect = UGameStatices.AddWidgetChild(staminaChargeAttached, staminaChargeEffect);
        effect.SetActive(true);
        World.Destroy(effect, ChargeEffectTime);
    }

    // --- marks ---

    void UpdateMailMark()
    {
        mailNewMark.SetActive(Account.isHasMail);
        mailSpecialMark.SetActive(Account.isHasSpecialMail);
        // An old blink must end first: its last step turns the mark on, even if the mail is gone
        // by now.
        StopTask(nameof(Cor_PlayMailNewMarkAnimation));
        if (Account.isHasMail)
            StartTask(nameof(Cor_PlayMailNewMarkAnimation));
    }

    IEnumerator Cor_PlayMailNewMarkAnimation()
    {
        // Eight steps of 0.2 seconds, on at even and off at odd numbers. The last step, 7, leaves
        // the mark off, so it is switched on after the loop.
        for (var i = 0; i < 8; i++)
        {
            mailNewMark.SetActive(i % 2 == 0);
            yield return Wait.Seconds(0.2);
        }
        mailNewMark.SetActive(true);
    }

    /// <summary>The chat sets the mark of the shared bar, which is hidden here.</summary>
    void UpdateChattingMark() => chattingNewMark.SetActive(SharedBar?.chattingNewMark.ActiveSelf == true);

    // --- buttons ---

    public void OnBtnBack() => mainCtrl.OnBtnBack();

    /// <summary>
    /// The mailbox opens only once its list has been loaded.
    /// </summary>
    public void OnBtnMail() =>
        Server.Res_LoadMailListReq(() => OpenOverMap(UGameStatices.CONST_MailBox, UGameStatices.CONST_TAG_MailBoxCtrl), null);

    public void OnBtnChatting()
    {
        if (UIChattingManager.instance is not { } chat)
            return;
        chat.OpenChattingWindow();
        // Lives is asked first, so a chat destroyed while open also ends the lock.
        StartTask(LockMapWhile(() => chat.Lives() && chat.IsOpen));
    }

    public void OnBtnJavis()
    {
        // Does nothing while that scene is already running, or under any other network type than
        // Player.
        if (!Player.playerSceneData.isRiruVivRunning && Player.currentNetworkType == EUnitNetworkType.Player)
            OpenOverMap(UGameStatices.CONST_RiruViv, UGameStatices.CONST_TAG_RiruViv);
    }

    void OpenOverMap(string scene, string tag) =>
        this.OpenWindowOnce(
            scene,
            tag,
            window => StartTask(LockMapWhile(() => window.Lives() && window.Object.ActiveInHierarchy))
        );

    /// <summary>However a window is closed, the map can be moved again.</summary>
    IEnumerator LockMapWhile(Func<bool> isOpen)
    {
        // The window is watched rather than asked to report, so a close button, a scene change or
        // its destruction all release the map.
        mainCtrl.cameraCtrl.isActivePopup = true;
        yield return Wait.Until(() => !isOpen());
        mainCtrl.cameraCtrl.isActivePopup = false;
    }

    public void OnBtnStamina() => mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.ReChargeStamina);

    public void OnBtnRuby()
    {
        // The channel's callbacks are dropped before the field is left for the shop.
        Channel?.ClearCallBack();
        // Set before the change of scene, for the shop to find when it opens.
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Ruby;
        Menus.GoTo(SceneName.Shop);
    }

    public void OnBtnRubyInfo()
    {
        // Where rubies aren't shown apart there is nothing to explain, so the tap leads to the
        // shop like the other ruby button.
        if (CommonTopMenuCtrl.ShowsRubiesApart)
            rubyInfoToolTipSender.OnBtnToolTipCallBack(toolTip => CommonTopMenuCtrl.WriteRubies(toolTip, rubyInfoToolTipSender));
        else
            OnBtnRuby();
    }
}

/// <summary>One base in the bar's row of dots.</summary>
public sealed class TopBar_DotSlot : Component
{
    /// <summary>Plays when the holder changes.</summary>
    public SceneObject effectRoot;
    public Sprite dotSprite;

    /// <summary>By <see cref="GUILD_DOMINION_COLOR_TYPE"/>.</summary>
    public Color[] dotColors;

    /// <summary>The own guild's, the enemy's.</summary>
    public SceneObject[] dotEffects;

    public GUILD_DOMINION_COLOR_TYPE colorType { get; private set; }

    public void SetSlot(GUILD_DOMINION_COLOR_TYPE holder)
    {
        // Switches off an effect left on by the template before the first holder is set.
        effectRoot.SetActive(false);
        UpdateSlot(holder);
    }

    public void UpdateSlot(GUILD_DOMINION_COLOR_TYPE holder)
    {
        // The colour is set in full on each call; only the effect depends on whether the holder
        // changed.
        SetColor(holder);
        dotEffects[0].SetActive(holder == GUILD_DOMINION_COLOR_TYPE.Player);
        dotEffects[1].SetActive(holder == GUILD_DOMINION_COLOR_TYPE.Enemy);
    }

    void SetColor(GUILD_DOMINION_COLOR_TYPE holder)
    {
        // UpdateDotList calls this for every dot each time, so an unchanged holder must not play
        // the effect. Switching off and on starts it again even if it is still active.
        if (holder != colorType)
        {
            effectRoot.SetActive(false);
            effectRoot.SetActive(true);
        }
        colorType = holder;
        // The number of the enum is the index, so dotColors needs an entry for each side in that
        // order.
        dotSprite.Color = dotColors[(int)holder];
    }
}
