namespace environment;

/// <summary>What can be done with something that stands in a place.</summary>
public enum ThingUse { Sleep }
