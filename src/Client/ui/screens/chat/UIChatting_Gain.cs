using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.UIPreviewPopupManager;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>A chat line about a rare gain: a hero, an orb, a secret stage. Its button shows the details.</summary>
public abstract class UIChatting_Gain : UIBaseCtrl
{
    const int Inset = 28,
        StarRoom = 16,
        TypeGap = 6;

    public Label chatDescLabel,
        buttonLabel;
    public Label? typeLabel;
    public Button itemButton;

    /// <summary>As wide as the name on it; it follows the sentence.</summary>
    public Sprite itemBtnBG;

    /// <summary>Stands before the grade on the button, which would else read as an amount.</summary>
    public Sprite? gradeStar;

    /// <summary>A hero's, an orb's and a secret stage's picture, of which one leads the line. Lines that begin with a channel have none.</summary>
    public SceneObject pictures;

    protected abstract int Picture { get; }

    /// <summary>Names the channel before the sentence, where the line has a label for that.</summary>
    public void SetType(bool isGuild)
    {
        if (typeLabel == null)
            return;
        Write(typeLabel, $"[{Text(isGuild ? TextKey.Str_Chat_GuildType : TextKey.Str_Chat_NormalType)}]");
        chatDescLabel.Transform.LocalPosition =
            typeLabel.Transform.LocalPosition + Vector3.UnitX * (typeLabel.TextSize.X + TypeGap);
    }

    protected static void Preview(EPreviewType type, int id, int prefix = 0) =>
        UIPreviewPopupManager.instance?.SetPreviewInform(type, id, prefix);

    protected void Show(string text, int grade, string? name, Action? open)
    {
        // It holds a player's name.
        chatDescLabel.UsesMarkup = false;
        Write(chatDescLabel, text);
        foreach (var (i, picture) in pictures.Children.Index())
            picture.SetActive(i == Picture);
        itemButton.Object.SetActive(name != null);
        Write(buttonLabel, $"x{grade} {name}");
        itemButton.Clicked.Clear();
        if (open != null)
            itemButton.Clicked.Set(open);
        itemBtnBG.Width = (int)buttonLabel.TextSize.X + Inset + StarRoom;
        gradeStar?.Transform.LocalPosition = Vector3.UnitX * -buttonLabel.TextSize.X / 2;
        var at = itemBtnBG.Transform.LocalPosition;
        itemBtnBG.Transform.LocalPosition = at with
        {
            X = chatDescLabel.Transform.LocalPosition.X + chatDescLabel.TextSize.X + 12 + itemBtnBG.Width / 2f,
        };
    }

    protected static string Text(int id) => Tables.GetGameStringTableText(id);
}

public sealed class UIChatting_Unit : UIChatting_Gain
{
    protected override int Picture => 0;

    /// <param name="isOpen">Whether the button does something.</param>
    public void SetUnitTypeText(string inName, int inUnitTableID, int inUnitGrade, int inGainPlace, bool isOpen) =>
        Show(
            string.Format(Text(TextKey.Str_ChatDescUnit), inName, Text(inGainPlace), inUnitGrade),
            inUnitGrade,
            Tables.GetUnitTable(inUnitTableID)?.GetUnitName(),
            isOpen ? () => Preview(EPreviewType.Unit, inUnitTableID) : null
        );
}

public sealed class UIChatting_Orb : UIChatting_Gain
{
    protected override int Picture => 1;

    static readonly Dictionary<EOrbGainPlace, int> places = new()
    {
        [EOrbGainPlace.StageReward] = TextKey.StageReward,
        [EOrbGainPlace.DayBoss] = TextKey.DayBoss,
        [EOrbGainPlace.TimeStore] = TextKey.TimeStore,
        [EOrbGainPlace.Summon] = TextKey.Summon,
    };

    public void SetOrbTypeText(string inName, int inOrbTableID, int inOrbPrefixTableID, EOrbGainPlace inGainPlace, bool isOpen)
    {
        var orb = Tables.GetOrbTable(inOrbTableID);
        Show(
            string.Format(Text(TextKey.Str_ChatDescOrb), inName, Text(places.GetValueOrDefault(inGainPlace)), orb?.grade),
            orb?.grade ?? 0,
            orb?.GetOrbName(0),
            isOpen ? () => Preview(EPreviewType.Orb, inOrbTableID, inOrbPrefixTableID) : null
        );
    }
}

public sealed class UIChatting_SecretStage : UIChatting_Gain
{
    protected override int Picture => 2;

    /// <param name="inName">The player's, or the guild's.</param>
    public void SetSecretStageTypeText(string inName, int inStageGroupID, bool isGuild) =>
        SetSecretStageText(
            Text(isGuild ? TextKey.GuildSecretStageOpen : TextKey.Str_ChatDescSecretStage),
            inStageGroupID,
            inName
        );

    /// <param name="sentence">May hold places for the name and the boss's grade.</param>
    public void SetSecretStageText(string sentence, int inStageGroupID, string inName = "")
    {
        var boss = Tables.GetUnitTable(Tables.GetStageGroupTable(inStageGroupID)?.stage_boss_unit_id.FirstOrDefault() ?? 0);
        Show(
            string.Format(sentence, inName, boss?.grade),
            boss?.grade ?? 0,
            boss?.GetUnitName(),
            boss == null ? null : () => Preview(EPreviewType.Unit, boss.id)
        );
    }
}
