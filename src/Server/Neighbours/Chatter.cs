using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>Lets the neighbours say something now and then, where somebody listens, and answer those who speak to them.</summary>
sealed class Chatter : IDisposable
{
    const int LongestPause = 6000;

    readonly GameServer game;
    readonly ChatServer chat;
    readonly CancellationTokenSource stop = new();

    // Rows of the table of lines; the language is chosen when one is said.
    readonly Turns<List<string[]>> talks;
    readonly Turns<string[]> guildLines;
    readonly Turns<string[]> replies;

    public Chatter(GameServer game, ChatServer chat)
    {
        this.game = game;
        this.chat = chat;
        var lines = Spoken.Read("lines.csv").ToLookup(row => row[0]);
        guildLines = new(lines["guild"]);
        replies = new(lines["reply"]);
        // Names of bot teams and comments on heroes and members' mottoes stand there, too.
        talks = new(
            lines
                .Where(talk => talk.Key is not ("guild" or "reply" or "ship" or "comment" or "motto"))
                .Select(talk => talk.ToList())
        );
        chat.Heard += (channel, guild, speaker) => _ = InBackground(() => Reply(channel, guild, speaker));
        _ = TalkOn();
    }

    public void Dispose() => stop.Cancel();

    async Task InBackground(Func<Task> work)
    {
        try
        {
            await Task.Run(work);
        }
        catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
        {
            // The server ends.
        }
        catch (Exception e)
        {
            Log.Error("the neighbours' chat", e);
        }
    }

    async Task TalkOn()
    {
        while (!stop.IsCancellationRequested)
            await InBackground(Talk);
    }

    async Task Talk()
    {
        await Pause((int)game.Options.ChatPause.TotalMilliseconds);
        var (channels, guilds) = game.Run(() => (chat.BusyChannels, chat.BusyGuilds));
        foreach (var guild in guilds.Where(_ => Random.Shared.Next(3) == 0))
            SayToGuild(guild, Words(guildLines.Next()), "");
        if (channels.Count == 0)
            return;
        var speakers = Speakers(0);
        foreach (var (line, turn) in talks.Next().Select((line, turn) => (line, turn)))
        {
            if (turn > 0)
                await Pause(LongestPause);
            game.Run(() => channels.ForEach(channel => chat.Say(channel, Speaker(speakers[turn % 2]), Words(line))));
        }
    }

    /// <summary>Not every line needs an answer, and the more players are there, the more they answer each other.</summary>
    async Task Reply(int channel, long guild, string speaker)
    {
        if (Random.Shared.Next(2 * chat.CountListeners(channel, guild)) != 0)
            return;
        await Pause(LongestPause);
        if (guild != 0)
            SayToGuild(guild, Words(replies.Next()), speaker);
        else
            game.Run(() => chat.Say(channel, Speaker(Speakers(0)[0]), string.Format(Words(replies.Next()), speaker)));
    }

    void SayToGuild(long guild, string line, string speaker)
    {
        if (Speakers(guild) is [var member, ..])
            game.Run(() => chat.SayToGuild(guild, Speaker(member), string.Format(line, speaker)));
    }

    Account Speaker(long no)
    {
        var account = game.Store.FindAccount(no)!;
        account.Get<Session>().Hear(game.Now, game.Now);
        return account;
    }

    /// <summary>Neighbours in random order: of one guild, or all.</summary>
    long[] Speakers(long guild)
    {
        var speakers = game.Run(() =>
            Neighbours
                .Of(game.Store)
                .Steps.Keys.Where(no => guild == 0 || game.Store.FindAccount(no)!.Info.GuildNo == guild)
                .ToArray()
        );
        Random.Shared.Shuffle(speakers);
        return speakers;
    }

    string Words(string[] line) => Spoken.In(game.Language, line, 1);

    /// <summary>Half of this time to all of it.</summary>
    Task Pause(int milliseconds) => Task.Delay(Random.Shared.Next(milliseconds / 2, milliseconds + 1), stop.Token);

    /// <summary>In a random order, in which all others come before one comes again.</summary>
    sealed class Turns<T>
    {
        readonly T[] order;
        int next = -1;

        public Turns(IEnumerable<T> all)
        {
            order = [.. all];
            Random.Shared.Shuffle(order);
        }

        public T Next() => order[(uint)Interlocked.Increment(ref next) % order.Length];
    }
}
