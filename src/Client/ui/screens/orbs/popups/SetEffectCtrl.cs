/*
 * Fills one of two windows, for orbs or for emblems, with the names and bonuses of that kind's
 * sets. OpenWindow picks the labels by the kind on show and walks through the name labels, looking
 * up one set for each.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>All sets of the kind on show, with what two and what four pieces add.</summary>
public sealed class SetEffectCtrl : UIPopupCtrl
{
    public SceneObject rootWindowOrb,
        rootWindowEmblem;
    public Label[] orbSetNameLabel,
        emblemNameLabel;

    /// <summary>Two for each set.</summary>
    public Label[] orbSetPointLabel,
        emblemPointLabel;

    public void OpenWindow()
    {
        Open();
        rootWindowOrb.SetActive(Gear.Kind == EEquipItemType.Orb);
        rootWindowEmblem.SetActive(Gear.Kind == EEquipItemType.Emblem);
        // Set ids are taken to be consecutive: name label i shows set first + i.
        var first = (int)Gear.Sets(Gear.Kind)[0];
        var points = Gear.ByKind(orbSetPointLabel, emblemPointLabel);
        foreach (var (i, name) in Gear.ByKind(orbSetNameLabel, emblemNameLabel).Index())
        {
            if (Tables.GetOrbSetTable(first + i) is not { } set)
                continue;
            name.Text = Tables.GetGameStringTableText(set.ui_string);
            // Set 3, for example, writes its two-piece bonus to label 6 and its four-piece bonus
            // to label 7.
            points[2 * i].Text = Gear.SetBonus(set, 2);
            points[2 * i + 1].Text = Gear.SetBonus(set, 4);
        }
    }
}
