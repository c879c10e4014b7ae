/*
 * Animates the Sprite on the same object by writing one atlas name after another into it. OnFrame
 * turns real time into whole steps, and Show writes the name at the current index. Both call Find
 * first, which rebuilds the sorted names only when the prefix or the atlas has changed.
 */
namespace Kestrin.Engine;

/// <summary>Shows the sprites of its object's atlas whose names begin alike one after another, in real time.</summary>
public class SpriteFrames : Component
{
    public string Prefix = "";
    public int FramesPerSecond = 30;
    public bool Loop = true;

    string[] names = [];
    string namedBy = "\0";
    Atlas? namedIn;
    /// <summary>
    /// Counted in frames, not seconds: at 30 per second a delta of 0.05 adds 1.5, which makes one
    /// step and carries 0.5 over.
    /// </summary>
    double waited;
    int at;

    public bool IsPlaying { get; private set; } = true;

    public int FrameCount
    {
        get
        {
            Find();
            return names.Length;
        }
    }

    public override void OnEnabled() => Show();

    /// <summary>From the first sprite on.</summary>
    public void Restart()
    {
        at = 0;
        waited = 0;
        IsPlaying = true;
        Show();
    }

    public override void OnFrame()
    {
        if (!IsPlaying || FramesPerSecond <= 0)
            return;
        waited += Clock.RealDelta * FramesPerSecond;
        if (waited < 1)
            return;
        var steps = (int)waited;
        waited -= steps;
        Find();
        if (names.Length < 2)
            return;
        at += steps;
        if (at >= names.Length)
        {
            IsPlaying = Loop;
            // With five names, index 4 plus 3 steps gives 7: looping goes on at 2, otherwise it
            // stays at 4. IsPlaying is settled before OnLastFrame, so an override can call
            // Restart.
            at = Loop ? at % names.Length : names.Length - 1;
            Show();
            OnLastFrame();
        }
        else
            Show();
    }

    /// <summary>All sprites have been shown once more.</summary>
    protected virtual void OnLastFrame() { }

    void Show()
    {
        Find();
        // An index left from a longer list may lie past the end; the sprite then keeps its name.
        if (at < names.Length && Get<Sprite>() is { } sprite)
            sprite.SpriteName = names[at];
    }

    void Find()
    {
        var atlas = Get<Sprite>()?.Atlas;
        if (namedBy != Prefix || namedIn != atlas)
            FindAgain();
    }

    /// <summary>For when the atlas itself has got other sprites.</summary>
    protected void FindAgain()
    {
        var atlas = Get<Sprite>()?.Atlas;
        namedBy = Prefix;
        namedIn = atlas;
        names =
            atlas == null
                ? []
                :
                [
                    .. atlas
                        .Sprites.Select(sprite => sprite.Name)
                        .Where(name => name.StartsWith(Prefix, StringComparison.Ordinal))
                        .OrderBy(name => name, NameOrder.Instance),
                ];
    }
}
