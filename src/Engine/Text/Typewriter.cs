namespace Kestrin.Engine;

/// <summary>
/// Lets the label on its object appear letter by letter, in real time: it goes on while a battle stands. Begins when its object
/// is first shown, and again with <see cref="Restart"/>.
/// </summary>
public sealed class Typewriter : Component
{
    public float CharactersPerSecond = 30;

    /// <summary>Fired when the last letter has come, by itself or by <see cref="Finish"/>.</summary>
    public EventList Finished = new();

    double typed;

    public bool IsTyping { get; private set; }

    public override void OnStarted()
    {
        if (!IsTyping)
            Restart();
    }

    public void Restart()
    {
        if (Get<Label>() is not { } label)
            return;
        typed = 0;
        IsTyping = true;
        label.ShownCharacters = 0;
    }

    /// <summary>Shows the whole text at once.</summary>
    public void Finish()
    {
        if (Get<Label>() is { } label)
            label.ShownCharacters = int.MaxValue;
        if (!IsTyping)
            return;
        IsTyping = false;
        Finished.Fire();
    }

    public override void OnFrame()
    {
        if (!IsTyping || Get<Label>() is not { } label)
            return;
        typed += Clock.RealDelta * Math.Max(1, CharactersPerSecond);
        if (typed >= label.CharacterCount)
            Finish();
        else
            label.ShownCharacters = (int)typed;
    }
}
