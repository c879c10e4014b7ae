using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>One of the two guilds, wherever they stand side by side: as much of it as there are labels for.</summary>
public sealed class GuildSide : Component
{
    public GuildCrest crest;
    public Label nameLabel;
    public Label? masterNameLabel,
        scoreLabel,
        userCountLabel;

    public void Show(_Guild_Domination_Lobby_Info? guild)
    {
        crest.Show(guild?.EmblemId ?? []);
        nameLabel.Text = guild?.GuildName ?? "";
        Write(masterNameLabel, guild?.GuildMasterName ?? "");
        Write(scoreLabel, "");
        Write(userCountLabel, "");
    }

    public void ShowScore(int score) => Write(scoreLabel, $"{score:N0}");

    public void ShowUserCount(int count) => Write(userCountLabel, $"{count:N0}");
}
