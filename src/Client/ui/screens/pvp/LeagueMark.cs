using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Pvp;

/// <summary>The emblem of a league, and its name where there is a label for it.</summary>
public sealed class LeagueMark : Component
{
    public Sprite icon;
    public Label? nameLabel;

    /// <summary>Numbers beyond the leagues count as the nearest one.</summary>
    public static UTable_PVP? RowOf(ePvpLeagueType league) =>
        Tables.GetPVPTable(Math.Clamp((int)league, (int)ePvpLeagueType.BRONZE_2, (int)ePvpLeagueType.GOD));

    public static UTable_PVP? RowOfScore(int score) => Tables.GetPVPTableList().Find(row => row.IsInclude(score));

    public void Show(ePvpLeagueType league) => Show(RowOf(league));

    /// <summary>Without a row it shows nothing.</summary>
    public void Show(UTable_PVP? row)
    {
        var image = row == null ? null : Tables.GetGameImgTable(row.icon_id);
        icon.Enabled = image != null;
        image?.SettingSpriteImg(icon);
        Write(nameLabel, row == null || image == null ? "" : Text(row.ui_string));
    }
}
