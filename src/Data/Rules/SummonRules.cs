namespace Kestrin.Data;

public static class SummonRules
{
    /// <summary>What a summon costs when it is repeated from its result. The discount is rounded down.</summary>
    public static int RepeatPrice(int price, int percentOff) => price - (int)((long)price * percentOff / 100);
}
