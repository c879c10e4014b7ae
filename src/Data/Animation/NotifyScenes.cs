namespace Kestrin.Data;

/// <summary>Switches a named scene object on or off and drives its animation.</summary>
public sealed class NotifyMapObjectControl : AnimSetNotifyData
{
    public string mapObjectName = "";
    public bool isObjectDisableNotifyEnd,
        isControlAnimation;
    public string animationName = "";
    public float animationSpeed = 1;
    public bool isSetFrameNormalized;
    public float animationSetFrame;
    public ControlAnimationType controlAnimationType;
    public bool isControlObjectOnOff;
    public ControlObjectEnableType startEnableType;
    public float checkEnableFrame;
    public ControlObjectEnableType updateEnableType = ControlObjectEnableType.Disable;
}

/// <summary>Spawns an effect on a named scene object.</summary>
public sealed class NotifyMapObjectEffect : AnimSetNotifyData
{
    public string mapObjectName = "";

    [Asset(UGameDefine.EPreLoadType.FXPath)]
    public string? effectPrefabName;
    public string effectPrefabGUID = "";
}

/// <summary>Raises an event of the stage script.</summary>
public sealed class NotifyCall : AnimSetNotifyData
{
    public int kismetEventUniqueKey;
}

/// <summary>Tells the summon dice that its animation reached the result cue.</summary>
public sealed class NotifyDiceResultCinema : AnimSetNotifyData;

/// <summary>Tells the summon dice that its animation reached the sound cue.</summary>
public sealed class NotifyDiceSound : AnimSetNotifyData;

/// <summary>Tells the summon dice that its animation reached the UI cue.</summary>
public sealed class NotifyDiceUI : AnimSetNotifyData;

/// <summary>Tells the reward box that its animation reached the open cue.</summary>
public sealed class NotifyResultBoxOpen : AnimSetNotifyData;
