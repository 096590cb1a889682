using System.Numerics;
using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;

namespace engine;

/// <summary>Passes the vertices of a draw list to the graphics device. Its buffers grow with the largest list.</summary>
internal sealed class QuadBuffer(GraphicsDevice device) : IDisposable
{
    private readonly VertexDeclaration _vertexFormat = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(Unsafe.SizeOf<Vector2>(), VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0),
        new VertexElement(2 * Unsafe.SizeOf<Vector2>(), VertexElementFormat.Color, VertexElementUsage.Color, 0));

    private Vertex[] _vertexArray = [];
    private DynamicVertexBuffer? _vertexBuffer;
    private IndexBuffer? _indexBuffer;

    public void Load(ReadOnlySpan<Vertex> vertices)
    {
        if (vertices.Length > _vertexArray.Length) Grow(vertices.Length);
        vertices.CopyTo(_vertexArray);
        _vertexBuffer!.SetData(_vertexArray, 0, vertices.Length, SetDataOptions.Discard);
        device.SetVertexBuffer(_vertexBuffer);
        device.Indices = _indexBuffer;
    }

    public void Draw(int firstQuad, int quadCount) =>
        device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, firstQuad * 6, quadCount * 2);

    public void Dispose()
    {
        _vertexBuffer?.Dispose();
        _indexBuffer?.Dispose();
        _vertexFormat.Dispose();
    }

    private void Grow(int vertexCount)
    {
        _vertexBuffer?.Dispose();
        _indexBuffer?.Dispose();
        int quads = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(vertexCount / 4, 1024));
        _vertexArray = new Vertex[quads * 4];
        _vertexBuffer = new DynamicVertexBuffer(device, _vertexFormat, _vertexArray.Length, BufferUsage.WriteOnly);
        _indexBuffer = new IndexBuffer(device, IndexElementSize.ThirtyTwoBits, quads * 6, BufferUsage.WriteOnly);
        _indexBuffer.SetData(CreateIndices(quads));
    }

    private static int[] CreateIndices(int quads)
    {
        ReadOnlySpan<int> pattern = [0, 1, 2, 0, 2, 3];
        int[] indices = new int[quads * pattern.Length];
        for (int i = 0; i < indices.Length; i++) indices[i] = i / pattern.Length * 4 + pattern[i % pattern.Length];
        return indices;
    }
}
