/*
 * Founds a guild, from filling in the form to the notice that celebrates it. The tab keeps the
 * chosen crest, language and join rule, which the popups change through its setters. OnBtnCreate
 * checks account level, then gold, then the name, whose verdict comes through a callback, and only
 * then is the request sent; the answer updates the wallet and opens the notice. Closing that
 * notice enters the guild and reopens the guild screen. A separate popup tests names and writes a
 * free one into the tab's input.
 */
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>The tab to found a guild.</summary>
public sealed class GuildCreateCtrl : GuildTabCtrl
{
    public enum GUILD_JOIN_TYPE
    {
        Auto,
        Manual,
    }

    public SceneObject autoJoinObj,
        manualJoinObj;
    public GuildCrest crest;
    public Label joinTypeLabel,
        languageLabel,
        costLabel;
    public TextInput nameInput,
        introduceInput;

    /// <summary>
    /// What Create sends. The setters change each value together with its display, so the request
    /// matches what the player sees.
    /// </summary>
    GUILD_JOIN_TYPE selectJoinType;
    Language selectLanguage;
    int selectIconGuildEmblemTableID,
        selectFrameGuildEmblemTableID;

    static int Cost => Tables.GetGuildTableValue(GUILD_VALUE.CREATE_COST);
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    /// <summary>
    /// Starts the form over at each opening. The defaults go through the same setters the popups
    /// use, so fields and display begin in step.
    /// </summary>
    protected override void Open()
    {
        guildMainCtrl.SwapJoinRequestChildRootView(GuildMainCtrl.GUILD_JOIN_TOGGLE_TYPE.GuildCreate);
        nameInput.Value = "";
        introduceInput.Value = "";
        costLabel.Text = $"{Cost:N0}";
        ReDrawRunningPlayerResource();
        SetEmblem(First(GUILD_EMBLEM_TYPE.Icon), First(GUILD_EMBLEM_TYPE.Frame));
        SetLanguage(UGameStatices.CurrentLanguage);
        SetJoinType(GUILD_JOIN_TYPE.Auto);

        // The lowest id of that type, or 0 if the table has no such row: ids 12, 11 and 15 give
        // 11.
        static int First(GUILD_EMBLEM_TYPE type) =>
            Tables.GetGuildEmblemTableList().Where(row => row.emblem_type == (int)type).MinBy(row => row.id)?.id ?? 0;
    }

    /// <summary>
    /// Uses the same strict comparison as OnBtnCreate, so the warning colour appears just when gold
    /// would stop the founding: at a cost of 500, with 499 but not with 500.
    /// </summary>
    public override void ReDrawRunningPlayerResource() => costLabel.Color = Gold < Cost ? Palette.LossLight : Palette.Parchment;

    public void SetEmblem(int icon, int frame)
    {
        selectIconGuildEmblemTableID = icon;
        selectFrameGuildEmblemTableID = frame;
        crest.Show([icon, frame]);
    }

    public void SetLanguage(Language language)
    {
        selectLanguage = language;
        languageLabel.Text = UGameStatices.GetLanguageName(language);
    }

    public void SetJoinType(GUILD_JOIN_TYPE type)
    {
        selectJoinType = type;
        autoJoinObj.SetActive(type == GUILD_JOIN_TYPE.Auto);
        manualJoinObj.SetActive(type == GUILD_JOIN_TYPE.Manual);
        joinTypeLabel.Text = JoinTypeText(type == GUILD_JOIN_TYPE.Auto);
    }

    /// <summary>
    /// The false opens the window in founding mode, where it answers through SetEmblem. The 0 fills
    /// the place of the dominion part, which the founding crest does without.
    /// </summary>
    public void OnBtnChangeEmblem() =>
        OpenPopup(
            GuildPopupCtrl.OPEN_POPUP_TYPE.GuildMarkChange,
            false,
            selectIconGuildEmblemTableID,
            selectFrameGuildEmblemTableID,
            0
        );

    public void OnBtnChangeLanguage() => OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildLanguageChange, false, selectLanguage);

    public void OnBtnChangeJoinType() => OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildJoinTypeChange, false, selectJoinType);

    /// <summary>
    /// Only tells the player that the name is free. The result is not kept, so OnBtnCreate tests
    /// the name again.
    /// </summary>
    public void OnBtnCheckDuplicateName() =>
        CheckGuildDuplicateName(_ => Notify(TextKey.Str_Notification, TextKey.Guild_Name_Enable));

    /// <summary>
    /// Only the first check that fails is reported. The name comes last because its test ends in a
    /// callback, which is what carries on to Create.
    /// </summary>
    public void OnBtnCreate()
    {
        if (Player.netPlayerData.userLevel < Tables.GetGuildTableValue(GUILD_VALUE.CREATE_LIMIT_ACCOUNT_LEVEL))
            Notify(TextKey.Guild_Create, TextKey.Guild_Create_Need_Account);
        else if (Gold < Cost)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else
            CheckGuildDuplicateName(Create);
    }

    /// <summary>
    /// Calls free only for a name that passes IsGoodName and that TestName reports as free. The
    /// name is read once and passed along, so the one used is the one tested, even if the input is
    /// edited meanwhile.
    /// </summary>
    void CheckGuildDuplicateName(Action<string> free)
    {
        var name = nameInput.Value;
        if (IsGoodName(name))
            TestName(
                name,
                (verdict, isFree) =>
                {
                    if (isFree)
                        free(name);
                    else
                        Notify(TextKey.Str_Notification, verdict);
                }
            );
    }

    /// <summary>
    /// Runs after the name test has answered. Apart from the name, the values are read now and not
    /// at the press, and the introduction's length is checked only here.
    /// </summary>
    void Create(string name)
    {
        if (IsShort(introduceInput.Value, GuildTexts.LongestNotice))
            Server.Req_GuildCreate(
                answer => Created((GuildCreateRes)answer),
                null,
                selectJoinType == GUILD_JOIN_TYPE.Auto,
                (byte)selectLanguage,
                [selectIconGuildEmblemTableID, selectFrameGuildEmblemTableID],
                introduceInput.Value,
                name
            );
    }

    void Created(GuildCreateRes answer)
    {
        var guild = answer.Guild;
        var user = answer.UserBase;
        // Has to come before the wallet is updated, because Gold reads the wallet at each use and
        // must still give the old amount. With 1000 in the wallet and 700 in the answer, it logs
        // 300 spent, 1000 before and 700 after.
        KestrinLogAPI.GuildBuild(guild.Name, guild.GuildNo, Gold - user.Gold, Gold, user.Gold);
        UIChattingManager.instance?.CreateGuildMessage(
            Text(TextKey.Guild_Create_Broadcast, Player.netPlayerData.userNick, guild.Name)
        );
        // The balances are taken from the answer and not worked out from Cost, so the wallet ends
        // up with the server's figures.
        var wallet = Player.playerWallet;
        wallet.SetUserResource(EWalletType.Gold, user.Gold);
        wallet.SetUserResource(EWalletType.Cash, user.Ruby, user.FreeRuby);
        wallet.SetUserResource(EWalletType.DragonCrystal, user.DragonCrystal);
        wallet.SetStamina(EStaminaType.Stamina_Stage, user.StageStamina, user.StageStaminaDateTime);
        OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildCreateDone, guild);
    }
}

/// <summary>Celebrates the new guild; closing it opens the screen for its master.</summary>
public sealed class GuildCreateDoneCtrl : GuildWindowCtrl
{
    public override bool IsNotice => true;

    public GuildCrest crest;
    public Label nameLabel;

    /// <summary>
    /// Kept from opening to closing, since CloseWindow gets no argument and needs it to enter the
    /// guild.
    /// </summary>
    long guildNo;

    public void OpenWindow(_GUILD guild)
    {
        Open();
        guildNo = guild.GuildNo;
        UGameStatices.Play2DSound(USoundDefine.ESoundID.Guild_CreateDone);
        nameLabel.Text = guild.Name;
        crest.Show(guild.EmblemId);
    }

    /// <summary>
    /// The guild is entered here and not in Created, so the founding tab stays behind the notice
    /// until it closes. EnterGuild has to come before Reopen, or the screen would open for a player
    /// not yet in the guild.
    /// </summary>
    public override void CloseWindow()
    {
        base.CloseWindow();
        GuildMainCtrl.EnterGuild(guildNo);
        GuildMainCtrl.Reopen();
    }
}

/// <summary>Tests a name until a free one is found, and hands that to the founding tab.</summary>
public sealed class GuildDuplicateCheckCtrl : UIPopupCtrl
{
    /// <summary>
    /// None means untested since the last edit, and Duplicate stands for every refusal by the test,
    /// whatever its verdict says. Success turns the next press of the check button into closing.
    /// </summary>
    public enum CREATE_GUILD_NAME_TYPE
    {
        None,
        Success,
        Duplicate,
    }

    public TextInput guildNameInput;
    public Label resultDescLabel;
    /// <summary>
    /// May be null: names can still be tested then, but a free one is written nowhere.
    /// </summary>
    public GuildCreateCtrl? guildCreateCtrl;

    CREATE_GUILD_NAME_TYPE currentGuildNameType;

    public void OpenWindow(string name)
    {
        Open();
        guildNameInput.Value = name;
        // Resets the state by hand, since a Success left from an earlier opening would make the
        // check below close the window instead of testing.
        OnNameEdited();
        OnBtnGuildNameCheck();
    }

    /// <summary>
    /// Drops the verdict with the text it belonged to; otherwise the button would still close the
    /// window after an edit.
    /// </summary>
    public void OnNameEdited()
    {
        currentGuildNameType = CREATE_GUILD_NAME_TYPE.None;
        resultDescLabel.Text = "";
    }

    /// <summary>
    /// One button with two uses: it tests the name, and once a name has been found free the next
    /// press closes the window.
    /// </summary>
    public void OnBtnGuildNameCheck()
    {
        if (currentGuildNameType == CREATE_GUILD_NAME_TYPE.Success)
        {
            CloseWindow();
            return;
        }
        var name = guildNameInput.Value;
        TestName(
            name,
            (verdict, isFree) =>
            {
                currentGuildNameType = isFree ? CREATE_GUILD_NAME_TYPE.Success : CREATE_GUILD_NAME_TYPE.Duplicate;
                resultDescLabel.Text = Text(verdict);
                if (isFree)
                    guildCreateCtrl?.nameInput.Value = name;
            }
        );
    }
}
