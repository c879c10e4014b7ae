namespace Kestrin.Server;

/// <summary>Rows of the item table that rules name.</summary>
public static class Items
{
    public const int SummonTicket = 1;
    public const int HighSummonTicket = 2;

    /// <summary>Calls a hero of one's choice.</summary>
    public const int ChoiceTicket = 19;
    public const int OrbTicket = 20;
    public const int EmblemTicket = 21;
    public const int CrystalTicket = 22;
    public const int Ruby = 27;
    public const int RainbowStone = 28;
    public const int Gold = 30;
    public const int Stamina = 35;
    public const int VersusStamina = 36;
    public const int TowerStamina = 37;
    public const int FriendshipPoint = 38;
    public const int HonorPoint = 39;

    /// <summary>The consolation for a first defeat: fills the stage stamina.</summary>
    public const int Biscuit = 61;
    public const int FestivalCoin = 68;
    public const int OptionTicket = 69;
    public const int DragonCrystal = 70;
    public const int EventMoney = 72;
}
