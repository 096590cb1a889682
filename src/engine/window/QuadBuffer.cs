using System.Numerics;
using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;

namespace engine;

/// <summary>Passes the vertices of a draw list to the graphics device. Its buffers grow with the largest list.</summary>
internal sealed class QuadBuffer(GraphicsDevice device) : IDisposable
{
    private readonly VertexDeclaration _corner = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(Unsafe.SizeOf<Vector2>(), VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0),
        new VertexElement(2 * Unsafe.SizeOf<Vector2>(), VertexElementFormat.Color, VertexElementUsage.Color, 0));

    private Vertex[] _corners = [];
    private DynamicVertexBuffer? _vertices;
    private IndexBuffer? _indices;

    public void Load(ReadOnlySpan<Vertex> corners)
    {
        if (corners.Length > _corners.Length) Grow(corners.Length);
        corners.CopyTo(_corners);
        _vertices!.SetData(_corners, 0, corners.Length, SetDataOptions.Discard);
        device.SetVertexBuffer(_vertices);
        device.Indices = _indices;
    }

    public void Draw(int firstQuad, int quadCount) =>
        device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, firstQuad * 6, quadCount * 2);

    public void Dispose()
    {
        _vertices?.Dispose();
        _indices?.Dispose();
        _corner.Dispose();
    }

    private void Grow(int needed)
    {
        _vertices?.Dispose();
        _indices?.Dispose();
        int quads = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(needed / 4, 1024));
        _corners = new Vertex[quads * 4];
        _vertices = new DynamicVertexBuffer(device, _corner, _corners.Length, BufferUsage.WriteOnly);
        _indices = new IndexBuffer(device, IndexElementSize.ThirtyTwoBits, quads * 6, BufferUsage.WriteOnly);
        _indices.SetData(TwoTrianglesEach(quads));
    }

    private static int[] TwoTrianglesEach(int quads)
    {
        ReadOnlySpan<int> pattern = [0, 1, 2, 0, 2, 3];
        int[] indices = new int[quads * pattern.Length];
        for (int i = 0; i < indices.Length; i++) indices[i] = i / pattern.Length * 4 + pattern[i % pattern.Length];
        return indices;
    }
}
