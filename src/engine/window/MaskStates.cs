using Microsoft.Xna.Framework.Graphics;

namespace engine;

/// <summary>
/// Stencil states for nested masks. The stencil value of a pixel is the number of masks on it. A shape only marks pixels at its
/// own depth, so that overlapping parts of it count once. A cut-out inverts the value, for example from 2 to 253, which then matches
/// no depth, whatever masks are inside.
/// </summary>
internal sealed class MaskStates : IDisposable
{
    private readonly Dictionary<(MaskStep Step, int Depth), DepthStencilState> _states = [];

    public DepthStencilState GetState(MaskStep step, int depth)
    {
        if (!_states.TryGetValue((step, depth), out DepthStencilState? state)) _states[(step, depth)] = state = CreateState(step, depth);
        return state;
    }

    public void Dispose()
    {
        foreach (DepthStencilState state in _states.Values) state.Dispose();
    }

    private static DepthStencilState CreateState(MaskStep step, int depth)
    {
        (int reference, StencilOperation operation) = step switch
        {
            MaskStep.None => (depth, StencilOperation.Keep),
            MaskStep.AddMask => (depth, StencilOperation.Increment),
            MaskStep.RemoveMask => (depth + 1, StencilOperation.Decrement),
            MaskStep.AddCutOut => (depth, StencilOperation.Invert),
            MaskStep.RemoveCutOut => (~depth & 0xFF, StencilOperation.Invert),
            _ => throw new ArgumentOutOfRangeException(nameof(step), step, "Unknown mask step."),
        };
        return new DepthStencilState
        {
            DepthBufferEnable = false,
            StencilEnable = true,
            StencilFunction = CompareFunction.Equal,
            ReferenceStencil = reference,
            StencilPass = operation,
        };
    }
}
