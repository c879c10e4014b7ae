using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Client.UPlayerGuildDominionData;

namespace Kestrin.Client.Dominion.Field;

/// <summary>The two latest important events, for a moment above the map.</summary>
public sealed class MessageCtrl : Component
{
    const float ShowTime = 5;
    const int MostMessages = 2;

    public SceneObject[] messageRoots;
    public Sprite[] BGSprites,
        Grow1Sprites,
        Grow2Sprites;
    public Label[] messageLabels;

    /// <summary>Events without a guild, of the own guild, of the other.</summary>
    public Color[] messageColors;

    /// <summary>Where the lines stand while the tile's panel takes the right of the screen, another one the left, or both.</summary>
    public Vector3 besideTilePanel,
        besideLeftPanel,
        overLeftPanel;
    public MainCtrl mainCtrl;

    /// <summary>Oldest first. One that has run out stays until a newer one pushes it out.</summary>
    readonly List<MessageInfo> messageInfoList = [];

    public void InitComponent()
    {
        foreach (var line in messageRoots)
            line.SetActive(false);
        foreach (var sprite in BGSprites.Concat(Grow1Sprites).Concat(Grow2Sprites))
            sprite.Color = default;
        foreach (var label in messageLabels)
            label.Text = "";
    }

    Vector3 FreePlace =>
        (mainCtrl.ViewType == VIEW_TYPE.TileInfo, mainCtrl.statusCtrl.IsActive() || mainCtrl.itemCtrl.IsActive()) switch
        {
            (true, true) => overLeftPanel,
            (true, false) => besideTilePanel,
            (false, true) => besideLeftPanel,
            _ => Vector3.Zero,
        };

    public void AddImportantMessage(MessageInfo info)
    {
        info.remainTime = ShowTime;
        messageInfoList.Add(info);
        if (messageInfoList.Count > MostMessages)
            messageInfoList.RemoveAt(0);
        foreach (var (i, message) in messageInfoList.Take(messageRoots.Length).Index())
        {
            messageRoots[i].SetActive(message.remainTime > 0);
            var color = messageColors.Of(message.guildNo);
            BGSprites[i].Color = color;
            Grow1Sprites[i].Color = color.WithAlpha(0.5f);
            Grow2Sprites[i].Color = color.WithAlpha(0.25f);
            messageLabels[i].Text = message.message;
        }
    }

    public override void OnLate()
    {
        if (Transform.LocalPosition != FreePlace)
            Transform.LocalPosition = FreePlace;
        for (var i = 0; i < messageInfoList.Count && i < messageRoots.Length; i++)
        {
            if (!messageRoots[i].ActiveSelf)
                continue;
            messageInfoList[i].remainTime -= (float)Clock.Delta;
            if (messageInfoList[i].remainTime <= 0)
                messageRoots[i].SetActive(false);
        }
    }

    public override void OnDisabled() => messageInfoList.Clear();
}
