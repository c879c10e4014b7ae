/*
 * Offers ready-made phrases in a small window and sends the tapped one as a chat message. The
 * first opening fills the grid from the phrase table, and later openings show the same slots
 * again. A tap hands the slot's text to OnBtnSelectQuickChatting, which sends it through Say and
 * closes the window.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Chat;

/// <summary>Phrases that one tap says.</summary>
public sealed partial class UIChattingManager
{
    /// <summary>Other phrases belong to the guild's board.</summary>
    const int OfThisWindow = 1;

    public Button quickChatBtn,
        quickChatCloseBtn;
    public SceneObject quickChatWindow;
    public Grid quickChatGrid;
    public SceneObject preQuickChatSlot;

    bool hasPhrases;

    void BindQuickChat() => CloseQuickChatWIndow();

    public void OpenQuickChatWIndow()
    {
        quickChatWindow.SetActive(true);
        if (hasPhrases)
            return;
        hasPhrases = true;
        foreach (var row in Tables.GetQuickChatTableList())
        {
            if (row.quick_chat_type != OfThisWindow)
                continue;
            var slot = UGameStatices.AddWidgetChild<ChattingInQuickSlot>(quickChatGrid.Object, preQuickChatSlot)!;
            // Id 7 becomes "00007", so names compared as text keep the order of the ids up to
            // 99999.
            slot.Name = $"{row.id:00000}";
            slot.MakeSlot(row, OnBtnSelectQuickChatting);
        }
        quickChatGrid.Reposition();
    }

    void OnBtnSelectQuickChatting(string phrase)
    {
        // On a refusal the window stays open, so the phrase can be tapped again once the chat is
        // ready.
        if (!IsReadyToSay())
            return;
        Say(phrase);
        CloseQuickChatWIndow();
    }

    public void CloseQuickChatWIndow()
    {
        quickChatWindow.SetActive(false);
        WriteOn();
    }
}

/// <summary>One of the phrases.</summary>
public sealed class ChattingInQuickSlot : UIBaseCtrl
{
    public Button selectBtn;
    public Label textLabel;

    public void MakeSlot(UTable_QuickChat row, Action<string> select)
    {
        var phrase = Tables.GetGameStringTableText(row.quick_stringid);
        Write(textLabel, phrase);
        selectBtn.Clicked.Set(() => select(phrase));
    }
}
