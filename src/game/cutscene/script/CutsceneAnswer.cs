using dialog;

namespace cutscene;

/// <summary>An answer that the player can give in a cutscene, and the steps that follow it.</summary>
public sealed record CutsceneAnswer(ChoiceEntry Entry, Sequence Reply);
