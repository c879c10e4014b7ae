using System.Numerics;
using Kestrin.Client;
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

    readonly Dictionary<string, int> clicks = [];
    Driver driver = new();

    public bool IsBusy => driver.IsBusy;

    /// <summary>What a click in its middle would reach now.</summary>
    public static List<SceneObject> Targets() =>
        [
            .. World
                .FindAll<Collider>()
                .Select(collider => collider.Object)
                .Where(o => o.ActiveInHierarchy && o.AllComponents.Any(part => part is IClick or IPress or TextInput))
                .Where(Driver.CanClick),
        ];

    /// <summary>A new world listens to nobody.</summary>
    public void Attach() => driver = new Driver();

    /// <summary>Fills in the only text field.</summary>
    public string Enter(string text, string button)
    {
        driver.Type(text);
        driver.Click(button);
        return $"enter {text}";
    }

    public string ClickOneOf(string[] buttons)
    {
        var button = buttons[chance.Next(buttons.Length)];
        return driver.Click(button) ?? $"click {button}";
    }

    /// <summary>Begins one action, and says which.</summary>
    public string Act(List<SceneObject> targets)
    {
        if (TextInput.Focused != null && chance.Next(4) > 0)
            return Type();
        return chance.Next(100) switch
        {
            < 5 => Escape(),
            < 12 => Drag(),
            < 15 => Steer(),
            < 19 => ClickAnywhere(),
            _ => targets.Count == 0 ? ClickAnywhere() : Click(targets),
        };
    }

    string Click(List<SceneObject> targets)
    {
        // Any other answer to a lost request leads back to the title.
        if (
            UGameProtocol.Existing?.retryReqProtocol != null
            && Driver.Find("Retry") is { } retry
            && chance.Next(8) > 0
            && driver.Click(retry) == null
        )
            return "click Retry";
        var target = targets.MinBy(o => (0.02 + chance.NextDouble()) * (1 + clicks.GetValueOrDefault(KindOf(o))) / Appeal(o))!;
        clicks[KindOf(target)] = clicks.GetValueOrDefault(KindOf(target)) + 1;
        driver.Click(target);
        if (chance.Next(12) > 0)
            return $"click {target.Scene?.Name}: {target.Path}";
        driver.Click(target);
        return $"double click {target.Scene?.Name}: {target.Path}";
    }

    static int Appeal(SceneObject o) => leadingOn.Any(word => o.Name.Contains(word, StringComparison.OrdinalIgnoreCase)) ? 6 : 1;

    /// <summary>The cells of a list count as one, or a long list would hold the hand for ever.</summary>
    static string KindOf(SceneObject o) => $"{o.Scene?.Name} {string.Concat(o.Path.Where(c => !char.IsDigit(c)))}";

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
