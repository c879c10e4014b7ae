namespace Kestrin.Engine;

/// <summary>Watches how long pictures take, and says whether there is time for what only makes them finer.</summary>
public sealed class SpareTime
{
    /// <summary>Milliseconds a picture. They lie far apart, since the finer picture itself takes longer.</summary>
    const double TooSlow = 22,
        Quick = 14;

    /// <summary>
    /// So many more frames must speak for a change than against it: a load that hangs for a moment changes nothing.
    /// </summary>
    const int Patience = 90;

    int votes;

    public bool IsThere { get; private set; } = true;

    public void Note(double milliseconds)
    {
        var asksForChange = IsThere ? milliseconds > TooSlow : milliseconds < Quick;
        votes = Math.Max(0, votes + (asksForChange ? 1 : -1));
        if (votes < Patience)
            return;
        IsThere = !IsThere;
        votes = 0;
    }
}
