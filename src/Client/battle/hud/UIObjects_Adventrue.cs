using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public sealed class UIObjects_Adventrue : Component
{
    public UIBossTopHUD? bossHUD;

    public void GameSpeedLockPopup() { }
}
