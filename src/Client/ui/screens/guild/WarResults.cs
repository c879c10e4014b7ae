namespace Kestrin.Client.Guild;

// UNBUILT(war): both popups stand on the popup page of Guild.xml, and GuildPopupCtrl's fields for them become required.
public sealed class GuildDominionResultCtrl : GuildWindowCtrl
{
    public void OpenWindow() => Open();
}

public sealed class GuildDominionSeasonResultCtrl : GuildWindowCtrl
{
    public void OpenWindow() => Open();
}
