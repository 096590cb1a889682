using System.Numerics;
using actor;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// Lets the player ask for work at an object, such as a sink. If an employer is there, he offers the work in a dialogue instead,
/// see <see cref="IWorkPanels"/>: the sign is hidden, and a tap on the object starts the dialogue. Disabled while a cutscene
/// plays.
/// </summary>
public sealed class OpenWorkWorldButton(WorkCorner corner, WorldButton button) : Component
{
    private const float NearDistance = 1.6f;

    public static void Add(SceneObject thing, PlaceObject data, WorkCorner corner)
    {
        SceneObject sign = thing.AddChild($"work at {corner.workShop}");
        sign.Add(new Sprite { TouchShape = data.Outline, Lift = data.lift / WorldDrawable.DrawingUnits });
        var place = new Vector2(0, data.lift - data.picture.Bounds.Y);
        WorldButton button = sign.Add(new WorldButton(thing.Stage.Theme, "clock")
        {
            SignPlace = place / WorldDrawable.DrawingUnits,
            HideWhenCutscenePlay = true,
        });
        thing.Add(new OpenWorkWorldButton(corner, button));
    }

    protected override void OnCreate() => button.OnClick += OnClick;
    protected override void OnStart() => RefreshButton();
    protected override void OnDestroy() => button.OnClick -= OnClick;

    protected override void OnEnable() => GameEvents.TimeChanged += RefreshButton; // an employer may come or leave
    protected override void OnDisable() => GameEvents.TimeChanged -= RefreshButton;

    private void RefreshButton() => button.HasSign = !corner.Keepers.Any(IsAtWork);

    // Ignores an employer who only waits there for the player: he offers no work.
    private static bool IsAtWork(ActorData keeper) => SystemLocator.ActorSystem.FindActor(keeper)?.Scene == GLOBAL.CurrentScene;

    private void OnClick()
    {
        if (corner.Keepers.FirstOrDefault(IsAtWork) is { } keeper) Tap(keeper);
        else GLOBAL.Player.WalkTo(corner.front / WorldDrawable.DrawingUnits, OpenPanel, stopDistance: NearDistance);
    }

    private static void Tap(ActorData keeper) =>
        SystemLocator.ActorSystem.FindActor(keeper)!.SceneObject?.Get<pawn.EventHandler>()?.Click();

    private void OpenPanel()
    {
        if (GLOBAL.IsScenePlaying) return;

        SystemLocator.Get<IWorkPanels>()!.OpenWorkShop(corner.workShop);
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }
}
