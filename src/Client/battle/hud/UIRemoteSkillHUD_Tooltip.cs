using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIRemoteSkillHUD_Tooltip : Component;
