using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>An event that has a picture in place of a calendar.</summary>
public sealed class UIAttendanceTypeSpecial : UIAttendanceView
{
    const int LargestPicture = 4 << 20; // bytes

    public TextureWidget tex_SpecialAttendence;

    public void ShowSpecialTypeAttendance(AttendanceEventInfo running)
    {
        Open(running);
        RestartTask(nameof(LoadPicture), running.Url);
    }

    IEnumerator LoadPicture(string address)
    {
        tex_SpecialAttendence.Picture = null;
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            yield break;
        using var transfer = Transfer.Get(address);
        yield return transfer;
        if (transfer.Error == null && transfer.Bytes.Length <= LargestPicture && tex_SpecialAttendence.Lives())
            tex_SpecialAttendence.Picture = transfer.Picture;
    }
}
