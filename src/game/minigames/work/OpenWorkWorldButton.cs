using System.Numerics;
using actor;
using audio;
using core;
using environment;
using userInterface;

namespace minigame;

/// <summary>
/// Where she asks for work by herself: a sign over the sink, over the boxes. While one of the keepers is there he offers it himself,
/// see <see cref="IWorkPanels"/>: then there is no sign, and a tap on the sink leads her to him. While a scene of her story plays
/// she finds no work here.
/// </summary>
public sealed class OpenWorkWorldButton(WorkCorner corner, WorldButton button) : Component
{
    private const float NearDistance = 1.6f;

    public static void Add(SceneObject thing, PlaceThing data, WorkCorner corner)
    {
        SceneObject sign = thing.AddChild($"work at {corner.workShop}");
        sign.Add(new Sprite { TouchShape = data.Outline, Lift = data.lift / Thing.DrawingUnits });
        var place = new Vector2(0, data.lift - data.picture.Bounds.Y);
        WorldButton button = sign.Add(new WorldButton(thing.Stage.Kit, "clock")
        {
            SignPlace = place / Thing.DrawingUnits,
            HideWhenCutscenePlay = true,
        });
        thing.Add(new OpenWorkWorldButton(corner, button));
    }

    protected override void OnCreate() => button.OnClick += OnClick;
    protected override void OnStart() => RefreshButton();
    protected override void OnDestroy() => button.OnClick -= OnClick;

    protected override void OnEnable() => GameEvents.TimeChanged += RefreshButton; // he may come or leave
    protected override void OnDisable() => GameEvents.TimeChanged -= RefreshButton;

    private void RefreshButton() => button.HasSign = !corner.Keepers.Any(IsAtWork);

    // Who only waits for her there offers no work, and she may want some all the same.
    private static bool IsAtWork(ActorData keeper) => SystemLocator.ActorSystem.FindActor(keeper)?.Scene == GLOBAL.CurrentScene;

    private void OnClick()
    {
        if (corner.Keepers.FirstOrDefault(IsAtWork) is { } keeper) Tap(keeper);
        else GLOBAL.Player.WalkTo(corner.front / Thing.DrawingUnits, OpenPanel, stopDistance: NearDistance);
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
