namespace Kestrin.Client;

/// <summary>How far a new player has come on the way into the game. The publisher's reports know these numbers.</summary>
public enum SignInCheckPoint
{
    TermsShown = 0,
    TermsClosed = 1,
    AgeCheckShown = 2,
    AgeCheckClosed = 3,
    SignInAsked = 10,
    SignedIn = 11,
    AuthAsked = 20,
    AuthAnswered = 21,
    AskedForName = 30,
    NamedInCutscene = 31,
    ChannelAnswered = 41,
}
