using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Festival.Puzzle;

/// <summary>
/// A game's result stays on this device until the server has taken it, so that it outlasts a quit or a crash. Each account has
/// its own. The server takes the result of a game only once, however often it is sent.
/// </summary>
public static class KeptResult
{
    static string Key => $"PUZZLE_RESULT_{Player.netPlayerData.userNo}";

    public static void Keep(StagePuzzleEndReq result)
    {
        var wire = Wire.Writer();
        result.Fields(wire);
        Preferences.SetText(Key, Convert.ToBase64String(wire.Written));
        Preferences.Save();
    }

    public static void Forget()
    {
        Preferences.Delete(Key);
        Preferences.Save();
    }

    /// <summary>Sends what an earlier game has left. The next game must not start before: it would take its place.</summary>
    public static IEnumerator Send()
    {
        if (Read() is not { } result)
            yield break;
        var request = new SingleRequest();
        request.Send<StagePuzzleEndRes>(
            (done, failed) => UGameProtocol.instance.RequestPuzzleEnd(done, failed, result),
            _ =>
            {
                Forget();
                Player.netPlayerData.isHasMail = true;
                UISystemDialog.ShowSlideMessage(TextKey.PuzzleResultDelivered);
            }
        );
        yield return Wait.Until(() => !request.IsPending);
    }

    /// <summary>Says whether the refusal stays unsaid: a player who has left the game can't do anything about it.</summary>
    public static bool Refused(ResultCode code)
    {
        // The server has counted this game already, or never will.
        if (code is ResultCode.eSTAGE_TOKEN_NOT_MATCHING or ResultCode.eVERIFY_PARAMETER_ERROR)
            Forget();
        return World.Find<Play.GameOverPopupCtrl>() == null;
    }

    static StagePuzzleEndReq? Read()
    {
        var stored = Preferences.GetText(Key);
        if (stored == "")
            return null;
        try
        {
            var result = new StagePuzzleEndReq();
            result.Fields(Wire.Reader(Convert.FromBase64String(stored)));
            return result;
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            Log.Warn($"The kept result of a puzzle can't be read: {e.Message}");
            Forget();
            return null;
        }
    }
}
