using dialog;

namespace cutscene;

/// <summary>One of the answers that she can give in a scene, and what follows it.</summary>
public sealed record SceneAnswer(ChoiceEntry Entry, Sequence Reply);
