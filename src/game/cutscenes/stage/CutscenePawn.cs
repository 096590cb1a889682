using actor;
using dialog;
using pawn;
using tovarine.util;

namespace cutscene;

/// <summary>Somebody who plays in a scene, in a body that is borrowed for it.</summary>
public sealed class CutscenePawn(IActor? actor, Loan<ActorObject> body) : IDisposable
{
    /// <summary>Whom he plays; null for a passer-by or a goose.</summary>
    public IActor? Actor => actor;
    public ActorObject Body => body.Item ?? throw new InvalidOperationException($"{actor?.Name} has left the stage.");
    public ILocomotion Locomotion => Body.Locomotion;

    /// <summary>What the camera can follow.</summary>
    public SceneObject Transform => Body.Object;

    public void Show() => Transform.IsActive = true;
    public void Hide() => Transform.IsActive = false;

    public SpeakerInfo GetSpeakerInfo(Expression expression) => actor?.GetSpeakerInfo(expression) ?? SpeakerInfo.Empty;

    /// <summary>Gives the body back.</summary>
    public void Dispose() => body.Release();
}
