using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>Shows what the stage that was just cleared for the first time has opened.</summary>
public sealed class UISystemMessage_OpenContent : UIBaseCtrl
{
    public void Check()
    {
        var queue = Above<UISystemMessageManager>()!;
        var stage = Player.playerSceneData.firstStageSceneTableID;
        var settings = UClientGameDataUtil.clientData;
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
        settings.unLockContents += $"/{stage}";
        UClientGameDataUtil.SaveClientData();
        // The banners of achievements would come and go behind the picture.
        Player.achieveManager.isDisableNotice = true;
        UISystemDialog.ContentsLockPopupOpen(opened);
        popup.onCloseCallBack = () =>
        {
            Player.achieveManager.isDisableNotice = false;
            queue.MoveNextStepOpenContent();
        };
    }
}
