namespace actor;

/// <summary>What a save keeps of a villager.</summary>
public sealed record SerializeActor(int id, string name, bool isLock, bool isBanned, bool isDisableThisDay, bool isPauseBehaviour);
