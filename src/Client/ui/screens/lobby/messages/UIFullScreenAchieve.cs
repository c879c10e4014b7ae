/*
 * Shows an achievement popup that takes itself away again. SetFullScreenAchieve fills the widgets
 * and replays the entrance tweens; their end calls OnBeginFinishedTweener, which starts the timed
 * wait. WaitDelay then replays the exit tweens, and OnEndFinishedTweener hides the popup.
 */
using System.Collections;
using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Presents one achievement for a moment: who comments on it, its goal and its reward.</summary>
public sealed class UIFullScreenAchieve : Component
{
    /// <summary>Groups of the popup's tweens.</summary>
    const int Entrance = 1,
        Exit = 2;
    const double ShowTime = 2; // seconds

    public SceneObject achievePopUpObject;
    public Sprite achievePopUpIcon,
        achieveItemSprite;
    public Label achievePopUpTitleLabel,
        achievePopUpDescLabel,
        achieveItemDec,
        talkBoxNameLabel,
        talkBoxDecLabel;
    public TextureWidget achieveItemTexture,
        talkBoxUnitImg;

    /// <summary>
    /// The row of the last id asked for, or null when the table has none; in that case the popup is
    /// left untouched.
    /// </summary>
    public UTable_Achieve? achieveTable { get; private set; }

    public void SetFullScreenAchieve(int achieveId)
    {
        achieveTable = Tables.GetAchieveTable(achieveId);
        if (achieveTable is not { } row)
            return;
        talkBoxUnitImg.Picture = Tables.GetGameImgTable(row.unit_img)?.GetImgTexture();
        talkBoxNameLabel.Text = Text(row.name_string);
        talkBoxDecLabel.Text = Text(row.dialogue_string, Text(row.achieve_name));

        Tables.GetGameImgTable(row.achieve_icon)?.SettingSpriteImg(achievePopUpIcon);
        achievePopUpTitleLabel.Text = Text(row.achieve_name);
        achievePopUpDescLabel.Text = GoalProgress.GuideText(row);
        achievePopUpObject.SetActive(true);
        Replay(Entrance, OnBeginFinishedTweener);

        ShowImage(row.direction_reward_icon, achieveItemSprite, achieveItemTexture);
        achieveItemDec.Text = Text(row.direction_reward_string);
    }

    /// <summary>Shows an image of the table in the widget of its kind, and hides the other.</summary>
    internal static void ShowImage(int imageId, Sprite sprite, TextureWidget texture)
    {
        // An id without an image hides both widgets and clears the texture's picture. For a
        // sprite, the hidden texture widget keeps its former picture.
        var image = Tables.GetGameImgTable(imageId);
        sprite.Object.SetActive(image is { type: EImageType.Sprite });
        texture.Object.SetActive(image is { type: EImageType.Texture });
        if (image is { type: EImageType.Sprite })
            image.SettingSpriteImg(sprite);
        else
            texture.Picture = image?.GetImgTexture();
    }

    /// <summary>
    /// Restarting the task gives an achievement that arrives during another's wait its full time.
    /// </summary>
    public void OnBeginFinishedTweener() => RestartTask(nameof(WaitDelay));

    IEnumerator WaitDelay()
    {
        yield return Wait.Seconds(ShowTime);
        // Without exit tweens nothing would ever call back, so the popup is hidden at once.
        if (!Replay(Exit, OnEndFinishedTweener))
            OnEndFinishedTweener();
    }

    public void OnEndFinishedTweener()
    {
        // Tweens of both groups are switched off, since some may still be running: only the end of
        // a group's first tween is awaited.
        foreach (var tween in achievePopUpObject.GetAll<Tween>())
            tween.Enabled = false;
        achievePopUpObject.SetActive(false);
    }

    /// <summary>False when the popup has no tween of this group.</summary>
    bool Replay(int group, Action finished)
    {
        var tweens = achievePopUpObject.GetAll<Tween>().Where(tween => tween.Group == group).ToList();
        // The callback hangs on the first tween alone, so it comes once per replay and not once
        // per tween. That tween's length thus decides when the whole group counts as finished. It
        // is set before the replay starts.
        tweens.FirstOrDefault()?.Finished.Set(finished);
        tweens.ForEach(tween => tween.Replay());
        return tweens.Count > 0;
    }
}
