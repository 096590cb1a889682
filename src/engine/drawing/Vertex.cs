using System.Numerics;

namespace engine;

/// <summary>
/// A corner of a quad: its position in the window, its position on the page from 0 to 1, and its colour, premultiplied by alpha.
/// </summary>
public readonly record struct Vertex(Vector2 Position, Vector2 TextureCoordinates, uint Color);
