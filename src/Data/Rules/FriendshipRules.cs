using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>Friendship points, which an account can't hold without end.</summary>
public static class FriendshipRules
{
    public static bool HasRoom(UGameTableManager tables, int points, int more) =>
        (long)points + more <= tables.GetDefineTableValue(DEFINE_VALUE.FRIENDSHIP_POINT_MAX_COUNT);
}
