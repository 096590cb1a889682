using actor;
using core;
using minigame;
using screens;
using userInterface;

namespace flows;

/// <summary>All scenes that are built in code, by their names in the content. Add new ones here.</summary>
public static class GameScenes
{
    private static readonly SceneReference[] All =
    [
        new("MainMenu", scene => AddScreen(scene, new MainMenu(scene.Stage.Theme, GLOBAL.PersonPictures))),
        new("Loading", scene => scene.Add("Loading").Add(new LoadingScreen(scene.Stage.Theme))), // the game goes on if this fails
        new("Cooking", scene => AddScreen(scene, new CookingExecutor(scene.Stage.Content.Get<CookingData>("Cooking")))),
        new("Crafting", scene => AddScreen(scene, new CraftingExecutor(scene.Stage.Content.Get<CraftingData>("Crafting")))),
        new("Fishing", scene => AddScreen(scene, new FishingMiniGame(scene.Stage.Theme))),
        new("Work", scene => AddScreen(scene, new WorkMiniGameUI(scene.Stage.Theme))),
    ];

    public static SceneReference Parse(string name) => Array.Find(All, scene => scene.Name == name)
        ?? throw new FormatException($"there is no scene \"{name}\", only {string.Join<SceneReference>(", ", All)}");

    /// <summary>
    /// Fills a scene with its only screen. Throws if that fails, so that the player gets a message instead of an empty scene.
    /// </summary>
    private static void AddScreen(Scene scene, Component screen)
    {
        scene.Add(scene.Name).Add(screen);
        if (screen.HasFailed) throw new InvalidOperationException($"{screen} could not be built.");
    }
}
