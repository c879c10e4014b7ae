using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>One buff in a row, with the time that it has left.</summary>
public sealed class UISkillBuffIcon : Component
{
    /// <summary>The "Impossible" ones are for buffs that nothing clears.</summary>
    public BuffIconLook goodBuffMark,
        badBuffMark,
        goodBuffMarkImpossible,
        badBuffMarkImpossible;

    BuffIconLook? look;

    public BuffIconType icon_type { get; private set; }
    public bool IsGoodBuff => icon_type is BuffIconType.GoodBuff or BuffIconType.GoodBuffImpossible;
    public Sprite? sprite_buffImg => look?.image;
    public Label? label_buffTime => look?.time;
    public Sprite sprite_GoodBuffImg => goodBuffMark.image;

    /// <param name="inBuffTime">0 or less for a buff without an end.</param>
    public void SetBuffIcon(int inBuffVisualID, float inBuffTime)
    {
        if (Tables.GetBuffVisualTable(inBuffVisualID) is not { } row || Tables.GetGameImgTable(row.buff_icon_id) is not { } image)
            return;
        icon_type = (BuffIconType)row.icon_type;
        BuffIconLook[] byType = [badBuffMark, goodBuffMark, badBuffMarkImpossible, goodBuffMarkImpossible];
        if (byType.ElementAtOrDefault(row.icon_type) is not { } chosen)
            return;
        look = chosen;
        foreach (var mark in byType)
            mark.Object.SetActive(mark == chosen);
        image.SettingSpriteImg(chosen.picture);
        image.SettingSpriteImg(chosen.image);
        chosen.infinity.Enabled = inBuffTime <= 0;
        chosen.time.Enabled = inBuffTime > 0;
        UpdateTimer(inBuffTime, inBuffTime);
    }

    public void UpdateTimer(float inRemainTime, float inTotalTime)
    {
        sprite_buffImg?.FillAmount = inTotalTime > 0 ? 1 - inRemainTime / inTotalTime : 0;
        label_buffTime?.Text = Math.Max(0, (int)MathF.Round(inRemainTime)).ToString();
    }
}

/// <summary>How a buff's icon looks for one kind of buff.</summary>
public sealed class BuffIconLook : Component
{
    public Sprite picture;

    /// <summary>A dark copy of the picture, which covers it as the time runs out.</summary>
    public Sprite image;
    public Widget infinity;
    public Label time;
}
