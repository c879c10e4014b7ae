/*
 * Asks about one story and closes itself after either answer. Make has to come first, as it wires
 * the buttons and keeps the story; both buttons then go through Leave, which records the story as
 * shown, carries out the choice and removes the window.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Story;

/// <summary>Offers the story of a stage that has just been cleared: now, not at all, or in the hero book.</summary>
public sealed class StoryPlayConfirmCtrl : StoryOffer
{
    public SceneObject root;
    public Button skipBtn,
        linkBtn;
    public TextureWidget thumbnail;
    public Label titleLabel;

    UTable_ChronicleStory? chronicleStoryTable;

    public override void Make(UTable_ChronicleStory story)
    {
        SetActivePopupID();
        skipBtn.Clicked.Set(OnBtnSkip);
        linkBtn.Clicked.Set(OnBtnLink);
        chronicleStoryTable = story;
        story.UpdateThumnail(thumbnail);
        story.UpdateTitle(titleLabel);
    }

    public override void Save()
    {
        if (chronicleStoryTable == null)
            return;
        // The IDs form one text with a comma before each: after stories 3 and 7 it ends in ",3,7".
        UClientGameDataUtil.clientData.chronicleShowStoryId += $",{chronicleStoryTable.id}";
        UClientGameDataUtil.SaveClientData();
    }

    public void OnBtnSkip() => Leave(onSkipCallBack);

    public void OnBtnLink() =>
        Leave(() =>
        {
            Player.isLinkFromChronicle = true;
            Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.UnitBook;
            UGameplayInfo.instance?.OnGotoLobbyMenu();
        });

    void Leave(Action? goOn)
    {
        Save();
        // Remembered before the flag is cleared, because the chosen action already runs with no
        // tutorial marked as running, while the check after it needs the old value.
        var wasTutorial = Player.isTutorialRunning;
        Player.isTutorialRunning = false;
        goOn?.Invoke();
        // A tutorial that is only due has nothing to do with this story.
        if (wasTutorial)
            Player.EndTutorialAndSetNextTutorial();
        Delete();
    }

    /// <summary>
    /// Closing the window by other means counts as skipping, so the story is saved as shown here
    /// too.
    /// </summary>
    public override void CloseWindow() => OnBtnSkip();

    public override void Delete()
    {
        root.SetActive(false);
        World.Destroy(root);
    }
}
