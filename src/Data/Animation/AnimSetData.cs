using System.Xml.Linq;

namespace Kestrin.Data;

/// <summary>
/// The actions of one unit as they are stored. All records of a set are plain data: their public fields are stored by name.
/// </summary>
public sealed class AnimSetData
{
    /// <summary>Row of the table of set names, written again when the set is loaded.</summary>
    public int unitTableID;
    public DateTime regDateTime;

    /// <summary>0 stands for a set that has not been loaded.</summary>
    public int count;
    public List<AnimSetSequenceData> sequenceDataList = [];

    /// <summary>So many entries of the list below are loaded ahead.</summary>
    public int resourceCount;
    public List<AnimSetResourceData> resourceDataList = [];
}

/// <summary>One action: a clip with its timing and what happens on its frames, 30 a second.</summary>
public sealed class AnimSetSequenceData
{
    public string name = "",
        linkAnimName = "";

    /// <summary>Its own name for a loop, empty when the last pose is held.</summary>
    public string nextActionName = "";
    public float nextActionFrame;

    /// <summary>Seconds; with 0 the action never ends by itself.</summary>
    public float blendTime;
    public bool isApplyRootMotion;
    public int frameLength;

    /// <summary>A <see cref="UGameDefine.EStateType"/>.</summary>
    public int startActionState;
    public bool startHittable,
        startMovable;
    public List<AnimSetNotifyData> notifyList = [];

    /// <summary>Takes the action's own values, without its notifies, from its element of the text form.</summary>
    public void Load(XElement element) => AnimSetText.Fill(this, element);

    /// <summary>A copy that may be changed: the record itself is shared.</summary>
    public AnimSetSequenceData WithoutNotifies()
    {
        var copy = (AnimSetSequenceData)MemberwiseClone();
        copy.notifyList = [];
        return copy;
    }
}

/// <summary>Something that happens during an action, from the first to the last frame of its window.</summary>
public abstract class AnimSetNotifyData
{
    /// <summary>The kind by the name of its class in the game; without it the game leaves the notify out.</summary>
    public string notifyType = "";
    public int startFrame,
        endFrame,
        priority;

    /// <summary>Takes all values but the kind from the notify's element of the text form.</summary>
    public void LoadValueFromXML(XElement node) => AnimSetText.Fill(this, node);
}

/// <summary>An asset that the notifies of a set use.</summary>
public sealed class AnimSetResourceData
{
    /// <summary>The name of a <see cref="UGameDefine.EPreLoadType"/>.</summary>
    public string resourceType = "";

    /// <summary>A path, or a table id for the two id types.</summary>
    public string resourcePath = "";
}
