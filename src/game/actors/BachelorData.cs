namespace actor;

/// <summary>One of the men whom she can fall in love with.</summary>
public sealed class BachelorData : NPCData;
