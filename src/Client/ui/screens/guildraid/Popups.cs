using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.GuildRaid;

/// <summary>How the guild raid goes.</summary>
public sealed class HelpCtrl : UIPagedHelp;

/// <summary>The member's place in the season that has ended, and what it has brought.</summary>
public sealed class RaidResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    /// <summary>The layers of the guild's crest.</summary>
    public TextureWidget iconTexture,
        frameTexture,
        dominionTexture;
    public Label rewardBoxCountLabel,
        rankRewardLabel,
        rankLabel;
    public SceneObject boxNote;
    public Button confirmBtn;

    public void OpenWindow(StageGuildRaidListRes season)
    {
        Open();
        confirmBtn.Clicked.Set(CloseWindow);
        rewardBoxCountLabel.Text = $"x{season.SeasonRewardStar.ItemQty}";
        boxNote.SetActive(season.SeasonRewardStar.ItemQty > 0);
        rankRewardLabel.Text = $"x{season.SeasonRewardGuildPoint}";
        rankLabel.Text = $"{Text(TextKey.RankRewardText)} ({UIRankMedal.Words(season.SeasonRewardRank)})";
        UGameStatices.SetGuildEmblem(Player.guildEmblemIDs ?? [], iconTexture, frameTexture, dominionTexture);
    }
}
