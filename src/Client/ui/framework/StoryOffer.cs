using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The base of the window that offers a story at the end of a battle, from the scene "ChroniclePlayConfirm".</summary>
public abstract class StoryOffer : UIBasePopupCtrl
{
    public Button playBtn;

    /// <summary>Leads where the player wanted to go before the story was offered.</summary>
    public Action? onSkipCallBack;

    /// <summary>The player only wanted to leave the battle.</summary>
    protected override bool IsNews => true;

    public abstract void Make(UTable_ChronicleStory story);

    /// <summary>Records that the story has been offered.</summary>
    public abstract void Save();

    public abstract void Delete();
}
