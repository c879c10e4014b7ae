/*
 * Announces the content that a first-cleared stage unlocks, then lets the lobby's message queue go
 * on. Check leaves early and moves the queue on at once when there is nothing to show; otherwise
 * it opens the shared popup, and the popup's close callback moves the queue on. The client
 * settings keep the stages already announced, as a text split by slashes.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Shows what the stage that was just cleared for the first time has opened.</summary>
public sealed class UISystemMessage_OpenContent : UIBaseCtrl
{
    /// <summary>Where the player finds what has opened. The picture's own text says what it is.</summary>
    public static readonly IReadOnlyDictionary<CONTENTS_LOCK, int> Places = new Dictionary<CONTENTS_LOCK, int>
    {
        [CONTENTS_LOCK.Orb] = TextKey.OpenedOnHeroPage,
        [CONTENTS_LOCK.Awake] = TextKey.OpenedOnHeroPage,
        [CONTENTS_LOCK.Emblem] = TextKey.OpenedOnHeroPage,
        [CONTENTS_LOCK.Expedition] = TextKey.OpenedAboveAdventure,
        [CONTENTS_LOCK.PvP] = TextKey.OpenedAboveAdventure,
        [CONTENTS_LOCK.LobbySummon] = TextKey.OpenedInLobbyBelow,
        [CONTENTS_LOCK.Compose] = TextKey.OpenedInLobbyBelow,
        [CONTENTS_LOCK.GuildRaid] = TextKey.OpenedInGuild,
        [CONTENTS_LOCK.PromiseTower] = TextKey.OpenedInMiddleOfMap,
        [CONTENTS_LOCK.CrelPasaDaliy] = TextKey.OpenedUnderEvents,
        [CONTENTS_LOCK.CrelPasaGiant] = TextKey.OpenedUnderEvents,
        [CONTENTS_LOCK.CrelPasaAdvent] = TextKey.OpenedUnderEvents,
        [CONTENTS_LOCK.CrelPasaEvent] = TextKey.OpenedUnderEvents,
        [CONTENTS_LOCK.FestivalShop] = TextKey.OpenedUnderEncore,
        [CONTENTS_LOCK.AutoAdventure] = TextKey.OpenedBelowStage,
    };

    public void Check()
    {
        var queue = Above<UISystemMessageManager>()!;
        var stage = Player.playerSceneData.firstStageSceneTableID;
        var settings = UClientGameDataUtil.clientData;
        // The tests run in order, and the last two also bind opened and popup. Both can be used
        // below only because this block returns.
        if (
            stage == 0
            || stage != Player.playerSceneData.GetFarAwayWorldMapStage()
            || settings.unLockContents.Split('/').Contains($"{stage}")
            || Tables.GetContentsLockTableList().Find(row => row.contents_open_condition == stage && row.contents_lock_show == 1)
                is not { } opened
            || UISystemDialog.instance?.contentsLockImgPopup is not { } popup
        )
        {
            queue.MoveNextStepOpenContent();
            return;
        }
        // Saved before the popup opens, so the stage counts as announced even if the game ends
        // while the picture is up. Stage 12 turns "/5" into "/5/12". Split compares whole entries,
        // so stage 1 isn't found in "12".
        settings.unLockContents += $"/{stage}";
        UClientGameDataUtil.SaveClientData();
        // The banners of achievements would come and go behind the picture.
        Player.achieveManager.isDisableNotice = true;
        UISystemDialog.ContentsLockPopupOpen(opened);
        // Content without an entry in Places keeps the popup's text as it stands.
        if (Places.TryGetValue((CONTENTS_LOCK)opened.id, out var place))
            popup.descLabel.Text += $"\n{Palette.BrassLight.Code}{Tables.GetGameStringTableText(place)}[-]";
        // Achievement notices stay off until this runs.
        popup.onCloseCallBack = () =>
        {
            Player.achieveManager.isDisableNotice = false;
            queue.MoveNextStepOpenContent();
        };
    }
}
