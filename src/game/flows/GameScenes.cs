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
        new("MainMenu", scene => scene.Add("MainMenu").Add(new MainMenu(scene.Stage.Kit, GLOBAL.People))),
        new("Loading", scene => scene.Add("Loading").Add(new LoadingScreen(scene.Stage.Kit))),
        new("Cooking", scene => scene.Add("Cooking").Add(new CookingExecutor(scene.Stage.Content.Get<CookingData>("Cooking")))),
        new("Crafting", scene => scene.Add("Crafting").Add(new CraftingExecutor(scene.Stage.Content.Get<CraftingData>("Crafting")))),
        new("Fishing", scene => scene.Add("Fishing").Add(new FishingMiniGame(scene.Stage.Kit))),
        new("Work", scene => scene.Add("Work").Add(new WorkMiniGameUI(scene.Stage.Kit))),
    ];

    public static SceneReference Parse(string name) => Array.Find(All, scene => scene.Name == name)
        ?? throw new FormatException($"there is no scene \"{name}\", only {string.Join<SceneReference>(", ", All)}");
}
