using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Lets a skill's tooltip grow upward with its description, which stands on the frame's lower edge.</summary>
public sealed class SkillTooltipFrame : Component
{
    public Widget frame;
    public Label title,
        description;
    public int margin = 18;

    public override void OnLate()
    {
        var top = description.Transform.LocalPosition.Y + description.Height;
        title.Transform.LocalPosition = title.Transform.LocalPosition with { Y = top };
        frame.Height = description.Height + title.Height + 2 * margin;
    }
}
