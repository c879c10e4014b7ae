using System.Runtime.CompilerServices;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Receives the store's answers, by the names of its methods.</summary>
public sealed class AndroidQuillet : Component
{
    static AndroidQuillet? current;

    public static AndroidQuillet Instance
    {
        get
        {
            if (current.Alive() is { } present)
                return present;
            var holder = new SceneObject(nameof(AndroidQuillet));
            World.KeepOverLoads(holder);
            return current = holder.Add<AndroidQuillet>();
        }
    }

    public void initialize(string applicationId, IAP.OnInitializeDelegate listener) =>
        IAP.Ask("initialize", nameof(onInitialize), listener.Invoke, applicationId);

    public void setSkuZone(string zone) => Bridge.Call("setSkuZone", zone);

    public void onCreateIAP(string answer) => Pass(answer);

    public void onInitialize(string answer) => Pass(answer);

    public void onGetRemainTransactions(string answer) => Pass(answer);

    public void onConsumeItems(string answer) => Pass(answer);

    public void onPurchase(string answer) => Pass(answer);

    public void onSkuList(string answer) => Pass(answer);

    public void onFraud(string answer) => Pass(answer);

    static void Pass(string answer, [CallerMemberName] string reply = "") => IAP.Answer(reply, answer);
}
