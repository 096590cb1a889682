using System.Collections;
using System.Numerics;
using audio;
using core;
using item;
using userInterface;

namespace cutscene;

/// <summary>
/// She drags something out of her bag onto somebody, and it is his. Whatever else she lets go meanwhile goes home: she does not
/// eat it by mistake.
/// </summary>
/// <param name="Item">What he waits for. It has to be in her bag by then.</param>
/// <param name="Target">Who stands before her.</param>
/// <param name="Words">What she is told meanwhile.</param>
internal sealed record GiveItemToNPC(ItemData Item, Role Target, LessonWords Words) : CutsceneNode
{
    // How near to his hands she has to let it go.
    private const float Reach = 3;

    // From his feet.
    private static readonly Vector2 s_hands = new(0, 1.8f);

    public override IEnumerator Play(Performance scene)
    {
        if (Target.OnStage(scene) is not [var receiver, ..]) yield break;

        bool isGiven = false;
        using var hands = new GamePlayMode(scene, Words);
        SystemLocator.InventorySystem.TakeOutAll();
        SceneObject strip = LessonStrip.Show(Item, () => Hands(), Take);
        try
        {
            // Without the thing she could never go on.
            yield return hands.Play(until: () => isGiven || !SystemLocator.InventorySystem.HasInBag(Item));
        }
        finally
        {
            strip.Destroy();
        }

        Vector2 Hands() => receiver.Locomotion.Position + s_hands;

        void Take(ITouchable dropped)
        {
            Vector2 point = Stage.Current.World.PointAt(Stage.Current.Input.Pointer);
            bool isNear = Vector2.Distance(point, Hands()) < Reach;
            if (isNear && dropped is ISlotHolder { Item: { } thing } && thing.DataId == Item.id)
            {
                isGiven = true;
                ItemDatabase.ReleaseItem(thing);
            }
            else
            {
                GLOBAL.SoundLibrary.buttonError.PlaySound();
                (dropped as Element)?.Shake();
            }
        }
    }
}
