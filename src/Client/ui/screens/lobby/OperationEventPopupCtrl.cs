using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The event with its own money: where it drops, how long, and the way to the shop that takes it. Its scene goes with it.</summary>
public sealed class OperationEventPopupCtrl : UIBasePopupCtrl
{
    const double LastMinutes = 600; // seconds

    /// <summary>Kinds of stages by their themes. The adventure has a theme for each realm and difficulty.</summary>
    static readonly Dictionary<int, int> stageKinds = new()
    {
        [1000] = TextKey.LampStair,
        [120000] = TextKey.AdventStages,
        [300000] = TextKey.HeroStaticMsg_4,
        [500000] = TextKey.SecretStages,
        [1000000] = TextKey.GiantStages,
        [1100000] = TextKey.EventStages,
        [1200000] = TextKey.Region_Raid,
        [2000000] = 47,
    };

    public SceneObject root;
    public Button closeBtn,
        shopBtn;
    public TextureWidget bannerBGTexture;
    public Label titleLabel,
        eventDesc,
        remainTimeDesc;

    public void OpenWindow()
    {
        if (!Player.IsEnableOperationEvent)
        {
            CloseWindow();
            return;
        }
        SetActivePopupID();
        root.SetActive(true);
        titleLabel.Text = Player.OperationEventItemName;
        eventDesc.Text = string.Join(
            " / ",
            Player
                .operationEvent!.StageThemeIdList.Select(stage => KindOf(stage.StageThemeId))
                .Where(kind => kind != 0)
                .Distinct()
                .Select(Tables.GetGameStringTableText)
        );
        Player.SetOperationEventPopup(bannerBGTexture);
        RestartTask(nameof(CorUpdateEventRemainTime));
    }

    /// <summary>Midnight is missing in the last realm.</summary>
    public static int KindOf(int theme) =>
        theme is >= 10000 and < 60000 && theme % 10000 is <= 3 and var hour
            ? theme == 50003
                ? 0
                : TextKey.AdventureDay + hour
            : stageKinds.GetValueOrDefault(theme);

    IEnumerator CorUpdateEventRemainTime()
    {
        while (Player.IsEnableOperationEvent)
        {
            var left = Player.OperationEventRemainTime;
            var text = MakeTimeStrFromSeconds(left, true, true, true, true);
            remainTimeDesc.Text = left <= LastMinutes ? Palette.Loss.Paint(text) : text;
            yield return Wait.Seconds(1);
        }
        CloseWindow();
    }

    public void OnBtnShop()
    {
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.OperationEvent;
        // From the lobby: this window's tasks end with it.
        GetUIBaseChildComponent<HUDCtrl>()?.Go(SceneName.Shop);
        CloseWindow();
    }

    public override void CloseWindow()
    {
        StopAllTasks();
        SetReleasePoupID();
        root.SetActive(false);
        World.Unload(Object);
    }
}
