namespace core;

/// <summary>A scene that can be loaded: its name and the function that builds it.</summary>
public sealed record SceneReference(string Name, Action<Scene> Build)
{
    public override string ToString() => Name;
}
