/*
 * Reads the options, then the settings file they point to, and prints the help or returns the
 * game's exit code.
 */
using Kestrin;
using Kestrin.Data;
using Kestrin.Engine;

OwnConsole.Close();
Options options;
try
{
    options = Options.Read(args);
    GameSettings.Current = GameSettings.Read(options.SettingsFile);
}
catch (FormatException e)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}
if (options.ShowsHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}
return new Game(options).Run();
