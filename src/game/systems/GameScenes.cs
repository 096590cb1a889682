using userInterface;

namespace core;

/// <summary>Every scene that is built in code, by the name that content gives it. A new one is added here.</summary>
public static class GameScenes
{
    private static readonly SceneReference[] All =
    [
        new("MainMenu", scene => scene.Add("MainMenu").Add(new MainMenu(new Kit(scene.Stage), GLOBAL.People))),
        new("Loading", scene => scene.Add("Loading").Add(new LoadingScreen(new Kit(scene.Stage)))),
    ];

    public static SceneReference Parse(string name) => Array.Find(All, scene => scene.Name == name)
        ?? throw new FormatException($"there is no scene \"{name}\", only {string.Join<SceneReference>(", ", All)}");
}
