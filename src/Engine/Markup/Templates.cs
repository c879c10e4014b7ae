namespace Kestrin.Engine;

/// <summary>Templates by name: authored files below "templates", or anything else that is loaded as an object (a figure).</summary>
public static class Templates
{
    /// <summary>The template itself, to be read or copied; built once, with the values that it declares.</summary>
    public static SceneObject? Find(string name) =>
        Resources.Load<SceneObject>("templates/" + name) ?? Resources.Load<SceneObject>(name);

    /// <summary>A copy in the world; nothing and a line in the log when there is no such template.</summary>
    public static SceneObject? Place(string name, SceneObject? parent = null)
    {
        if (Find(name) is { } template)
            return World.Copy(template, parent);
        Log.Error($"There is no template '{name}'");
        return null;
    }

    /// <summary>The authored file, for scenes that place it with values of their own.</summary>
    internal static SceneFile? File(string name) =>
        Resources.Files("templates/" + name).FirstOrDefault(file => file.Extension == ".xml") is { } file
            ? SceneFile.Read(file)
            : null;
}
