/*
 * Shows a hero's illustration with name, voice actor and story during the summon cinematic, and
 * tells the cinematic when it is gone. OpenWindow raises a flag on the cinematic and creates the
 * popup, whose callback lowers the flag again. Every way out leads through CloseWindow, be it a
 * touch or an illustration without a table row.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Summon;

/// <summary>Opens the popups of the cinematic.</summary>
public sealed class SummonCinematicPopupCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        HeroSummonIllust,
    }

    public SummonCinematicCtrl cinematic;
    public SceneObject popupRoot,
        preHeroSummonIllust;

    public void OpenWindow(POPUP_TYPE type, int illustration)
    {
        if (type != POPUP_TYPE.HeroSummonIllust)
            return;
        // Must precede MakeContent, which calls back at once when the row is missing. Set
        // afterwards, the flag would stay true with no popup left to lower it.
        cinematic.heroSummonillustPopupShow = true;
        UGameStatices
            .AddWidgetChild<HeroSummonIllustCtrl>(popupRoot, preHeroSummonIllust)
            ?.MakeContent(illustration, () => cinematic.heroSummonillustPopupShow = false);
    }
}

/// <summary>A rare hero's picture and story over the whole screen, until it is touched.</summary>
public sealed class HeroSummonIllustCtrl : UIBasePopupCtrl
{
    public TextureWidget characterTexture;
    public Label nameLabel,
        cvLabel,
        storyLabel;

    Action? dismissed;
    bool isTouched;

    public void MakeContent(int id, Action onDismissed)
    {
        // Stored before the first possible CloseWindow, which has to find the callback.
        dismissed = onDismissed;
        if (Tables.GetGalleryUnitIllust(id) is not { } row)
        {
            CloseWindow();
            return;
        }
        SetActivePopupID();
        UGameStatices.Play2DSound(ESoundID.UnitEnhanceResultNormal);
        characterTexture.Picture = Tables.GetGameImgTable(row.illust_unit_img)?.GetImgTexture();
        nameLabel.Text = Tables.GetUnitTable(row.collect_unit_id_1)?.GetUnitName() ?? "";
        cvLabel.Text = Text(row.actress_string);
        storyLabel.Text = Tables.GetUnitBookTable(row.collect_unit_id_1) is { } page ? Text(page.introduce_id) : "";
        // Speaks only if the voice row exists and names a file for the current localization;
        // otherwise the picture appears without a voice.
        if (Tables.GetVoiceTable(row.summon_voice) is { localize_voice_file: not "" } voice)
            UGameStatices.PlayVoice(Object, voice.GetAudioClip());
    }

    public void OnBtnTouch() => CloseWindow();

    public override void CloseWindow()
    {
        // A second call ends here, so the callback runs once, however often the screen is touched.
        if (isTouched)
            return;
        isTouched = true;
        dismissed?.Invoke();
        World.Destroy(Object);
    }
}
