using System.Collections;
using System.Numerics;
using audio;
using core;
using item;
using userInterface;

namespace cutscene;

/// <summary>
/// Step in which the player drags an item from the bag onto an actor. Any other item returns to the bag, so that the player can't
/// use it by mistake.
/// </summary>
/// <param name="Item">The expected item. It must be in the player's bag.</param>
/// <param name="Target">The actor who receives the item.</param>
/// <param name="Words">Texts for the player.</param>
internal sealed record GiveItemToNPC(ItemData Item, Role Target, TutorialLines Words) : CutsceneNode
{
    // Largest distance between the dropped item and the receiver's hands.
    private const float Reach = 3;

    // Position of the hands, relative to the feet.
    private static readonly Vector2 s_hands = new(0, 1.8f);

    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (Target.OnStage(scene) is not [var receiver, ..]) yield break;

        bool isGiven = false;
        using var hands = new GamePlayMode(scene, Words);
        SystemLocator.InventorySystem.TakeOutAll();
        SceneObject strip = TutorialItemBar.Show(Item, () => Hands(), Take);
        try
        {
            // Also ends if the item has left the bag, or the cutscene could never go on.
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
