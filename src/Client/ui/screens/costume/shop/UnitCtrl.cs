/*
 * Shows the selected costume cell as two figures and a set of texts. MakeContent clears the panel,
 * writes the texts, sets the look button and starts LoadUnit, which brings in the figures over
 * several frames and lights them last. ShowsCostume decides between the costume and the hero's own
 * look for the button, its label and the figures alike. A switch of the look goes to the server
 * first, and its success leads through UpdateCotent back to MakeContent.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Costume.Shop;

/// <summary>The hero in the selected costume, on the pedestal and from behind in the mirror, and what the costume adds.</summary>
public sealed class UnitCtrl : UIBaseCtrl
{
    /// <summary>
    /// The number is the figure's place in spwanPosition. Place 0 is the pedestal; the code treats
    /// any other place as the mirror.
    /// </summary>
    public enum UNIT_SPAWN_TYPE
    {
        original,
        reverse,
        max,
    }

    const string ShadowBone = "(Pre)BottomShadow";

    public MainCtrl mainCtrl;

    /// <summary>One figure stands on each.</summary>
    public UUnitInformationPreviewUnit[] spwanPosition;
    public Label nameLabel,
        descLabel,
        gradeLabel,
        healthLabel,
        attackLabel,
        defenseLabel,
        costumeOnOffLabel;
    public SceneObject costumeOnOffBtn;

    /// <summary>The signs on that button: the costume is shown, or the hero's own look.</summary>
    public SceneObject costumeOnObj,
        costumeOffObj;
    public UIDraggableUnits draggableUnit;
    public CostumeLight lightOn_Original,
        lightOn_Reverse,
        lightOff_Original,
        lightOff_Reverse;
    public Color shadow_Color = new(128 / 255f, 128 / 255f, 128 / 255f, 98 / 255f);

    /// <summary>
    /// The cell on show, kept for the look button and for UpdateCotent; null after the panel is
    /// disabled.
    /// </summary>
    CostumeSlot? costumeSlot;
    readonly SingleRequest request = new();

    public void Init()
    {
        InitComponent();
        draggableUnit.onDraggable = OnDragUnitModeling;
    }

    public void InitComponent()
    {
        costumeOnOffBtn.SetActive(false);
        costumeOnObj.SetActive(false);
        costumeOffObj.SetActive(false);
        foreach (
            var label in (Label[])[nameLabel, descLabel, gradeLabel, healthLabel, attackLabel, defenseLabel, costumeOnOffLabel]
        )
            label.Text = "";
        // The load is stopped before the figures are removed; otherwise it could go on and fill
        // the spots with the former hero.
        StopTask(nameof(LoadUnit));
        foreach (var spot in spwanPosition)
            spot.DisableUnit();
    }

    /// <summary>
    /// InitComponent has to come first, since SetInfo leaves some labels untouched and relies on
    /// their being empty. The load is started last, with the cell as its argument.
    /// </summary>
    public void MakeContent(CostumeSlot slot)
    {
        costumeSlot = slot;
        InitComponent();
        SetInfo(slot);
        SetCostumeOnOffBtn(slot);
        RestartTask(nameof(LoadUnit), slot);
    }

    /// <summary>Reads hero and costume from the account again.</summary>
    public void UpdateCotent()
    {
        if (!costumeSlot.Lives())
            return;
        // The cell is refreshed before the panel is built from it, so texts, button and figures
        // show the new state.
        costumeSlot.UpdateSlot();
        MakeContent(costumeSlot);
    }

    /// <summary>The row whose look the hero has without a costume: an awakened one may be shown as it was before.</summary>
    static UTable_Unit? OwnLook(UNetworkUnitData hero)
    {
        var row = Tables.GetUnitTable(hero.unitTableID);
        // The basic_visual_id row is used only when the hero is set to show the earlier look and
        // its row is an awakened one. If that row is missing, the awakened row stands in for it.
        return hero.isShowNonUltimate && row?.IsUltimateUp() == true ? Tables.GetUnitTable(row.basic_visual_id) ?? row : row;
    }

    static string Text(int key) => Tables.GetGameStringTableText(key);

    void SetInfo(CostumeSlot slot)
    {
        // The own look has no item and no grade: the name is put together from a prefix and the
        // hero's name, the description stays empty and the values show a dash.
        if (slot.IsDefaultSlot)
        {
            if (OwnLook(slot.UnitData) is { } look)
                nameLabel.Text =
                    $"{Text(look.IsUltimateUp() ? TextKey.Ultimate_Costume : TextKey.Default_Costume)} {look.GetUnitName()}";
            foreach (var label in (Label[])[gradeLabel, healthLabel, attackLabel, defenseLabel])
                label.Text = "-";
            return;
        }
        nameLabel.Text = slot.Item?.GetItemName() ?? "";
        descLabel.Text = Text(slot.Item?.note_ui_string ?? 0);
        // Without a grade row the grade and the three bonuses stay empty, while name and
        // description are already written.
        if (Tables.GetCostumeGradeTable(slot.CostumeInfoTable.costume_grade_id) is not { } grade)
            return;
        gradeLabel.Text = Text(
            grade.costume_grade switch
            {
                2 => TextKey.SundayBest,
                3 => TextKey.Festival,
                _ => TextKey.Everyday,
            }
        );
        healthLabel.Text = Bonus(grade.add_hp);
        attackLabel.Text = Bonus(grade.add_atk);
        defenseLabel.Text = Bonus(grade.add_def);

        // A bonus of 150 becomes "[8CFF3EFF]+150[-]", a green number with a plus sign; 0 is
        // written plain.
        static string Bonus(int value) => value == 0 ? "0" : $"[8CFF3EFF]+{value}[-]";
    }

    void SetCostumeOnOffBtn(CostumeSlot slot)
    {
        // The button is offered only for an owned hero (unitNo other than 0) whose cell reports a
        // costume.
        costumeOnOffBtn.SetActive(slot.UnitData.unitNo != 0 && slot.HasCostume);
        costumeOnObj.SetActive(ShowsCostume(slot));
        costumeOffObj.SetActive(!ShowsCostume(slot));
        costumeOnOffLabel.Text = Text(
            ShowsCostume(slot) ? TextKey.Toggle_Costume
            : OwnLook(slot.UnitData)?.IsUltimateUp() == true ? TextKey.Toggle_Ultimate
            : TextKey.Toggle_Default
        );
    }

    /// <summary>
    /// The default cell never shows a costume. For a hero that isn't owned the costume is shown
    /// whatever isShow says, so that it can be seen before it is bought.
    /// </summary>
    static bool ShowsCostume(CostumeSlot slot) => !slot.IsDefaultSlot && (slot.CostumeData.isShow || slot.UnitData.unitNo == 0);

    /// <summary>Switches between the costume and the own look; on the own look, between the awakened and the earlier one.</summary>
    public void OnBtnCostumeOnOff()
    {
        if (costumeSlot is not { UnitData: var hero } slot)
            return;
        // On the default cell there must be two looks to switch between. A hero already shown in
        // the earlier look passes as well, or it could not be switched back.
        if (slot.IsDefaultSlot && !hero.isShowNonUltimate && Tables.GetUnitTable(hero.unitTableID)?.IsUltimateUp() != true)
            return;
        var server = UGameProtocol.instance;
        var costume = slot.CostumeData;
        request.Send<object>(
            (switched, refused) =>
            {
                // Each request carries the opposite of the present state: isShowNonUltimate true
                // sends 0, false sends 1, and a costume with isShow true sends false.
                if (slot.IsDefaultSlot)
                    server.RequestChangeUnitUltimateShow(switched, refused, hero.unitNo, (byte)(hero.isShowNonUltimate ? 0 : 1));
                else
                    server.RequestCostumeShowYn(switched, refused, costume.costumeNo, !costume.isShow);
            },
            _ => UpdateCotent()
        );
    }

    /// <summary>The figures appear together, when both are there. Each spot holds the wait indicator while it loads.</summary>
    IEnumerator LoadUnit(CostumeSlot slot)
    {
        var hero = slot.UnitData;
        // The hero's table ID stays the same for each look; only the visual differs. Without a row
        // for the own look, the hero's own table ID serves as visual.
        var visual = ShowsCostume(slot) ? slot.CostumeInfoTable.unit_visual_id : OwnLook(hero)?.id ?? hero.unitTableID;
        // The spots load one after the other, a frame at a time. Greeting, shadow and light wait
        // until this loop is through, as they need the loaded figures.
        foreach (var spot in spwanPosition)
        {
            spot.LoadLobbyUnitActor(hero.unitTableID, visual, null);
            while (spot.IsLoading)
                yield return null;
        }
        foreach (var (index, spot) in spwanPosition.Index())
        {
            spot.Greet();
            // The mirror figure loses its shadow, and only the pedestal's is tinted. A missing
            // figure, bone or renderer yields an empty list, so the loop then does nothing.
            if (index != (int)UNIT_SPAWN_TYPE.original)
                spot.PreviewUnit?.DisableShadow();
            else
                foreach (
                    var material in spot.PreviewUnit?.GetBoneTransform(ShadowBone)?.Object.Get<MeshRenderer>()?.Materials ?? []
                )
                    material.Color = shadow_Color;
        }
        // The light may have been switched while the figures were loading, so the present state is
        // read from the main screen now.
        SetColor(mainCtrl.IsLightOn);
    }

    public void SetColor(bool isLightOn)
    {
        foreach (var (index, spot) in spwanPosition.Index())
        {
            // Two states of the light and two kinds of place give four settings: with the light
            // off, place 1 gets lightOff_Reverse.
            var light = (isLightOn, isOriginal: index == (int)UNIT_SPAWN_TYPE.original) switch
            {
                (true, true) => lightOn_Original,
                (true, false) => lightOn_Reverse,
                (false, true) => lightOff_Original,
                (false, false) => lightOff_Reverse,
            };
            light.Shine(spot.PreviewUnit);
        }
    }

    public void OnDragUnitModeling(Vector2 delta)
    {
        // Only the sideways part of the drag counts, and both figures get the same turn, so figure
        // and mirror stay matched.
        foreach (var spot in spwanPosition)
            spot.Turn(delta.X);
    }

    public void OnBtnUnitTouch()
    {
        foreach (var spot in spwanPosition)
            spot.Greet();
    }

    public override void OnDisabled()
    {
        // Once the cell is forgotten, OnBtnCostumeOnOff does nothing until MakeContent sets
        // another.
        costumeSlot = null;
        foreach (var spot in spwanPosition)
            spot.DisableUnit();
    }
}
