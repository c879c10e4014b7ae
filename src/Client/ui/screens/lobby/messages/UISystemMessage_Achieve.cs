using System.Collections;
using System.Numerics;
using Kestrin.Client.Achievements;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>A banner for each achievement that is done; touching it leads to where it is listed.</summary>
public sealed class UISystemMessage_Achieve : UIBaseCtrl
{
    /// <summary>Claimed at once, on the whole screen.</summary>
    internal const int FullScreen = 2;

    const double Pause = 1; // seconds between two looks

    public float float_MoveTime = 0.4f,
        float_ShowTime = 2; // seconds
    public float float_MoveValue = 250;
    public TweenMethod method_MoveType = TweenMethod.EaseIn;

    public SceneObject achievePopUpRoot;
    public Sprite iconSprite;
    public Label titleLabel,
        descLabel;

    UTable_Achieve? achieveTable;
    TaskHandle? watching;

    static List<int> Waiting => Player.achieveManager.noticeAchieveIDs;

    public override void OnCreated() => achievePopUpRoot.SetActive(false);

    public void StartAchieveMessage()
    {
        if (watching is not { IsDone: false })
            watching = StartTask(Watch());
    }

    IEnumerator Watch()
    {
        // Windows that open now come first.
        yield return null;
        while (true)
        {
            if (IsEnableShow() && Next() is { } row)
                yield return Show(row);
            yield return Wait.Seconds(Pause);
        }
    }

    /// <summary>A window that blurs the screen would blur the message, too: it comes when the window is closed.</summary>
    static bool IsEnableShow() =>
        Waiting.Count > 0
        && !Player.achieveManager.isDisableNotice
        && World.Find<BlurBehind>() == null
        && !UCutSceneManager.IsBusy
        && Player.loadingToNextSceneMode is not (ESceneModeType.Scene_InGamePVP or ESceneModeType.Scene_PVPEnterPreview);

    /// <summary>Takes it off the list. Those for the whole screen stay there until they are claimed.</summary>
    static UTable_Achieve? Next()
    {
        Waiting.RemoveAll(id => Tables.GetAchieveTable(id) == null);
        foreach (var id in Waiting.ToArray())
        {
            var row = Tables.GetAchieveTable(id)!;
            if (row.achieve_direction_type == FullScreen || (IsGuide(row) && !PrintGuideMissionOrderByDesc(id)))
                continue;
            Waiting.Remove(id);
            return row;
        }
        return null;
    }

    /// <summary>Of several guide missions only the newest is told; false drops an older one.</summary>
    static bool PrintGuideMissionOrderByDesc(int id)
    {
        if (id == Waiting.Where(other => IsGuide(Tables.GetAchieveTable(other)!)).Max())
            return true;
        Waiting.Remove(id);
        return false;
    }

    static bool IsGuide(UTable_Achieve row) => row.achieve_group_id == (int)eAchieveGroupType.GUIDE;

    public void OnBtnGoToAchieve()
    {
        if (achieveTable != null)
            AchieveLinks.Go(this, achieveTable);
    }

    IEnumerator Show(UTable_Achieve row)
    {
        achieveTable = row;
        UGameStatices.Play2DSound(ESoundID.AcheiveClearAlarm);
        Tables.GetGameImgTable(row.achieve_icon)?.SettingSpriteImg(iconSprite);
        titleLabel.Text = string.Format(Tables.GetGameStringTableText(row.achieve_name), row.achieve_qty);
        descLabel.Text = GoalProgress.GuideText(row);
        achievePopUpRoot.Transform.LocalPosition = Vector3.Zero;
        achievePopUpRoot.SetActive(true);
        TweenPosition.Begin(achievePopUpRoot, float_MoveTime, new Vector3(0, -float_MoveValue, 0)).Method = method_MoveType;
        yield return Wait.Seconds(float_MoveTime + float_ShowTime);
        TweenPosition.Begin(achievePopUpRoot, float_MoveTime, Vector3.Zero).Method = method_MoveType;
        yield return Wait.Seconds(float_MoveTime);
        achievePopUpRoot.SetActive(false);
    }
}
