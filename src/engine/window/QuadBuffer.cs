using System.Numerics;
using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;

namespace engine;

/// <summary>Passes the vertices of a draw list to the graphics device. Its buffers grow with the largest list.</summary>
internal sealed class QuadBuffer(GraphicsDevice device) : IDisposable
{
    private const int VerticesPerQuad = 4, TrianglesPerQuad = 2, IndicesPerQuad = 3 * TrianglesPerQuad;
    private const int MinQuads = 1024;

    private readonly VertexDeclaration _vertexFormat = new(
        new VertexElement(offset: 0, VertexElementFormat.Vector2, VertexElementUsage.Position, usageIndex: 0),
        new VertexElement(Unsafe.SizeOf<Vector2>(), VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, usageIndex: 0),
        new VertexElement(2 * Unsafe.SizeOf<Vector2>(), VertexElementFormat.Color, VertexElementUsage.Color, usageIndex: 0));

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
        device.DrawIndexedPrimitives(PrimitiveType.TriangleList, baseVertex: 0, startIndex: firstQuad * IndicesPerQuad,
            primitiveCount: quadCount * TrianglesPerQuad);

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
        int quads = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(vertexCount / VerticesPerQuad, MinQuads));
        _vertexArray = new Vertex[quads * VerticesPerQuad];
        _vertexBuffer = new DynamicVertexBuffer(device, _vertexFormat, _vertexArray.Length, BufferUsage.WriteOnly);
        _indexBuffer = new IndexBuffer(device, IndexElementSize.ThirtyTwoBits, quads * IndicesPerQuad, BufferUsage.WriteOnly);
        _indexBuffer.SetData(CreateIndices(quads));
    }

    private static int[] CreateIndices(int quads)
    {
        ReadOnlySpan<int> cornersOfTriangles = [0, 1, 2, 0, 2, 3];
        int[] indices = new int[quads * IndicesPerQuad];
        for (int i = 0; i < indices.Length; i++)
        {
            int quad = i / IndicesPerQuad;
            indices[i] = quad * VerticesPerQuad + cornersOfTriangles[i % IndicesPerQuad];
        }
        return indices;
    }
}
