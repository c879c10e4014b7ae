using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Tests;

/// <summary>Works pointer and keys at random. It prefers what it has seldom clicked, which leads it deep into the menus.</summary>
sealed class RandomHand(Random chance)
{
    static readonly string[] texts =
    [
        "",
        " ",
        "Ahoy",
        "NightShift",
        "Ada",
        "7",
        "-1",
        "99999999999",
        "등불지기",
        "[ff0000]red[-] [b]{0} %s \\n <a>'\"",
        new('W', 300),
    ];

    static readonly Key[] steering = [Key.W, Key.A, Key.S, Key.D];

    /// <summary>Parts of the names of buttons that lead on: several in a row stand before every battle.</summary>
    static readonly string[] leadingOn = ["start", "ready", "enter", "confirm", "goOn", "battle", "auto", "adventure", "raid"];

    static readonly string[] leadingBack = ["close", "cancel", "lobby", "pause"];

    /// <summary>The top bar stands on every screen and leads to the same few.</summary>
    static readonly string[] everywhere = ["topMenuRoot"];

    readonly Dictionary<string, int> clicks = [];
    int actionsOnTheWay;
    Driver driver = new();

    public bool IsOnItsWay => actionsOnTheWay > 0;

    public bool IsBusy => driver.IsBusy;

    /// <summary>What a click in its middle would reach now.</summary>
    public static IEnumerable<SceneObject> Targets() =>
        World
            .FindAll<Collider>()
            .Select(collider => collider.Object)
            .Where(o => o.ActiveInHierarchy && o.AllComponents.Any(part => part is IClick or IPress or TextInput))
            .Where(Driver.CanClick);

    /// <summary>A new world listens to nobody.</summary>
    public void Attach() => driver = new Driver();

    /// <summary>Fills in the only text field.</summary>
    public string Enter(string text, string button)
    {
        driver.Type(text);
        driver.Click(button);
        return $"enter {text}";
    }

    /// <summary>Clicks the button if it can, and then shuns the ways back for a while.</summary>
    public bool SetOut(string button)
    {
        if (driver.Click(button) != null)
            return false;
        actionsOnTheWay = chance.Next(20, 90);
        return true;
    }

    /// <summary>Begins one action, and says which.</summary>
    public string Act(List<SceneObject> targets, bool mayType)
    {
        actionsOnTheWay--;
        if (mayType && TextInput.Focused != null && chance.Next(4) > 0)
            return Type();
        return chance.Next(100) switch
        {
            < 5 when !IsOnItsWay => Escape(),
            < 12 => Drag(),
            < 15 => Steer(),
            < 19 => ClickAnywhere(),
            _ => targets.Count == 0 ? ClickAnywhere() : Click(targets),
        };
    }

    string Click(List<SceneObject> targets)
    {
        var target = targets.MinBy(o => (0.02 + chance.NextDouble()) * (1 + clicks.GetValueOrDefault(KindOf(o))) / Appeal(o))!;
        clicks[KindOf(target)] = clicks.GetValueOrDefault(KindOf(target)) + 1;
        driver.Click(target);
        if (chance.Next(12) > 0)
            return $"click {target.Path}";
        driver.Click(target);
        return $"double click {target.Path}";
    }

    double Appeal(SceneObject o)
    {
        if (Mentions(o.Path, everywhere))
            return IsOnItsWay ? 0.001 : 0.2;
        if (IsOnItsWay && Mentions(o.Name, leadingBack))
            return 0.3;
        return Mentions(o.Name, leadingOn) ? 6 : 1;
    }

    static bool Mentions(string name, string[] words) =>
        words.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>The cells of a list count as one, or a long list would hold the hand for ever.</summary>
    static string KindOf(SceneObject o) => string.Concat(o.Path.Where(c => !char.IsDigit(c)));

    string ClickAnywhere()
    {
        var point = Point();
        driver.Click(point);
        return $"click {point}";
    }

    string Drag()
    {
        var from = Point();
        var to = Point();
        if (chance.Next(2) == 0)
            driver.Drag(from, to);
        else
            driver.Carry(from, to);
        return $"drag {from} {to}";
    }

    public string Escape()
    {
        driver.Press(Key.Escape);
        return "key escape";
    }

    string Steer()
    {
        var key = steering[chance.Next(steering.Length)];
        driver.Press(key);
        return $"key {key}";
    }

    string Type()
    {
        var text = texts[chance.Next(texts.Length)];
        driver.Type(text);
        driver.Press(Key.Enter);
        return $"type {text[..Math.Min(text.Length, 20)]}";
    }

    Vector2 Point() => new(chance.Next((int)Graphics.Width), chance.Next((int)Graphics.Height));
}
