namespace Kestrin.Data;

/// <summary>The longest texts that a guild takes, in UTF-16 units. Entries leave a longer one as it is, so that it can be refused.</summary>
public static class GuildTexts
{
    /// <summary>The notice, and what the guild says about itself.</summary>
    public const int LongestNotice = 150;

    /// <summary>Of the board.</summary>
    public const int LongestLine = 100;

    /// <summary>What a member says beside the own name.</summary>
    public const int LongestComment = 30;
}
