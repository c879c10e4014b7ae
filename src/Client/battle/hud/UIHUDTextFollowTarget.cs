using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIHUDTextFollowTarget : Component;
