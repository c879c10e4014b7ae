namespace Kestrin.Data;

public enum SavedGamesFault
{
    InUse,
    Damaged,
    FromNewerVersion,
    NoAccess,
}

/// <summary>The server can't use its file of accounts. The game words the fault in the player's language.</summary>
/// <param name="message">In English, with the details, for the log and for whoever runs a server by itself.</param>
public sealed class SavedGamesException(SavedGamesFault fault, string path, string message) : IOException(message)
{
    public SavedGamesFault Fault => fault;
    public string Path => path;
}
