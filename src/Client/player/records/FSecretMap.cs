using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>A secret stage that the player, a friend or the guild has opened.</summary>
public sealed record FSecretMap(
    int stageGroupID,
    long secretDungeonNo,
    long openUserNo,
    string openUserName,
    DateTime closeTime,
    eSecretStageOwnerType ownerType,
    bool isFriendStage
)
{
    public FSecretMap(_SECRET_STAGE_INFO info)
        : this(
            info.StageGroupId,
            info.StageNo,
            info.OwnerNo,
            info.OwnerName,
            info.EndDateTime,
            info.OwnerType,
            info.OwnerType == eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_USER && info.OwnerNo != NetGlobalData.Suid
        ) { }
}
