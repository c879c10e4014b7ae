using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Studio.Figures;
using Kestrin.Studio.Scenes;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.AnimSets;

/// <summary>
/// Every unit's animation set: its clips as actions, with hits, effects and sounds on the frames on which the clips strike, from
/// what the tables say about its skills. SET_Bin is the set, SET_Root the paths of clips that carry the unit along. A set that
/// somebody has written by hand, animsets/unit_ID.xml, takes the place of ours.
/// </summary>
public sealed class AnimSetBuilder : IBuilder
{
    public const string SoundFolder = "sound/fx/",
        SetEnding = "_Bin";
    const string OwnFolder = "animsets";

    public string Kind => "animsets";
    public IReadOnlyList<string> Sources => ["AnimSets", "Figures/Export"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        var tables = new SetTables(content);
        var library = new Library(content);
        var drawn = EffectBuilder.Names(content);
        foreach (var (set, unit) in tables.Sets)
        {
            if (!tables.Figures.TryGetValue(unit, out var figure))
                throw new ContentException(new(SetTables.FigureFile, 0, $"Unit {unit} has no figure."));
            var sheet = FigureBuilder.Clips(figure.Figure);
            var own = OwnFile(set);
            string[] inputs = [.. tables.Files, .. content.Has(own) ? [own] : Array.Empty<string>()];
            yield return new(
                set,
                inputs,
                [$"{set}{SetEnding}.bytes", $"{set}_Root.bytes"],
                folders =>
                {
                    var clips = ClipNote.Read(File.ReadAllText(Path.Combine(folders.Output, sheet)));
                    var made = content.Has(own) ? ReadOwn(content, own) : Make(figure, clips, tables, library, drawn.Contains);
                    File.WriteAllBytes(folders.Out($"{set}{SetEnding}.bytes"), AnimSetFile.Write(made));
                    var carried = made
                        .sequenceDataList.Where(action => action.isApplyRootMotion)
                        .Select(action => action.linkAnimName)
                        .Distinct();
                    File.WriteAllBytes(
                        folders.Out($"{set}_Root.bytes"),
                        RootMotion.Write([.. carried.Select(clip => clips[clip])])
                    );
                }
            )
            {
                Needs = [sheet],
                // The form in which sets are stored belongs to the game's data.
                Key =
                    $"{typeof(AnimSetFile).Module.ModuleVersionId} {WeaponOf(figure.Figure, library, tables)} "
                    + $"{CastOf(figure.Figure, library)} {ShoutOf(figure.Figure, library)} {string.Join(' ', drawn.Order())}",
            };
        }
        foreach (var file in content.Files(OwnFolder, "*.xml").Where(file => !Path.GetFileName(file).StartsWith("unit_")))
            yield return PropSet(content, file);
    }

    /// <summary>The set of an actor that is no unit; the game finds it by the file's name.</summary>
    static BuildStep PropSet(ContentFolder content, string file)
    {
        var set = $"animset/{Path.GetFileNameWithoutExtension(file)}";
        var output = $"{set}{SetEnding}.bytes";
        return new(
            set,
            [file],
            [output],
            folders => File.WriteAllBytes(folders.Out(output), AnimSetFile.Write(ReadOwn(content, file)))
        )
        {
            Key = $"{typeof(AnimSetFile).Module.ModuleVersionId}",
        };
    }

    static string OwnFile(string set) => $"{OwnFolder}/{Path.GetFileName(set)}.xml";

    static AnimSetData ReadOwn(ContentFolder content, string file)
    {
        try
        {
            return AnimSetText.FromXml(content.Xml(file));
        }
        catch (FormatException e)
        {
            throw new ContentException(OwnSetCheck.MistakeOf(file, e), e);
        }
    }

    /// <summary>
    /// What a hero does at the start of an action that is no blow. A fall counts for the battle, so it is heard without voices, too. How a
    /// creature ends is heard from the battle itself.
    /// </summary>
    static AnimSetNotifyData[] HeroSounds(string action) =>
        action switch
        {
            "Die" => [Strikes.Sound(0, "hero_sits_down")],
            "Victory" => [Strikes.Cry(0, "hero_cheers")],
            _ => [],
        };

    internal static AnimSetData Make(
        SetTables.FigureRow figure,
        Dictionary<string, ClipNote> clips,
        SetTables tables,
        Library library,
        Func<string, bool> isDrawn
    )
    {
        var weapon = WeaponOf(figure.Figure, library, tables);
        var isHero = !IsCreature(figure.Figure, library);
        var strikes = new Strikes(
            [.. Move.Of(figure.Unit, tables)],
            figure,
            weapon,
            CastOf(figure.Figure, library),
            isHero,
            ShoutOf(figure.Figure, library),
            tables.Monsters[figure.Unit].Any(monster => monster.monster_grade >= EMonsterGradeType.Boss),
            tables.Sounds.GetValueOrDefault($"{SoundFolder}hit_{weapon}"),
            isDrawn
        );

        var set = new AnimSetData { unitTableID = figure.Unit };
        foreach (var rule in ActionRule.All)
        {
            if (ClipFor(rule, clips.ContainsKey, !isHero) is not { } name)
                continue;
            var clip = clips[name];
            var isBlow = rule.State is EStateType.State_Attack or EStateType.State_Skill;
            var action = rule.NewAction(name, clip.Frames, isBlow && RootMotion.Carries(clip));
            if (isBlow)
                action.notifyList = [.. strikes.On(rule.Name, clip.Frames, clip.Strike, clip.Leap)];
            else if (isHero)
                action.notifyList = [.. HeroSounds(rule.Name)];
            set.sequenceDataList.Add(action);
        }
        set.count = set.sequenceDataList.Count;
        set.resourceDataList =
        [
            .. set
                .sequenceDataList.SelectMany(action => action.notifyList)
                .SelectMany(NotifyKinds.AssetsOf)
                .Distinct()
                .Select(asset => new AnimSetResourceData { resourceType = asset.Type.ToString(), resourcePath = asset.Path }),
        ];
        set.resourceCount = set.resourceDataList.Count;
        return set;
    }

    /// <summary>The clip that an action plays, or null when the figure has none for it.</summary>
    static string? ClipFor(ActionRule rule, Func<string, bool> hasClip, bool isCreature) =>
        hasClip(rule.Name) ? rule.Name
        : (isCreature || rule.Clip is "Idle" or ActionRule.ChainSkill) && rule.Clip != null && hasClip(rule.Clip) ? rule.Clip
        : null;

    static bool IsCreature(string figure, Library library) => Text(figure, library).Attribute("skeleton") != null;

    static XElement Text(string figure, Library library) => library.Figures[figure.Split('-')[0]];

    static string CastOf(string figure, Library library) => Text(figure, library).Text("cast");

    /// <summary>How deep a hero's voice is goes by the body. A creature is silent, unless it names a sound of its own.</summary>
    static string ShoutOf(string figure, Library library) =>
        library.Clips.Heroes.TryGetValue(figure.Split('-')[0], out var hero)
            ? $"shout_{hero.Body.FirstOrDefault(word => word is "light" or "heavy") ?? "middle"}"
            : Text(figure, library).Text("shout");

    /// <summary>The first word of the hero's arms, or the creature's body, that has a sound of its own.</summary>
    static string WeaponOf(string figure, Library library, SetTables tables)
    {
        string[] words = library.Clips.Heroes.TryGetValue(figure.Split('-')[0], out var hero)
            ? hero.Arms
            : [Text(figure, library).Text("skeleton")];
        return words.FirstOrDefault(word => tables.Sounds.ContainsKey($"{SoundFolder}hit_{word}")) ?? "light";
    }

    /// <summary>Every action that the tables and the monsters' AI files ask for must be there.</summary>
    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        var tables = new SetTables(content);
        var library = new Library(content);
        var drawn = EffectBuilder.Names(content);
        foreach (var mistake in tables.WrongSetNames())
            yield return mistake;
        foreach (var (set, unit) in tables.Sets)
        {
            if (!tables.Figures.TryGetValue(unit, out var figure) || !library.Figures.ContainsKey(figure.Figure.Split('-')[0]))
            {
                yield return new(SetTables.FigureFile, 0, $"Unit {unit} has no figure.");
                continue;
            }
            var isCreature = IsCreature(figure.Figure, library);
            var clips = library.Clips.Actions(Text(figure.Figure, library).Text("skeleton")).ToHashSet();
            var actions = ActionRule
                .All.Where(rule => ClipFor(rule, clips.Contains, isCreature) != null)
                .Select(rule => rule.Name)
                .ToHashSet();
            if (content.Has(OwnFile(set)))
            {
                var own = new OwnSetCheck(OwnFile(set), clips.Contains, drawn.Contains);
                own.Check(content.Xml(OwnFile(set)));
                foreach (var mistake in own.Mistakes)
                    yield return mistake;
                actions = own.Actions;
            }
            foreach (var move in Move.Of(unit, tables))
            foreach (var action in move.Actions.Where(name => !actions.Contains(name)))
                yield return tables.MistakeIn(move.Row, $"{figure.Figure} has no action '{action}'.");
        }
    }
}
