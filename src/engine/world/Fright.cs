namespace engine;

/// <summary>How startled an animal is by the player character.</summary>
/// <param name="Amount">0 is calm; at 1 the animal has moved as far away as it will.</param>
/// <param name="Side">Direction of its escape in its own drawing: 1 is to the right, -1 to the left.</param>
/// <param name="IsFading">Whether the player character has left, and the animal comes back.</param>
public readonly record struct Fright(float Amount, float Side, bool IsFading)
{
    /// <summary>Whether the animal faces right: away from the player character, and back when it returns.</summary>
    internal bool LooksRight => (Side > 0) != IsFading;
}
