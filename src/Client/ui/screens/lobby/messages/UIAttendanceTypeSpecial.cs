using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>An event that has a picture in place of a calendar.</summary>
public sealed class UIAttendanceTypeSpecial : UIAttendanceView
{
    public TextureWidget tex_SpecialAttendence;

    public void ShowSpecialTypeAttendance(AttendanceEventInfo running)
    {
        Open(running);
        tex_SpecialAttendence.Picture = null;
        // The last event's picture may still be on its way.
        StopAllTasks();
        StartTask(PictureByAddress.Fetch(running.Url, picture => tex_SpecialAttendence.Picture = picture));
    }
}
