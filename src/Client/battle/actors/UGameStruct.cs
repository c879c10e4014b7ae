using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Small records that battles and their screens hand to each other.</summary>
public static partial class UGameStruct
{
    /// <summary>An afterimage that waits for the end of a frame.</summary>
    public sealed record FMotionShotData(SceneObject prefab, float duration, Vector3 offset, Quaternion worldAddRotation);

    /// <summary>An effect that ends after a time.</summary>
    public sealed record FEffectTimeLifeData(int uniqueKey, SceneObject? prefab)
    {
        /// <summary>Seconds left, in its actor's time.</summary>
        public float duration;
    }

    public sealed class FTeamTableIDs
    {
        public int leaderTableID,
            second1TableID,
            second2TableID;
        public int tagForLeaderTableID,
            tagForSecond1TableID,
            tagForSecond2TableID;
    }

    public sealed class FClearReward
    {
        public int startSceneID,
            stageClearExp,
            stageClearGold;
        public byte rewardItemType;
        public int rewardItemID,
            rewardItemCount;
    }

    /// <summary>Something that a set of actions needs loaded.</summary>
    public sealed record FPreLoad_AnimSet(EPreLoadType preLoadType = EPreLoadType.None, string value = "", string guid = "");

    public sealed class FUIImageData
    {
        public Atlas? atlas;
        public string imageName = "";

        public bool IsValidData => atlas != null;
    }

    public sealed class FTempClientSummon
    {
        public int summonID;
        public readonly List<UNetworkUnitData> summonUnitDatas = [];
    }
}
