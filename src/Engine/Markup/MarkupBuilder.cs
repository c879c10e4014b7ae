/*
 * Turns the XML of a scene or template file into scene objects, in two passes. Scene and Template
 * walk the elements through Element, which branches to Repeat, Use, MakeObject or AddComponent;
 * these create objects and components and register ids at once, but queue field values as closures
 * in settings. ApplySettings then runs the queue, when the ids are known, and derives the panel
 * depths and box sizes that nobody wrote. ReportMissingFields comes last, because required fields
 * look unset until then. Failures inside Try become mistakes at the element or attribute
 * concerned, and building goes on.
 */
using System.Numerics;
using System.Reflection;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>
/// Makes objects from elements: first all objects and components, then their fields, so that references may point forward.
/// </summary>
sealed class MarkupBuilder(Action<MarkupMistake> report, bool replaces, MarkupNotes? notes = null)
{
    /// <summary>
    /// Compared with the depth of the scope, which grows by one for each template file entered; it
    /// ends the recursion of templates that use each other.
    /// </summary>
    const int DeepestTemplate = 20;

    /// <summary>
    /// Handled by Common, LayerOf and IsWanted rather than as component fields. MakeObject
    /// therefore skips them when it looks for members, and a use may carry them although its
    /// template does not declare them.
    /// </summary>
    static readonly HashSet<string> common = ["id", "name", "tag", "layer", "active", "when", "at", "turn", "scale", "allow"];

    /// <summary>
    /// Set compares a widget's size with this for exact equality, to decide whether the widget gets
    /// a FillScreen.
    /// </summary>
    static readonly Vector2 designScreen = new(Graphics.Width, Graphics.DesignHeight);

    /// <summary>
    /// Run in the order in which they were added, so of two values for the same field the later one
    /// stays. Presets rely on this to give way to attributes, and templates to give way to the
    /// element that uses them.
    /// </summary>
    readonly List<Action> settings = [];

    /// <summary>Boxes without a size of their own cover the widgets of their object.</summary>
    readonly List<BoxCollider> boxes = [],
        sized = [];

    /// <summary>Panels without a depth of their own lie above the one around them.</summary>
    readonly List<Panel> panels = [],
        ranked = [];

    /// <summary>Components that came with a short form or a template: an element of their class refers to them.</summary>
    readonly Dictionary<SceneObject, List<Component>> given = [];

    /// <summary>The last element that sets each component, where a missing required field is reported.</summary>
    readonly Dictionary<Component, (MarkupScope Scope, XElement Element)> written = [];
    bool hasMistakes;

    public List<SceneObject> Scene(SceneFile file)
    {
        // The outermost scope has no outer values; templates used by the scene get scopes of their
        // own.
        var scope = new MarkupScope(file.Path, null);
        var top = new List<SceneObject>();
        if (file.Root.Name.LocalName != "scene")
            Mistake(scope, file.Root, "the file should hold a <scene>");
        else
        {
            foreach (var attribute in file.Root.Attributes())
                if (attribute.Name.LocalName is not ("name" or "layer"))
                    Mistake(scope, attribute, $"a scene has no '{attribute.Name}'");
            if (file.Root.Attribute("name") is { } name && !name.Value.Equals(file.Name, StringComparison.OrdinalIgnoreCase))
                Mistake(scope, name, $"the scene '{name.Value}' must stand in a file of its name");
            var layer = 0;
            // Read without filling in values, as nothing outside hands any to a scene. If it
            // cannot be read, the layer stays 0.
            if (file.Root.Attribute("layer") is { } given)
                Try(scope, given, () => layer = MarkupValues.ReadLayer(given.Value));
            foreach (var element in file.Root.Elements())
                Element(element, null, scope, layer, top.Add);
        }
        // The order matters: before the settings have run, required fields would be reported as
        // missing although the file sets them.
        ApplySettings();
        ReportMissingFields();
        return top;
    }

    /// <param name="isComplete">False when scenes place it, and so may set fields that it leaves unset.</param>
    public SceneObject? Template(SceneFile file, bool isComplete = true)
    {
        SceneObject? built = null;
        var scope = new MarkupScope(file.Path, null);
        if (file.Root.Name.LocalName != "template")
            Mistake(scope, file.Root, "the file should hold a <template>");
        else
            built = Template(file, null, scope, 0, _ => { }).Built;
        ApplySettings();
        // The settings have run either way; only the check for missing fields is left out for a
        // template that its users are to complete.
        if (isComplete)
            ReportMissingFields();
        return built;
    }

    /// <summary>Builds a template's one object, with the values of <paramref name="use"/> in place of its own.</summary>
    (SceneObject? Built, SceneObject? Slot) Template(
        SceneFile file,
        XElement? use,
        MarkupScope outer,
        int layer,
        Action<SceneObject> place
    )
    {
        if (file.Broken != null)
        {
            // Use sees the missing object and returns without a second message.
            report(file.Broken);
            return default;
        }
        // A fresh scope, so the template sees the values handed to it and not those around its
        // use. The extra depth is what Use checks against DeepestTemplate.
        var scope = new MarkupScope(file.Path, null, outer.Depth + 1);
        foreach (var open in file.Root.Attributes())
            scope.Set(open.Name.LocalName, open.Value);
        // Comes after the template's own values, to replace them: with price="5" on the template
        // and price="7" on the use, {price} gives 7. The outer scope and the attribute go along,
        // so that Mistake can trace a bad value back to where it was written.
        foreach (var value in use?.Attributes() ?? [])
        {
            var name = value.Name.LocalName;
            if (name == "template" || common.Contains(name))
                continue;
            // The attributes on the template's root are both its defaults and the list of names
            // that a use may set; another name is a mistake.
            if (file.Root.Attribute(name) != null)
                scope.Set(name, value.Value, outer, value);
            else
            {
                var open = file.Root.Attributes().Select(a => a.Name.LocalName).ToArray();
                Mistake(
                    outer,
                    value,
                    $"the template leaves no '{name}' open" + (open.Length > 0 ? $", only {string.Join(", ", open)}" : "")
                );
            }
        }
        // Stays null while elements are turned down by their "when", so a template may hold
        // several alternatives of which one gets built.
        SceneObject? built = null;
        foreach (var element in file.Root.Elements())
            if (built != null)
                Mistake(scope, element, "a template holds one object; put the others below it");
            else
                Element(
                    element,
                    null,
                    scope,
                    layer,
                    o =>
                    {
                        // Called by MakeObject or Use while the object is still without some of
                        // its content; its fields are set later still, in ApplySettings.
                        built = o;
                        place(o);
                    }
                );
        if (built == null)
            Mistake(scope, file.Root, "the template is empty");
        // The slot, if there is one, was noted in this scope by Element while the template's
        // content was built.
        return (built, scope.Slot);
    }

    /// <summary>An element below an object, or at the top.</summary>
    void Element(XElement element, SceneObject? parent, MarkupScope scope, int layer, Action<SceneObject> place)
    {
        var kind = element.Name.LocalName;
        // Case alone tells the kinds apart: a capital names a component class for the object
        // around it, a small letter a built-in element or a short form.
        if (char.IsUpper(kind[0]))
        {
            if (parent == null)
                Mistake(scope, element, $"{kind} needs an object around it");
            else
                AddComponent(element, parent, scope);
        }
        else if (kind == "repeat")
            Repeat(element, parent, scope, layer, place);
        else if (kind == "use")
            Use(element, scope, layer, place);
        else if (kind == "slot" && parent != null)
            scope.Top.Slot = parent;
        else if (ShortForm.All.TryGetValue(kind, out var form))
            MakeObject(element, form, scope, layer, place);
        else
            Mistake(scope, element, $"there is no element '{kind}'");
    }

    /// <summary>
    /// Builds its content for the numbers from first to first + count - 1: count="3" from="2" gives
    /// 2, 3 and 4. Without a count, or with one that cannot be read, nothing is built. The children
    /// join the parent around the repeat, as no object is made for the repeat itself.
    /// </summary>
    void Repeat(XElement element, SceneObject? parent, MarkupScope scope, int layer, Action<SceneObject> place)
    {
        int count = 0,
            first = 1;
        var name = element.Attribute("as")?.Value ?? "i";
        foreach (var attribute in element.Attributes())
            switch (attribute.Name.LocalName)
            {
                case "count":
                    Try(scope, attribute, () => count = (int)MarkupValues.Numbers(scope.Fill(attribute.Value), 1)[0]);
                    break;
                case "from":
                    Try(scope, attribute, () => first = (int)MarkupValues.Numbers(scope.Fill(attribute.Value), 1)[0]);
                    break;
                case "as":
                    break;
                default:
                    Mistake(scope, attribute, $"repeat has no '{attribute.Name}', only count, from and as");
                    break;
            }
        for (var i = first; i < first + count; i++)
        {
            // Each pass needs its own scope, because queued settings fill in their text only after
            // the loop has ended; with a shared one they would all see the last number.
            var inner = scope.Inner();
            inner.Set(name, i.ToString());
            foreach (var child in element.Elements())
                Element(child, parent, inner, layer, place);
        }
    }

    void Use(XElement element, MarkupScope scope, int layer, Action<SceneObject> place)
    {
        if (element.Attribute("template") is not { } attribute)
        {
            Mistake(scope, element, "use needs a template");
            return;
        }
        // Asked before the depth is checked, so a template may use itself as long as a "when"
        // turns false in time.
        if (!IsWanted(element, scope))
            return;
        if (scope.Depth >= DeepestTemplate)
        {
            Mistake(scope, element, "the templates contain each other");
            return;
        }
        var name = scope.Fill(attribute.Value);
        SceneObject? built,
            slot = null;
        if (Templates.File(name) is { } file)
        {
            // Settled before building, since the template's objects take over the layer passed
            // down to them.
            layer = LayerOf(element, scope, layer);
            (built, slot) = Template(file, element, scope, layer, place);
            if (built == null)
                return;
        }
        else if (Templates.Find(name) is { } other)
        {
            // A template that is no markup file is copied whole. It keeps its own layers unless
            // the use names one, which then goes to everything below it too.
            built = Copier.Copy(other);
            if (element.Attribute("layer") != null)
                built.SetLayerBelow(LayerOf(element, scope, layer));
            place(built);
            foreach (var value in element.Attributes())
                if (value.Name.LocalName != "template" && !common.Contains(value.Name.LocalName))
                    Mistake(scope, value, $"'{name}' leaves no values open");
        }
        else
        {
            Mistake(scope, attribute, $"there is no template '{name}'");
            return;
        }
        // Runs after the template's own attributes were applied, so name, place or scale on the
        // use win over those inside. An id here is registered in the scope of the user, not in
        // that of the template.
        Common(element, built, scope);
        // Lets a component element below the use change the component that the template brought
        // instead of adding a second one.
        given[built] = built.AllComponents.Where(component => component is not Transform).ToList();
        // Required fields still missing are now reported at the use, where they can be filled in,
        // rather than inside the template.
        foreach (var component in given[built])
            written[component] = (scope, element);
        // Component elements go to the template's own object, other elements into its slot, or
        // below the object when it has none.
        var inside = slot ?? built;
        foreach (var child in element.Elements())
            Element(child, char.IsUpper(child.Name.LocalName[0]) ? built : inside, scope, inside.Layer, Below(inside));
    }

    void MakeObject(XElement element, ShortForm form, MarkupScope scope, int layer, Action<SceneObject> place)
    {
        if (!IsWanted(element, scope))
            return;
        var made = SceneObject.Template(element.Name.LocalName == "object" ? "Object" : element.Name.LocalName);
        notes?.Place(made, scope.File, element);
        // Set before components are added, since Add moves an object with a widget from layer 0 to
        // the UI layer. The children further down get the layer that results.
        made.Layer = LayerOf(element, scope, layer);
        place(made);
        Common(element, made, scope);
        var components = new List<Component>();
        foreach (var name in form.Components)
            if (ComponentNames.Find(name, out var error) is { } type)
                components.Add(Add(type, made));
            else
                Mistake(scope, element, error);
        given[made] = [.. components];
        // Queued ahead of the attributes, so that what the element says replaces the preset. A
        // preset for which no component has the member is passed over.
        foreach (var (member, value) in form.Presets)
            if (OwnerOf(member) is { } owner)
                settings.Add(() => Try(scope, element, () => Set(owner, member, value, scope, made)));
        foreach (var attribute in element.Attributes())
        {
            var name = attribute.Name.LocalName;
            if (common.Contains(name))
                continue;
            // Without a matching alias the Member is null and the name stands for itself.
            name = Array.Find(form.Aliases, alias => alias.Attribute == name).Member ?? name;
            if (OwnerOf(name) is { } owner)
                SetLater(owner, name, attribute, scope, made);
            else
                Mistake(
                    scope,
                    attribute,
                    components.Count == 0
                        ? $"an object has no '{name}'"
                        : $"a {element.Name} has no '{name}', only {string.Join(", ", components.SelectMany(c => Member.NamesOf(c.GetType())).Distinct())}"
                );
        }
        foreach (var child in element.Elements())
            Element(child, made, scope, made.Layer, Below(made));

        // When several components have the member, the one listed first in the short form gets it.
        Component? OwnerOf(string member) => components.Find(component => Member.Find(component.GetType(), member) != null);
    }

    Component Add(Type type, SceneObject o)
    {
        // Boxes and panels are noted for ApplySettings. Those of a copied template do not come
        // through here and keep the sizes and depths they were copied with.
        var component = o.Add(type);
        if (component is BoxCollider box)
            boxes.Add(box);
        else if (component is Panel panel)
            panels.Add(panel);
        // Widgets go on the UI layer unless the scene names another.
        if (o.Layer == 0 && component is (Widget or Panel or UIRoot))
            o.Layer = Layers.Named("UI");
        return component;
    }

    /// <summary>
    /// Local values stay as they are under the new parent, so "at", "turn" and "scale" count from
    /// it.
    /// </summary>
    static Action<SceneObject> Below(SceneObject parent) => child => child.SetParent(parent, keepWorld: false);

    bool IsWanted(XElement element, MarkupScope scope)
    {
        if (element.Attribute("when") is not { } when)
            return true;
        if (when.Value == "replacing")
            return replaces;
        if (when.Value == "added")
            return !replaces;
        // Remains true when the question cannot be read: the mistake is reported and the element
        // is built all the same.
        var wanted = true;
        Try(
            scope,
            when,
            () =>
                wanted = scope.Fill(when.Value) switch
                {
                    "true" => true,
                    "false" => false,
                    _ => throw new FormatException("when is 'replacing', 'added' or a question like '{price?}'"),
                }
        );
        return wanted;
    }

    int LayerOf(XElement element, MarkupScope scope, int around)
    {
        // An unreadable layer is reported, and the one from around stays in force.
        if (element.Attribute("layer") is { } layer)
            Try(scope, layer, () => around = MarkupValues.ReadLayer(scope.Fill(layer.Value)));
        return around;
    }

    /// <summary>The attributes that every object has. Its layer is set already.</summary>
    void Common(XElement element, SceneObject o, MarkupScope scope)
    {
        // Applied at once and not queued: ids must be registered before the first setting runs, or
        // references could not point forward. Each attribute has its own Try, so a bad one does
        // not hold up the rest.
        foreach (var attribute in element.Attributes())
            Try(
                scope,
                attribute,
                () =>
                {
                    var text = scope.Fill(attribute.Value);
                    switch (attribute.Name.LocalName)
                    {
                        case "allow":
                            notes?.Allow(o, text);
                            break;
                        case "id":
                            if (!scope.Add(text, o))
                                throw new FormatException($"the id '{text}' stands here twice");
                            // An id doubles as the name unless a name is written. The test is for
                            // the attribute itself, so the order of the two does not matter.
                            if (element.Attribute("name") == null)
                                o.Name = text;
                            break;
                        case "name":
                            o.Name = text;
                            break;
                        case "tag":
                            o.Tag = text;
                            break;
                        case "active":
                            o.SetActive((bool)MarkupValues.Read(text, typeof(bool), "active", scope)!);
                            break;
                        case "at":
                            o.Transform.LocalPosition = new Vector3(MarkupValues.Numbers(text, 3));
                            break;
                        case "turn":
                            o.Transform.LocalAngles = new Vector3(MarkupValues.Numbers(text, 3));
                            break;
                        case "scale":
                            o.Transform.LocalScale = new Vector3(MarkupValues.Numbers(text, 3));
                            break;
                    }
                }
            );
    }

    void AddComponent(XElement element, SceneObject o, MarkupScope scope)
    {
        if (!IsWanted(element, scope))
            return;
        if (ComponentNames.Find(element.Name.LocalName, out var error) is not { } type)
        {
            Mistake(scope, element, error);
            return;
        }
        Component? component = null;
        // Only the exact class matches. The component is taken off the list, so a second element
        // of the same class adds another component.
        if (given.TryGetValue(o, out var there) && there.Find(c => c.GetType() == type) is { } known)
        {
            there.Remove(known);
            component = known;
        }
        else
            Try(scope, element, () => component = Add(type, o));
        if (component == null)
            return;
        written[component] = (scope, element);
        // "when" was answered above. An id is registered at once for references elsewhere; other
        // attributes wait in the queue.
        foreach (var attribute in element.Attributes().Where(attribute => attribute.Name.LocalName != "when"))
            if (attribute.Name.LocalName == "id")
                Try(
                    scope,
                    attribute,
                    () =>
                    {
                        var id = scope.Fill(attribute.Value);
                        if (!scope.Add(id, component))
                            throw new FormatException($"the id '{id}' stands here twice");
                    }
                );
            else
                SetLater(component, attribute.Name.LocalName, attribute, scope, o);
        // Queued after the attributes, so a nested element wins over an attribute for the same
        // field.
        SetNestedLater(component, element, scope);
    }

    void SetLater(Component owner, string name, XAttribute attribute, MarkupScope scope, SceneObject o)
    {
        // Noted by name before the value is read: a box whose size turns out to be unreadable
        // still counts as sized and is not fitted to its widget.
        if (owner is BoxCollider box && name is ("size" or "Size"))
            sized.Add(box);
        if (owner is Panel panel && name is ("depth" or "Depth"))
            ranked.Add(panel);
        // The text is filled in only when the setting runs, from the scope captured here.
        settings.Add(() => Try(scope, attribute, () => Set(owner, name, scope.Fill(attribute.Value), scope, o)));
    }

    static void Set(Component owner, string name, string text, MarkupScope scope, SceneObject o)
    {
        var member = Find(owner, name);
        if (member.Type == typeof(string) && text.StartsWith('@'))
        {
            text = text[1..];
            if (!text.StartsWith('@'))
            {
                SceneTexts.Check(text);
                o.GetOrAdd<TextIds>()
                    .Texts.Add(
                        new TextId
                        {
                            Owner = owner,
                            Member = member.Name,
                            Id = text,
                        }
                    );
                text = "@" + text;
            }
        }
        if (SceneTexts.Strict)
            MarkupValues.RefuseBareColors(owner, member.Type, text);
        // Objects of one file share the top scope, so this must be set anew before each value is
        // read.
        scope.Top.This = o;
        // If reading the value below throws, this picture is what remains in the field.
        if (member.Type == typeof(Picture))
            member.Set(owner, Picture.Missing); // until there is a better one
        member.Set(owner, member.Type == typeof(string) ? text : MarkupValues.Read(text, member.Type, member.Name, scope));
        // Looks at the size after it was set. GetOrAdd keeps a field that is set twice, by a
        // template and its use, from adding a second component.
        if (owner is Widget widget and not Label && member.Name == nameof(Widget.Size) && widget.Size == designScreen)
            o.GetOrAdd<FillScreen>();
        else if (owner is Camera && member.Name == nameof(Camera.Viewport))
            o.GetOrAdd<DesignViewport>();
    }

    void SetNestedLater(Component owner, XElement element, MarkupScope scope)
    {
        foreach (var child in element.Elements())
            settings.Add(() =>
                Try(
                    scope,
                    child,
                    () =>
                    {
                        var member = Find(owner, child.Name.LocalName);
                        scope.Top.This = owner.Object;
                        member.Set(owner, ReadNested(child, member.Type, member.Name, scope));
                    }
                )
            );
    }

    /// <summary>A field written as an element: a plain record with its own fields, or a list of items.</summary>
    object? ReadNested(XElement element, Type type, string name, MarkupScope scope)
    {
        if (!type.IsArray && !MarkupValues.IsList(type))
            return ReadRecord(element, type, name, scope);
        var items = new List<object?>();
        // The names of the item elements are not looked at. An item that fails is reported and
        // left out, and the others still make up the list.
        foreach (var item in element.Elements())
            Try(scope, item, () => items.Add(ReadRecord(item, MarkupValues.ItemOf(type), name, scope)));
        return MarkupValues.Collect(type, items);
    }

    object? ReadRecord(XElement element, Type type, string name, MarkupScope scope)
    {
        // A bare element is a plain value: 5 between its tags is read like an attribute with the
        // text 5.
        if (!element.HasAttributes && !element.HasElements)
            return MarkupValues.Read(scope.Fill(element.Value), type, name, scope);
        // Such a type cannot be made from fields here; it has to be named as text, which the
        // branch above reads.
        if (type.IsAbstract || type.IsAssignableTo(typeof(EngineObject)))
            throw new FormatException($"'{element.Name}' takes a reference");
        var record = Activator.CreateInstance(type)!;
        foreach (var attribute in element.Attributes())
            Try(
                scope,
                attribute,
                () =>
                {
                    var member = Find(record, attribute.Name.LocalName);
                    member.Set(record, MarkupValues.Read(scope.Fill(attribute.Value), member.Type, member.Name, scope));
                }
            );
        // Nested elements may hold records or lists again, to any depth, by way of ReadNested.
        foreach (var child in element.Elements())
            Try(
                scope,
                child,
                () =>
                {
                    var member = Find(record, child.Name.LocalName);
                    member.Set(record, ReadNested(child, member.Type, member.Name, scope));
                }
            );
        return record;
    }

    /// <summary>
    /// Throws instead of reporting; its callers run inside a Try, which turns this into a mistake
    /// at the right place.
    /// </summary>
    static Member Find(object owner, string name) =>
        Member.Find(owner.GetType(), name)
        ?? throw new FormatException(
            $"{owner.GetType().Name} has no '{name}', only {string.Join(", ", Member.NamesOf(owner.GetType()))}"
        );

    void ApplySettings()
    {
        // A setting must not queue another one: changing the list during this loop throws.
        foreach (var set in settings)
            set();
        settings.Clear();
        // Goes in the order in which panels were added, so that an outer one added first passes on
        // its final depth: 3 outside gives 4 within and 5 within that. The search starts at the
        // parent, lest a panel find itself. With none around, the depth stays.
        foreach (var panel in panels.Except(ranked))
            if (panel.Object.Parent?.Above<Panel>() is { } around)
                panel.Depth = around.Depth + 1;
        // Has to follow the settings, which give the widgets their sizes. A widget's Rect of (0,
        // -40, 100, 0) gives the center (50, -20) and the size 100 x 40.
        foreach (var box in boxes.Except(sized))
            if (box.Get<Widget>() is { Rect: var rect })
            {
                box.Center = new Vector3((rect.X + rect.Z) / 2, (rect.Y + rect.W) / 2, 0);
                box.Size = new Vector3(rect.Z - rect.X, rect.W - rect.Y, 0);
            }
            else
                box.FitToWidgets();
    }

    /// <summary>Not after another mistake, which is often the reason why a field has stayed unset.</summary>
    void ReportMissingFields()
    {
        if (hasMistakes)
            return;
        // Covers the components that a component element or a use has entered; those that merely
        // came with a short form are not in this list.
        foreach (var (component, place) in written)
        foreach (var missing in RequiredFields.Missing(component))
            Mistake(place.Scope, place.Element, missing);
    }

    void Try(MarkupScope scope, XObject at, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            // Reflection wraps what a setter or constructor throws; the inner message is the one
            // that helps the author of the file.
            Mistake(scope, at, (e as TargetInvocationException)?.InnerException?.Message ?? e.Message);
        }
    }

    /// <summary>What is wrong with a value is reported where it was written, not where a template puts it in.</summary>
    void Mistake(MarkupScope scope, XObject at, string reason)
    {
        hasMistakes = true;
        // Follows a value that is nothing but a placeholder to the attribute that supplied it,
        // through as many templates as needed. If a template has width="{w}" and the scene hands
        // it w="abc", the mistake is shown at w in the scene.
        while (at is XAttribute { Value: ['{', .. var name, '}'] } && scope.Given(name) is { } given)
            (scope, at) = given;
        report(new MarkupMistake(scope.File, at, reason.Replace($"{MarkupScope.Outside}", "")));
    }
}
