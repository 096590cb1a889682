using actor;
using core;
using minigame;
using screens;
using userInterface;

namespace flows;

/// <summary>Every scene that is built in code, by the name that content gives it. A new one is added here.</summary>
public static class GameScenes
{
    private static readonly SceneReference[] All =
    [
        new("MainMenu", scene => Show(scene, new MainMenu(scene.Stage.Kit, GLOBAL.People))),
        new("Loading", scene => scene.Add("Loading").Add(new LoadingScreen(scene.Stage.Kit))), // she would arrive without it, too
        new("Cooking", scene => Show(scene, new CookingExecutor(scene.Stage.Content.Get<CookingData>("Cooking")))),
        new("Crafting", scene => Show(scene, new CraftingExecutor(scene.Stage.Content.Get<CraftingData>("Crafting")))),
        new("Fishing", scene => Show(scene, new FishingMiniGame(scene.Stage.Kit))),
        new("Work", scene => Show(scene, new WorkMiniGameUI(scene.Stage.Kit))),
    ];

    public static SceneReference Parse(string name) => Array.Find(All, scene => scene.Name == name)
        ?? throw new FormatException($"there is no scene \"{name}\", only {string.Join<SceneReference>(", ", All)}");

    /// <summary>A scene that is one screen. Without that it counts as failed: she is told so, and does not sit before nothing.</summary>
    private static void Show(Scene scene, Component screen)
    {
        scene.Add(scene.Name).Add(screen);
        if (screen.HasFailed) throw new InvalidOperationException($"{screen} could not be built.");
    }
}
