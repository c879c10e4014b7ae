/*
 * A skill slot that also carries tooltip ids and a title as plain data.
 */
namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class UISlot_BossSkill : UISlot_Skill
{
    public int tooltip_title_id { get; set; }
    public int tooltip_desc_id { get; set; }
    public string custom_tooltip_title { get; set; } = "";
}
