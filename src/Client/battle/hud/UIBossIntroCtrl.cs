/*
 * Offers calls to open and close a boss's introduction, both with empty bodies.
 */
using Kestrin.Data;

namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class UIBossIntroCtrl : BattleSingle<UIBossIntroCtrl>
{
    public void OpenWindow(UTable_Unit? inUnitTable) { }

    public void CloseWindow() { }
}
