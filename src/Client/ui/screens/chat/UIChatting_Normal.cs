using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.UIPreviewPopupManager;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>What a player says, in a bubble as large as the text: others' at the left, the own ones at the right.</summary>
public sealed class UIChatting_Normal : UIBaseCtrl
{
    const int Inset = 30,
        TypeGap = 6;

    /// <summary>Of a bubble with one line of text, and where the name stands above its middle.</summary>
    const int BubbleHeight = 52,
        NameRise = 13;

    public Label nameLabel,
        contentLabel;
    public Label? typeLabel;
    public Button nameButton;
    public Color defaultNameColor = Color.White,
        myNameColor = Color.White;

    /// <summary>In the window. Alone above the screen a line has none.</summary>
    public Sprite? bubble;

    /// <summary>Between the bubbles of the left and of the right.</summary>
    public float width;

    string nickName = "";
    long chatUserNo;

    bool IsMine => chatUserNo == NetGlobalData.Suid;

    public void SetNomalTypeText(int inChatType, string inName, string inContent, long inUserNo)
    {
        nickName = inName;
        chatUserNo = inUserNo;
        Write(
            typeLabel,
            $"[{Tables.GetGameStringTableText(inChatType == (int)EChattingType.Normal ? TextKey.Str_Chat_NormalType : TextKey.Str_Chat_GuildType)}]"
        );
        // Escaped, or players could write colour and underline codes.
        contentLabel.UsesMarkup = false;
        Write(nameLabel, IsMine ? Markup.Plain(inName) : $"[u]{Markup.Plain(inName)}[/u]");
        Write(contentLabel, UGameStatices.GetFilteringText(inContent));
        nameLabel.Color = IsMine ? myNameColor : defaultNameColor;
        Fit();
    }

    void Fit()
    {
        if (!bubble.Lives())
            return;
        var indent = typeLabel.Lives() ? (int)MathF.Ceiling(typeLabel.TextSize.X) + TypeGap : 0;
        foreach (var label in new[] { nameLabel, contentLabel })
        {
            if (!label.Lives())
                continue;
            label.Width = (int)width - Inset;
            label.Width = (int)MathF.Ceiling(label.TextSize.X) + 1;
        }
        bubble.Width = Math.Max(indent + nameLabel.Width, contentLabel.Width) + Inset;
        var further = (int)(contentLabel.TextSize.Y - contentLabel.TextSize.Y / Math.Max(1, contentLabel.LineCount));
        bubble.Height = BubbleHeight + further;
        var head = new Vector3(Inset / 2, NameRise + further / 2, 0);
        typeLabel.Alive()?.Transform.LocalPosition = head;
        nameLabel.Transform.LocalPosition = head + new Vector3(indent, 0, 0);
        contentLabel.Transform.LocalPosition = head - new Vector3(0, nameLabel.Height / 2 + 1, 0);
        bubble.SpriteName = IsMine ? "bubble-own" : "row-normal";
        bubble.Get<BoxCollider>()?.FitToWidgets();
        bubble.Transform.LocalPosition = new Vector3(IsMine ? width - bubble.Width : 0, bubble.Transform.LocalPosition.Y, 0);
    }

    public void OnNameBtn()
    {
        if (!IsMine)
            UIPreviewPopupManager.instance?.SetPreviewInform(EPreviewType.User, 0, 0, chatUserNo, nickName);
    }
}

/// <summary>What the game says, and what members announce of their guild.</summary>
public sealed class UIChatting_Announcement : UIBaseCtrl
{
    public Label contentLabel;

    public void SetText(string inStr)
    {
        // Some are written by players.
        contentLabel.UsesMarkup = false;
        Write(contentLabel, UGameStatices.GetFilteringText(inStr));
    }
}
