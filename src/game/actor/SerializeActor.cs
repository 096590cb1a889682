namespace actor;

/// <summary>Saved state of a villager.</summary>
public sealed record SerializeActor(int id, string name, bool isLock, bool isBanned, bool isDisableThisDay, bool isPauseBehaviour);
