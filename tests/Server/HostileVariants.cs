using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>
/// Spoils one value at a time of the requests that a test sends, and tries each variant just before the request itself. The test has
/// prepared all that the request needs, so the variants get past the checks. Nothing of them is kept.
/// </summary>
sealed class HostileVariants : Random
{
    /// <summary>Of one kind of request in one test; a long message has hundreds.</summary>
    const int MostVariants = 40;

    readonly Random usual = new(7);
    readonly Random aside = new(1);
    readonly HashSet<Packet> tried = [];
    bool isTrying;

    /// <summary>As the server's chance, it keeps the variants' draws apart, so the test sees the same with and without them.</summary>
    Random Chance => isTrying ? aside : usual;

    public override int Next() => Chance.Next();

    public override int Next(int maxValue) => Chance.Next(maxValue);

    public override int Next(int minValue, int maxValue) => Chance.Next(minValue, maxValue);

    public override double NextDouble() => Chance.NextDouble();

    protected override double Sample() => Chance.NextDouble();

    public void Try(GameServer game, long userNo, Protocol request)
    {
        if (!game.Operations.Requests.Contains(request.Packet) || !tried.Add(request.Packet))
            return;
        var variants = new RequestMaker(aside).Variants(request, request.GetType()).Cast<Protocol>().ToArray();
        aside.Shuffle(variants);
        foreach (var variant in variants.Take(MostVariants))
            game.Run(() => TryOne(game, userNo, variant));
    }

    void TryOne(GameServer game, long userNo, Protocol variant)
    {
        isTrying = true;
        try
        {
            var (result, _) = game.Operations.Answer(game, userNo, variant);
            Assert.NotEqual(ResultCode.Fail, result);
            if (result == ResultCode.Success)
                StoredState.Checked(game.Store, userNo);
            else
                Assert.False(game.Store.FindChanges(), "the refusal has changed something");
        }
        catch (Exception e)
        {
            Assert.Fail($"{variant.Packet} {StoredState.Show(variant)}: {e.Message}");
        }
        finally
        {
            isTrying = false;
            game.Store.Rollback();
        }
    }
}
