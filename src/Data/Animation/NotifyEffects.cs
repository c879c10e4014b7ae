namespace Kestrin.Data;

/// <summary>An effect and where it appears: at the actor or one of its bones. A fresh record has no size: write a scale.</summary>
public abstract class EffectNotifyData : AnimSetNotifyData
{
    [Asset(UGameDefine.EPreLoadType.FXPath)]
    public string? effectPrefabName;
    public string effectPrefabGUID = "",
        attachDummyBoneName = "";
    public bool bAttachToBoneDirectly;

    [InElement("offset")]
    public float offsetX,
        offsetY,
        offsetZ;

    [InElement("rotation")]
    public float rotationX,
        rotationY,
        rotationZ;

    [InElement("scale")]
    public float scaleX,
        scaleY,
        scaleZ;
}

/// <summary>Spawns a one-shot effect on the owner.</summary>
public sealed class NotifyEffect : EffectNotifyData
{
    public bool bApplyBoneRotation,
        bUseHeadRotation;
}

/// <summary>Spawns an effect and removes it when the window closes.</summary>
public sealed class NotifyEffectLife : EffectNotifyData
{
    public bool bDynamicInterpolation,
        bUseHeadRotation;
}

/// <summary>Spawns an effect under a key that lives for a set time.</summary>
public sealed class NotifyEffectTimeLife : EffectNotifyData
{
    public int uniqueKey;
    public float time;
}

/// <summary>Spawns an effect on the skill target and removes it when the window closes.</summary>
public sealed class NotifyTargetEffect : EffectNotifyData
{
    public bool bApplyBoneRotation;
}

/// <summary>Lets a strong monster spray its skill's ground decal while open.</summary>
public sealed class NotifySpraySkillDecal : AnimSetNotifyData
{
    [InElement("offset")]
    public float offsetX,
        offsetY,
        offsetZ;
}

/// <summary>Fades the actor toward a transparency and back.</summary>
public sealed class NotifyAlphaBlendActor : AnimSetNotifyData
{
    public float changeAlpha = 0.5f,
        blendIn = 0.1f,
        blendOut = 0.1f;
}

/// <summary>Swaps material and colour while open.</summary>
public sealed class NotifyChangeMaterial : AnimSetNotifyData
{
    public string materialGUID = "";

    [TextName("changeMaterial")]
    public string materialName = "";

    [InElement("changeColor")]
    public float a,
        r,
        g,
        b;
}

/// <summary>Swaps the material and blends the colour in and out.</summary>
public sealed class NotifyChangeMaterialLerp : AnimSetNotifyData
{
    public string materialGUID = "";

    [TextName("changeMaterial")]
    public string materialName = "";

    [InElement("changeColor")]
    public float a,
        r,
        g,
        b;
    public float changeFrame,
        revertFrame;
}

/// <summary>Leaves an afterimage.</summary>
public sealed class NotifyMotionShot : AnimSetNotifyData
{
    public float duration = 0.5f;

    [InElement("offset")]
    public float offsetX,
        offsetY,
        offsetZ;

    [InElement("addRotation")]
    public float rotationX,
        rotationY,
        rotationZ;

    [Asset(UGameDefine.EPreLoadType.PrefabPath)]
    public string? motionShotPrefabName;
    public string motionShotPrefabGUID = "";
}

/// <summary>Plays an effect sound.</summary>
public sealed class NotifySound : AnimSetNotifyData
{
    public string soundGUID = "";

    [Asset(UGameDefine.EPreLoadType.SoundPath)]
    public string? soundName;
    public float volumeScale = 1;
}

/// <summary>Plays the voice line of a voice table entry.</summary>
public sealed class NotifyVoice : AnimSetNotifyData
{
    [Asset(UGameDefine.EPreLoadType.VoiceID)]
    public int tableID;
    public float volumeScale = 1;
    public string? soundGUID;
    public int preTableID;
}

/// <summary>Plays one of up to three voice clips at random, on a share of its firings.</summary>
public sealed class NotifyCommonVoice : AnimSetNotifyData
{
    public string voiceGUID1 = "",
        voiceGUID2 = "",
        voiceGUID3 = "";

    [Asset(UGameDefine.EPreLoadType.SoundPath)]
    public string? voice1Name;

    [Asset(UGameDefine.EPreLoadType.SoundPath)]
    public string? voice2Name;

    [Asset(UGameDefine.EPreLoadType.SoundPath)]
    public string? voice3Name;
    public float volumeScale = 1;
}
