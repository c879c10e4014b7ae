/*
 * Draws a single material slot and, separately, the brief display of an exchange's result. A slot
 * is filled by MakeSlot, which can be called again to refresh the count, while its owner handles
 * clicks and selection. The result display runs as a task that hides its window when the animation
 * ends.
 */
using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UltimateItem;

/// <summary>One awakening material, with how many the player has.</summary>
public sealed class WakeUpListInSlot : UIBaseCtrl
{
    /// <summary>By quality.</summary>
    static readonly string[] frames = ["item-common", "item-fine", "item-rare", "item-epic"];

    public SceneObject selectMark;
    public Sprite itemSprite;
    public Label haveCountLabel;
    public Button selectBtn;

    public EMaterial Itemdata { get; private set; }

    /// <summary>The lowest quality of its family.</summary>
    public bool IsFirstItem =>
        Itemdata is EMaterial.LowQ_Crystal or EMaterial.LowQ_Onyx or EMaterial.LowQ_Sapphire or EMaterial.LowQ_Emerald;
    public bool IsLastItem =>
        Itemdata is EMaterial.TopQ_Crystal or EMaterial.TopQ_Onyx or EMaterial.TopQ_Sapphire or EMaterial.TopQ_Emerald;
    public bool IsLegendItem => Itemdata == EMaterial.Lengend_Rainbow;

    /// <summary>
    /// Counts on each family having four values in a row, from low to top quality, starting at
    /// LowQ_Crystal. An offset of 5 gives 5 % 4 = 1, so "item-fine". The legend material stands
    /// outside this pattern and is answered first.
    /// </summary>
    public static string FrameOf(EMaterial material) =>
        material == EMaterial.Lengend_Rainbow ? "item-legend" : frames[(material - EMaterial.LowQ_Crystal) % frames.Length];

    public void MakeSlot(EMaterial material)
    {
        Itemdata = material;
        haveCountLabel.Text = $"{Player.playerWallet.GetUltimateMaterialCount(material):N0}";
        Tables.GetItemTable((int)material)?.SetItemIcon(itemSprite);
        selectBtn.NormalSprite = FrameOf(material);
        SetSelectMark(false);
    }

    public void SetSelectMark(bool isShown) => selectMark.SetActive(isShown);
}

/// <summary>Shows for a moment what an exchange has brought.</summary>
public sealed class ItemBuildUpResultCtrl : UIBaseCtrl
{
    public SceneObject rootWindow;
    public Sprite iconSprite;
    public Label nameLabel;
    public ClipPlayer resultAnim;

    public void OpenWindow(EMaterial obtained)
    {
        var item = Tables.GetItemTable((int)obtained);
        item?.SetItemIcon(iconSprite);
        nameLabel.Text = item?.GetItemName() ?? "";
        // Restarting lets a new result play from the beginning even when the last one is still on
        // show.
        RestartTask(nameof(ShowResult));
    }

    IEnumerator ShowResult()
    {
        rootWindow.SetActive(true);
        resultAnim.Replay();
        // Looks once a frame whether the clip still plays; the window is hidden only after that.
        while (resultAnim.IsPlaying())
            yield return null;
        rootWindow.SetActive(false);
    }
}
