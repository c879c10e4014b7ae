using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>What one member has done in the running war, and what the league gives for it.</summary>
public sealed class ContributionInfoCtrl : FieldPopup
{
    public WarDeeds deeds;
    public Label nameLabel;

    public void OpenWindow(_Guild_Domination_Current_Rank rankInfo)
    {
        if (Tables.GetDominionLeagueTable((int)(War.playerGuildInfo?.League ?? 0)) is not { } league)
            return;
        Open();
        nameLabel.Text = rankInfo.UserName;
        deeds.Show(rankInfo.UserAction, league);
    }

    public override void CloseWindow()
    {
        if (IsActivePopup())
            mainCtrl.statusCtrl.DisableAllRankSlotSelectMark();
        base.CloseWindow();
    }
}
