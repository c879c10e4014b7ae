/*
 * Builds the HUD for a round of the territory war and opens its result panel. PostAwake_Initialize
 * places the panels, finds the two result panels and links the widgets; PreStart_Initialize then
 * writes the round and both names into those widgets. At the end OnActiveResultUI opens one of the
 * two panels, and ShownResult reports it to the base class.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The HUD of a round in the territory war.</summary>
public class UGameplayHUD_GuildDominion : PartyBattleHUD
{
    /// <summary>
    /// Null until widgets of this type are linked, so the code here reaches them with null checks.
    /// </summary>
    public UIObjects_GuildDominion? uiObjects_GuildDominion => Widgets as UIObjects_GuildDominion;
    public UIGuild_Dominion_VictoryResult? victoryResultUI { get; private set; }
    public UIGuild_Dominion_DefeatResult? defeatResultUI { get; private set; }

    /// <summary>
    /// Null when the controller isn't that of the territory war; then no prefabs are handed on.
    /// </summary>
    static UGameplayGuildDominionPrefabs? Set => (Controller as UGameplayInfo_GuildDominion)?.MODERESOURCE_GUILDDOMINION;

    protected override SceneObject? OpeningRig => Set?.startCamAnim;
    protected override PartyResultPanel? ShownResult => PartyResultPanel.Shown(victoryResultUI, defeatResultUI);

    public override void PostAwake_Initialize()
    {
        var results = PlacePanels(Set?.defaultHUD, Set?.resultHUD);
        // The search includes inactive objects, so a panel is found even if it is switched off.
        victoryResultUI = results?.Below<UIGuild_Dominion_VictoryResult>(inactive: true);
        defeatResultUI = results?.Below<UIGuild_Dominion_DefeatResult>(inactive: true);
        victoryResultUI?.OnPostAwake();
        defeatResultUI?.OnPostAwake();
        // Linked before the base class goes on, so its own setup can already use the widgets.
        LinkWidgets(gameplayHUDLinkObj?.guildDominionUIObject?.Get<UIObjects_GuildDominion>());
        base.PostAwake_Initialize();
    }

    public override void PreStart_Initialize()
    {
        var war = Player.playerGuildDominionData;
        uiObjects_GuildDominion?.ShowRound(war.curEnemyUserDataIndex, war.enemyUserDataDic.Count);
        uiObjects_GuildDominion?.myName?.Text = Player.netPlayerData.userNick;
        // Without an opponent the name label keeps its text.
        if (Controller?.Opponent is { } opponent)
            uiObjects_GuildDominion?.enemyName?.Text = NameOf(opponent);
        base.PreStart_Initialize();
    }

    /// <summary>The team of a tile that nobody guards has no nickname.</summary>
    static string NameOf(UNetworkUserData user) =>
        user.pvpData.isBot ? Tables.GetGameStringTableText(TextKey.Neutral) : user.userNick;

    protected override void Introduce(UICinematicFirstScene overlay, UNetworkUserData opponent) =>
        overlay.titleName?.Text = NameOf(opponent);

    /// <param name="isSendLog">The controller logs the attack in any case.</param>
    public virtual void OnActiveResultUI(bool isVictory, bool isSendLog, GuildDominationBattleEndRes? inResponse)
    {
        // The rest of the HUD is hidden before a panel opens. A missing panel is skipped without
        // an error.
        HideForResult();
        if (isVictory)
            victoryResultUI?.OnActiveVictoryResult(Player.netPlayerData, inResponse);
        else
            defeatResultUI?.OnActiveDefeatResult(Player.netPlayerData, inResponse);
    }

    public override void OnDestroyed()
    {
        // Dropping the references makes ShownResult give null from here on.
        base.OnDestroyed();
        victoryResultUI = null;
        defeatResultUI = null;
    }
}
