using System.Numerics;
using actor;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// Lets the player ask for work at an object, such as a sink. If an employer is there, he offers the work in a dialogue instead:
/// the sign is hidden, and a tap on the object starts the dialogue, to which <see cref="screens.WorkPanels"/> adds the choice.
/// Disabled while a cutscene plays.
/// </summary>
public sealed class OpenWorkWorldButton(WorkSpot workSpot, WorldButton button) : Component
{
    private const float NearDistance = 1.6f;

    public static void Add(SceneObject sceneObject, PlaceObject data, WorkSpot workSpot)
    {
        SceneObject buttonObject = sceneObject.AddChild($"work at {workSpot.workShop}");
        buttonObject.Add(new Sprite { TouchShape = data.TouchArea, Lift = data.lift / WorldDrawable.DrawingUnits });
        var signPosition = new Vector2(0, data.lift - data.picture.Bounds.Y);
        WorldButton button = buttonObject.Add(new WorldButton(sceneObject.Stage.Theme, "clock")
        {
            SignPosition = signPosition / WorldDrawable.DrawingUnits,
            HideWhenCutscenePlay = true,
        });
        sceneObject.Add(new OpenWorkWorldButton(workSpot, button));
    }

    protected override void OnCreate() => button.OnClick += OnClick;
    protected override void OnStart() => RefreshButton();
    protected override void OnDestroy() => button.OnClick -= OnClick;

    protected override void OnEnable() => GameEvents.TimeChanged += RefreshButton; // an employer may come or leave
    protected override void OnDisable() => GameEvents.TimeChanged -= RefreshButton;

    private void RefreshButton() => button.HasSign = !workSpot.Keepers.Any(IsAtWork);

    // Ignores an employer who only waits there for the player: he offers no work.
    private static bool IsAtWork(ActorData keeper) => SystemLocator.ActorSystem.FindActor(keeper)?.Scene == GLOBAL.CurrentScene;

    private void OnClick()
    {
        if (workSpot.Keepers.FirstOrDefault(IsAtWork) is { } keeper) ClickKeeper(keeper);
        else GLOBAL.Player.WalkTo(workSpot.front / WorldDrawable.DrawingUnits, OpenPanel, stopDistance: NearDistance);
    }

    private static void ClickKeeper(ActorData keeper) =>
        SystemLocator.ActorSystem.FindActor(keeper)!.SceneObject?.Get<pawn.EventHandler>()?.Click();

    private void OpenPanel()
    {
        if (GLOBAL.IsScenePlaying) return;

        SystemLocator.Get<IWorkPanels>()!.OpenWorkShop(workSpot.workShop);
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }
}
