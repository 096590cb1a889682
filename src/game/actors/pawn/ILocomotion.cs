using System.Numerics;
using actor;

namespace pawn;

/// <summary>How a figure in the world moves.</summary>
public interface ILocomotion
{
    Vector2 Position { get; set; }
    FaceDirection FaceDirection { get; set; }
}
