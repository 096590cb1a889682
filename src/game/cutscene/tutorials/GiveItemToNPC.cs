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
/// <param name="Texts">The banner, and the text at locked doors.</param>
internal sealed record GiveItemToNPC(ItemData Item, Role Target, TutorialLines Texts) : CutsceneNode
{
    // Largest distance between the dropped item and the receiver's hands.
    private const float MaxDropDistance = 3;

    // Position of the hands, relative to the feet.
    private static readonly Vector2 s_handOffset = new(0, 1.8f);

    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (Target.FindPawns(playback) is not [var receiver, ..]) yield break;

        bool isGiven = false;
        using var task = new PlayerTask(playback, Texts);
        SystemLocator.InventorySystem.UnstashAll();
        SceneObject itemBar = TutorialItemBar.Show(Item, () => GetHandPosition(), OnDropped);
        try
        {
            // Also ends if the item has left the bag, or the cutscene could never go on.
            yield return task.Play(until: () => isGiven || !SystemLocator.InventorySystem.HasInBag(Item));
        }
        finally
        {
            itemBar.Destroy();
        }

        Vector2 GetHandPosition() => receiver.Locomotion.Position + s_handOffset;

        void OnDropped(ITouchable dropped)
        {
            Vector2 point = Stage.Current.World.PointAt(Stage.Current.Input.Pointer);
            bool isNear = Vector2.Distance(point, GetHandPosition()) < MaxDropDistance;
            if (isNear && dropped is ISlotHolder { Item: { } item } && item.DataId == Item.id)
            {
                isGiven = true;
                ItemDatabase.ReleaseItem(item);
            }
            else
            {
                GLOBAL.SoundLibrary.buttonError.PlaySound();
                (dropped as Element)?.Shake();
            }
        }
    }
}
