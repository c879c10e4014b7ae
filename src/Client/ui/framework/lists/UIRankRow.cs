using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The widgets of the template ui/rank-row: a place, a player with a second line, and a score.</summary>
public sealed class UIRankRow : Component
{
    /// <summary>The name stands lower without a line below it.</summary>
    const float WithoutSecondLine = -11;

    public UIRankMedal rank;
    public TextureWidget thumnail;
    public SceneObject playerInfoRoot,
        myRankMark;
    public Label nickNameLabel,
        secondLineLabel,
        scoreLabel;
    public Button selectBtn;

    public void ShowPortrait(int unitId, int costumeId) => thumnail.Picture = UGameStatices.GetUnitTexture(unitId, costumeId);

    public void ShowName(int level, string name) => nickNameLabel.Text = $"Lv.{level} {name}";

    public void ShowSecondLine(string text)
    {
        secondLineLabel.Text = text;
        playerInfoRoot.Transform.LocalPosition = new(0, text == "" ? WithoutSecondLine : 0, 0);
    }

    public void MarkIfOwn(long userNo) => myRankMark.SetActive(userNo == Player.netPlayerData.userNo);
}

/// <summary>A place in a ranking: a medal for the first three, words for the others, a dash for none.</summary>
public sealed class UIRankMedal : Component
{
    const int Medals = 3;

    public Sprite rankIcon;
    public Label rankLabel;

    public static string Words(int rank) => rank < 1 ? "-" : string.Format(Tables.GetGameStringTableText(TextKey.Rank), rank);

    public void Show(int rank)
    {
        var hasMedal = rank is >= 1 and <= Medals;
        rankIcon.Object.SetActive(hasMedal);
        rankLabel.Object.SetActive(!hasMedal);
        if (hasMedal)
            rankIcon.SpriteName = $"rank-{rank}";
        else
            rankLabel.Text = Words(rank);
    }
}
