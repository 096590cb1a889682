namespace actor;

/// <summary>Somebody who lives in the village: the player or a villager.</summary>
public interface IActor;
