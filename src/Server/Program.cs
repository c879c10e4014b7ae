/*
 * Runs the game server from the command line until it is told to stop. Read turns the arguments
 * into ServerOptions, LocalServer starts with them, and the main thread then sleeps on an event
 * that EndRequests sets. The exit code is 0 after the help text or a requested stop, 1 when a file
 * or socket error ends the run, and 2 for options or settings that can't be read.
 */
using System.Net;
using System.Net.Sockets;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

const string Help = """
    ./serve [options]
      --data DIR        where the accounts lie (default: those of the game on this machine)
      --port N          port of the game server (default 7000; 0 chooses free ones); chat and territory war have the next two
      --listen ADDRESS  lets others connect (default 127.0.0.1: only this machine; 0.0.0.0: everybody).
                        The login asks for a name and no password, so whoever connects can play every account.
      --tables DIR      the game's tables
      --content DIR     the game's downloads (studio pack makes them); without it clients get them elsewhere
      --help            this text
    """;

ServerOptions options;
try
{
    options = Read(args);
    GameSettings.Current = GameSettings.Read(Path.Combine(Storage.UserFolder("Kestrin"), GameSettings.FileName));
}
catch (FormatException e)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}
// Looked for only after Read has accepted all arguments, so an unknown option beside --help still
// ends with code 2.
if (args.Contains("--help"))
{
    Console.WriteLine(Help);
    return 0;
}

Log.Printed = LogLevel.Info;
try
{
    using var server = LocalServer.Start(options);
    Console.WriteLine($"Listening on {server.Address}");
    using var stop = new ManualResetEventSlim();
    // Disposed in reverse order: this goes before the event whose Set it holds, and the server
    // goes last.
    using var endRequests = new EndRequests(stop.Set);
    stop.Wait();
    return 0;
}
catch (IOException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
catch (SocketException e)
{
    Console.Error.WriteLine($"{e.Message}: {options.Address}, port {options.Port} or one of the next two. --port names another.");
    return 1;
}

static ServerOptions Read(string[] args)
{
    var options = new ServerOptions
    {
        Data = Path.Combine(Storage.UserFolder("Kestrin"), "server"),
        Port = 7000,
        Tables = new TableFolder(Path.Combine(AppContext.BaseDirectory, "content")),
    };
    for (var i = 0; i < args.Length; i++)
    {
        var name = args[i];
        // Moves the loop's own index, so an option may call it only once: with "--port 7100" at 0
        // it reads place 1 and the loop goes on at 2. An empty argument counts as missing.
        string Value() => ++i < args.Length && args[i] != "" ? args[i] : throw new FormatException($"{name} needs a value");
        options = name switch
        {
            "--data" => options with { Data = Value() },
            "--tables" => options with { Tables = new TableFolder(Value()) },
            "--content" => options with { Content = Value() },
            "--port" => options with
            {
                Port =
                    ushort.TryParse(Value(), out var port) && port <= 65533
                        ? port
                        : throw new FormatException("--port needs a number up to 65533"),
            },
            "--listen" => options with
            {
                Address = IPAddress.TryParse(Value(), out var address)
                    ? address
                    : throw new FormatException("--listen needs an address like 0.0.0.0"),
            },
            "--help" => options,
            _ => throw new FormatException($"'{name}' is no option; --help lists them"),
        };
    }
    // Port 7000 gives 7001 and 7002, and the limit of 65533 keeps the last at 65535. With 0 the
    // other two stay 0 as well, so that each finds a free port instead of asking for 1 and 2.
    return options.Port == 0 ? options : options with { ChatPort = options.Port + 1, WarPort = options.Port + 2 };
}
