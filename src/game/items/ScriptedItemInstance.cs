namespace item;

/// <summary>A bigger bag on its way to her. Nobody buys back an old one.</summary>
public sealed class ScriptedItemInstance : Item;
