namespace actor;

/// <summary>One of those who make demands on her. They are lonely, proud or bored, never wicked.</summary>
public sealed class AntagonistData : NPCData;
