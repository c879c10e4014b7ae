/*
 * Declares four component types that share the name MainCtrl and are told apart by namespace, so
 * code that needs several of them must qualify or alias the name.
 */
using Kestrin.Engine;

// UNBUILT(modes): the windows of the festival's waves.
namespace Kestrin.Client.GoAndStop.InGame.WaveStart
{
    public sealed class MainCtrl : Component;
}

namespace Kestrin.Client.GoAndStop.InGame.NextTeamInfo
{
    public sealed class MainCtrl : Component;
}

namespace Kestrin.Client.GoAndStop.InGame.Fail
{
    public sealed class MainCtrl : Component;
}

namespace Kestrin.Client.GoAndStop.InGame.Confirm
{
    public sealed class MainCtrl : Component
    {
        public bool isSelectedStop { get; private set; }

        public void OnBtnGoAndStopLobby() { }
    }
}
