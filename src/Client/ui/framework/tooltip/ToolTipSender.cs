using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipCtrl;

namespace Kestrin.Client;

/// <summary>
/// What a button's tooltip shows. A screen fills it before it is opened; records that it is given may change until then.
/// </summary>
public sealed class ToolTipSender : UIBaseCtrl
{
    /// <summary>Row of the table that belongs to the kind.</summary>
    public int toolTipID;

    /// <summary>In place of the row's own title.</summary>
    public string CustomToolTipTitle = "";

    /// <summary>Row of the tooltip table whose place the window takes.</summary>
    public int tablePositionID;
    public Button toolTipBtn;

    /// <summary>Where the window stands without such a row. At 0 it points at the button.</summary>
    public Vector3 originalPos;

    /// <summary>The button opens the tooltip as the scene has it.</summary>
    public bool isFixedToolTip;
    public TOOLTIP_TYPE toolTipType;
    public SHOW_TYPE showType;

    /// <summary>The screen edge that a given place keeps its distance from in a window taller than 16:9.</summary>
    public RESOLUTION_TYPE resolutionType;
    public ToolTipSkillData? skillData;

    public _ORB_INFO? OrbServerInfo { get; set; }
    public _BOOST? BoostServerInfo { get; set; }

    /// <summary>Shown when there is no boost.</summary>
    public _WORLD_EVENT? WorldEventServerInfo { get; set; }

    public override void OnCreated()
    {
        if (isFixedToolTip)
            toolTipBtn.Clicked.Set(OnBtnToolTip);
    }

    public void OnBtnToolTip() => SetToolTip(this);

    /// <param name="callBack">May write more into the open window.</param>
    public void OnBtnToolTipCallBack(Action<ToolTipCtrl> callBack) => SetToolTip(this, callBack);
}
