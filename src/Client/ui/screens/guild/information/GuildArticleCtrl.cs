using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Guild;

/// <summary>The guild's board: what members have pinned up and what has happened.</summary>
public sealed class GuildArticleCtrl : GuildWindowCtrl
{
    static readonly TimeSpan betweenRefreshes = TimeSpan.FromSeconds(3);

    public SceneObject articleSlot;
    public Table grid;
    public TextInput chatInput;

    readonly List<GuildArticleSlotSpec> articleSpecList = [];
    readonly SingleRequest writing = new();
    DateTime currentRefreshTime;

    public void OpenWindow()
    {
        Open();
        CreateArticleSlot([]);
        MakeList(true);
    }

    public void MakeList(bool isToggle) => RequestLoadArticle(isToggle);

    /// <param name="isToggle">False for the refresh button, which has to wait a moment after each load.</param>
    public void RequestLoadArticle(bool isToggle)
    {
        if (!isToggle && Player.GetNowTime() - currentRefreshTime < betweenRefreshes)
        {
            Toast(TextKey.Wait_For_Refresh);
            return;
        }
        Server.RequestGuildArticleLoad(
            answer =>
            {
                CreateArticleSlot(((GuildLoadBoardRes)answer).Board);
                currentRefreshTime = Player.GetNowTime();
            },
            null,
            guildMainCtrl.PlayerGuildInfo.GuildNo
        );
    }

    /// <summary>
    /// Ends after a frame without a request: the board loads when it opens, at its button and after writing, never by itself.
    /// </summary>
    public IEnumerator RequestLoadArticleLoof()
    {
        yield return null;
    }

    public void StopArticleLoof() => StopTask(nameof(RequestLoadArticleLoof));

    public void ArticleReg()
    {
        var text = UGameStatices.GetFilteringText(chatInput.Value);
        if (string.IsNullOrWhiteSpace(text) || !IsShort(chatInput.Value, GuildTexts.LongestLine))
            return;
        writing.Send<GuildWriteBoardRes>(
            (done, refused) => Server.RequestGuildArticleWrite(done, refused, guildMainCtrl.PlayerGuildInfo.GuildNo, text),
            answer =>
            {
                CreateArticleSlot(answer.Board);
                chatInput.Value = "";
                chatInput.Focus();
            }
        );
    }

    /// <summary>Rows are used again; those left over are hidden.</summary>
    void CreateArticleSlot(List<_GUILD_BOARD> board)
    {
        while (articleSpecList.Count < board.Count)
            articleSpecList.AddCell(grid.Object, articleSlot);
        foreach (var (index, row) in articleSpecList.Index())
        {
            row.Object.SetActive(index < board.Count);
            if (index < board.Count)
                row.MakeArticle(board[index]);
            if (row.IsBlank)
                row.Object.SetActive(false);
        }
        LayOut(grid);
    }
}

/// <summary>Ready phrases for the board.</summary>
public sealed class GuildQuickChattingCtrl : UIPopupCtrl
{
    /// <summary>The type of the guild's phrases in the table of quick chats.</summary>
    const int GuildPhrases = 2;

    public SceneObject preQuickChattingSlot;
    public Grid grid;

    /// <summary>Takes the chosen phrase.</summary>
    public TextInput chatInput;

    readonly List<GuildQuickChattingSlotSpec> quickMsgSpecList = [];

    public void OpenWindow()
    {
        Open();
        CreateQuickSlot();
    }

    void CreateQuickSlot()
    {
        if (quickMsgSpecList.Count > 0)
            return;
        foreach (var phrase in Tables.GetQuickChatTableList().Where(row => row.quick_chat_type == GuildPhrases))
        {
            var row = quickMsgSpecList.AddCell(grid.Object, preQuickChattingSlot);
            row.MakeSlot(Text(phrase.quick_stringid));
            row.selectBtn.Clicked.Set(() => OnBtnSelectMsg(row));
        }
        LayOut(grid);
    }

    void OnBtnSelectMsg(GuildQuickChattingSlotSpec row)
    {
        CloseWindow();
        chatInput.Value = row.descLabel.Text;
        chatInput.Focus();
    }
}

public sealed class GuildQuickChattingSlotSpec : UIBaseCtrl
{
    public Button selectBtn;
    public Label descLabel;

    public void MakeSlot(string text) => descLabel.Text = text;
}
