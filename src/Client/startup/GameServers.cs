using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Where the game's servers are. The program says so before the first scene; tests name their own.</summary>
public static class GameServers
{
    static Func<string> start = () => "";
    static Task<string>? gate;

    /// <summary>Host and port of the game server. The first call may take a moment: it starts the game's own server.</summary>
    public static string Gate => Start().GetAwaiter().GetResult();

    /// <summary>The one that the configuration names, or the one that this device knows.</summary>
    public static string Of(FSetting? setting) =>
        setting is { serverAddress: not ("" or FSetting.NoAddress) }
            ? setting.serverAddress
            : AWebClientModule.serverURL.ElementAtOrDefault(ClientConfig.config.serverType) ?? Gate;

    public static void Use(string address) => Use(() => address);

    /// <param name="starts">Starts a server and gives its address; what it throws tells the player why that can't be done.</param>
    public static void Use(Func<string> starts)
    {
        start = starts;
        gate = null;
    }

    /// <summary>Begins to start the server in the background, unless that has been done.</summary>
    public static Task<string> Start() => gate ??= Task.Run(start);

    /// <summary>Ends when the server runs. When it can't, the player reads why, and tries again or quits.</summary>
    public static IEnumerator WaitForGate()
    {
        while (true)
        {
            var starting = Start();
            if (World.Settings.Repeatable)
                Task.WaitAny(starting);
            while (!starting.IsCompleted)
                yield return null;
            if (starting.Exception?.InnerException is not { } cause)
                yield break;
            Log.Warn($"The game's server can't start: {cause.Message}");
            gate = null;
            UISystemDialog.ShowPopupDialog_TwoEX(
                Text((int)EStrID.Str_Notification),
                $"{Text(TextKey.TheGameCantStart)}\n\n{Explain(cause)}",
                Text((int)EStrID.Str_Retry),
                Text(TextKey.LauncherQuit),
                () => Start(),
                Device.Quit
            );
            while (gate == null)
                yield return null;
        }
    }

    /// <summary>Only a cause that nobody has foreseen stays in the system's own words.</summary>
    static string Explain(Exception cause)
    {
        if (cause is not SavedGamesException saved)
            return cause.Message;
        var text = saved.Fault switch
        {
            SavedGamesFault.InUse => TextKey.SavedGamesInUse,
            SavedGamesFault.Damaged => TextKey.SavedGamesDamaged,
            SavedGamesFault.FromNewerVersion => TextKey.SavedGamesFromNewerVersion,
            _ => TextKey.SavedGamesNoAccess,
        };
        return $"{Text(text)}\n{saved.Path}";
    }

    static string Text(int id) => Tables.GetAppStringTableText(id);
}
